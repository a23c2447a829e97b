using Material.Icons;
using Velkor.Login;
using Velkor.UI;

namespace Velkor.Profile;

/// <summary>What people can do on their own page.</summary>
static class OwnActions
{
    static readonly string[] statusTerms =
    [
        "ProfileMenu/STATUS_ONLINE", "ProfileMenu/STATUS_APPEAR_AWAY", "ProfileMenu/STATUS_INVISIBLE", "ProfileMenu/STATUS_FOLLOWING_ONLY",
    ];

    public static void Add(SceneObject page, ProfileModel own)
    {
        if (own.IsGuest) page.AddAction("Profiles/SIGN_UP_TITLE", static () => LoginScene.Open(ViewState.SignupSelection), ButtonLook.Main);
        else if (!own.Verified) page.AddAction("Profiles/VERIFY_TITLE", OpenGate, ButtonLook.Main);
        Row(MaterialIconKind.AccountSearchOutline, "Social/SEARCH_FOR_USERS", static () => PeopleScreen.Open(ListType.FindNewUsers, null));
        Row(MaterialIconKind.AccountCancelOutline, "Common/BLOCKED_USERS", static () => PeopleScreen.Open(ListType.Ignored, null));
        Row(MaterialIconKind.EyeOutline, "Common/STATUS", static () => RoutineManager.Start(_ => ChooseStatus()));

        void Row(MaterialIconKind icon, string term, Action open) => page.AddListRow(icon, I2Loc.Get(term), null, open);
    }

    static void OpenGate() => LoginNavigationHandler.ShowGuestPopup("profile_registration_button_clicked");

    /// <summary>Asks what others see of the person's presence.</summary>
    static async Task ChooseStatus()
    {
        var own = ProfileManager.Existing.Current;
        string? chosen = null;
        var buttons = statusTerms.Zip(ProfileManager.StatusPreferenceOrder, (term, preference) =>
        {
            var look = preference == own?.StatusPreference ? PopupButtonData.Style.Standard : PopupButtonData.Style.Muted;
            return new PopupButtonData(I2Loc.Get(term), () => chosen = preference, look);
        });
        var popup = PopupManager.Instance?.ShowConfigurablePopup(
            new(I2Loc.Get("Common/STATUS"), I2Loc.Get("ProfileMenu/STATUS_DESCRIPTION"), static () => { }, [.. buttons.Reverse()]));
        if (popup is not null) await popup.Ended;
        if (chosen is null) return;
        if (await Busy.While(() => ProfileManager.Existing.SetStatusPreference(chosen))) own?.StatusPreference = chosen;
        else PopupManager.Instance?.DisplayServerErrorPopup();
    }
}
