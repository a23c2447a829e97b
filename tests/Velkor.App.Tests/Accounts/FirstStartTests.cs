using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Login;

namespace Velkor.App.Tests.Accounts;

public sealed class FirstStartTests : AccountsTest
{
    [Fact]
    public void A_guest_becomes_a_member_and_keeps_everything()
    {
        StartCollecting();
        Assert.Equal((true, 1000), (Me.IsGuest, OwnProfile.Current.Model!.Coins));
        var (guest, coins) = (Me.Id, Me.Coins);

        Call(() => Navigator.Open(LayoutDefinitions.GetTradeScreen()));
        App.Until(() => !IsBusy);
        Assert.True(IsStopped());
        Press("Continue");
        SignUp("annika", "annika@example.com");
        App.Until(() => !Me.IsGuest && !IsBusy);
        Assert.Equal(guest, Me.Id);
        Assert.Equal(("annika", coins), (Me.Username, Me.Coins));
        // where they were stopped they go on
        Assert.Equal((2, "Trades"), (NavigationManager.Existing.ScreenCount, NavigationManager.Existing.Current!.Screen!.Title));
        App.Until(() => App.Sees(Role.Button, "New trade"));
        Assert.False(App.Sees(Role.Button, "Create your account") || App.Sees(Role.TextField, "User name"));
    }

    [Fact]
    public void Home_follows_the_welcome_and_the_loading_screen_is_not_seen_again()
    {
        StartAsNewPerson();
        // nor does it live on behind the welcome
        App.Until(() => SplashScreenController.Instance is { Owner.IsActive: false });
        App.Find(Role.Button, "Start collecting").Press();
        for (var frame = 0; frame < 600 && !App.SeesText("Activities"); frame++)
        {
            Assert.True(App.SeesText("I have an account"), App.Describe());
            App.Step();
        }
        Assert.False(SplashScreenController.Instance is { Owner.IsActive: true });
        App.UntilHome();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_whoever_declines_an_account_has_the_first_steps_behind_them(bool declines)
    {
        StartCollecting();
        QurelPlayerPrefs.FtueCompleted.p_Value = false;
        Call(() => { _ = LoginNavigationHandler.ShowContinueAsGuestPopup(); });
        App.Until(() => App.Sees(Role.Button, "Dismiss"));
        if (declines) Answer("Dismiss");
        else Call(PopupManager.Existing.ClearAllPopups);
        App.Wait(1);
        Assert.Equal(declines, QurelPlayerPrefs.FtueCompleted.p_Value);
    }

    [Fact]
    public void What_works_at_the_second_try_troubles_nobody()
    {
        const string Preferences = "users://profile_preferences/get_preferences";
        App.ExpectError(Preferences);
        Backend.Fail(Preferences, new RouteFailure { Times = 1 });

        StartCollecting();

        Assert.Equal(2, Asked(Preferences).Count());
        Assert.Equal([], App.FindAll(Role.Dialog).Select(dialog => dialog.Label));
    }
}
