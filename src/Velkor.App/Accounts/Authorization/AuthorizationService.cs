using Velkor.Settings;

namespace Velkor.Services.Authorization;

/// <summary>Accounts and tokens at the backend.</summary>
public sealed class AuthorizationService : Service<AuthorizationService>
{
    internal const string RefreshJwtEndpoint = "auth://auth/refresh_jwt";
    internal const string BrimetAppJWTEndpoint = "auth://auth/brimet_app_jwt";

    const int DefaultTimeout = 30;

    readonly GroupedRefresh refreshes = new(RefreshJwt);
    readonly GroupedRefresh companionRefreshes = new(_ => RefreshBrimetJwt());

    static int Timeout => ConfigManager.Get(ConfigSection.UI, "ConvertAnonymousUserTimeoutSec", DefaultTimeout);

    public Task<ServiceResult<JwtData>> SignIn(VorsaneLoginRequest request) =>
        Post<JwtData>("auth://auth/signin", request with { AppLang = AppLanguage, DeviceLang = DeviceLanguage }, timeout: Timeout);

    public Task<ServiceResult<JwtData>> RegisterGuest() =>
        Post<JwtData>(
            "auth://auth/register_guest", new VorsaneLoginRequest { AppLang = AppLanguage, DeviceLang = DeviceLanguage }, timeout: Timeout);

    public Task<ServiceResult<JwtData>> RegisterUser(VorsaneRegisterUserRequest request) =>
        Post<JwtData>("auth://auth/register_user", request with { AppLang = AppLanguage, DeviceLang = DeviceLanguage }, timeout: Timeout);

    public Task<ServiceResult<ValidateResponse>> ValidateUsername(ValidateUsernameRequest request) =>
        Post<ValidateResponse>("auth://auth/validate_username", request, timeout: Timeout);

    public Task<ServiceResult<ValidateResponse>> ValidateEmail(ValidateEmailRequest request) =>
        Post<ValidateResponse>("auth://auth/validate_email", request, timeout: Timeout);

    /// <summary>Whether there is an account for a person of another sign-in service.</summary>
    public Task<ServiceResult<UserExistsResponse>> CheckIfUserExists(UserExistsRequest request, int? timeout = null) =>
        Post<UserExistsResponse>("auth://auth/exists", request, timeout: timeout ?? Timeout);

    /// <summary>Sends the mail with the confirmation link once more. The person learns when that fails.</summary>
    public async Task<bool> SendVerificationEmail()
    {
        var sent = await Get("auth://auth/send_email_verification");
        if (!sent.IsSuccess) PopupManager.Instance?.DisplayServerErrorPopup(sent, "failed to send email verification");
        return sent.IsSuccess;
    }

    /// <summary>The last mail to the person. Only a server that sends no real ones tells it.</summary>
    public Task<ServiceResult<MailData>> FetchMail() => Get<MailData>("auth://auth/outbox");

    /// <summary>
    /// Exchanges an expired pair of tokens for a new one. However many ask for the same pair, the backend is asked once: a refresh token is
    /// worth one exchange.
    /// </summary>
    /// <param name="onlyGuest">Whether whoever is a member by now gets none.</param>
    public Task<ServiceResult<JwtData>> GroupedRefreshJwtAsync(string expiredJwt, string refreshJwt, bool onlyGuest = false) =>
        refreshes.Get(new(expiredJwt, refreshJwt, OnlyGuest: onlyGuest));

    /// <summary>Gets tokens for the app that this one acts as now, in the name of whoever is signed in here.</summary>
    public Task<ServiceResult<JwtData>> GroupedRefreshBrimetJwtAsync(string expiredJwt, string refreshJwt) =>
        companionRefreshes.Get(new(expiredJwt, refreshJwt, GameConfig.App));

    static Task<ServiceResult<JwtData>> RefreshJwt(JwtRequestInfo pair)
    {
        AppRun.Current.Log.Info("Refreshing expired JWT");
        return Post<JwtData>(RefreshJwtEndpoint, new RefreshJwtRequest(pair.RefreshJwt, pair.OnlyGuest), timeout: Timeout);
    }

    static async Task<ServiceResult<JwtData>> RefreshBrimetJwt()
    {
        AppRun.Current.Log.Info("Refreshing expired JWT");
        var given = await Get<JwtData>(BrimetAppJWTEndpoint);
        if (!given.IsSuccess) PopupManager.Instance?.DisplayServerErrorPopup(given, $"{nameof(AuthorizationService)} failed to refresh JWT");
        return given;
    }

    static string DeviceLanguage => (Language.Of(Localization.Current.DeviceCulture) ?? Language.All[0]).Name;

    static string AppLanguage => AppSettings.language.p_Value is { Length: > 0 } chosen ? chosen : DeviceLanguage;
}
