using Velkor.Authorization;
using Velkor.Engine.Text;

namespace Velkor.Login;

/// <summary>The way out, for whoever shares this device.</summary>
public static class SignOut
{
    /// <summary>Asks first, and says how to come back.</summary>
    public static void Ask() => RoutineManager.Start(async _ =>
    {
        if (ProfileManager.Instance?.Current is not { } own) return;
        var (term, key) = own.AuthType switch
        {
            LoginAuthType.Anonymous => ("Profiles/SIGN_OUT_GUEST_TEXT", ""),
            LoginAuthType.Qurel => ("Profiles/SIGN_OUT_PASSWORD_TEXT", own.Username),
            _ => ("Profiles/SIGN_OUT_TEXT", $"{own.AuthType}"),
        };
        var text = I2Loc.Get(term, RichText.Escape(key));
        var title = I2Loc.Get("Profiles/SIGN_OUT");
        var popup = PopupManager.Instance?.Instantiate(text, title, title, I2Loc.Get("Common/Cancel"));
        if (popup is null || await popup.Ended != PopupEnd.Confirmed) return;
        // what they have begun can't be saved afterwards
        if (await NavigationManager.Existing.MayBeginAnew()) AuthorizationManager.Existing.LogOutCurrentUser();
    });
}
