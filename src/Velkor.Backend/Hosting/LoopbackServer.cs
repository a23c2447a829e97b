using System.Net;
using System.Net.Security;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.AspNetCore.Server.Kestrel.Https;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Velkor.Backend.Requests;

namespace Velkor.Backend.Hosting;

/// <summary>The HTTPS listener. It is reachable from this machine only.</summary>
internal sealed class LoopbackServer : IAsyncDisposable
{
    /// <summary>Each holds memory and a file of the process. Half of them may be event sockets.</summary>
    const int MostConnections = 1000;

    /// <summary>The usual ten seconds pass without anybody's fault while a machine is very busy, or asleep.</summary>
    static readonly TimeSpan longestHandshake = TimeSpan.FromMinutes(2);

    readonly WebApplication application;

    LoopbackServer(WebApplication application, int port)
    {
        this.application = application;
        Port = port;
    }

    public int Port { get; }

    /// <summary>Listens at once; the first connection waits for <paramref name="certificate"/>.</summary>
    public static async Task<LoopbackServer> Start(
        Task<SslStreamCertificateContext> certificate, int port, RequestDelegate answer, CancellationToken token)
    {
        // The empty builder reads no configuration files and no environment, which would cost time and open side doors.
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(options =>
        {
            options.AddServerHeader = false;
            options.Limits.MaxRequestBodySize = RequestBody.LargestRead;
            options.Limits.MaxConcurrentConnections = MostConnections;
            options.Limits.MaxConcurrentUpgradedConnections = MostConnections / 2;
            options.Listen(IPAddress.Loopback, port, listen =>
            {
                listen.Protocols = HttpProtocols.Http1;
                listen.UseHttps(new TlsHandshakeCallbackOptions
                {
                    HandshakeTimeout = longestHandshake,
                    OnConnection = async _ => new SslServerAuthenticationOptions { ServerCertificateContext = await certificate },
                });
            });
        });
        builder.Services.AddSingleton<IHostLifetime, OwnersLifetime>();
        var application = builder.Build();
        application.UseWebSockets();
        application.Run(answer);
        await application.StartAsync(token);
        var addresses = application.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!;
        return new LoopbackServer(application, new Uri(addresses.Addresses.First()).Port);
    }

    public async ValueTask DisposeAsync()
    {
        using var now = new CancellationTokenSource();
        await now.CancelAsync();
        // Requests that are under way are cut off: a client must cope with that anyhow, and closing the app must not wait.
        await application.StopAsync(now.Token);
        await application.DisposeAsync();
    }

    /// <summary>
    /// The server lives as long as its owner wants. The usual lifetime would catch the process's signals, so that ending the
    /// app from outside would end only the server.
    /// </summary>
    sealed class OwnersLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
