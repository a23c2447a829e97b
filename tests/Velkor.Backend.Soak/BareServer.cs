/*
 * Serves one fixed JSON body over HTTPS and HTTP/1.1 for every request, whatever its path. Serve
 * needs a certificate.pfx already in the folder, lets the system pick a loopback port, and then
 * has ServerProcess.Report print port, fingerprint and start time for the parent and hold the
 * process open until its standard input ends.
 */
using System.Diagnostics;
using System.Net;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Server.Kestrel.Core;

namespace Velkor.Backend.Soak;

/// <summary>The measure for speed: the same web server with the same encryption, which answers every request with the same text.</summary>
internal static class BareServer
{
    /// <summary>
    /// The opening quote is added on its own because a raw literal on one line cannot end in a
    /// quote.
    /// </summary>
    static readonly byte[] Answer = Encoding.UTF8.GetBytes("""{"status":200,"data":{"text":""" + '"' + new string('x', 300) + "\"}}");

    public static async Task<int> Serve(string folder)
    {
        var watch = Stopwatch.StartNew();
        // Borrows the certificate of a backend that ran there before.
        var certificate = X509CertificateLoader.LoadPkcs12FromFile(Path.Combine(folder, "certificate.pfx"), null);
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(options => options.Listen(IPAddress.Loopback, 0, listen =>
        {
            listen.Protocols = HttpProtocols.Http1;
            listen.UseHttps(certificate);
        }));
        var application = builder.Build();
        application.Run(static async http =>
        {
            http.Response.ContentType = "application/json";
            // LoadConnection finds the end of an answer by this length, so the answer must state
            // it.
            http.Response.ContentLength = Answer.Length;
            await http.Response.BodyWriter.WriteAsync(Answer);
        });
        await application.StartAsync();
        return await ServerProcess.Report(new Uri(application.Urls.First()).Port, certificate.GetCertHashString(HashAlgorithmName.SHA256), watch);
    }
}
