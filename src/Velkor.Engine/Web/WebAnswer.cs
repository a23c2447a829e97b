using System.Text;

namespace Velkor.Engine;

/// <summary>How a request ended. A response code of zero says that there was no whole answer.</summary>
sealed record WebAnswer(long ResponseCode, string Error, byte[] Bytes, IReadOnlyDictionary<string, string> Headers)
{
    string? text;

    public static WebAnswer Failed(string error) => new(0, error, [], new Dictionary<string, string>());

    /// <summary>The body as text, in the encoding that the server names or else UTF-8.</summary>
    public string Text => text ??= Decode();

    string Decode()
    {
        using var reader = new StreamReader(new MemoryStream(Bytes), NamedEncoding() ?? Encoding.UTF8);
        return reader.ReadToEnd();
    }

    Encoding? NamedEncoding()
    {
        if (!System.Net.Http.Headers.MediaTypeHeaderValue.TryParse(Headers.GetValueOrDefault("Content-Type"), out var type) || type.CharSet is null) return null;
        try
        {
            return Encoding.GetEncoding(type.CharSet.Trim('"'));
        }
        catch (ArgumentException)
        {
            return null; // an encoding that nobody knows
        }
    }
}
