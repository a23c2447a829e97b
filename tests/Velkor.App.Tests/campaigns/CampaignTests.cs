using Velkor.App.Tests.Shell;
using Velkor.Campaigns;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Campaigns;

public sealed class CampaignTests() : ShellTest(isMember: true)
{
    static readonly WindowShape Phone = new(750, 1334);

    CampaignData Running => App.Await(() => CampaignService.Instance.FindCampaignHub(default)).Data!.First(static campaign => campaign.Status is "live" or "completed");

    void Give(string bundle) => App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, bundle));

    [Fact]
    public void A_journey_is_joined_walked_and_paid()
    {
        Open(LayoutDefinitions.GetCampaignHubScreen());
        App.Until(() => App.SeesText("All campaigns"));
        App.Wait(1);
        App.Screenshot("campaigns", Phone);
        var campaign = Running;
        App.Find(Role.Button, campaign.Title!).Press();
        Settle();
        App.Resize(new WindowShape(750, 1900));
        App.Until(() => App.Sees(Role.Button, "Join"));
        App.Wait(1);
        App.Screenshot("campaign-join", new WindowShape(750, 1900));
        App.Resize(new WindowShape(750, 1900));
        App.Find(Role.Button, "Join").Press();
        App.Until(() => !App.Sees(Role.Button, "Join"));
        App.Until(() => App.SeesText("Events"));
        Give("""{"packs": {"pack-pellan-daily": 5}}""");
        var packs = App.Await(() => Velkor.Services.Packs.PacksService.Instance.FindSealedPacks("profile", ProfileManager.Existing.ProfileId)).Data!;
        App.Await(() => Velkor.Services.Packs.PacksService.Instance.OpenPacksAsync([.. packs.Take(6).Select(static pack => pack.Id)]));
        App.Until(() => App.Sees(Role.Button, "Claim"));
        App.Wait(6);
        App.Screenshot("campaign-first", new WindowShape(750, 1900));
        var coins = ProfileManager.Existing.Current!.Coins;
        App.Find(Role.Button, "Claim").Press();
        App.Until(() => ProfileManager.Existing.Current!.Coins == coins + 300);
        App.Until(() => App.SeesText("10") && App.SeesText("30"));
        App.Wait(1);
        App.Screenshot("campaign-second", new WindowShape(750, 1900));
        Assert.Equal(1, Running.JoinedJourney!.CompletedTierCount);

        App.Find(Role.Button, "My campaigns").Press();
        App.Wait(2);
        App.Screenshot("campaign-tray", Phone);
    }
}
