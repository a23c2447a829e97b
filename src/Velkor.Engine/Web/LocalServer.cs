using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;

namespace Velkor.Engine;

/// <summary>
/// A server on this machine that stands in for the hosts that it serves. The app goes on seeing their addresses. Its certificate is known by
/// its fingerprint (SHA-256, hexadecimal) alone, and only on the way to this machine.
/// </summary>
public sealed record LocalServer(int Port, string Fingerprint, Func<string, bool> Serves)
{
    internal async Task<Stream> Connect(string host, bool isSecure, CancellationToken token)
    {
        var stream = await Connect(new IPEndPoint(IPAddress.Loopback, Port), token);
        if (!isSecure) return stream;
        var secure = new SslStream(stream, leaveInnerStreamOpen: false);
        try
        {
            await secure.AuthenticateAsClientAsync(new SslClientAuthenticationOptions
            {
                TargetHost = host,
                RemoteCertificateValidationCallback = (_, certificate, _, _) =>
                    string.Equals(certificate?.GetCertHashString(HashAlgorithmName.SHA256), Fingerprint, StringComparison.OrdinalIgnoreCase),
            }, token);
            return secure;
        }
        catch
        {
            await secure.DisposeAsync();
            throw;
        }
    }

    internal static async Task<Stream> Connect(EndPoint target, CancellationToken token)
    {
        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            await socket.ConnectAsync(target, token);
            return new NetworkStream(socket, ownsSocket: true);
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }
}
