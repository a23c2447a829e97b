using Velkor.Authorization;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Accounts;

public sealed class FirstStartTests : AccountsTest
{
    [Fact]
    public void A_guest_becomes_a_member_and_keeps_everything()
    {
        StartCollecting();
        Assert.Equal((true, 5000), (Me.IsGuest, OwnProfile.Current.Model!.Coins));
        var (guest, coins) = (Me.Id, Me.Coins);

        Assert.True(IsStopped());
        Press("Continue");
        SignUp("annika", "annika@example.com");
        App.Until(() => Navigationed(guest));
        Assert.Equal((false, "ANNIKA", coins, "HomeMenu", 1), (Me.IsGuest, Me.Username, Me.Coins, NavigationManager.Existing.FirstScreenName, NavigationManager.Existing.ScreenCount));
        Assert.False(App.Sees(Role.TextField, "User name"));
    }

    bool Navigationed(string guest) => Me.Id == guest && !Me.IsGuest && !IsBusy;
}
