using System.Numerics;
using Material.Icons;
using Velkor.Engine.Text;
using Velkor.Redemption;
using Velkor.UI;
using Velkor.UI.CountCollection;

namespace Velkor.Missions;

/// <summary>
/// A mission as a card that is stamped for each thing done. A full one is handed in; any other leads to where it can be done. Where there is more to say, a press
/// unfolds it.
/// </summary>
sealed class MissionCard : Component
{
    const float ThingSize = 104, ButtonWidth = 212, UnfoldsIn = 0.25f, Leans = 0.4f;

    /// <summary>The colour of missions everywhere.</summary>
    public static readonly Color Green = Color.Parse("#17725E");

    /// <summary>What a button says that leads to one of these places.</summary>
    static readonly IReadOnlyDictionary<string, string> places = new Dictionary<string, string>
    {
        ["collection"] = "Missions/GO_SHARE", ["store"] = "Missions/GO_COLLECT", ["fusion"] = "Missions/GO_FUSE", ["trade"] = "Missions/GO_TRADE", ["wheel"] = "Missions/GO_SPIN",
        ["news"] = "Missions/GO_COMMENT", ["home"] = "Missions/VIEW_HOME", ["tradefeed"] = "Missions/VIEW_TRADEFEED", ["sets"] = "Missions/VIEW_SETS",
        ["profile"] = "Missions/VIEW_PROFILE", ["trophies"] = "Missions/VIEW_TROPHIES", ["contests"] = "Missions/VIEW_CONTESTS",
    };

    Mission mission = null!;
    SceneObject more = null!;
    VectorIcon arrow = null!;
    CollectibleCountPanel? counts;

    /// <summary>Told whether it is unfolded.</summary>
    public Signal<bool> Folded { get; } = new();

    /// <param name="before">How much of it was done when the person last saw it: the rest is stamped before their eyes.</param>
    /// <param name="claim">Hands it in.</param>
    /// <param name="isFirst">Of several that can be handed in only one draws the eye.</param>
    public static MissionCard Make(SceneObject page, Mission mission, int before, Action claim, bool isFirst)
    {
        var isFull = mission.Status == MissionStatus.Claimable;
        var card = page.AddStampCard(Green, above: isFull ? 18 : 7);
        var lean = new Vector3(0, 0, page.Children.Count % 2 == 0 ? Leans : -Leans);
        card.Transform.EulerDegrees = lean;
        var made = card.Add(new MissionCard { mission = mission });
        made.AddHead(card);
        var row = card.AddRow(Space.One, name: "Progress").Asks(height: Space.Touch);
        row.AddTally().Show(mission.CurrentCount, mission.TotalCount, before);
        if (isFull) row.AddAction("Common/Claim", claim, isFirst ? ButtonLook.Main : ButtonLook.Plain).Owner.Asks(width: ButtonWidth);
        else if (!string.IsNullOrEmpty(mission.Deeplink)) AddWay(row, mission.Deeplink);
        made.AddMore(card);
        if (isFull && before < mission.TotalCount && mission.TotalCount <= Stamps.Most) made.Shake(mission.TotalCount - before, lean);
        return made;
    }

    // the last of the stamps makes it full
    void Shake(int stamps, Vector3 lean) => Run(async token =>
    {
        await Wait.Seconds(stamps * Tally.Apart + Stamps.FallsIn, token);
        if (!Kit.WantsCalm) Owner.TurnTo(lean * -2, 0.05f, ended: () => Owner.TurnTo(lean, 0.12f));
    });

