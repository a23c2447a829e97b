using Velkor.App.Tests.Shell;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Campaigns;

public sealed class MissionTests : ShellTest
{
    [Fact]
    public void What_is_done_at_home_is_counted_there_and_fetched_among_the_missions()
    {
        App.Until(() => App.Sees(Role.Button, "Open all"));
        App.Find(Role.Button, "Open all").Press();
        App.Until(() => App.Sees(Role.Button, "Missions 3"));
        App.Screenshot("home-with-missions", new WindowShape(750, 1900));

        Open(LayoutDefinitions.GetMissionsScreen(), clearStack: true);
        App.Until(() => App.SeesText("Open a pack"));
        App.Wait(2);
        App.Screenshot("missions");
        for (var left = 2; left >= 0; left--)
        {
            App.FindAll(Role.Button).First(static button => button.Label == "Claim").Press();
            App.Until(() => left > 0 ? Claims == left : App.SeesText("Three in a day") && Claims == 1);
        }
        Assert.Equal(1300, ProfileManager.Existing.Current!.Coins);
        App.Find(Role.Button, "Claim").Press();
        App.Until(() => Claims == 0);

        App.Find(Role.Tab, "Daily").Press();
        App.Until(() => App.SeesText("All done here."));
        App.Find(Role.Tab, "First steps").Press();
        App.Find(Role.Button, "Your first pick").Press();
        App.Until(() => App.SeesText("The packs of the week cost less."));
        App.Wait(1);
        App.Screenshot("mission-unfolded");
        App.Find(Role.Button, "Get it").Press();
        Settle();
        Assert.Equal("Store", Navigation.GetMiddleSceneTitle());
    }

    int Claims => App.FindAll(Role.Button).Count(static button => button.Label == "Claim");
}
