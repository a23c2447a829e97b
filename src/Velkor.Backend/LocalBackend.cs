using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using Microsoft.AspNetCore.Http;
using Velkor.Backend.Accounts;
using Velkor.Backend.Controls;
using Velkor.Backend.Core;
using Velkor.Backend.Events;
using Velkor.Backend.Hosting;
using Velkor.Backend.Pictures;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend;

/// <summary>The server side of the app, for a person who runs the app by themselves. It listens on this machine only.</summary>
public sealed class LocalBackend : IAsyncDisposable
{
    private readonly X509Certificate2 _certificate;
    private readonly State _state;
    private readonly CancellationTokenSource _stopping = new();
    private readonly EventHub _events = new();
    private readonly AccessTokens _tokens;
    private readonly RouteTable _routes = new();
    private readonly RequestPipeline _pipeline;
    private readonly PageHost _pages;
    private readonly ContentHost _content;
    private readonly ControlRoutes _controlRoutes;
    private LoopbackServer? _server;

    private LocalBackend(BackendOptions options)
    {
        BackendKeys.MakeFolder(options.DataFolder);
        var signingKey = BackendKeys.ReadSigningKey(options.DataFolder);
        _certificate = BackendKeys.ReadCertificate(options.DataFolder, options.Log);
        _state = new State(Path.Combine(options.DataFolder, "state.db"));

        var random = new RandomSource(options.Seed);
        var lifetimes = new TokenLifetimes();
        var core = new CoreFeature();
        var secret = _state.SetUp(store =>
        {
            Migrations.Run(store, core);
            return Secrets.Read(store, "tokens", random);
        });
        _tokens = new AccessTokens(secret, lifetimes);
        var sessions = new Sessions(_tokens, secret, random, lifetimes);

        IFeature[] features = [core, new AccountsFeature(sessions, new ProviderProof(signingKey), random)];
        var agenda = new Agenda(options.Log);
        foreach (var feature in features)
        {
            _state.SetUp(store => Migrations.Run(store, feature));
            feature.AddRoutes(_routes);
            feature.AddDueWork(agenda);
        }

        var journal = new Journal();
        var state = new RequestState(_state, agenda);
        Controls = new BackendControls(options.Clock, _tokens, lifetimes, _events, _state, journal);
        var guard = new RequestGuard(signingKey);
        _state.SetUp(store => Nonces.Recall(store, guard));
        _pipeline = new RequestPipeline(_routes, guard, _tokens, state, Controls, journal, options);
        _pages = new PageHost(state, Controls);
        _content = new ContentHost(options.Pictures?.Invoke(options));
        _controlRoutes = new ControlRoutes(Controls, signingKey);
    }

    public int Port => _server!.Port;

    /// <summary>SHA-256 of the certificate, in hexadecimal digits. Clients accept this certificate and no other.</summary>
    public string CertificateFingerprint => _certificate.GetCertHashString(HashAlgorithmName.SHA256);

    public Uri Address => new($"https://localhost:{Port}/");

    public BackendControls Controls { get; }

    /// <summary>
    /// Starts a backend. It runs on threads of its own choice and takes nothing along from the caller's flow, neither its
    /// thread nor the app run that goes with it.
    /// </summary>
    public static Task<LocalBackend> StartAsync(BackendOptions options, CancellationToken token)
    {
        var started = new TaskCompletionSource<LocalBackend>(TaskCreationOptions.RunContinuationsAsynchronously);
        ThreadPool.UnsafeQueueUserWorkItem(_ => Start(options, started, token), null);
        return started.Task;
    }

    public async ValueTask DisposeAsync()
    {
        await _stopping.CancelAsync();
        if (_server is not null) await _server.DisposeAsync();
        _state.Dispose();
        _certificate.Dispose();
        _stopping.Dispose();
    }

    private static async void Start(BackendOptions options, TaskCompletionSource<LocalBackend> started, CancellationToken token)
    {
        LocalBackend? backend = null;
        try
        {
            backend = new LocalBackend(options);
            backend._server = await LoopbackServer.Start(backend._certificate, options.Port, backend.Answer, token);
            started.SetResult(backend);
        }
        catch (Exception exception)
        {
            if (backend is not null) await backend.DisposeAsync();
            started.SetException(exception);
        }
    }

    private Task Answer(HttpContext http)
    {
        var name = ServiceAddress.RouteOf(http.Request.Host.Host, http.Request.Path.Value ?? "/");
        if (name.StartsWith(ServiceAddress.Content, StringComparison.Ordinal)) return _content.Answer(http, name[ServiceAddress.Content.Length..]);
        if (name.StartsWith(ServiceAddress.Controls, StringComparison.Ordinal)) return _controlRoutes.Answer(http, name[ServiceAddress.Controls.Length..]);
        if (HttpMethods.IsGet(http.Request.Method) && _routes.FindPage(name) is { } page) return _pages.Answer(http, name, page);
        return name.StartsWith(ServiceAddress.Events, StringComparison.Ordinal) ? OpenEvents(http) : _pipeline.Answer(http, name);
    }

    private async Task OpenEvents(HttpContext http)
    {
        var profile = _tokens.Check(http.Request.Headers["X-QUREL-AUTH"].ToString(), Controls.Now);
        if (profile is null || !http.WebSockets.IsWebSocketRequest)
        {
            http.Response.StatusCode = profile is null ? StatusCodes.Status401Unauthorized : StatusCodes.Status400BadRequest;
            return;
        }
        await _events.Serve(http.WebSockets.AcceptWebSocketAsync, profile, _stopping.Token);
    }
}
