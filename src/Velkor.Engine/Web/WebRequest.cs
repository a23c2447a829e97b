using System.Net;
using System.Text;

namespace Velkor.Engine;

/// <summary>
/// One request to a server, sent once. A request that fails is no exception: its end is told by <see cref="Error"/>,
/// <see cref="IsNetworkError"/> and <see cref="ResponseCode"/>. What was sent stays readable, so that <see cref="Copy"/> can send it again.
/// </summary>
public sealed class WebRequest(string method, string address, byte[]? body = null)
{
    readonly CancellationTokenSource aborted = new();
    bool isSent;
    WebAnswer answer = WebAnswer.Failed("");

    public static WebRequest Get(string address) => new("GET", address);

    /// <summary>Only the headers of what a GET would answer.</summary>
    public static WebRequest Head(string address) => new("HEAD", address);

    /// <summary>Posts fields the way a web form does.</summary>
    public static WebRequest Form(string address, IEnumerable<KeyValuePair<string, string>> fields)
    {
        var text = string.Join('&', fields.Select(field => $"{WebUtility.UrlEncode(field.Key)}={WebUtility.UrlEncode(field.Value)}"));
        return new WebRequest("POST", address, Encoding.UTF8.GetBytes(text)) { Headers = { ["Content-Type"] = "application/x-www-form-urlencoded" } };
    }

    public string Method => method;
    public string Address => address;
    public byte[]? Body => body;

    /// <summary>The headers to send, by name regardless of case. Those that describe a body, such as "Content-Type", are sent only with one.</summary>
    public Dictionary<string, string> Headers { get; private init; } = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>The request is given up after so many seconds in which nothing has come; zero for never.</summary>
    public int Timeout { get; set; }

    public bool IsDone { get; private set; }

    /// <summary>Why the request failed; empty when it did not.</summary>
    public string Error => answer.Error;

    /// <summary>There was no whole answer: no connection, a time-out, an abort.</summary>
    public bool IsNetworkError => IsDone && answer.ResponseCode == 0;

    /// <summary>The status of the answer, or zero without one.</summary>
    public long ResponseCode => answer.ResponseCode;

    public byte[] Bytes => answer.Bytes;
    public string Text => answer.Text;

    /// <summary>A header of the answer by name, regardless of case.</summary>
    public string? GetResponseHeader(string name) => answer.Headers.GetValueOrDefault(name);

    /// <summary>Sends the request. The task ends with the answer, the failure or the abort, and never fails itself.</summary>
    public async Task Send()
    {
        if (isSent) throw new InvalidOperationException("A request is sent once: send a copy.");
        isSent = true;
        answer = await WebClient.Current.Exchange(this, aborted.Token);
        IsDone = true;
    }

    /// <summary>Gives the request up. May be called from any thread and at any time; after the end it does nothing.</summary>
    public void Abort() => aborted.Cancel();

    /// <summary>The same request, not sent yet.</summary>
    public WebRequest Copy() => new(method, address, body) { Headers = new(Headers, StringComparer.OrdinalIgnoreCase), Timeout = Timeout };
}
