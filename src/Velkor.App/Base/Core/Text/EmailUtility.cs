using System.Text.RegularExpressions;

namespace Velkor;

public static class EmailUtility
{
    internal const string AddressInText = @"\b[!#$%&'*+./0-9=?_`a-zA-Z{|}~^-]+@[.0-9a-zA-Z-]+\.[a-z]{2,}\b";

    const string Foreign = @"\u00A0-\uD7FF\uF900-\uFDCF\uFDF0-\uFFEF";
    const string Atom = $@"[a-z\d!#$%&'*+\-/=?^_`{{|}}~{Foreign}]+";
    const string Blank = @"(([\x20\x09]*\x0d\x0a)?[\x20\x09]+)";
    const string QuotedLetter = $@"([\x01-\x08\x0b\x0c\x0e-\x1f\x7f\x21\x23-\x5b\x5d-\x7e{Foreign}]|\\[\x01-\x09\x0b\x0c\x0d-\x7f{Foreign}])";
    const string Quoted = $@"\x22({Blank}?{QuotedLetter})*{Blank}?\x22";
    const string Inner = $@"[a-z\d\-._~{Foreign}]*";
    const string Domain = $@"([a-z\d{Foreign}]({Inner}[a-z\d{Foreign}])?\.)+[a-z{Foreign}]({Inner}[a-z{Foreign}])?\.?";

    // Without backtracking: with it, a text such as "a@a.a.a.a.a.a.a.1" takes twice as long for each further letter, and the app stands.
    static readonly Regex _regex = new($@"^({Atom}(\.{Atom})*|{Quoted})@{Domain}$",
        RegexOptions.IgnoreCase | RegexOptions.ExplicitCapture | RegexOptions.NonBacktracking | RegexOptions.CultureInvariant);
    static readonly Regex addressInText = new(AddressInText, RegexOptions.NonBacktracking);

    /// <summary>Whether a whole text is an e-mail address.</summary>
    public static bool IsValid(object? value) => value is string text && _regex.IsMatch(text);

    /// <summary>Whether a text holds an e-mail address; links use it to tell mail from the web.</summary>
    public static bool IsEmailAddress(string? address) => !string.IsNullOrEmpty(address) && addressInText.IsMatch(address);

    /// <summary>Opens a new e-mail in the system's own program.</summary>
    public static void SendEmail(string email, string subject, string body)
    {
        var receiver = Uri.EscapeDataString(email).Replace("%40", "@", StringComparison.Ordinal);
        Addresses.Open($"mailto:{receiver}?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(body)}");
    }
}
