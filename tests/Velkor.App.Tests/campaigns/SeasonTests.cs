using Velkor.App.Tests.Shell;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Campaigns;

public sealed class SeasonTests : ShellTest
{
    void Grant(string bundle) => App.Await(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, bundle));

    [Fact]
    public void Levels_are_torn_off_and_the_pass_opens_the_golden_ones()
    {
        Grant("""{"xp": 900, "gems": 400}""");
        App.Screenshot("home-with-season", new WindowShape(750, 1900));
        Open(LayoutDefinitions.GetProgressionScreen(), clearStack: true);
        App.Until(() => App.Sees(Role.Button, "Claim"));
        App.Wait(3);
        App.Screenshot("season");
        App.Screenshot("season-whole", new WindowShape(750, 3400));
    }
}
