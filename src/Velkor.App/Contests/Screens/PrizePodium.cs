using Velkor.Engine.Text;
using Velkor.Redemption;
using Velkor.UI;

namespace Velkor.Contests;

/// <summary>The best prizes on three steps, the first one highest.</summary>
static class PrizePodium
{
    const float Height = 540, StepWidth = 222, Foot = 72;

    // the second stands at the left, as on any podium
    static readonly (float Width, float Height, float X)[] steps = [(206, 172, 0), (170, 128, -232), (150, 84, 232)];

    /// <returns>Where it stands.</returns>
    public static SceneObject AddPodium(this SceneObject page, IReadOnlyList<ContestPrizeInfo> bands)
    {
        var stage = page.New("Podium").Asks(height: Height);
        stage.AddGlow(Kit.LampLight.WithAlpha(0.5f), 900, 900, Point.Centre, 0, 60).Rays = 20;
        // the first lies in front
        foreach (var (place, band) in bands.Take(steps.Length).Index().Reverse()) AddStep(stage, band, steps[place]);
        if (bands.ElementAtOrDefault(steps.Length) is not { } rest) return stage;
        var note = stage.AddPaper(PaperCut.Plain).At(Point.Bottom, 0, 48, 0, 8).Fits(height: false);
        note.Stacked(Axis.Horizontal, Space.One, new Margins(Space.OneAndHalf, 0)).Align = Point.Centre;
        note.AddText(bands.Count == steps.Length + 1 ? I2Loc.Get("Contests/EVERYBODY_ELSE") : ContestTexts.Places(rest), TypeSize.Small, weight: Kit.Bold).OneLine();
        note.AddAmounts(rest.Reward, TypeSize.Small);
        return stage;
    }

    static void AddStep(SceneObject stage, ContestPrizeInfo band, (float Width, float Height, float X) look)
    {
        var step = stage.AddPanel("Step", Color.Parse("#F4E7CB"), 10, 14).At(Point.Bottom, StepWidth, look.Height, look.X, Foot);
        step.Get<Panel>()!.LowerColor = Color.Parse("#B99A6A");
        var places = step.Themed(Theme.Paper).AddHeadline(ContestTexts.Places(band), 54, align: TextAlign.Centre).OneLine();
        places.SmallestFontSize = TypeSize.Body;
        places.Owner.Top(70, 10, 8, 8);
        if (RewardContents.Of(band.Reward, RewardContents.DisplayOrder) is not [var best, ..] all) return;
        var height = look.Width * 1.5f;
        var thing = RedeemableItemView.Make(stage, height, hasCaption: false);
        thing.Show(best, RedeemableItemPanel.CacheTag, [], null);
        var isAmount = IsAmount(best);
        thing.Owner.At(Point.Bottom, look.Width, isAmount ? look.Width * 0.8f : height, look.X, Foot + look.Height - 8);
        if (all is [_] && !isAmount) return;
        var extra = stage.AddPaper().Laid(Point.Bottom, 0, 48, look.X + look.Width * 0.42f, Foot + look.Height + 18, 6).Fits(height: false);
        extra.Stacked(Axis.Horizontal, Space.Half, new Margins(Space.One, 0)).Align = Point.Centre;
        if (all is [var only]) extra.AddCost("", UIUtility.FormatAmount(only.Count));
        else extra.AddAmounts(band.Reward, TypeSize.Body);
    }

    static bool IsAmount(RedeemableItemData thing) =>
        thing.ItemType is RedeemableItemData.Type.Coin or RedeemableItemData.Type.Gem or RedeemableItemData.Type.Ticket or RedeemableItemData.Type.XP;

    /// <summary>The coins, gems and tickets of a reward.</summary>
    public static void AddAmounts(this SceneObject row, Redeemable reward, float size)
    {
        foreach (var (thing, amount) in new[] { ("coin", reward.Coins), ("gem", reward.Gems), ("ticket", reward.Tickets) })
            if (amount > 0) row.AddCost(thing, UIUtility.FormatAmount(amount), size);
    }
}
