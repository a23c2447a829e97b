using System.Globalization;
using System.Security.Cryptography;
using Velkor.Backend.Requests;

namespace Velkor.Backend.Accounts;

internal static class Passwords
{
    const int Rounds = 210_000;
    const int Length = 32;

    /// <summary>The text to store: rounds, salt and hash, so that the rounds can grow later.</summary>
    public static string Hash(string password, byte[] salt) =>
        string.Create(CultureInfo.InvariantCulture, $"{Rounds}.{Convert.ToBase64String(salt)}.{Convert.ToBase64String(Derive(password, salt, Rounds))}");

    public static bool Matches(string password, string stored)
    {
        var parts = stored.Split('.');
        var derived = Derive(password, Convert.FromBase64String(parts[1]), int.Parse(parts[0], CultureInfo.InvariantCulture));
        return CryptographicOperations.FixedTimeEquals(derived, Convert.FromBase64String(parts[2]));
    }

    /// <summary>Refuses a new password that is too weak.</summary>
    public static void Check(string password)
    {
        if (password.Any(char.IsWhiteSpace)) throw new Refusal(ErrorCode.PasswordWhitespace, "The password contains a space");
        if (!password.Any(char.IsDigit)) throw new Refusal(ErrorCode.PasswordNumber, "The password has no digit");
        if (!password.Any(char.IsAsciiLetterLower)) throw new Refusal(ErrorCode.PasswordLower, "The password has no small letter");
        if (!password.Any(char.IsAsciiLetterUpper)) throw new Refusal(ErrorCode.PasswordUpper, "The password has no capital letter");
        if (password.Length is < 8 or > 64) throw new Refusal(ErrorCode.PasswordLength, "The password must have 8 to 64 characters");
    }

    static byte[] Derive(string password, byte[] salt, int rounds) =>
        Rfc2898DeriveBytes.Pbkdf2(password, salt, rounds, HashAlgorithmName.SHA512, Length);
}
