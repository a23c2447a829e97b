using Velkor.Home;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Campaigns;

/// <summary>The campaigns of these weeks, at home: for people with an account, once they have found their way around.</summary>
sealed class CampaignShelf : HomeShelf<List<CampaignData>>
{
    const int FirstDays = 4, Most = 3;

    public required SceneObject Content { get; init; }
    public required SceneObject Place { get; init; }

    public static void Build(SceneObject shelf)
    {
        var content = shelf.AddColumn(Space.One, name: "Campaigns");
        content.AddShelfTitle("", "Home/VIEW_ALL", OpenAll).Localized("Campaigns/CAMPAIGN_HUB");
        shelf.Add(new CampaignShelf { Content = content, Place = content.AddColumn(Space.Two, name: "Cards") });
        content.SetActive(false);
    }

    protected override HomeChange ChangedBy => HomeChange.Grant | HomeChange.Cards | HomeChange.Campaign;

    protected override void OnEnable()
    {
        if (ProfileManager.Instance?.Current is { IsGuest: false }) base.OnEnable();
        else CampaignShortcut.Keep(false);
    }

    protected override Task<ServiceResult<List<CampaignData>>> Ask(CancellationToken token) => CampaignService.Instance.FindCampaignHub(token);

    protected override void Show(List<CampaignData> found)
    {
        // they may have joined or left on another device, or somebody else has signed in on this one
        CampaignShortcut.Keep(found.Exists(static campaign => campaign.JoinedJourney is not null));
        // by the calendar, as missions count: whoever came in the evening need not wait for the same minute
        if (ProfileManager.Instance?.Current?.Since is not { } since
            || (Stage.Run.Clock.GetUtcNow().UtcDateTime.Date - since.UtcDateTime.Date).Days < FirstDays) return;
        var shown = found.Where(static campaign => !campaign.IsOver || campaign.JoinedJourney is { IsClaimable: true }).Take(Most).ToList();
        Place.Clear();
        foreach (var (index, campaign) in shown.Index())
            Place.AddPostcard(campaign, index % 2 == 0 ? 0.4f : -0.4f).Get<Button>()!.Clicked.Add(() => AnalyticsManager.Instance?.TrackHomescreen_CampaignViewed(campaign.Id));
        Content.SetActive(shown.Count > 0);
    }

    static void OpenAll()
    {
        AnalyticsManager.Instance?.TrackEvent("homescreen.campaign.view_all");
        Navigator.Open(LayoutDefinitions.GetCampaignHubScreen());
    }
}
