/*
 * Adds the buttons and rows of a person's own page. At most one main button comes first, then rows
 * that open the people lists or the choice of status. A new status goes to the server before the
 * profile in memory takes it over.
 */
using Material.Icons;
using Velkor.Login;
using Velkor.UI;

namespace Velkor.Profile;

/// <summary>What people can do on their own page.</summary>
static class OwnActions
{
    public static void Add(SceneObject page, ProfileModel own)
    {
        // A guest is asked to sign up, a member who is not verified to verify, and a verified
        // member sees neither button.
        if (own.IsGuest) page.AddAction("Profiles/SIGN_UP_TITLE", static () => LoginScene.Open(ViewState.SignupSelection), ButtonLook.Main);
        else if (!own.Verified) page.AddAction("Profiles/VERIFY_TITLE", OpenGate, ButtonLook.Main);
        var rows = page.AddRows();
        Row(MaterialIconKind.AccountSearchOutline, "Social/SEARCH_FOR_USERS", static () => PeopleScreen.Open(ListType.FindNewUsers, null));
        Row(MaterialIconKind.AccountCancelOutline, "Common/BLOCKED_USERS", static () => PeopleScreen.Open(ListType.Ignored, null));
        Row(MaterialIconKind.EyeOutline, "Common/STATUS", ChooseStatus);

        void Row(MaterialIconKind icon, string term, Action open) => rows.AddListRow(icon, I2Loc.Get(term), null, open);
    }

    static void OpenGate() => LoginNavigationHandler.ShowGuestPopup("profile_registration_button_clicked");

    /// <summary>Asks what others see of the person's presence.</summary>
    static void ChooseStatus()
    {
        // Taken when the popup opens, and may be null: then no present status is known to mark,
        // and the assignment after saving is skipped.
        var own = ProfileManager.Existing.Current;
        // The popup answers with a position only, so these entries must stand in the same order as
        // ProfileManager.StatusPreferenceOrder. Moving one here alone would save another status
        // than the one pressed.
        PopupManager.Instance?.InstantiateButtonListWithImagePopup(
        [
            new(I2Loc.Get("ProfileMenu/STATUS_ONLINE"), Icon: MaterialIconKind.AccountCheckOutline),
            new(I2Loc.Get("ProfileMenu/STATUS_APPEAR_AWAY"), Icon: MaterialIconKind.AccountClockOutline),
            new(I2Loc.Get("ProfileMenu/STATUS_INVISIBLE"), I2Loc.Get("ProfileMenu/STATUS_INVISIBLE_DESCRIPTION"), MaterialIconKind.AccountOffOutline),
            new(I2Loc.Get("ProfileMenu/STATUS_FOLLOWING_ONLY"), I2Loc.Get("ProfileMenu/STATUS_FOLLOWING_ONLY_DESCRIPTION"), MaterialIconKind.AccountHeartOutline),
        ], ProfileManager.StatusPreferenceOrder.IndexOf(own?.StatusPreference), index => RoutineManager.Start(async _ =>
        {
            // A position for which the order holds nothing changes nothing.
            if (ProfileManager.StatusPreferenceOrder.ElementAtOrDefault(index) is not { } chosen) return;
            // The profile in memory changes only once the server has agreed; on failure it keeps
            // the old status and the person is told.
            if (await Busy.While(() => ProfileManager.Existing.SetStatusPreference(chosen))) own?.StatusPreference = chosen;
            else PopupManager.Instance?.DisplayServerErrorPopup();
        }));
    }
}
