namespace Velkor.Backend.Accounts;

/// <summary>How an account is signed in to, as clients name it.</summary>
internal static class AuthType
{
    public const string Own = "qurel";
    public const string Guest = "anonymous";
    public const string Facebook = "facebook";
    public const string Google = "google";
    public const string Apple = "apple";

    /// <summary>Another service vouches for the person.</summary>
    public static bool IsProvider(string type) => type is Facebook or Google or Apple;
}