    void AddHead(SceneObject card)
    {
        var head = card.AddRow(Space.One, name: "Head");
        head.Get<StackGroup>()!.Align = Point.TopLeft;
        var words = head.AddColumn(0, name: "Words").Asks(0, flexibleWidth: 1);
        var title = words.AddTitle(mission.Title).OneLine();
        title.SmallestFontSize = 26;
        var line = words.AddRow(Space.Half, name: "Line").Asks(height: 34);
        var text = line.AddQuietText(mission.Description).OneLine();
        text.SmallestFontSize = 20;
        text.Owner.Asks(0, flexibleWidth: 1);
        if (mission.ClaimableUntil is { } end) text.Owner.Add<TimerView>().StartTimer(end, I2Loc.Get("Missions/CLAIM_WITHIN"));
        arrow = line.AddIcon(MaterialIconKind.ChevronDown, 32, Theme.Paper.QuietText);
        arrow.Owner.SetActive(false);
        if (!mission.Redeemable.HasAny) return;
        AddAmounts(head.AddColumn(-4, name: "Amounts").Asks(flexibleWidth: 0), mission.Redeemable);
        head.New("Room").Asks(ThingSize - Space.One);
        var thing = card.New("Reward").Laid(Point.TopRight, ThingSize, ThingSize, -Space.Half, Space.Half, 6);
        thing.Add<LayoutElement>().IgnoreLayout = true;
        thing.Add(new RedeemableItemPanel { ItemHeight = ThingSize, MaxItems = 1, HasCaptions = false, LayerTypes = [] }).Show(mission.Redeemable);
    }

    static void AddAmounts(SceneObject column, Redeemable reward)
    {
        column.Get<StackGroup>()!.Align = Point.TopRight;
        var amounts = new[] { reward.Coins, reward.Gems, reward.Tickets }.Where(static amount => amount > 0).ToList();
        if (amounts.Count == 1 && !reward.HasPacks && !reward.HasCollectibles) column.AddHeadline(UIUtility.FormatAmount(amounts[0]), 42, align: TextAlign.Right).OneLine();
        else
        {
            if (reward.HasCoins) column.AddCost("coin", UIUtility.FormatAmount(reward.Coins), TypeSize.Small);
            if (reward.HasGems) column.AddCost("gem", UIUtility.FormatAmount(reward.Gems), TypeSize.Small);
            if (reward.HasTickets) column.AddCost("ticket", UIUtility.FormatAmount(reward.Tickets), TypeSize.Small);
        }
        if (reward.HasXP) column.AddText(I2Loc.Get("Awards/XP", UIUtility.FormatAmount(reward.XP)), TypeSize.Small, align: TextAlign.Right).OneLine();
    }

    static void AddWay(SceneObject row, string link)
    {
        var host = DeepLink.Parse(link).Host;
        var way = row.AddAction(places.GetValueOrDefault(host, "Common/GO"), () =>
        {
            _ = DeepLinkManager.Existing.Navigate(link, DeepLinkSource.MISSION);
            AnalyticsManager.Instance?.TrackMissions_Viewed(host);
        });
        way.Owner.Asks(width: ButtonWidth);
        // in some languages places have long names
        way.Owner.Get<StackGroup>()!.Padding = new Margins(Space.One, 0);
        way.Interactable = DeepLinkManager.GetDeepLinkFeatureState(host) == FeatureState.On;
    }

    void AddMore(SceneObject card)
    {
        var things = MissionCounts.Of(mission);
        if (mission.CompletionDeadline is { } end && mission.Status == MissionStatus.InProgress && end > Stage.Run.Clock.GetUtcNow().UtcDateTime)
            card.AddQuietText("").Owner.Add<TimerView>().StartTimer(end, I2Loc.Get("Common/Expires In"), I2Loc.Get("Common/Expired"));
        if (mission.LongDescription == "" && things.Count == 0) return;
        more = card.AddColumn(Space.One, name: "More");
        more.AddLine(0.4f);
        if (mission.LongDescription != "") more.AddText(mission.LongDescription);
        if (things.Count > 0) counts = CollectibleCountPanel.Make(more);
        more.SetActive(false);
        arrow.Owner.SetActive(true);
        var button = card.Pressable(() =>
        {
            Unfold(!more.ActiveSelf, UnfoldsIn);
            Folded.Invoke(more.ActiveSelf);
        });
        button.Label = mission.Title;
    }

    /// <summary>Shows or hides what more there is to say.</summary>
    public void Unfold(bool isOpen, float seconds = 0)
    {
        if (more is null || more.ActiveSelf == isOpen) return;
        more.SetActive(isOpen);
        arrow.Owner.TurnTo(new Vector3(0, 0, isOpen ? 180 : 0), seconds);
        if (!isOpen)
        {
            counts?.Clear();
            return;
        }
        more.GetOrAdd<Group>().Alpha = 0;
        more.FadeTo(1, seconds);
        if (counts is { } panel) Run(_ => panel.InitAsync(MissionCounts.Of(mission), nameof(MissionCard)));
    }
}
