using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Home;

public sealed class HomeSwitchTests : AppTest
{
    [Fact]
    public void Each_shelf_goes_with_its_switch_or_says_that_it_comes_back()
    {
        App.PrepareApp();
        foreach (var (shelf, state) in new[]
        {
            ("Store", "Off"), ("Awards", "Off"), ("HomeModule_Rewards", "TempOff"), ("HomeModule_Activities", "TempOff"), ("News", "TempOff"), ("HomeModule_RecentlyCollected", "TempOff"),
            ("HomeModule_Progression", "Off"),
        })
            App.Meanwhile(async () =>
            {
                await App.Backend.Controls.Configure("FeatureStates", shelf, state);
                return true;
            });
        App.StartAsGuest();
        App.Resize(new WindowShape(750, 2400));
        App.Until(() => App.SeesText("3 packs are waiting"));
        App.Wait(2);
        App.Screenshot("home-closed");
        Assert.False(App.SeesText("Getting started") || App.SeesText("New in your collection") || App.SeesText("Ends in"));
        Assert.Equal(2, App.Stage.Root.GetAllBelow<Label>().Count(static label => ((IWritten)label).PlainText == "Back soon"));
        Assert.All(App.FindAll(Role.Button).Where(static button => button.Label == "Claim"), static claim => Assert.False(claim.IsInteractable));
        Assert.DoesNotContain(App.FindAll(Role.Button), static button => button.Label.StartsWith("Missions"));
        App.Find(Role.Button, "Open all").Press();
        App.Until(() => App.SeesText("A new pack"));
        App.Step();
        Assert.False(App.Sees(Role.Button, "Store"));
        Navigator.Open(LayoutDefinitions.GetLocalUserProfileScreen(OwnProfile.Current.Model));
        App.Until(() => App.SeesText("Collections"));
        Assert.False(App.SeesText("Trophies"));
    }
}
