using System.Text.Json;
using System.Text.Json.Serialization;

namespace Velkor.Services;

/// <summary>The envelope of every answer. An <see cref="Error"/> in it is what makes a call fail, whatever the status.</summary>
public class Response
{
    [JsonPropertyName("status")]
    public int HttpStatusCode { get; set; }
    public Error? Error { get; set; }
}

public class Response<T> : Response
{
    public T? Data { get; set; }
}

/// <summary>For routes that only say how many.</summary>
public sealed record CountResponse(int Count);

/// <summary>Why the backend refused.</summary>
public sealed record Error
{
    public string? CustomMessage { get; init; }
    public string? Reason { get; init; }

    /// <summary>Details that some routes give, to be read with <see cref="JsonMapper.Read{T}(JsonElement)"/>.</summary>
    public JsonElement? Fields { get; init; }
    public JsonElement? CustomFields { get; init; }

    [JsonPropertyName("status_code")]
    public ErrorCode? Code { get; init; }

    /// <summary>The number by which the app tells errors apart: one of <see cref="ErrorCodes"/>.</summary>
    public int QurelCode { get; init; }
}

public sealed record ErrorCode(string? CodeType, int Code, string? Title, string? Message);
