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
        App.Until(() => App.SeesText("Done") && App.SeesText("Open a pack"));
        App.Wait(1);
        App.Screenshot("missions", new WindowShape(750, 1900));
        for (var left = 2; left >= 0; left--)
        {
            App.FindAll(Role.Button).First(static button => button.Label == "Claim").Press();
            App.Until(() => App.FindAll(Role.Button).Count(static button => button.Label == "Claim") == left);
        }
        Assert.Equal(1300, ProfileManager.Existing.Current!.Coins);
        Assert.False(App.SeesText("Done"));
    }
}
