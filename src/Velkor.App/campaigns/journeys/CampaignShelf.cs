using System.Globalization;
using Velkor.Home;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Campaigns;

/// <summary>The campaign of these weeks, at home: for people with an account, once they have found their way around.</summary>
sealed class CampaignShelf : HomeShelf<List<CampaignData>>
{
    static readonly TimeSpan firstDays = TimeSpan.FromDays(4);

    public required SceneObject Content { get; init; }
    public required SceneObject Place { get; init; }

    public static void Build(SceneObject shelf)
    {
        var content = shelf.AddColumn(Space.One, name: "Campaigns");
        content.AddShelfTitle("", "Home/VIEW_ALL", OpenAll).Localized("Campaigns/CAMPAIGN_HUB");
        shelf.Add(new CampaignShelf { Content = content, Place = content.AddColumn(0, name: "Card") });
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
        if (!DateTimeOffset.TryParse(ProfileManager.Instance?.Current?.CreatedAt, CultureInfo.InvariantCulture, out var since) || Stage.Run.Clock.GetUtcNow() - since < firstDays) return;
        var shown = found.Find(static campaign => campaign.JoinedJourney is { IsClaimable: true }) ?? found.Find(static campaign => campaign is { IsOver: false, IsComing: false });
        Place.Clear();
        if (shown is not null) Place.AddPostcard(shown, 0.4f).Get<Button>()!.Clicked.Add(() => AnalyticsManager.Instance?.TrackHomescreen_CampaignViewed(shown.Id));
        Content.SetActive(shown is not null);
    }

    static void OpenAll()
    {
        AnalyticsManager.Instance?.TrackEvent("homescreen.campaign.view_all");
        Navigator.Open(LayoutDefinitions.GetCampaignHubScreen());
    }
}
