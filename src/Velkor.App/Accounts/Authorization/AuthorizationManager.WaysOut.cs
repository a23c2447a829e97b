using Velkor.Notifications;
using Velkor.Services;
using Velkor.Services.Authorization;

namespace Velkor.Authorization;

/// <summary>People leave at their own wish, so that somebody else can use this device.</summary>
public sealed partial class AuthorizationManager
{
    /// <summary>
    /// The refresh token of the guest who was here before somebody signed in to an account. A guest has neither name nor password: without
    /// it nobody could ever see their cards again.
    /// </summary>
    static readonly ProtectedPrefRecord guestLeft = new("guest_refresh_token");

    /// <summary>Whether the last one who left has an account.</summary>
    static readonly PlayerPrefRecord<bool> memberLeft = new("member_left", false);

    /// <summary>Whether whoever was here last finds their cards by signing in.</summary>
    public static bool HasMemberLeft => memberLeft.p_Value;

    /// <summary>Whether <see cref="RegisterGuest"/> leads back to a collection that waits on this device.</summary>
    public static bool HasGuestLeft => guestLeft.p_Value is { Length: > 0 };

    /// <summary>Signs out whoever is signed in, and welcomes whoever comes next. A guest finds everything again.</summary>
    public void LogOutCurrentUser()
    {
        if (!IsLoggedIn) return;
        AppRun.Current.Log.Info("AuthorizationManager:LogOutCurrentUser");
        KeepGuest();
        Forget();
        SaveStores();
        WebSocketManager.Instance?.Disconnect();
        BeginAnew();
        RoutineManager.Start(RestUntilSomebodyIsBack);
    }

    /// <summary>Opens the first screen of all, with nothing of the person before behind it.</summary>
    static void BeginAnew()
    {
        ProfileManager.Instance?.Forget();
        ToasterManager.Instance?.DismissAll();
        Navigator.Url.NavigateToUrl(Navigator.FTUEMain, clearStack: true);
    }

    static void KeepGuest()
    {
        if (ProfileManager.Instance?.Current is { IsGuest: true } && RefreshJwt is { Length: > 0 } token) guestLeft.p_Value = token;
    }

    /// <summary>Lets the guest of this device in again, or a new one if there was none.</summary>
    static async Task<ServiceResult<JwtData>> ReturnAsGuest()
    {
        if (HasGuestLeft)
        {
            var renewed = await RenewGuest();
            if (renewed.HasData) guestLeft.Clear();
            // whatever else went wrong may go well next time: no new collection takes the place of theirs
            if (renewed.HasData || HasGuestLeft) return renewed;
        }
        return await AuthorizationService.Instance.RegisterGuest();
    }

    /// <summary>
    /// Gets tokens for the guest who has left. One whom the server no longer knows as a guest is forgotten: they may have signed up before, and only
    /// the answer was lost. A member's password is theirs to type.
    /// </summary>
    static async Task<ServiceResult<JwtData>> RenewGuest()
    {
        var renewed = await AuthorizationService.Instance.GroupedRefreshJwtAsync("", guestLeft.p_Value, onlyGuest: true);
        if (renewed.Data?.JwtRefreshToken is { Length: > 0 } next) guestLeft.p_Value = next;
        else if (renewed.ServerCode == ErrorCodes.REFRESH_JWT_EXPIRED) guestLeft.Clear();
        return renewed;
    }

    static void Forget()
    {
        // whoever comes next begins in the app's own edition, and their tokens are kept as those of it
        if (!GameConfig.IsDefaultAppSet) GameConfig.SetApp(GameConfig.DefaultApp);
        tokens.Value = null;
        issued.Value = null;
        // guests have no name
        if (QurelPlayerPrefs.p_Name.p_Value is { Length: > 0 } name) memberLeft.p_Value = name != QurelPlayerPrefs.NO_ACTIVE_FAN_NAME;
        QurelPlayerPrefs.p_Name.Clear();
        QurelPlayerPrefs.p_VorsaneProfileId.Clear();
        QurelPlayerPrefs.p_VorsaneToken.Clear();
        QurelPlayerPrefs.p_VorsaneRefreshToken.Clear();
    }

    static void SaveStores()
    {
        _ = ProtectedStore.Current.Save();
        _ = Preferences.Current.Save();
    }
}
