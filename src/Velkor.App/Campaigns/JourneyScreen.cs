using Material.Icons;
using Velkor.Login;
using Velkor.Notifications;
using Velkor.Redemption;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Campaigns;

/// <summary>A campaign's map, and the note that belongs to one of its stations. Whoever takes no part yet can join here.</summary>
sealed class JourneyScreen(string campaignId) : Component
{
    const float MapHeight = 290;

    static readonly IReadOnlyDictionary<int, string> refusals = new Dictionary<int, string>
    {
        [ErrorCodes.FORBIDDEN] = "Campaigns/EVENT_NOT_ACTIVE", [ErrorCodes.NOT_FOUND_IN_DATABASE] = "Campaigns/EVENT_NOT_ACTIVE",
    };

    ContentArea area = null!;
    int? chosen;

    public static void Build(SceneObject screen, string campaignId)
    {
        var made = screen.Add(new JourneyScreen(campaignId));
        made.area = ContentArea.Page<CampaignData>(screen, token => CampaignService.Instance.Find(campaignId, token), made.Fill);
        made.area.Empty = static () => (MaterialIconKind.MapOutline, I2Loc.Get("Campaigns/EVENT_NOT_ACTIVE"), "");
    }

    protected override void OnCreate() => this.HearCampaigns(() => area.RenewTaken());

    void Fill(SceneObject page, CampaignData campaign)
    {
        // the news is seen here
        ToasterManager.Instance?.Dismiss($"campaigns:{campaignId}");
        var tiers = campaign.Tiers ?? [];
        var journey = campaign.JoinedJourney;
        var current = journey?.CurrentTier ?? 0;
        var shown = Math.Clamp(chosen ?? TierNote.PlaceOf(journey, tiers), 0, Math.Max(0, tiers.Count - 1));
        var map = AddMap(page, campaign, tiers, journey, shown);
        page.New("Gap").Asks(height: TipNote.Reach - Space.One);
        var note = page.AddTip(along: map.AlongOf(shown)).Owner;
        note.Stacked(Axis.Vertical, Space.One, new Margins(28, 24, 28, 28));
        if (tiers.Count > 0) TierNote.Fill(note, campaign, tiers[shown], Claim, place =>
        {
            if (journey is null) AddJoining(place, campaign);
            else if (journey.HasFailed && shown == current && !campaign.IsOver) AddRestart(place, campaignId);
        });
        if (journey?.Status == "complete") note.New("Done").Asks(height: 100).AddStamp(I2Loc.Get("Campaigns/CAMPAIGN_COMPLETE"), Sticker.Red, 300, Point.Right, -8);
    }

    Map AddMap(SceneObject page, CampaignData campaign, List<TierData> tiers, JourneyData? journey, int shown)
    {
        var map = page.AddMap(Math.Max(1, tiers.Count));
        map.Owner.Asks(height: MapHeight);
        var states = tiers.Select((tier, index) => tier.TierInstance?.Status switch
        {
            "claimed" => WaymarkState.Done,
            "in_progress" or "incomplete" => WaymarkState.Here,
            "failed" => WaymarkState.Failed,
            _ => WaymarkState.Ahead,
        }).ToList();
        map.Show(states, shown, journey is null ? 0 : journey.CompletedTierCount + ProgressOf(tiers.ElementAtOrDefault(journey.CompletedTierCount)) * 0.9f);
        var title = map.Owner.AddHeadline(campaign.Title ?? "", 50).OneLine();
        title.SmallestFontSize = 26;
        title.Owner.Top(60, 18, 26, 320);
        var text = map.Owner.AddText(campaign.Description ?? "", TypeSize.Small);
        (text.MaxLines, text.SmallestFontSize) = (2, 18);
        text.Owner.Top(62, 78, 28, 120);
        // the ticket is as wide as its words
        var corner = map.Owner.AddRow(0, name: "Time").Laid(Point.TopRight, 290, 56, -12, -16, 2);
        corner.Get<StackGroup>()!.Align = Point.Right;
        var time = corner.AddNote("", size: TypeSize.Small);
        time.SmallestFontSize = 16;
        Postcard.AddTime(time.Owner, campaign);
        map.Owner.AddIconButton(MaterialIconKind.InformationOutline, campaign.Title ?? "", () => PopupManager.Instance?.Open<CampaignInfoPopup>(PopupKind.CampaignInfo, popup => popup.Show(campaign)), size: 46)
            .Owner.At(Point.TopRight, Space.Touch, Space.Touch, -4, -66);
        map.Chosen.Add(station =>
        {
            // whoever looks at where they are goes on with it
            chosen = journey is not null && station == TierNote.PlaceOf(journey, tiers) ? null : station;
            if (station != shown) AnalyticsManager.Instance?.Track("campaigns.campaign_joined.tier_clicked", "campaign_id", campaign.Id, "tier_id", tiers[station].Id);
            ContentArea.Refill(page, () => Fill(page, campaign));
        });
        return map;
    }

