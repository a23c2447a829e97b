using System.Net;
using System.Net.Http.Headers;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using Velkor.Backend;

namespace Velkor.Testing;

/// <summary>
/// Speaks to a local backend as the app does, but with nothing of the app in it: it names hosts, signs requests and keeps
/// one person's tokens.
/// </summary>
public sealed class SignedClient : IDisposable
{
    const string Domain = "services.test";

    readonly HttpClient http;
    readonly TimeProvider clock;

    public SignedClient(int port, string fingerprint, string signingKey, TimeProvider clock)
    {
        SigningKey = signingKey;
        this.clock = clock;
        http = new HttpClient(new SocketsHttpHandler
        {
            ConnectCallback = async (_, token) =>
            {
                var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
                await socket.ConnectAsync(new IPEndPoint(IPAddress.Loopback, port), token);
                return new NetworkStream(socket, ownsSocket: true);
            },
            SslOptions = new SslClientAuthenticationOptions
            {
                RemoteCertificateValidationCallback = (_, certificate, _, _) => certificate?.GetCertHashString(HashAlgorithmName.SHA256) == fingerprint,
            },
        });
    }

    public string SigningKey { get; }

    public string App { get; set; } = "pellan";

    public string Version { get; set; } = "19.20.0";

    public string? Profile { get; private set; }

    public string? Token { get; set; }

    public string? RefreshToken { get; set; }

    public static SignedClient For(LocalBackend backend, string dataFolder, TimeProvider clock) =>
        new(backend.Port, backend.CertificateFingerprint, BackendKeys.ReadSigningKey(dataFolder), clock);

    /// <summary>Posts JSON text to a route such as "users://profiles/find_one".</summary>
    public Task<Reply> Post(string route, string json = "{}") => Send(Request("POST", route, json));

    public Task<Reply> Get(string route) => Send(Request("GET", route));

    public async Task<Reply> Send(HttpRequestMessage request)
    {
        using var response = await http.SendAsync(request);
        return new Reply(response, await response.Content.ReadAsByteArrayAsync());
    }

    /// <summary>Registers a guest and goes on as that person.</summary>
    public async Task<SignedClient> BecomeGuest()
    {
        Keep(await Post("auth://auth/register_guest"));
        return this;
    }

    /// <summary>Registers somebody with an account and a confirmed address, who may do what guests may not.</summary>
    public async Task<SignedClient> BecomeMember(string name = "MATILDA")
    {
        await BecomeGuest();
        Keep(await Post("auth://auth/register_user", $$"""
            {"profile_id": "{{Profile}}", "user_name": "{{name}}", "auth_type": "google", "access": "{{name}}", "access_token": "{{ProviderToken("google", name)}}",
             "age_verification": true}
            """));
        return this;
    }

    /// <summary>Goes on with the tokens of a reply.</summary>
    public void Keep(Reply reply)
    {
        Profile = reply.Data.GetProperty("profile_id").GetString();
        Token = reply.Data.GetProperty("jwt").GetString();
        RefreshToken = reply.Data.GetProperty("refresh_jwt").GetString();
    }

    public HttpRequestMessage Request(string method, string route, string? json = null)
    {
        var parts = route.Split("://");
        var request = new HttpRequestMessage(new HttpMethod(method), $"https://{parts[0]}-dev.{Domain}/{parts[1]}");
        if (json is not null) request.Content = new StringContent(json, Encoding.UTF8, "application/json");
        Sign(request.Headers);
        return request;
    }

    /// <summary>Puts a fresh signature, nonce and time on a request, as each sending needs.</summary>
    /// <param name="secondsAgo">For a request that claims to have been on its way for so long.</param>
    public void Sign(HttpRequestHeaders headers, int secondsAgo = 0)
    {
        var nonce = new Guid(RandomNumberGenerator.GetBytes(16)).ToString();
        var seconds = clock.GetUtcNow().ToUnixTimeSeconds() - secondsAgo;
        var time = ((long)(float)seconds).ToString(System.Globalization.CultureInfo.InvariantCulture);
        headers.Clear();
        headers.Add("X-QUREL-APP", App);
        headers.Add("X-QUREL-VER", Version);
        headers.Add("X-QUREL-NONCE", nonce);
        headers.Add("X-QUREL-TS", time);
        headers.Add("X-QUREL-UID", "device");
        headers.Add("X-QUREL-DMV", "model");
        headers.Add("X-QUREL-OSV", "system");
        headers.Add("X-QUREL-SIG", Signature($"{nonce}{time}devicemodelsystem"));
        if (Token is not null) headers.Add("X-QUREL-AUTH", Token);
    }

    /// <summary>What the app's stand-in for another sign-in service hands out for a person.</summary>
    public string ProviderToken(string provider, string identity) => Signature($"{provider}:{identity}");

    public void Dispose() => http.Dispose();

    string Signature(string message) =>
        Convert.ToBase64String(HMACSHA256.HashData(Encoding.ASCII.GetBytes(SigningKey), Encoding.UTF8.GetBytes(message)));
}
