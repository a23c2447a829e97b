namespace Velkor.Backend.Requests;

/// <summary>Ends a request with an error that the client knows. Thrown inside a change, it undoes the change.</summary>
internal sealed class Refusal(ErrorCode code, string message, string reason = "") : Exception(message)
{
    /// <summary>The exact words by which clients recognise a wrong clock.</summary>
    public const string TooOld = "This request was received too long after its create and could have been tampered with";

    public ErrorCode Code { get; } = code;

    public string Reason { get; } = reason;

    public int Status { get; } = code switch
    {
        ErrorCode.TokenExpired or ErrorCode.RefreshTokenExpired or ErrorCode.Maintenance => 401,
        ErrorCode.ForcedUpdate => 403,
        ErrorCode.NotFoundInDatabase or ErrorCode.NotImplemented => 404,
        < (ErrorCode)1000 => (int)code,
        _ => 400,
    };

    public static Refusal MissingField(string name) => new(ErrorCode.MissingField, $"The field {name} is missing", name);

    public static Refusal WrongField(string name) => new(ErrorCode.ModelValidation, $"The field {name} has a wrong value", name);
}
