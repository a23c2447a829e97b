using Velkor.Login;

namespace Velkor.Authorization;

/// <summary>A sign-in that the backend no longer renews ends here, and the person is led to a new one.</summary>
public sealed partial class AuthorizationManager
{
    /// <summary>The person was signed out because their sign-in had expired, and is not back yet.</summary>
    public bool HasJwtExpired { get; private set; }

    /// <summary>The person is being told. Whatever fails meanwhile fails because of that: no other popup must say so.</summary>
    public bool IsTellingOfExpiry { get; private set; }

    /// <summary>Signs out whoever is signed in. Their profile stays known until somebody else signs in.</summary>
    public static void JwtExpired()
    {
        AppRun.Current.Log.Info("AuthorizationManager:JwtExpired");
        if (!IsLoggedIn) return;
        tokens.Value = null;
        QurelPlayerPrefs.p_Name.Clear();
        QurelPlayerPrefs.p_VorsaneProfileId.Clear();
        QurelPlayerPrefs.p_VorsaneToken.Clear();
        QurelPlayerPrefs.p_VorsaneRefreshToken.Clear();
        if (Instance is { HasJwtExpired: false } manager) RoutineManager.Start(manager.LeadToSignIn);
    }

    async Task LeadToSignIn(CancellationToken token)
    {
        HasJwtExpired = IsTellingOfExpiry = true;
        DiscoveryManager.Instance?.SetDiscoveryManagerStatus(false);
        PopupManager.Instance?.ClearAllPopups();
        // maintenance refuses popups and takes them away: without this one there would be no way on
        while (!await Tell()) await Wait.RealSeconds(0.05, token);
        IsTellingOfExpiry = false;
        LoginScene.Open(ViewState.Signin);
        await WaitForLoginFlow().WaitAsync(token);
        DiscoveryManager.Instance?.SetDiscoveryManagerStatus(true);
    }

    static async Task<bool> Tell()
    {
        var popup = PopupManager.Instance?.Instantiate(I2Loc.Get("Profiles/RELOGIN_DUE_TO_INACTIVITY"));
        return popup is not null && await popup.Ended == PopupEnd.Confirmed;
    }
}
