using Velkor.Profile;
using Velkor.Testing;

namespace Velkor.App.Tests.Shell;

/// <summary>The app after its start, at home.</summary>
public abstract class ShellTest : AppTest
{
    protected ShellTest(string edition = "Pellan", bool isMember = false)
    {
        App.PrepareApp(edition);
        if (isMember) App.StartAsMember();
        else App.StartAsGuest();
        Settle();
    }

    protected static NavigationManager Navigation => NavigationManager.Existing;

    /// <summary>Gives the guest an account, as far as the app can tell: more is open to them then.</summary>
    protected static void BecomeMember() =>
        ProfileManager.Existing.SetProfile(GameConfig.App, new ProfileData { Id = ProfileManager.Existing.ProfileId, User = new UserData { AuthType = "google" } });

    /// <summary>Waits until the person has arrived.</summary>
    protected void Settle() => ScreenWalk.Arrive(App);

    protected void Open(LayoutTemplateData screen, bool clearStack = false)
    {
        using (App.Run.Enter()) Navigator.Open(screen, clearStack: clearStack);
        Settle();
    }
}
