using Velkor.Services;

namespace Velkor.Authorization;

/// <summary>What people are told when signing in or up is refused.</summary>
public static class AuthErrors
{
    /// <summary>The text for a refusal; none for what has nothing to do with the account, such as a lost connection.</summary>
    public static string? TextOf(ServiceResult result) => TextOf(result.ServerCode)
        ?? (result.Error?.Code?.Code == ErrorCodes.TOO_MANY_REQUESTS ? I2Loc.Get("Profiles/TOO_MANY_LOGIN_ATTEMPTS") : null);

    /// <summary>The text for one of the backend's numbers.</summary>
    public static string? TextOf(int? code) => TermOf(code) is { } term ? I2Loc.Get(term) : null;

    /// <summary>Tells the person in a popup.</summary>
    public static void Show(ServiceResult result)
    {
        if (TextOf(result) is { } text) PopupManager.Instance?.Instantiate(text, I2Loc.Get("Common/Error"));
        else PopupManager.Instance?.DisplayServerErrorPopup(result);
    }

    static string? TermOf(int? code) => code switch
    {
        ErrorCodes.INVALID_AUTH_TYPE => "Error/AUTH_INVALID_AUTH_TYPE",
        ErrorCodes.BLOCKED_DEVICE => "Error/AUTH_BLOCKED_DEVICE",
        ErrorCodes.BLOCKED_EMAIL => "Error/AUTH_BLOCKED_EMAIL",
        ErrorCodes.MISSING_AGE_VERIFICATION => "Error/AUTH_MISSING_AGE_VERIFICATION",
        ErrorCodes.AUTH_IN_USE => "Error/AUTH_AUTH_IN_USE",
        ErrorCodes.USERNAME_TAKEN => "Error/AUTH_USERNAME_TAKEN",
        // nobody is taught which word gave offence
        ErrorCodes.INVALID_USERNAME or ErrorCodes.PROFANITY => "Error/AUTH_INVALID_USERNAME",
        ErrorCodes.INVALID_EMAIL_FORMAT => "Error/AUTH_INVALID_EMAIL_FORMAT",
        ErrorCodes.PASSWORD_WHITESPACE => "Error/AUTH_PASSWORD_WHITESPACE",
        ErrorCodes.PASSWORD_NUMBER => "Error/AUTH_PASSWORD_NUMBER",
        ErrorCodes.PASSWORD_LOWER => "Error/AUTH_PASSWORD_LOWER",
        ErrorCodes.PASSWORD_UPPER => "Error/AUTH_PASSWORD_UPPER",
        ErrorCodes.PASSWORD_LENGTH => "Error/AUTH_PASSWORD_LENGTH",
        ErrorCodes.NO_USER_FOR_CREDENTIALS => "Error/AUTH_NO_USER_FOR_CREDENTIALS",
        ErrorCodes.INVALID_CREDENTIALS => "Error/AUTH_INVALID_CREDENTIALS",
        ErrorCodes.EXTERNAL_AUTH_ERROR => "Error/AUTH_EXTERNAL_AUTH_ERROR",
        ErrorCodes.REFRESH_JWT_EXPIRED => "Profiles/RELOGIN_DUE_TO_INACTIVITY",
        ErrorCodes.TOO_MANY_REQUESTS => "Profiles/TOO_MANY_LOGIN_ATTEMPTS",
        _ => null,
    };
}
