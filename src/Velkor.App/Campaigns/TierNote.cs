using Velkor.CollectibleDetail;
using Velkor.Engine.Text;
using Velkor.Redemption;
using Velkor.UI;

namespace Velkor.Campaigns;

/// <summary>What stands on the note of a station: its tasks, what they bring, and what ends the run.</summary>
static class TierNote
{
    const float RewardSize = 130, RewardHeight = 80, ButtonWidth = 210, LadderHeight = 256;

    /// <param name="addFirst">Adds what has to be pressed before anything can be done here.</param>
    public static void Fill(SceneObject note, CampaignData campaign, TierData tier, Action<CampaignData, TierData, ObjectiveData> claim, Action<SceneObject>? addFirst = null)
    {
        var title = note.AddHeadline(tier.Title ?? "", 46).OneLine();
        title.SmallestFontSize = 26;
        note.AddQuietText(tier.Description ?? "", 26);
        var tasks = tier.Tasks.OrderBy(static task => task.SortKey).ToList();
        // whoever is done has all the time there is
        if (tier.TierInstance is { ExpireAt: { } end, Status: "in_progress" or "incomplete" or "failed" } now && !HasCardCome(tier) && now.ObjectiveInstances?.Exists(static one => one.Claimable) != true)
        {
            // a clock that is ahead of the server's must not ask again and again
            var isAhead = end > note.Stage.Run.Clock.GetUtcNow().UtcDateTime;
            note.AddNote("", size: TypeSize.Small).Owner.Add<TimerView>().StartTimer(end, I2Loc.Get("Campaigns/COMPLETE_BY"), I2Loc.Get("Campaigns/TIER_EXPIRED"), isAhead ? CampaignClaim.TellChange : null);
        }
        addFirst?.Invoke(note);
        if (tasks.Count > 1 && !string.IsNullOrEmpty(tier.RewardDescription)) note.AddText(tier.RewardDescription, TypeSize.Small);
        if (tier.TierInstance?.PaidBefore == true) note.AddText(I2Loc.Get("Campaigns/PAID_BEFORE"), TypeSize.Small, weight: Kit.Bold);
        foreach (var (index, task) in tasks.Index())
        {
            if (index > 0) AddOr(note);
            AddTask(note, campaign, tier, task, claim);
        }
        if (tier.NegativeCriteriaObjective is { } beware) AddBeware(note, tier, beware);
        if ((tier.TierInstance?.Status == "claimed" || tier.IsTaken) && !IsUnseen(tier)) note.AddStamp(I2Loc.Get("Campaigns/REWARD_CLAIMED"), Color.Parse("#1D7A4F"), 250, Point.TopRight, -16, -10, -6);
    }

    /// <summary>Whether it may have been paid, and its answer was lost.</summary>
    public static bool IsUnseen(TierData tier) => tier.Tasks.Any(task => RewardClaim.IsLost(CampaignClaim.PressOf(tier, task)));

    /// <summary>Where the person is; before that, what they have not seen yet.</summary>
    public static int PlaceOf(JourneyData? journey, List<TierData> tiers) => tiers.FindIndex(IsUnseen) is >= 0 and var unseen ? unseen : journey?.CurrentTier ?? 0;

    /// <summary>How much of a task is done, from 0 to 1.</summary>
    public static float ShareOf(TierData tier, ObjectiveInstanceData instance)
    {
        var needed = tier.Tasks.FirstOrDefault(task => task.Id == instance.ObjectiveId)?.Requirements?.LastOrDefault()?.RequiredCount ?? 0;
        return needed == 0 ? 0 : Math.Min(1, (float)DoneOf(instance) / needed);
    }

    /// <summary>Whether what must not be done was done.</summary>
    static bool HasCardCome(TierData tier) =>
        tier.NegativeCriteriaObjective is { } beware && DoneOf(tier.TierInstance?.ObjectiveInstances?.Find(one => one.ObjectiveId == beware.Id)) > 0;

    static int DoneOf(ObjectiveInstanceData? instance) => (instance?.RequirementInstances ?? []).Select(static one => one.CompletedCount).DefaultIfEmpty(0).Max();

    static void AddOr(SceneObject note)
    {
        var row = note.AddRow(Space.One, name: "Or").Asks(height: 34);
        row.Get<StackGroup>()!.Align = Point.Centre;
        row.AddLine(0.4f).Asks(0, flexibleWidth: 1);
        row.AddQuietText(I2Loc.Get("Campaigns/OR")).OneLine();
        row.AddLine(0.4f).Asks(0, flexibleWidth: 1);
    }

