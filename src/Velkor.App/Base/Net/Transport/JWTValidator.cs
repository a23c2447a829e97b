using Velkor.Authorization;
using Velkor.Services;
using Velkor.Services.Authorization;

namespace Velkor;

/// <summary>
/// Renews an expired access token, once for all calls that meet it, and has them sent again. Until signing in is over, the start-up sees to
/// tokens by itself.
/// </summary>
sealed class JWTValidator : IValidator
{
    readonly HashSet<string> expired = [];

    public async Task<ValidationResult> ValidateRequestAsync(VelkorWebRequest request)
    {
        if (!IsSigningInOver) return ValidationResult.Valid;
        if (!AuthorizationManager.IsLoggedIn) return ValidationResult.Invalid;
        var asksForToken = request.Endpoint is AuthorizationService.RefreshJwtEndpoint or AuthorizationService.BrimetAppJWTEndpoint;
        return expired.Contains(request.JWT) && !asksForToken ? await Renew(request) : ValidationResult.Valid;
    }

    public async Task<ValidationResult> ValidateResponseAsync(VelkorWebRequest request, Response? response)
    {
        request.Hindrance = null;
        var code = IsExpiredForOlder(request) ? ErrorCodes.JWT_EXPIRED : response?.Error?.QurelCode;
        if (!IsSigningInOver || code is null) return ValidationResult.Valid;
        if (!AuthorizationManager.IsLoggedIn) return ValidationResult.Invalid;
        switch (code)
        {
            case ErrorCodes.JWT_EXPIRED:
                // the renewal itself must not wait for a renewal: that would be its own end
                if (request.Endpoint == AuthorizationService.RefreshJwtEndpoint) return ValidationResult.Invalid;
                if (request.JWT != "") expired.Add(request.JWT);
                return await Renew(request);
            case ErrorCodes.REFRESH_JWT_EXPIRED:
                AppRun.Current.Log.Warning("JWTValidator:REFRESH_JWT_EXPIRED");
                AuthorizationManager.JwtExpired();
                return ValidationResult.Invalid;
            default:
                return ValidationResult.Valid;
        }
    }

    /// <summary>The older backends say nothing to whoever has no token that counts.</summary>
    static bool IsExpiredForOlder(VelkorWebRequest request) =>
        request.Server != NetworkUtility.Server.Vorsane && request.JWT != "" && request.Sending is { ResponseCode: ErrorCodes.FORBIDDEN, Bytes.Length: 0 };

    static bool IsSigningInOver => StartupManager.Instance?.PreAuthStartupCompleted == true;

    async Task<ValidationResult> Renew(VelkorWebRequest request)
    {
        // Whoever made this request has signed out meanwhile: it must not be sent again in the name of somebody else.
        if (request.JWT != "" && !AuthorizationManager.IsOwnToken(request.JWT)) return ValidationResult.Invalid;
        // A late answer may speak of a token that was replaced long ago.
        if (AuthorizationManager.Jwt is { Length: > 0 } current && current != request.JWT && !expired.Contains(current))
            return ValidationResult.Resend;
        AppRun.Current.Log.Info("JWTValidator:JWT_EXPIRED");
        var renewed = await AuthorizationService.Instance.GroupedRefreshJwtAsync(request.JWT, AuthorizationManager.RefreshJwt ?? "");
        // whoever has to sign in again is led there
        if (!renewed.IsSuccess && renewed.ServerCode != ErrorCodes.REFRESH_JWT_EXPIRED) request.Hindrance = renewed;
        if (!renewed.HasData || !AuthorizationManager.IsOwnToken(request.JWT)) return ValidationResult.Invalid;
        // while the app acts as another edition, the stored tokens stay those of its own
        AuthorizationManager.UpdateJwt(renewed.Data, updatePlayerPrefs: GameConfig.IsDefaultAppSet);
        return ValidationResult.Resend;
    }
}
