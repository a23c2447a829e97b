using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Accounts;

/// <summary>What may be a user name or an e-mail address. Both are compared without regard to case.</summary>
internal static class Names
{
    public static readonly IReadOnlyList<string> Rude = ["ARSCHLOCH", "ASSHOLE", "BITCH", "CUNT", "FOTZE", "FUCK", "HURENSOHN", "WHORE", "WICHSER"];

    public static string KeyOf(string name) => name.Trim().ToUpperInvariant();

    public static void CheckUserName(string name)
    {
        var key = KeyOf(name);
        if (key.Length is < 6 or > 32 || !key.All(static letter => char.IsLetterOrDigit(letter) || letter is '_' or '-' or '.') || !key.EnumerateRunes().All(Writing.IsSeen)
            || key.Contains("QUREL", StringComparison.Ordinal))
            throw new Refusal(ErrorCode.InvalidUserName, "This user name can't be used");
        if (Rude.Any(word => key.Contains(word, StringComparison.Ordinal))) throw new Refusal(ErrorCode.Profanity, "This user name can't be used");
    }

    public static void CheckUserNameIsFree(Store store, string name)
    {
        if (store.Any("SELECT 1 FROM accounts_users WHERE name_key = ?1", KeyOf(name)))
            throw new Refusal(ErrorCode.UserNameTaken, "This user name is taken");
    }

    /// <summary>One "@" with something on both sides, and a domain with a dot. The mail that is sent there proves the rest.</summary>
    public static void CheckEmail(string email)
    {
        var at = email.IndexOf('@');
        var domain = email.AsSpan(at + 1);
        var dot = domain.LastIndexOf('.');
        if (email.Length > 254 || at < 1 || dot < 1 || dot == domain.Length - 1 || domain.Contains('@') || email.Any(char.IsWhiteSpace) || email.Any(char.IsControl))
            throw new Refusal(ErrorCode.InvalidEmailFormat, "This is no e-mail address");
    }

    public static void CheckEmailIsFree(Store store, string email, string? except = null)
    {
        if (store.Any("SELECT 1 FROM accounts_users WHERE email_key = ?1 AND id IS NOT ?2", KeyOf(email), except))
            throw new Refusal(ErrorCode.AuthInUse, "There is already an account with this e-mail address");
    }
}
