using Velkor.Login;
using Velkor.Redemption;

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
        // known before their profile is loaded: guests have no name
        var wasGuest = QurelPlayerPrefs.p_Name.p_Value == QurelPlayerPrefs.NO_ACTIVE_FAN_NAME;
        Forget();
        if (Instance is { HasJwtExpired: false } manager) RoutineManager.Start(token => manager.LeadToSignIn(wasGuest, token));
    }

    async Task LeadToSignIn(bool wasGuest, CancellationToken token)
    {
        HasJwtExpired = IsTellingOfExpiry = true;
        if (wasGuest) PopupManager.Instance?.ClearAllPopups();
        else PopupManager.Instance?.LayWordsAside();
        RedemptionCelebrationManager.Instance?.ForceComplete();
        // maintenance refuses popups and takes them away: without this one there would be no way on
        while (!await Tell(wasGuest ? "Profiles/GUEST_EXPIRED" : "Profiles/RELOGIN_DUE_TO_INACTIVITY"))
            await Wait.RealSeconds(0.05, token);
        IsTellingOfExpiry = false;
        if (wasGuest)
        {
            // there is no account to sign in to again
            HasJwtExpired = false;
            BeginAnew();
        }
        else LoginScene.Open(ViewState.Signin);
        await RestUntilSomebodyIsBack(token);
    }

    /// <summary>Until then nobody is here whose presence could be reported.</summary>
    async Task RestUntilSomebodyIsBack(CancellationToken token)
    {
        DiscoveryManager.Instance?.SetDiscoveryManagerStatus(false);
        await WaitForLoginFlow().WaitAsync(token);
        DiscoveryManager.Instance?.SetDiscoveryManagerStatus(true);
    }

    static async Task<bool> Tell(string term)
    {
        var popup = PopupManager.Instance?.Instantiate(I2Loc.Get(term));
        return popup is not null && await popup.Ended == PopupEnd.Confirmed;
    }
}
