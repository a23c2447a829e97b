using System.Diagnostics.CodeAnalysis;
using Velkor.Services.Authorization;

namespace Velkor.Authorization;

/// <summary>Who is signed in, as far as requests need to know: the pair of tokens in memory and the one that outlives the run.</summary>
public static class AuthorizationManager
{
    static readonly RunSlot<Tokens> tokens = new();

    sealed record Tokens(string? Access, string? Refresh);

    /// <summary>The access token that requests carry.</summary>
    public static string? Jwt => tokens.Value?.Access;

    /// <summary>What a new pair is asked for with.</summary>
    public static string? RefreshJwt => tokens.Value?.Refresh;

    public static bool IsLoggedIn =>
        !string.IsNullOrEmpty(QurelPlayerPrefs.p_Name.p_Value) && !string.IsNullOrEmpty(QurelPlayerPrefs.p_VorsaneToken.p_Value);

    /// <summary>Goes on with another pair of tokens. False when there is none.</summary>
    /// <param name="updatePlayerPrefs">Whether the next start begins with this pair.</param>
    public static bool UpdateJwt([NotNullWhen(true)] JwtData? jwtData, bool updatePlayerPrefs)
    {
        if (jwtData is null)
        {
            AppRun.Current.Log.Error("Trying to update JWT with invalid JwtData");
            return false;
        }
        var pair = new Tokens(jwtData.Jwt, jwtData.JwtRefreshToken);
        if (pair == tokens.Value) return true;
        AppRun.Current.Log.Info(
            $"Updating JWT! GameConfig.App='{GameConfig.App}', jwtData='{jwtData}', updatePlayerPrefs='{updatePlayerPrefs}'");
        tokens.Value = pair;
        if (!updatePlayerPrefs) return true;
        Store(QurelPlayerPrefs.p_VorsaneProfileId, jwtData.ProfileId);
        Store(QurelPlayerPrefs.p_VorsaneToken, jwtData.Jwt);
        Store(QurelPlayerPrefs.p_VorsaneRefreshToken, jwtData.JwtRefreshToken);
        // The old refresh token will soon be worth nothing: whoever is killed now must not wake up with it.
        _ = Preferences.Current.Save();
        return true;
    }

    /// <summary>Ends a sign-in that the backend no longer renews.</summary>
    public static void JwtExpired()
    {
        AppRun.Current.Log.Info("AuthorizationManager:JwtExpired");
        if (!IsLoggedIn) return;
        tokens.Value = null;
        QurelPlayerPrefs.p_Name.Clear();
        QurelPlayerPrefs.p_VorsaneProfileId.Clear();
        QurelPlayerPrefs.p_VorsaneToken.Clear();
        QurelPlayerPrefs.p_VorsaneRefreshToken.Clear();
    }

    static void Store(PlayerPrefRecord<string> record, string? value)
    {
        if (!string.IsNullOrEmpty(value)) record.p_Value = value;
    }
}
