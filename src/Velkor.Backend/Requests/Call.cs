using System.Buffers;
using System.Text.Json;

namespace Velkor.Backend.Requests;

/// <summary>One request on its way: what it asks for, who asks, and the answer as it is written.</summary>
internal sealed class Call
{
    static readonly JsonWriterOptions Unchecked = new() { SkipValidation = true };

    readonly ArrayBufferWriter<byte> answer = new(512);
    readonly bool plain;
    long dataStart;

    public Call(string route, bool plain)
    {
        Route = route;
        this.plain = plain;
        Data = new Utf8JsonWriter(answer, Unchecked);
    }

    public string Route { get; }

    /// <summary>The host that the client spoke to; links in mails lead back to it.</summary>
    public string Host { get; init; } = "";

    /// <summary>The edition's lower-case name.</summary>
    public string App { get; init; } = "";

    /// <summary>The present, the same for the whole request.</summary>
    public DateTimeOffset Now { get; init; }

    /// <summary>Marks the request among all that were signed in the same time, so that it counts once.</summary>
    public Guid Nonce { get; init; }

    public long SignedAt { get; init; }

    /// <summary>The client believes to be signed in, whether or not its token still counts.</summary>
    public bool HasToken { get; init; }

    public string? ProfileOrNone { get; set; }

    /// <summary>The signed-in person's profile.</summary>
    public string Profile => ProfileOrNone ?? throw new Refusal(ErrorCode.TokenExpired, "Sign in first");

    public Body Body { get; set; }

    /// <summary>Takes the answer's data, as one value. An answer without any is an empty object.</summary>
    public Utf8JsonWriter Data { get; }

    public int Status { get; private set; } = 200;

    public ErrorCode? Error { get; private set; }

    /// <summary>Why it was refused.</summary>
    public string Message { get; private set; } = "";

    public ReadOnlyMemory<byte> Answer => answer.WrittenMemory;

    /// <summary>Opens the envelope, so that the handler writes nothing but its data.</summary>
    public void Begin()
    {
        answer.ResetWrittenCount();
        Data.Reset();
        if (!plain)
        {
            Data.WriteStartObject();
            Data.WriteNumber("status", 200);
            Data.WritePropertyName("data");
        }
        dataStart = Data.BytesCommitted + Data.BytesPending;
    }

    public void End()
    {
        if (Data.BytesCommitted + Data.BytesPending == dataStart)
        {
            Data.WriteStartObject();
            Data.WriteEndObject();
        }
        if (!plain) Data.WriteEndObject();
        Data.Flush();
    }

    /// <summary>Replaces whatever was written by the error.</summary>
    public void Refuse(Refusal refusal)
    {
        Status = refusal.Status;
        (Error, Message) = (refusal.Code, refusal.Message);
        answer.ResetWrittenCount();
        Data.Reset();
        if (plain) WritePlainError(refusal);
        else WriteError(refusal);
        Data.Flush();
    }

    void WriteError(Refusal refusal)
    {
        Data.WriteStartObject();
        Data.WriteNumber("status", refusal.Status);
        Data.WriteStartObject("error");
        Data.WriteString("custom_message", refusal.Message);
        Data.WriteString("reason", refusal.Reason);
        Data.WriteStartObject("status_code");
        Data.WriteString("code_type", refusal.Code.ToString());
        Data.WriteNumber("code", refusal.Status);
        Data.WriteString("title", refusal.Code.ToString());
        Data.WriteString("message", refusal.Message);
        Data.WriteEndObject();
        Data.WriteNumber("qurel_code", (int)refusal.Code);
        Data.WriteEndObject();
        Data.WriteEndObject();
    }

    // Clients of the older services go by the HTTP status: 503 is maintenance, and a 403 that speaks of an update asks for one.
    void WritePlainError(Refusal refusal)
    {
        Status = refusal.Code switch
        {
            ErrorCode.Maintenance => 503,
            ErrorCode.TokenExpired => 403,
            _ => refusal.Status,
        };
        if (refusal.Code == ErrorCode.TokenExpired) return;
        Data.WriteStartObject();
        Data.WriteNumber("status_code", Status);
        Data.WriteString("status_msg", refusal.Code == ErrorCode.ForcedUpdate ? "Please update the app" : refusal.Message);
        Data.WriteString("msg", refusal.Message);
        Data.WriteEndObject();
    }
}
