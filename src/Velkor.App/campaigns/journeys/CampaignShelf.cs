using System.Globalization;
using Velkor.Home;
using Velkor.UI;

namespace Velkor.Campaigns;

/// <summary>The campaign of these weeks, at home: for people with an account, once they have found their way around.</summary>
sealed class CampaignShelf : Component
{
    static readonly TimeSpan firstDays = TimeSpan.FromDays(4);

    Routine? looking;

    public required SceneObject Content { get; init; }
    public required SceneObject Place { get; init; }

    public static void Build(SceneObject shelf)
    {
        var content = shelf.AddColumn(Space.One, name: "Campaigns");
        content.AddShelfTitle("", "Home/VIEW_ALL", static () => Navigator.Open(LayoutDefinitions.GetCampaignHubScreen())).Localized("Campaigns/CAMPAIGN_HUB");
        shelf.Add(new CampaignShelf { Content = content, Place = content.AddColumn(0, name: "Card") });
        content.SetActive(false);
    }

    // also each time that the person comes back
    protected override void OnEnable() => RestartWhileActive(ref looking, async token =>
    {
        if (ProfileManager.Instance?.Current is not { IsGuest: false } own)
        {
            CampaignShortcut.Keep(false);
            return;
        }
        var found = await Patience.Ask(() => CampaignService.Instance.FindCampaignHub(token), token);
        // they may have joined or left on another device, or somebody else has signed in on this one
        CampaignShortcut.Keep(found.Exists(static campaign => campaign.JoinedJourney is not null));
        if (!DateTimeOffset.TryParse(own.CreatedAt, CultureInfo.InvariantCulture, out var since) || Stage.Run.Clock.GetUtcNow() - since < firstDays) return;
        var shown = found.Find(static campaign => campaign.JoinedJourney is { IsClaimable: true }) ?? found.Find(static campaign => campaign is { IsOver: false, IsComing: false });
        Place.Clear();
        if (shown is not null) Place.AddPostcard(shown, 0.4f);
        Content.SetActive(shown is not null);
    });
}