    static void AddTask(SceneObject note, CampaignData campaign, TierData tier, ObjectiveData task, Action<CampaignData, TierData, ObjectiveData> claim)
    {
        var steps = task.Requirements ?? [];
        if (steps.Count == 0) return;
        var instance = tier.TierInstance?.ObjectiveInstances?.Find(one => one.ObjectiveId == task.Id);
        var (done, last) = (DoneOf(instance), steps[^1]);
        var head = note.AddRow(Space.One, name: "Task");
        head.Get<StackGroup>()!.Align = Point.Left;
        var words = head.AddText(task.Title ?? RequirementModel.BuildGenericRequirementText(last.TrackedType, last.RequiredCount), weight: Kit.Bold);
        words.Owner.Asks(0, flexibleWidth: 1);
        if (steps.Count == 1)
        {
            var reward = new Redeemable(last.Reward, null);
            (reward.NumUniqueItems == 1 ? head.AddRewardLine(RewardHeight) : head.AddReward(RewardSize, 2)).Show(reward);
        }
        else AddLadder(note, steps, done);
        // after the end only what was reached can still be had
        var counts = tier.TierInstance?.Status == "in_progress" && !campaign.IsOver;
        var row = note.AddRow(Space.One, name: "Progress").Asks(height: Space.Touch);
        row.Get<StackGroup>()!.Align = Point.Left;
        if (steps.Count == 1) row.AddTally().Show(done, last.RequiredCount);
        else row.AddHeadline($"{done} / {last.RequiredCount}", 52).OneLine().Owner.Asks(0, flexibleWidth: 1);
        if (CanClaim(tier, task))
        {
            // one of them brings the reward, whoever has done them all
            var look = tier.Tasks.Where(other => CanClaim(tier, other)).MinBy(static other => other.SortKey) == task ? ButtonLook.Main : ButtonLook.Plain;
            row.AddAction("Common/Claim", () => claim(campaign, tier, task), look).Owner.Asks(width: ButtonWidth);
        }
        else if (counts && done < last.RequiredCount) AddWay(row, campaign, task, last);
        // one task is enough: whoever has done it needs nothing for another one
        var isEnough = tier.TierInstance?.ObjectiveInstances?.Exists(static one => one.Claimable) == true;
        if (counts && !isEnough && task.Links?.Products is { Count: > 0 } products) TierOffers.Build(note, campaign, tier, task, products);
    }

    static bool CanClaim(TierData tier, ObjectiveData task) =>
        !tier.IsTaken && tier.TierInstance?.ObjectiveInstances?.Exists(one => one.ObjectiveId == task.Id && one.Claimable) == true || RewardClaim.IsLost(CampaignClaim.PressOf(tier, task));

    static void AddWay(SceneObject row, CampaignData campaign, ObjectiveData task, RequirementData requirement)
    {
        var (link, text) = RequirementModel.WayTo(requirement.TrackedType, requirement.TrackedIds);
        if (link == "") return;
        var button = row.AddButton(text, () =>
        {
            AnalyticsManager.Instance?.Track("campaigns.campaign_joined.objective_clicked", "campaign_id", campaign.Id, "objective_id", task.Id);
            AnalyticsManager.Instance?.Track("campaigns.link_clicked", "link", link);
            _ = DeepLinkManager.Existing.Navigate(link, DeepLinkSource.CAMPAIGNS);
        });
        button.Owner.Asks(width: ButtonWidth);
        button.Interactable = DeepLinkManager.GetDeepLinkFeatureState(DeepLink.Parse(link).Host) == FeatureState.On;
    }

    /// <summary>Each step with what it brings.</summary>
    static void AddLadder(SceneObject note, List<RequirementData> steps, int done)
    {
        var ladder = note.New("Ladder").Asks(height: LadderHeight);
        var most = (float)steps[^1].RequiredCount;
        var track = ladder.AddPanel("Track", Theme.Paper.Text.WithAlpha(0.16f), 9).Bottom(18, 82, 20, 60);
        track.AddPanel("Full", Theme.Paper.Text, 9).Fill().Transform.AnchorMax = new(Math.Min(1, done / most), 1);
        foreach (var step in steps)
        {
            var at = new System.Numerics.Vector2(step.RequiredCount / most, 0.5f);
            var mark = track.New($"{step.RequiredCount}");
            (mark.Transform.AnchorMin, mark.Transform.AnchorMax, mark.Transform.SizeDelta) = (at, at, new(150, 150));
            var isDone = done >= step.RequiredCount;
            var disc = mark.AddPanel("Disc", isDone ? Theme.Current.Background : Theme.Paper.Background, 27, 4).At(Point.Centre, 54, 54);
            (disc.Get<Panel>()!.LineColor, disc.Get<Panel>()!.LineWidth) = (Theme.Paper.Text, 3);
            if (isDone) disc.AddIcon(Material.Icons.MaterialIconKind.Check, 34, Theme.Current.Accent).Owner.At(Point.Centre, 34, 34);
            mark.AddHeadline($"{step.RequiredCount}", TypeSize.Title, align: TextAlign.Centre).Owner.At(Point.Bottom, 100, 40, 0, -8);
            var brings = new Redeemable(step.Reward, null);
            // a pack says itself what it is
            var reward = mark.New("Reward").At(Point.Top, 150, 130, 0, 86).Add(new RedeemableItemPanel { ItemHeight = 130, MaxItems = 1, HasCaptions = !brings.HasPacks, LayerTypes = [] });
            reward.Show(brings);
            reward.Owner.Get<StackGroup>()?.Align = Point.Centre;
        }
    }

    static void AddBeware(SceneObject note, TierData tier, ObjectiveData beware)
    {
        var hasFailed = HasCardCome(tier);
        var place = note.New("Beware").Asks(height: 196);
        place.AddPanel("Ground", Sticker.Red.WithAlpha(0.1f), 12).Fill();
        var card = CollectibleSlotView.Make(place.New("Card").Laid(Point.Left, 118, 118 * CardPlace.Shape, 26, 4, -7));
        card.Show(beware.Requirements?.FirstOrDefault()?.TrackedIds?.FirstOrDefault(), RedeemableItemPanel.CacheTag);
        card.CollectibleClicked.Add(static pressed => new CollectibleDetailInitializationData { CollectibleList = [pressed] }.Open());
        if (hasFailed) place.AddStamp(I2Loc.Get("Campaigns/CAMPAIGN_FAILED"), Sticker.Red, 300, Point.TopLeft, 178, -14, -5);
        else place.AddText(I2Loc.Get("Campaigns/DONT_GET_THIS_CARD"), weight: Kit.Bold).Owner.Top(40, 20, 178, 20);
        var text = place.AddText(beware.Description ?? "", TypeSize.Small);
        (text.MaxLines, text.SmallestFontSize) = (3, 18);
        text.Owner.Fill(178, hasFailed ? 104 : 64, 20, 12);
    }
}