    static float ProgressOf(TierData? tier) => (tier?.TierInstance?.ObjectiveInstances ?? []).Select(instance => TierNote.ShareOf(tier!, instance)).DefaultIfEmpty(0).Max();

    void AddJoining(SceneObject note, CampaignData campaign)
    {
        if (campaign.IsComing) note.AddText(I2Loc.Get("Common/Coming Soon"), weight: Kit.Bold);
        else if (campaign.IsOver) note.AddText(I2Loc.Get("Campaigns/EVENT_NOT_ACTIVE"), weight: Kit.Bold);
        else note.AddAction("Campaigns/JOIN_CAMPAIGN", Join, ButtonLook.Main).Owner.Asks(height: 96);
    }

    void Join() => Run(async _ =>
    {
        var result = await Busy.While(() => CampaignService.Instance.Join(campaignId));
        if (result.ServerCode == ErrorCodes.GUEST_GATED_CAMPAIGN)
        {
            // whoever makes an account for it still wants to join
            if (!await LoginNavigationHandler.InviteToSignUp("campaigns.join")) return;
            result = await Busy.While(() => CampaignService.Instance.Join(campaignId));
        }
        if (!result.IsSuccess) PopupManager.Instance?.DisplayServerErrorPopup(result, refusals);
        else
        {
            AnalyticsManager.Instance?.Track("campaigns.details.join_clicked", "campaign_id", campaignId);
            CampaignShortcut.Tell();
            CampaignClaim.TellChange();
            var journey = result.Data?.MyJourney;
            Navigator.Open(LayoutDefinitions.GetCampaignJourneyScreen(journey?.Id ?? campaignId, journey?.HasFeed == true), removeCurrent: true);
        }
    });

    /// <summary>Adds what begins a journey anew that has failed.</summary>
    public static void AddRestart(SceneObject note, string campaign) =>
        note.AddAction("Campaigns/RESTART_CAMPAIGN", () => RoutineManager.Start(_ => Restart(campaign)), ButtonLook.Main).Owner.Asks(height: 96);

    static async Task Restart(string campaign)
    {
        var what = CampaignClaim.RestartOf(campaign);
        var result = await Busy.While(() => NetworkUtility.Press(what, press => CampaignService.Instance.Restart(campaign, press)));
        if (!result.IsSuccess) PopupManager.Instance?.DisplayServerErrorPopup(result, refusals);
        else
        {
            // how it goes on is seen with the news
            RewardClaim.Note(what);
            AnalyticsManager.Instance?.Track("campaigns.campaign_joined.restart_clicked", "campaign_id", campaign);
        }
        CampaignClaim.TellChange();
    }

    // the person may go on to another screen from within what it brings
    void Claim(CampaignData campaign, TierData tier, ObjectiveData task) => RoutineManager.Start(async _ =>
    {
        if (await CampaignClaim.Take(campaign, tier, task) is not null) chosen = null;
        // what may have been paid without an answer is offered still
        if (!RewardClaim.IsLost(CampaignClaim.PressOf(tier, task))) area.RenewTaken();
    });
}

/// <summary>Takes what a task has brought.</summary>
static class CampaignClaim
{
    public static void TellChange() => GlobalEventDispatcher.Existing.dispatcher.Dispatch(new ActivityChangedEvent(ActivityType.Campaigns));

    /// <summary>What is done elsewhere meanwhile, or bought here, is seen at once.</summary>
    public static void HearCampaigns(this Component listener, Action changed)
    {
        listener.Hear<RedemptionAcquiredEvent>(_ => changed());
        listener.Hear<ActivityChangedEvent>(told =>
        {
            if (told.Type == ActivityType.Campaigns) changed();
        });
    }

    public static string PressOf(TierData tier, ObjectiveData task) => $"{tier.Id} {task.Id}";
    public static string RestartOf(string campaign) => $"restart {campaign}";

    public static async Task<CampaignService.ClaimedTier?> Take(CampaignData campaign, TierData tier, ObjectiveData task)
    {
        // whoever has left may still fetch what was paid before
        var journey = campaign.JoinedJourney;
        var isPaid = tier.TierInstance?.PaidBefore == true;
        var taken = await RewardClaim.Take(PressOf(tier, task), press => CampaignService.Instance.ClaimTier(campaign.Id, tier.Id, task.Id, press), answer => isPaid ? null : answer.RedemptionResponse,
            new CampaignThemeModel(tier.Image ?? campaign.Image, journey?.CompletedTierCount ?? 0, journey?.TotalTierCount ?? 0));
        if (taken is null) return null;
        if (isPaid) PopupManager.Instance?.ShowPassive(I2Loc.Get("Campaigns/LED_ON"));
        TellChange();
        AnalyticsManager.Instance?.Track("campaigns.campaign_joined.objective_reward_claim_clicked", "campaign_id", campaign.Id);
        return taken;
    }
}
