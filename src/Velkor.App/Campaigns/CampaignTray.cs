using Material.Icons;
using Velkor.UI;

namespace Velkor.Campaigns;

/// <summary>The journeys on which the person is, without leaving what they do: each with its station, and what can be claimed there.</summary>
sealed class CampaignTray : PopupTray
{
    ContentArea area = null!;

    // what can be claimed stands below what it is for, and is seen at once
    public CampaignTray() => InitMargin = 2 * Space.Six;

    protected override void Fill(SceneObject content)
    {
        area = ContentArea.Page(content, CampaignService.Instance.FindPCM, FillPage);
        area.Empty = static () => (MaterialIconKind.MapOutline, I2Loc.Get("Campaigns/NONE"), "");
    }

    protected override void OnCreate() => this.HearCampaigns(() => area.RenewTaken());

    public void Show()
    {
        ShowInternal(false, fromTop: true);
        area.RenewTaken();
    }

    void FillPage(SceneObject page, List<JourneyData> journeys)
    {
        CampaignShortcut.Keep(journeys.Count > 0);
        foreach (var journey in journeys)
        {
            if (journey.Journey is not { Campaign: { } campaign, Tiers: { Count: > 0 } tiers }) continue;
            var paper = page.AddPaper(PaperCut.Sheet);
            paper.Stacked(Axis.Vertical, Space.One, new Margins(28, 24, 28, 28));
            var head = paper.AddRow(Space.One, name: "Head").Asks(height: Space.Touch);
            head.Get<StackGroup>()!.Align = Point.Left;
            var title = head.AddHeadline(campaign.Title ?? "", 42).OneLine();
            title.SmallestFontSize = 24;
            title.Owner.Asks(0, flexibleWidth: 1);
            head.AddAction("Common/VIEW", () =>
            {
                Hide();
                Navigator.Open(LayoutDefinitions.GetCampaignJourneyScreen(journey.Id, journey.HasFeed));
            });
            paper.AddQuietText(I2Loc.Get("Campaigns/TIER_PROGRESS", I2Loc.Get("Campaigns/TIER"), $"{Math.Min(journey.CompletedTierCount + 1, journey.TotalTierCount)}", $"{journey.TotalTierCount}"));
            Postcard.AddTime(paper.AddQuietText("").OneLine().Owner, campaign);
            if (journey.HasFailed && !campaign.IsOver) JourneyScreen.AddRestart(paper, campaign.Id);
            if (journey.Status == "complete" && !tiers.Exists(TierNote.IsUnseen)) paper.AddText(I2Loc.Get("Campaigns/CAMPAIGN_COMPLETE"), weight: Kit.Bold);
            else TierNote.Fill(paper, campaign, tiers[TierNote.PlaceOf(journey, tiers)], Claim);
        }
        page.AddAction("Campaigns/ALL", () =>
        {
            Hide();
            Navigator.Open(LayoutDefinitions.GetCampaignHubScreen());
        }, ButtonLook.Quiet);
    }

    void Claim(CampaignData campaign, TierData tier, ObjectiveData task)
    {
        Hide();
        RoutineManager.Start(_ => CampaignClaim.Take(campaign, tier, task));
    }
}
