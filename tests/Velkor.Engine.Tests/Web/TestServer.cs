using System.Net;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;

namespace Velkor.Engine.Tests;

/// <summary>A real HTTPS server on a free port, with a certificate that no machine trusts.</summary>
public class TestServer : IDisposable
{
    readonly WebApplication app;

    public TestServer(Action<WebApplication> routes)
    {
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        var request = new CertificateRequest("CN=test", key, HashAlgorithmName.SHA256);
        using var made = request.CreateSelfSigned(new DateTimeOffset(2020, 1, 1, 0, 0, 0, default), new DateTimeOffset(2090, 1, 1, 0, 0, 0, default));
        var certificate = X509CertificateLoader.LoadPkcs12(made.Export(X509ContentType.Pfx), null);
        Fingerprint = certificate.GetCertHashString(HashAlgorithmName.SHA256);
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        builder.WebHost.UseKestrelHttpsConfiguration();
        builder.WebHost.ConfigureKestrel(kestrel => kestrel.Listen(IPAddress.Loopback, 0, listen => listen.UseHttps(certificate, https => https.HandshakeTimeout = TimeSpan.FromMinutes(2))));
        app = builder.Build();
        app.UseWebSockets();
        routes(app);
        app.Start();
        Port = new Uri(app.Urls.First()).Port;
    }

    public string Fingerprint { get; }
    public int Port { get; }

    public StandInServer For(string domain) => new(new Uri($"https://localhost:{Port}"), Fingerprint, host => host.EndsWith(domain, StringComparison.Ordinal));

    public void Dispose()
    {
        ((IDisposable)app).Dispose();
        GC.SuppressFinalize(this);
    }
}
