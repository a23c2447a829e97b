using System.Text.RegularExpressions;
using Velkor.Services;
using Velkor.Services.Authorization;

namespace Velkor.Login;

/// <summary>
/// What may be typed into the sign-in forms. Each rule answers with what is wrong, with nothing when all is well, and with an empty text
/// for a field that is still to be filled in.
/// </summary>
public static partial class LoginUtils
{
    public const int MIN_USERNAME_SIGNIN_LENGTH = 3, MIN_USERNAME_LENGTH = 6, MAX_USERNAME_LENGTH = 32, MIN_PASSWORD_LENGTH = 6;

    [GeneratedRegex(@"^(?=.{8,64}$)(?=.*\d)(?=.*[a-z])(?=.*[A-Z])(^\S*$)")]
    private static partial Regex NewPassword { get; }

    /// <summary>Names are kept as people write them, and compared without regard to case.</summary>
    public static string NameOf(string typed) => typed.Trim();

    public static string? CheckSigninUsername(string name) =>
        CheckLength(name, MIN_USERNAME_SIGNIN_LENGTH, "Profiles/USERNAME_TOO_SHORT");

    public static string? CheckSigninPassword(string password) =>
        CheckLength(password, MIN_PASSWORD_LENGTH, "Profiles/PASSWORD_TOO_SHORT");

    public static string? CheckNewPassword(string password) =>
        Check(password, NewPassword.IsMatch(password), "Error/AUTH_PASSWORD_MIN_REQ");

    public static string? CheckEmail(string email) => Check(email, EmailUtility.IsValid(email), "Profiles/EMAIL_INVALID");

    /// <summary>What can be said of a new name without asking the backend.</summary>
    public static string? CheckNewUsername(string name) =>
        CheckLength(name, MIN_USERNAME_LENGTH, "Profiles/USERNAME_TOO_SHORT")
        ?? Check(name, !name.Contains("QUREL", StringComparison.OrdinalIgnoreCase), "Profiles/USERNAME_NOT_AVAILABLE");

    /// <summary>Asks whether a new name can be had. Where nobody can tell now, signing up will.</summary>
    public static async Task<string?> CheckAvailability(string name)
    {
        if (CheckNewUsername(name) is { } problem) return problem;
        return (await AuthorizationService.Instance.ValidateUsername(new ValidateUsernameRequest(name))).ServerCode switch
        {
            ErrorCodes.USERNAME_TAKEN => I2Loc.Get("Profiles/USERNAME_NOT_AVAILABLE"),
            ErrorCodes.INVALID_USERNAME or ErrorCodes.PROFANITY => I2Loc.Get("Error/AUTH_INVALID_USERNAME"),
            _ => null,
        };
    }

    static string? CheckLength(string text, int least, string term) => Check(text, text.Length >= least, term, $"{least}");

    static string? Check(string text, bool isGood, string term, params string[] args) => text.Length == 0 ? "" : isGood ? null : I2Loc.Get(term, args);
}
