using System.Net;
using System.Text;
using System.Text.Json;

namespace Velkor.Testing;

/// <summary>An answer of the backend, read by hand so that nothing of the app hides a mistake.</summary>
public sealed class Reply
{
    readonly JsonElement root;

    public Reply(HttpResponseMessage response, byte[] body)
    {
        Http = response.StatusCode;
        ETag = response.Headers.ETag?.ToString();
        Text = Encoding.UTF8.GetString(body);
        if (response.Content.Headers.ContentType?.MediaType == "application/json") root = JsonDocument.Parse(body).RootElement;
    }

    public HttpStatusCode Http { get; }

    public string Text { get; }

    public string? ETag { get; }

    /// <summary>The whole answer; the older services send no envelope.</summary>
    public JsonElement Root => root;

    /// <summary>The status inside the envelope.</summary>
    public int Status => root.GetProperty("status").GetInt32();

    /// <summary>The error's number, 0 when the answer is clean.</summary>
    public int Code => root.TryGetProperty("error", out var error) ? error.GetProperty("qurel_code").GetInt32() : 0;

    public string Message => root.GetProperty("error").GetProperty("custom_message").GetString()!;

    public JsonElement Data => root.TryGetProperty("data", out var data) ? data : throw new InvalidOperationException($"No data in {Text}");
}
