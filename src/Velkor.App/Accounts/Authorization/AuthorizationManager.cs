using System.Diagnostics.CodeAnalysis;
using Velkor.Services;
using Velkor.Services.Authorization;

namespace Velkor.Authorization;

/// <summary>
/// Who is signed in: the pair of tokens, the ways to get one, and what happens when it is worth nothing any more. The start of this
/// manager ends when somebody is signed in, so the whole start-up waits for people on the sign-in screens.
/// </summary>
public sealed partial class AuthorizationManager : StartupSingleton<AuthorizationManager>, IStartupSystemAsync
{
    static readonly RunSlot<Tokens> tokens = new();

    /// <summary>All access tokens that the person has had since they signed in, or came to the edition in which they are.</summary>
    static readonly RunSlot<HashSet<string>> issued = new();

    /// <summary>Whether the person has agreed to how people talk to each other here.</summary>
    public static readonly PersonalPrefRecord<bool> HasWarnedCommentRules = new("HAS_WARNED_COMMENT_RULES");

    sealed record Tokens(string? Access, string? Refresh);

    /// <summary>The access token that requests carry.</summary>
    public static string? Jwt => tokens.Value?.Access;

    /// <summary>What a new pair is asked for with.</summary>
    public static string? RefreshJwt => tokens.Value?.Refresh;

    public static bool IsLoggedIn =>
        !string.IsNullOrEmpty(QurelPlayerPrefs.p_Name.p_Value) && !string.IsNullOrEmpty(QurelPlayerPrefs.p_VorsaneToken.p_Value);

    public async Task<bool> StartupAsync()
    {
        if (!NetworkUtility.IsInternetReachable) return false;
        NavigationManager.Existing.Initialize(IsLoggedIn);
        // whoever signs in must see what fails, although the app still starts
        StartupManager.Instance?.ShowErrorPopups();
        if (IsLoggedIn) await Relogin();
        if (IsLoggedIn) return true;
        RoutineManager.Start(HideSplash);
        await WaitForLoginFlow();
        return true;
    }

    /// <summary>What loads has come to its end for now: behind the page on which people sign in nothing moves, and nobody finds it there.</summary>
    static async Task HideSplash(CancellationToken token)
    {
        await Wait.Until(static () => IsLoggedIn || NavigationManager.Instance is { AnyValidSceneLoaded: true, Navigating: false }, token);
        if (!IsLoggedIn) SplashScreenController.Instance?.Hide();
    }

    /// <summary>
    /// Exchanges the stored tokens for new ones. Where that fails for another reason than their age, the start goes on with the old ones: loading
    /// the profile tries again, and asks in the end. So nobody needs to be told here already that there is no connection, or that the clock is wrong.
    /// </summary>
    async Task Relogin()
    {
        var stored = new Tokens(QurelPlayerPrefs.p_VorsaneToken.p_Value, QurelPlayerPrefs.p_VorsaneRefreshToken.p_Value);
        Use(stored);
        var renewed = await AuthorizationService.Instance.GroupedRefreshJwtAsync(stored.Access!, stored.Refresh!);
        if (renewed.HasData) Accept(renewed.Data);
        else if (renewed.ServerCode == ErrorCodes.REFRESH_JWT_EXPIRED) JwtExpired();
        else if (renewed.Code == GeneralResponseCode.UNKNOWN_ERROR) AuthErrors.Show(renewed);
    }

    static void Accept(JwtData data)
    {
        if (data.ProfileId != QurelPlayerPrefs.p_VorsaneProfileId.p_Value)
        {
            KeepGuest();
            Forget();
        }
        UpdateJwt(data, updatePlayerPrefs: true);
        ProfileManager.Existing.SetProfileId(data.ProfileId);
    }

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
        Use(pair);
        if (!updatePlayerPrefs) return true;
        Store(QurelPlayerPrefs.p_VorsaneProfileId, jwtData.ProfileId);
        Store(QurelPlayerPrefs.p_VorsaneToken, jwtData.Jwt);
        Store(QurelPlayerPrefs.p_VorsaneRefreshToken, jwtData.JwtRefreshToken);
        // The old refresh token will soon be worth nothing: whoever is killed now must not wake up with it.
        SaveStores();
        return true;
    }

    /// <summary>Goes on in another edition. What was asked for in the one before is not done in the name of this profile, however late its answer comes.</summary>
    public static void GoOnWith(JwtData jwtData)
    {
        tokens.Value = null;
        issued.Value = null;
        UpdateJwt(jwtData, updatePlayerPrefs: false);
    }

    static void Use(Tokens pair)
    {
        tokens.Value = pair;
        issued.Get(static () => []).Add(pair.Access ?? "");
    }

    /// <summary>Whether a request with this token was made by whoever is signed in now, and in this edition.</summary>
    public static bool IsOwnToken(string jwt) => issued.Value?.Contains(jwt) == true;

    static void Store(PlayerPrefRecord<string> record, string? value)
    {
        if (!string.IsNullOrEmpty(value)) record.p_Value = value;
    }
}
