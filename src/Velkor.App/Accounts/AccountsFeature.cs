using Velkor.Authorization;
using Velkor.Login;
using Velkor.Profile;

namespace Velkor;

/// <summary>Who people are: how they get in, their profile, whom they follow.</summary>
public sealed class AccountsFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.System<AuthorizationManager>(StartupStep.SignIn, 1, SystemStartupType.CRITICAL, loadingProgress: 5);
        book.System<ProfileManager>(StartupStep.Profile, 1, SystemStartupType.CRITICAL, waitsFor: StartupStep.SignIn);
        book.At(StartupMoment.SettingsRead, 10, "texts about the person", static () =>
            LocalizationManager.Instance.Funds = static () => ProfileManager.Instance?.Current is { } own ? (own.Coins, own.Gems) : null);
        book.Screen(Navigator.FTUEMain, WelcomeScene.Build);
        book.Screen(Navigator.LoginMain, LoginScene.Build);
        book.Popup(PopupKind.Report, ReportPopup.Build);
        book.Screen<ProfileDetailInitializationData>(Navigator.ProfileDetail, ProfilePage.Build, static () => new(null));
        ProfilePanels.Announce(book);
        book.Screen<ProfileFollowInitializationData>(Navigator.ProfileFollow, PeopleScreen.Build, static () => new(null, ListType.FindNewUsers));
    }
}
