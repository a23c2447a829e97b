using Velkor.Authorization;
using Velkor.Collectibles;
using Velkor.Customization;
using Velkor.Notifications;
using Velkor.Rubric;
using Velkor.Services.Authorization;

namespace Velkor;

public static partial class GameConfig
{
    /// <summary>
    /// Lets this build act as another of its apps, with that app's tokens. Only those of its own edition are ever stored, so that going back
    /// needs no request. False when this build cannot act as the app, no tokens are given out for it, or its cards are not known.
    /// </summary>
    public static async Task<bool> SwitchApp(AppName app)
    {
        if (!SetApp(app)) return false;
        var tokens = IsAppBundle(app) ? StoredTokens : await AskForTokens();
        if (tokens is not { Jwt.Length: > 0, JwtRefreshToken.Length: > 0, ProfileId.Length: > 0 })
        {
            AppRun.Current.Log.Error($"Failed to GenerateJwt when switching app! app={app}");
            return false;
        }
        AuthorizationManager.GoOnWith(tokens);
        // each profile has news of its own
        WebSocketManager.Instance?.Register();
        ToasterManager.Instance?.DismissAll();
        // the teams, versions and binder of the other edition
        if (CollectibleManager.Instance is { } cards && !await cards.InitializeBinderSettings())
        {
            AppRun.Current.Log.Error($"Failed to initialize binder settings when switching app! app={app}");
            return false;
        }
        // and what is played there
        if (RubricManager.Instance is { } rubrics) await rubrics.GetRubrics(tellsFailure: false);
        // people wear the faces of their edition
        if (CustomizationManager.Instance is { } looks) await looks.FetchOptions();
        // from the other edition only what everybody may see of this profile was known
        if (ProfileManager.Instance is { } people) await people.RefreshCurrentProfile(withSocial: true, pullAgainToUpdateCollectionScore: false);
        // what waited there waits no longer, and the bars stay where they are
        ActivityChangedEvent.TellOfAll();
        AppRun.Current.Log.Info($"Successfully switched to app={app}");
        return true;
    }

    public static Task<bool> SwitchToDefaultApp() => SwitchApp(DefaultApp);

    /// <summary>The packs that stand for the store of the app that this one acts as.</summary>
    public static IReadOnlyList<string> HomePacks =>
        (IsDefaultAppSet ? ConfigManager.GetArray<string>(ConfigSection.FTUE, "HomePacks") : IniSettings.GetArrayOf<string>(AppString, ConfigSection.FTUE, "HomePacks")) ?? [];

    static JwtData StoredTokens => new()
    {
        ProfileId = QurelPlayerPrefs.p_VorsaneProfileId.p_Value,
        Jwt = QurelPlayerPrefs.p_VorsaneToken.p_Value,
        JwtRefreshToken = QurelPlayerPrefs.p_VorsaneRefreshToken.p_Value,
    };

    static async Task<JwtData?> AskForTokens()
    {
        var own = StoredTokens;
        return (await AuthorizationService.Instance.GroupedRefreshBrimetJwtAsync(own.Jwt!, own.JwtRefreshToken!)).Data;
    }
}
