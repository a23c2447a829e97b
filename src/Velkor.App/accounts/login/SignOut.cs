using Velkor.Authorization;

namespace Velkor.Login;

/// <summary>The way out, for whoever shares this device.</summary>
public static class SignOut
{
    /// <summary>Asks first, and says how to come back.</summary>
    public static void Ask() => RoutineManager.Start(async _ =>
    {
        if (ProfileManager.Instance?.Current is not { } own) return;
        var text = I2Loc.Get(own.IsGuest ? "Profiles/SIGN_OUT_GUEST_TEXT" : "Profiles/SIGN_OUT_TEXT");
        var title = I2Loc.Get("Profiles/SIGN_OUT");
        var popup = PopupManager.Instance?.Instantiate(text, title, title, I2Loc.Get("Common/Cancel"));
        if (popup is not null && await popup.Ended == PopupEnd.Confirmed) AuthorizationManager.Existing.LogOutCurrentUser();
    });
}
