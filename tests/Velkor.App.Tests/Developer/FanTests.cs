/*
 * Compares what FanService and TeamService answer for a signed-in member with what ProfileManager
 * and CollectibleManager know about the same profile and club. The journal of the backend shows
 * which requests were really sent.
 */
using Velkor.App.Tests.Shell;
using Velkor.Collectibles;
using Velkor.Services.Fan;
using Velkor.Services.Team;

namespace Velkor.App.Tests.Developer;

/// <summary>The two older services that know people and teams.</summary>
public sealed class FanTests() : ShellTest(isMember: true)
{
    const string Show = "profile/show";

    [Fact]
    public void People_and_teams_are_asked_for_once()
    {
        var own = App.Await(() => FanService.Instance.GetFan());
        Assert.Equal(ProfileManager.Existing.Current!.Coins, own.Data?.Fan?.Profile?.Credit);
        App.Await(() => FanService.Instance.GetFan());
        // GetFan has been awaited twice, yet the journal holds a single request for this route, so
        // the second answer came without one.
        Assert.Single(App.Backend.Controls.Journal, static entry => entry.Route.EndsWith(Show, StringComparison.Ordinal));

        var club = App.Await(() => ProfileManager.Existing.FetchProfile(ProfileManager.Existing.ProfileId))!.Data.CustomizationData!.AffiliationId!;
        var team = App.Await(() => TeamService.Instance.GetTeam(club)).Data!;
        Assert.Equal(CollectibleManager.Existing.GetAffiliation(club)!.Color, team.Color);
    }
}
