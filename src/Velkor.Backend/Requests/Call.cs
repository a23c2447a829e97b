namespace Velkor.Backend.Requests;

/// <summary>One request on its way: what it asks for, who asks, and the answer.</summary>
/// <param name="plain">For the older services, whose answers have no envelope.</param>
internal sealed class Call(string route, bool plain)
{
    /// <summary>Says which of the person's devices asks.</summary>
    public const string DeviceHeader = "X-QUREL-UID";

    static readonly object Nothing = new { };

    public string Route => route;

    /// <summary>
    /// The edition's lower-case name: the signed-in profile's own, and the one that the client names only where nobody need be signed in.
    /// </summary>
    public string App { get; set; } = "";

    /// <summary>The edition that the client says it acts as. It decides nothing but where somebody wants to go on.</summary>
    public string NamedApp { get; init; } = "";

    public string Device { get; init; } = "";

    /// <summary>What the person reads, one of those in <see cref="Languages"/>.</summary>
    public string Language { get; init; } = Languages.English;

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

    public int Status { get; private set; } = 200;

    public ErrorCode? Error { get; private set; }

    /// <summary>Why it was refused.</summary>
    public string Message { get; private set; } = "";

    public byte[] Answer { get; private set; } = [];

    /// <summary>Writes what a route answers with.</summary>
    public void Give(object? data) => Answer = data switch
    {
        _ when plain => Wire.Write(data ?? Nothing),
        WholeAnswer whole => whole.Write(),
        _ => Wire.Write(new { Status, Data = data ?? Nothing }),
    };

    /// <summary>Replaces whatever was written by the error.</summary>
    public void Refuse(Refusal refusal)
    {
        Status = refusal.Status;
        (Error, Message) = (refusal.Code, refusal.Message);
        Answer = plain ? WritePlain(refusal) : Write(refusal);
    }

    static byte[] Write(Refusal refusal) => Wire.Write(new
    {
        refusal.Status,
        Error = new
        {
            CustomMessage = refusal.Message,
            refusal.Reason,
            StatusCode = new { CodeType = refusal.Code.ToString(), Code = refusal.Status, Title = refusal.Code.ToString(), refusal.Message },
            QurelCode = refusal.Code,
        },
    });

    // Clients of the older services go by the HTTP status: 503 is maintenance, and a 403 that speaks of an update asks for one.
    byte[] WritePlain(Refusal refusal)
    {
        Status = refusal.Code switch
        {
            ErrorCode.Maintenance => 503,
            ErrorCode.TokenExpired => 403,
            _ => refusal.Status,
        };
        if (refusal.Code == ErrorCode.TokenExpired) return [];
        var message = refusal.Code == ErrorCode.ForcedUpdate ? "Please update the app" : refusal.Message;
        return Wire.Write(new { StatusCode = Status, StatusMsg = message, Msg = refusal.Message });
    }
}
