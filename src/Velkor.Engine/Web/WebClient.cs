using System.Net;
using System.Text;

namespace Velkor.Engine;

/// <summary>The run's one way to servers, for requests and sockets alike.</summary>
public sealed class WebClient : IDisposable
{
    const int MostConnectionsToAHost = 8;
    const string Aborted = "Request aborted";

    /// <summary>Far more than any answer or picture needs. A small file can unpack to any size.</summary>
    internal const int LargestAnswer = 64 << 20;

    static readonly RunSlot<WebClient> slot = new();

    readonly AppRun run;

    internal WebClient(AppRun run)
    {
        this.run = run;
        Invoker = new HttpMessageInvoker(new SocketsHttpHandler
        {
            ConnectCallback = Connect,
            Proxy = new ProxyForOthers(this),
            AutomaticDecompression = DecompressionMethods.All,
            MaxConnectionsPerServer = MostConnectionsToAHost,
            RequestHeaderEncodingSelector = static (_, _) => Encoding.UTF8,
            UseCookies = false,
            // Headers and bodies carry tokens, which would go along to whatever host an answer names.
            AllowAutoRedirect = false,
        });
    }

    public static WebClient Current => slot.Get(static () => new WebClient(AppRun.Current));

    /// <summary>The server that some hosts are led to; none for the real ones.</summary>
    public StandInServer? StandIn { get; set; }

    internal HttpMessageInvoker Invoker { get; }

    internal async Task<WebAnswer> Exchange(WebRequest request, CancellationToken aborted)
    {
        try
        {
            return await run.Outside.Run(_ => Answer(request, aborted), aborted);
        }
        catch (OperationCanceledException)
        {
            return WebAnswer.Failed(Aborted); // before it began
        }
    }

    async Task<WebAnswer> Answer(WebRequest request, CancellationToken aborted)
    {
        var patience = request.Timeout > 0 ? TimeSpan.FromSeconds(request.Timeout) : Timeout.InfiniteTimeSpan;
        using var late = new CancellationTokenSource(patience, run.Clock);
        using var ending = CancellationTokenSource.CreateLinkedTokenSource(late.Token, aborted, run.Outside.Ended);
        try
        {
            var address = new Uri(request.Address);
#pragma warning disable RS0030 // the source has the run's clock
            void Hear() => late.CancelAfter(patience);
#pragma warning restore RS0030
            return address.IsFile ? await ReadFile(address.LocalPath, request, ending.Token) : await Ask(address, request, Hear, ending.Token);
        }
        catch (Exception exception)
        {
            return WebAnswer.Failed(late.IsCancellationRequested ? "Request timeout" : ending.IsCancellationRequested ? Aborted : exception.Message);
        }
    }

    async Task<WebAnswer> Ask(Uri address, WebRequest request, Action heard, CancellationToken token)
    {
        using var message = new HttpRequestMessage(new HttpMethod(request.Method), address);
        if (request.Body is { } body) message.Content = new ByteArrayContent(body);
        foreach (var (name, value) in request.Headers)
        {
            // The platform sends a value as it stands, and a line break in it would begin a header of somebody else's choice.
            if (value.AsSpan().ContainsAny('\r', '\n', '\0')) throw new FormatException($"The header {name} holds a line break.");
            // Headers of a body are refused among those of the message: they find their place at the body, or none.
            if (!message.Headers.TryAddWithoutValidation(name, value)) message.Content?.Headers.TryAddWithoutValidation(name, value);
        }
        using var response = await Invoker.SendAsync(message, token);
        var headers = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        foreach (var (name, values) in response.Headers.NonValidated.Concat(response.Content.Headers.NonValidated)) headers[name] = values.ToString();
        using var content = await response.Content.ReadAsStreamAsync(token);
        var bytes = await ReadAll(content, heard, token);
        var status = (int)response.StatusCode;
        return new WebAnswer(status, status < 300 ? "" : $"HTTP {status} {response.ReasonPhrase}", bytes, headers);
    }

    static async Task<WebAnswer> ReadFile(string path, WebRequest request, CancellationToken token)
    {
        using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        var headers = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase) { ["Content-Length"] = $"{file.Length}" };
        var bytes = request.Method == "HEAD" ? [] : await ReadAll(file, static () => { }, token);
        return new WebAnswer(200, "", bytes, headers);
    }

    static async Task<byte[]> ReadAll(Stream content, Action heard, CancellationToken token)
    {
        using var whole = new MemoryStream();
        var piece = new byte[32 * 1024];
        while (await content.ReadAsync(piece, token) is var read and > 0)
        {
            if (whole.Length + read > LargestAnswer) throw new InvalidDataException("The answer is too large.");
            whole.Write(piece, 0, read);
            heard();
        }
        return whole.ToArray();
    }

    async ValueTask<Stream> Connect(SocketsHttpConnectionContext context, CancellationToken token)
    {
        var target = context.DnsEndPoint;
        if (StandIn is not { } standIn || !standIn.Serves(target.Host)) return await StandInServer.Connect(target, token);
        return await standIn.Connect(target.Host, context.InitialRequestMessage.RequestUri?.Scheme is "https" or "wss", token);
    }

    public void Dispose() => Invoker.Dispose();

    /// <summary>The system's proxy, which must not see what is meant for the server that stands in.</summary>
    sealed class ProxyForOthers(WebClient client) : IWebProxy
    {
        public ICredentials? Credentials { get => HttpClient.DefaultProxy.Credentials; set => HttpClient.DefaultProxy.Credentials = value; }
        public Uri? GetProxy(Uri destination) => HttpClient.DefaultProxy.GetProxy(destination);
        public bool IsBypassed(Uri host) => client.StandIn?.Serves(host.Host) == true || HttpClient.DefaultProxy.IsBypassed(host);
    }
}
