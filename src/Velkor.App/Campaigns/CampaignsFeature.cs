using Velkor.UI;

namespace Velkor.Campaigns;

/// <summary>Journeys with stations, rewards on the way, and now and then a rule that can end them.</summary>
public sealed class CampaignsFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.Screen(Navigator.CampaignHub, CampaignHub.Build);
        // both show the same map, whether or not somebody takes part
        book.Screen<string>(Navigator.CampaignJoin, JourneyScreen.Build, static () => "");
        book.Screen<string>(Navigator.CampaignJourney, JourneyScreen.Build, static () => "");
        book.Popup(PopupKind.CampaignInfo, CampaignInfoPopup.Build);
        book.Count(ActivityType.Campaigns, static token => CampaignService.Instance.CountClaimable(token));
        book.Home(HomePlace.Campaigns, CampaignShelf.Build);
        book.Header(CampaignShortcut.Build);
        book.At(StartupMoment.SettingsRead, 5, "campaigns of links", static () => LinkLookups.Instance.Campaigns = FindAll);
    }

    static async Task<IReadOnlyList<LinkedCampaign>?> FindAll() => (await CampaignService.Instance.FindCampaignHub(default)).Data?
        .ConvertAll(static campaign => new LinkedCampaign(campaign.Id, campaign.JoinedJourney?.Id, campaign.JoinedJourney?.HasFeed == true));
}
