using Velkor.Backend.Controls;
using Velkor.Engine;

namespace Velkor.App.Tests.Accounts;

public sealed class FirstStartTests : AccountsTest
{
    [Fact]
    public void A_guest_becomes_a_member_and_keeps_everything()
    {
        StartCollecting();
        Assert.Equal((true, 1000), (Me.IsGuest, OwnProfile.Current.Model!.Coins));
        var (guest, coins) = (Me.Id, Me.Coins);

        Assert.True(IsStopped());
        Press("Continue");
        SignUp("annika", "annika@example.com");
        App.Until(() => !Me.IsGuest && !IsBusy);
        Assert.Equal(guest, Me.Id);
        Assert.Equal(("ANNIKA", coins), (Me.Username, Me.Coins));
        Assert.True(IsAtHome);
        Assert.False(App.Sees(Role.TextField, "User name"));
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
