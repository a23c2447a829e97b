using Material.Icons;
using Velkor.Login;
using Velkor.UI;

namespace Velkor.Profile;

/// <summary>What people can do on their own page.</summary>
static class OwnActions
{
    /// <summary>What a guest or a new member has still to do.</summary>
    public static void AddAccount(SceneObject panel, ProfilePage page)
    {
        var signUp = panel.AddAction("Profiles/SIGN_UP_TITLE", static () => _ = LoginScene.SignUp(), ButtonLook.Main);
        var verify = panel.AddAction("Profiles/VERIFY_TITLE", OpenGate, ButtonLook.Main);
        page.Watch(person =>
        {
            signUp.Owner.SetActive(person.IsGuest);
            verify.Owner.SetActive(!person.IsGuest && !person.RegisteredAndVerified);
            panel.SetActive(!person.RegisteredAndVerified);
        });
    }

    public static void AddWays(SceneObject panel, ProfilePage page)
    {
        var rows = panel.AddRows();
        rows.AddListRow(MaterialIconKind.AccountCancelOutline, I2Loc.Get("Common/BLOCKED_USERS"), null, static () => PeopleScreen.Open(ListType.Ignored, null));
    }

    /// <summary>What others see of the person's presence while they are here.</summary>
    public static (string Term, OnlineStatus Status) StatusShown => ProfileManager.Instance?.Current?.StatusPreference switch
    {
        ProfileManager.STATUS_AWAY_ALWAYS => ("ProfileMenu/STATUS_AWAY", OnlineStatus.Away),
        ProfileManager.STATUS_OFFLINE_ALWAYS => ("ProfileMenu/STATUS_OFFLINE", OnlineStatus.Offline),
        ProfileManager.STATUS_FRIENDS_ONLY => ("ProfileMenu/STATUS_FOLLOWING_ONLY", OnlineStatus.Online),
        _ => ("ProfileMenu/STATUS_ONLINE", OnlineStatus.Online),
    };

    static void OpenGate() => RoutineManager.Start(static _ => LoginNavigationHandler.LetIn("profile_registration_button_clicked"));

    /// <summary>Asks what others see of the person's presence.</summary>
    public static void ChooseStatus(Action? changed = null)
    {
        var own = ProfileManager.Existing.Current;
        PopupManager.Instance?.InstantiateButtonListWithImagePopup(
        [
            new(I2Loc.Get("ProfileMenu/STATUS_ONLINE"), Icon: MaterialIconKind.AccountCheckOutline),
            new(I2Loc.Get("ProfileMenu/STATUS_APPEAR_AWAY"), Icon: MaterialIconKind.AccountClockOutline),
            new(I2Loc.Get("ProfileMenu/STATUS_INVISIBLE"), I2Loc.Get("ProfileMenu/STATUS_INVISIBLE_DESCRIPTION"), MaterialIconKind.AccountOffOutline),
            new(I2Loc.Get("ProfileMenu/STATUS_FOLLOWING_ONLY"), I2Loc.Get("ProfileMenu/STATUS_FOLLOWING_ONLY_DESCRIPTION"), MaterialIconKind.AccountHeartOutline),
        ], ProfileManager.StatusPreferenceOrder.IndexOf(own?.StatusPreference), index => RoutineManager.Start(async _ =>
        {
            if (ProfileManager.StatusPreferenceOrder.ElementAtOrDefault(index) is not { } chosen) return;
            if (await Busy.While(() => ProfileManager.Existing.SetStatusPreference(chosen)))
            {
                own?.StatusPreference = chosen;
                changed?.Invoke();
            }
            else PopupManager.Instance?.DisplayServerErrorPopup();
        }), title: I2Loc.Get("Common/STATUS"));
    }
}
