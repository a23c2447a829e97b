using Velkor.Guides;
using Velkor.Redemption;

namespace Velkor.UI;

/// <summary>
/// What can be won, on gold: the thing itself leans out of its panel, beside it stands what to do for it, and how far one is; or the button that
/// fetches it.
/// </summary>
public sealed class AwardPanel : Component
{
    const float ThingWidth = 124, Leans = 6, StandsOut = 20, SmallestWords = 18;
    public const float Height = 188;

    /// <summary>What leans out of the panel: the first that there is.</summary>
    static readonly RedeemableItemData.Type[] things =
    [
        RedeemableItemData.Type.Collectible, RedeemableItemData.Type.Trophy, RedeemableItemData.Type.Pack, RedeemableItemData.Type.Avatar,
        RedeemableItemData.Type.Ticket, RedeemableItemData.Type.Gem, RedeemableItemData.Type.Coin,
    ];

    RedeemableItemPanel thing = null!;
    Label title = null!, text = null!;
    SceneObject rewards = null!;
    Button button = null!;

    public CountMeter Meter { get; private set; } = null!;

    /// <summary>Told when the person takes the award.</summary>
    public Signal Claimed { get; } = new();

    internal static AwardPanel Make(SceneObject parent)
    {
        var gold = Theme.Gold;
        var item = parent.New("Award").Asks(height: Height).Themed(gold);
        var panel = item.AddPanel("Gold", Color.Parse("#8F6119"), Space.Corner, 8).Fill();
        panel.Get<Panel>()!.LowerColor = Color.Parse("#5E3A0E");
        panel.AddRays(Color.Parse("#FFD98A").WithAlpha(0.16f), Point.Left, 90);
        var made = item.Add<AwardPanel>();
        made.thing = item.New("Thing").Laid(Point.Left, ThingWidth, ThingWidth * CardPlace.Shape, 28, StandsOut / 2, -Leans)
            .Add(new RedeemableItemPanel { ItemHeight = ThingWidth * CardPlace.Shape, MaxItems = 1, HasCaptions = false, LayerTypes = [], DisplayOrder = things });
        var row = item.AddRow(Space.One, name: "Row").Fill(28 + ThingWidth + 34, Space.Half, Space.OneAndHalf, Space.Half);
        row.Get<StackGroup>()!.Align = Point.Left;
        var words = row.AddColumn(4, name: "Words").Asks(0, flexibleWidth: 1);
        made.title = words.AddText("", weight: Kit.Bold).OneLine();
        // the version comes last, and only it tells some apart
        made.title.SmallestFontSize = 20;
        made.text = words.AddQuietText("");
        made.text.MaxLines = 2;
        made.rewards = words.AddRow(Space.Half + 4, name: "Rewards");
        made.Meter = words.AddCount();
        made.button = row.AddAction("Awards/CLAIM", made.Claimed.Invoke, ButtonLook.Main).LitAs(GuideInteractionItem.ClaimAward);
        made.button.Owner.Asks(width: 176, height: Space.Touch);
        return made;
    }

    /// <summary>Whether its button is what the page is for.</summary>
    public void SetLook(ButtonLook look) => button.SetLook(look);

    /// <param name="isClaimable">Whether it waits to be taken; otherwise the count is seen.</param>
    /// <param name="countdown">The moment that people wait for, with what is said before the time and in the end.</param>
    public void Show(string heading, string? remark, bool isClaimable, Redeemable? reward, (DateTime End, string Prefix, string Ended)? countdown = null)
    {
        title.Text = heading;
        text.Text = remark ?? "";
        text.Owner.SetActive(!string.IsNullOrEmpty(remark));
        button.Owner.SetActive(isClaimable);
        Meter.Owner.SetActive(!isClaimable);
        if (reward is null) thing.Clear();
        else thing.Show(reward);
        rewards.Clear();
        if (reward is { HasCoins: true }) rewards.AddCost("coin", UIUtility.FormatAmount(reward.Coins), TypeSize.Small);
        if (reward is { HasGems: true }) rewards.AddCost("gem", UIUtility.FormatAmount(reward.Gems), TypeSize.Small);
        if (reward is { HasTickets: true }) rewards.AddCost("ticket", UIUtility.FormatAmount(reward.Tickets), TypeSize.Small);
        if (reward is { HasXP: true }) rewards.AddText(I2Loc.Get("Awards/XP", UIUtility.FormatAmount(reward.XP)), TypeSize.Small, weight: Kit.Bold).OneLine().SmallestFontSize = SmallestWords;
        if (countdown is not { } awaited) return;
        rewards.New("Spring").Asks(0, 0, 1);
        var time = rewards.AddText("", TypeSize.Small, weight: Kit.Bold).OneLine();
        time.SmallestFontSize = SmallestWords;
        time.Owner.Add<TimerView>().StartTimer(awaited.End, awaited.Prefix, awaited.Ended);
    }
}

public static partial class Kit
{
    /// <summary>A panel of gold for something that can be won.</summary>
    public static AwardPanel AddAward(this SceneObject parent) => AwardPanel.Make(parent);
}
