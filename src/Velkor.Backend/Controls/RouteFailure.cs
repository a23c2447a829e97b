namespace Velkor.Backend.Controls;

/// <summary>How a route is to fail, for tests and for trying things out.</summary>
public sealed record RouteFailure
{
    /// <summary>The error number in the envelope; 0 sends the bare HTTP status without any body.</summary>
    public int Code { get; init; }

    public int Status { get; init; } = 500;

    public string Message { get; init; } = "This failure was asked for";

    /// <summary>Does the work and then cuts the connection, as when an answer is lost on its way.</summary>
    public bool LosesAnswer { get; init; }

    /// <summary>How many requests fail before the route works again.</summary>
    public int Times { get; init; } = int.MaxValue;
}
