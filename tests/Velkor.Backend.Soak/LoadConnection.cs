/*
 * Drives one TLS connection to a local server with hand-written HTTP/1.1, one request at a time.
 * Open connects and shakes hands; Run then loops over choosing a request, writing it with the
 * signer's headers and reading the whole answer. Because the next request waits for that answer, a
 * single buffer serves them all.
 */
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Text;
using Velkor.Testing;

namespace Velkor.Backend.Soak;

/// <summary>
/// One connection that sends a request as soon as the last one is answered. It writes HTTP by hand, because an HTTP client
/// would take so much of the machine that no difference between two servers could be seen.
/// </summary>
internal sealed class LoadConnection : IDisposable
{
    readonly SslStream stream;
    /// <summary>
    /// An answer, header and body together, has to fit in here.
    /// </summary>
    readonly byte[] buffer = new byte[8192];

    LoadConnection(SslStream stream) => this.stream = stream;

    public static async Task<LoadConnection> Open(int port)
    {
        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        await socket.ConnectAsync(IPAddress.Loopback, port);
        // The SslStream owns the network stream, which owns the socket, so disposing the outermost
        // closes everything.
        var stream = new SslStream(new NetworkStream(socket, ownsSocket: true), leaveInnerStreamOpen: false, (_, _, _, _) => true);
        await stream.AuthenticateAsClientAsync("localhost");
        return new LoadConnection(stream);
    }

    /// <summary>
    /// Returns how many requests were answered. The end is looked at only between requests, so none
    /// is cut off halfway and the connection can be used for another run.
    /// </summary>
    public async Task<long> Run(SignedClient signer, Func<long, (string Route, string Body)> choose, CancellationToken end)
    {
        for (long count = 0; ; count++)
        {
            if (end.IsCancellationRequested) return count;
            var (route, body) = choose(count);
            await stream.WriteAsync(Write(signer, route, body), CancellationToken.None);
            await ReadAnswer();
        }
    }

    public void Dispose() => stream.Dispose();

    static byte[] Write(SignedClient signer, string route, string body)
    {
        using var request = signer.Request("POST", route);
        var text = new StringBuilder(1024).Append("POST ").Append(request.RequestUri!.AbsolutePath).Append(" HTTP/1.1\r\nHost: ").Append(request.RequestUri.Host);
        foreach (var header in request.Headers.NonValidated) text.Append("\r\n").Append(header.Key).Append(": ").Append(header.Value.ToString());
        // The length counts characters, which equals the bytes sent as long as the body is ASCII.
        return Encoding.ASCII.GetBytes(text.Append("\r\nContent-Length: ").Append(body.Length).Append("\r\n\r\n").Append(body).ToString());
    }

    async Task ReadAnswer()
    {
        var length = 0;
        while (true)
        {
            length += await stream.ReadAsync(buffer.AsMemory(length));
            // Searches from the start after each read, since the blank line may arrive split over
            // two reads.
            var end = buffer.AsSpan(0, length).IndexOf("\r\n\r\n"u8);
            if (end < 0) continue;
            var header = Encoding.ASCII.GetString(buffer, 0, end);
            if (!header.StartsWith("HTTP/1.1 200", StringComparison.Ordinal)) throw new InvalidOperationException(Encoding.ASCII.GetString(buffer, 0, length));
            const string Name = "Content-Length: ";
            var start = header.IndexOf(Name, StringComparison.OrdinalIgnoreCase) + Name.Length;
            // The header text stops before the blank line, so no line break follows when
            // Content-Length comes last; stop is then -1.
            var stop = header.IndexOf('\r', start);
            var total = end + 4 + int.Parse(stop < 0 ? header[start..] : header[start..stop], System.Globalization.CultureInfo.InvariantCulture);
            while (length < total) length += await stream.ReadAsync(buffer.AsMemory(length));
            return;
        }
    }
}
