using Material.Icons;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Campaigns;

/// <summary>A campaign as a postcard on the table.</summary>
static class Postcard
{
    const float Height = 236;

    public static SceneObject AddPostcard(this SceneObject page, CampaignData campaign, float turn, Action? left = null)
    {
        var card = page.AddPaper(above: 12).Asks(height: Height);
        card.Transform.EulerDegrees = new(0, 0, turn);
        var photo = card.AddThing(URLs.GetCampaignsImageUrl(campaign.Image), 296, 208, Point.Left, 14, above: 0);
        photo.Grey = campaign.IsOver || campaign.JoinedJourney?.HasFailed == true ? 1 : 0;
        var words = card.AddColumn(10, name: "Words").Fill(334, 22, 20, 18);
        words.Get<StackGroup>()!.Align = Point.TopLeft;
        var title = words.AddHeadline(campaign.Title ?? "", 42).OneLine();
        title.SmallestFontSize = 24;
        AddTime(words.AddQuietText("", 26).OneLine().Owner, campaign);
        if (campaign.JoinedJourney is { } journey) words.AddTally(62).Show(journey.CompletedTierCount, journey.TotalTierCount);
        else if (campaign.IsComing || campaign.IsOver) words.AddText(I2Loc.Get(campaign.IsComing ? "Common/Coming Soon" : "Campaigns/EVENT_NOT_ACTIVE"), weight: Kit.Bold).OneLine().SmallestFontSize = 20;
        else
        {
            var text = words.AddText(campaign.Description ?? "", TypeSize.Small);
            (text.MaxLines, text.Overflow) = (3, TextOverflow.Ellipsis);
        }
        if (campaign.JoinedJourney?.IsClaimable == true) RoosterItem.Make(card.AddRow(0, name: "Count").At(Point.TopRight, 60, 44, 14, 16)).SetRoosterCount(1);
        card.Pressable(() => Open(campaign)).Label = campaign.Title ?? "";
        if (left is not null) card.AddIconButton(MaterialIconKind.ExitToApp, I2Loc.Get("Campaigns/LEAVE"), left, size: 40).Owner.At(Point.BottomRight, Space.Touch, Space.Touch, -2, 2);
        return card;
    }

    /// <summary>Counts down to the beginning, then to the end.</summary>
    public static void AddTime(SceneObject label, CampaignData campaign)
    {
        var timer = label.Add<TimerView>();
        var next = campaign.IsComing ? campaign.StartAt : campaign.EndAt;
        // a clock that is ahead of the server's must not ask again and again
        Action? ended = next > label.Stage.Run.Clock.GetUtcNow().UtcDateTime ? CampaignClaim.TellChange : null;
        if (campaign.IsComing) timer.StartTimer(next, I2Loc.Get("Campaigns/STARTS_IN"), completedCb: ended);
        else timer.StartTimer(next, I2Loc.Get("Campaigns/ENDS_IN"), I2Loc.Get("Campaigns/ENDED", UIUtility.GetTimestamp(next)), ended);
    }

    public static void Open(CampaignData campaign)
    {
        AnalyticsManager.Instance?.Track("campaigns.details.clicked", "campaign_id", campaign.Id);
        Navigator.Open(campaign.JoinedJourney is { } journey ? LayoutDefinitions.GetCampaignJourneyScreen(journey.Id, journey.HasFeed) : LayoutDefinitions.GetCampaignJoinScreen(campaign.Id));
    }
}
