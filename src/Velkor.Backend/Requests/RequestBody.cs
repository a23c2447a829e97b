using System.Buffers;
using System.Text;
using System.Text.Json;
using System.Text.Unicode;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.WebUtilities;
using Microsoft.Extensions.Primitives;

namespace Velkor.Backend.Requests;

/// <summary>Reads a request's body, which is JSON or, from the oldest routes, a form.</summary>
internal static class RequestBody
{
    /// <summary>Beyond this the connection is cut.</summary>
    public const int LargestRead = 32 << 20;

    const int LargestBody = 1 << 20;

    static readonly JsonDocumentOptions Options = new() { MaxDepth = 32 };

    public static async Task<byte[]> Read(HttpRequest request, CancellationToken token)
    {
        if (request.ContentLength is 0 || (request.ContentLength is null && !request.Headers.ContainsKey("Transfer-Encoding"))) return [];
        try
        {
            var isTooLarge = false;
            while (true)
            {
                var result = await request.BodyReader.ReadAsync(token);
                isTooLarge |= result.Buffer.Length > LargestBody;
                if (result.IsCompleted)
                {
                    var body = isTooLarge ? [] : result.Buffer.ToArray();
                    request.BodyReader.AdvanceTo(result.Buffer.End);
                    return isTooLarge ? throw new Refusal(ErrorCode.TooLarge, "The request is too large") : body;
                }
                // What is too large is read to its end all the same: a client hears the answer only after it has sent everything.
                request.BodyReader.AdvanceTo(isTooLarge ? result.Buffer.End : result.Buffer.Start, result.Buffer.End);
            }
        }
        // also where the connection has ended before the body has
        catch (IOException)
        {
            throw new Refusal(ErrorCode.BadRequest, "The request's body can't be read");
        }
    }

    public static JsonDocument? Parse(byte[] body, string? contentType)
    {
        if (body.Length == 0) return null;
        if (contentType?.StartsWith("application/x-www-form-urlencoded", StringComparison.OrdinalIgnoreCase) == true) return ParseForm(Encoding.UTF8.GetString(body));
        try
        {
            var document = JsonDocument.Parse(body, Options);
            if (document.RootElement.ValueKind == JsonValueKind.Object && HoldsOnlyText(body)) return document;
            document.Dispose();
        }
        catch (JsonException)
        {
            // Refused below, as any other body that is no object.
        }
        throw new Refusal(ErrorCode.ModelValidation, "The request's body is no JSON object");
    }

    // The parser looks into texts only when they are read, which would be in the middle of the work: broken UTF-8, or an escaped half of a
    // letter, has to show before.
    static bool HoldsOnlyText(ReadOnlySpan<byte> json)
    {
        if (!Utf8.IsValid(json)) return false;
        if (!json.Contains((byte)'\\')) return true;
        var reader = new Utf8JsonReader(json, new JsonReaderOptions { MaxDepth = Options.MaxDepth });
        try
        {
            while (reader.Read())
            {
                if (reader.TokenType is JsonTokenType.String or JsonTokenType.PropertyName && reader.ValueIsEscaped) reader.GetString();
            }
            return true;
        }
        catch (InvalidOperationException)
        {
            return false;
        }
    }

    /// <summary>Reads a form, or an address's query, as an object of texts.</summary>
    public static JsonDocument ParseForm(string form)
    {
        var fields = ReadFields(form);
        var buffer = new ArrayBufferWriter<byte>();
        using (var writer = new Utf8JsonWriter(buffer))
        {
            writer.WriteStartObject();
            foreach (var (name, value) in fields) writer.WriteString(name, value.ToString());
            writer.WriteEndObject();
        }
        return JsonDocument.Parse(buffer.WrittenMemory, Options);
    }

    static Dictionary<string, StringValues> ReadFields(string form)
    {
        try
        {
            return new FormReader(form).ReadForm();
        }
        catch (InvalidDataException exception)
        {
            throw new Refusal(ErrorCode.BadRequest, exception.Message);
        }
    }
}
