using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;

namespace Velkor.Engine;

/// <summary>
/// One server that stands in for all the hosts that it serves. The app goes on seeing their addresses. One on this machine is known by the
/// fingerprint of its certificate alone (SHA-256, hexadecimal), any other proves its own name as usual.
/// </summary>
public sealed record StandInServer(Uri Address, string? Fingerprint, Func<string, bool> Serves)
{
    public Uri Address { get; init => field = Read(value); } = Read(Address);

    // An address takes itself apart when it is first asked, and tells others who ask in that moment that it is not on this machine.
    static Uri Read(Uri address)
    {
        _ = address.IsLoopback;
        return address;
    }

    internal async Task<Stream> Connect(string host, bool isSecure, CancellationToken token)
    {
        var isHere = Address.IsLoopback && Fingerprint is not null;
        var stream = await Connect(isHere ? new IPEndPoint(IPAddress.Loopback, Address.Port) : new DnsEndPoint(Address.IdnHost, Address.Port), token);
        if (!isSecure) return stream;
        var secure = new SslStream(stream, leaveInnerStreamOpen: false);
        try
        {
            await secure.AuthenticateAsClientAsync(new SslClientAuthenticationOptions
            {
                TargetHost = isHere ? host : Address.IdnHost,
                // without a word of ours the platform names what is wrong with a certificate
                RemoteCertificateValidationCallback = isHere
                    ? (_, certificate, _, _) => string.Equals(certificate?.GetCertHashString(HashAlgorithmName.SHA256), Fingerprint, StringComparison.OrdinalIgnoreCase)
                    : null,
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
