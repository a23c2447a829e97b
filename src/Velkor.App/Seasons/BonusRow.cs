using Velkor.Redemption;
using Velkor.UI;

namespace Velkor.Seasons;

/// <summary>The last coupon of a season, for whoever goes on after all levels: it can be taken over and over.</summary>
sealed class BonusRow : Component
{
    const float Height = 230, ThingHeight = 116, ButtonWidth = 330;

    Coupon coupon = null!;
    RedeemableItemPanel reward = null!;
    Label text = null!;
    SceneObject button = null!;
    CountMeter meter = null!;
    ProgressionLevelModel? level;

    public static BonusRow Make(SceneObject page, Action<ProgressionLevelModel> open)
    {
        var item = page.AddColumn(0, new Margins(0, Space.One, 0, 0), "Bonus");
        var made = item.Add<BonusRow>();
        made.coupon = item.AddCoupon(hangsRight: false, SeasonKit.Gold);
        made.coupon.Owner.Asks(0, Height, flexibleWidth: 1).Pressable(() => { if (made.level is { } shown) open(shown); }).Localized("Progressions/BONUS");
        var place = made.coupon.Place.AddColumn(Space.Half, new Margins(Space.Two, Space.OneAndHalf, Space.Four, Space.One)).Fill();
        var head = place.AddRow(Space.One, name: "Head").Asks(height: 88);
        var words = head.AddColumn(0, name: "Words").Asks(0, flexibleWidth: 1);
        words.AddHeadline("", TypeSize.Title).OneLine().Localized("Progressions/BONUS");
        made.text = words.AddText("", TypeSize.Small);
        (made.text.MaxLines, made.text.SmallestFontSize) = (2, 18);
        head.New("Room").Asks(ThingHeight - Space.Four);
        made.reward = made.coupon.Place.New("Thing").Laid(Point.TopRight, ThingHeight, ThingHeight, -Space.Half, Space.Half, 5)
            .Add(new RedeemableItemPanel { ItemHeight = ThingHeight, MaxItems = 1, HasCaptions = false, LayerTypes = [] });
        var row = place.AddRow(Space.OneAndHalf, name: "Progress").Asks(height: Space.Touch);
        made.meter = row.AddCount();
        made.meter.Owner.Asks(0, flexibleWidth: 1);
        // quiet ink is too pale for metal
        foreach (var label in made.meter.Owner.GetAllBelow<Label>(withInactive: true)) label.Color = Theme.Of(row).Text;
        made.button = row.New("Button").Asks(ButtonWidth, Space.Touch);
        return made;
    }

    public bool IsReady => coupon.State == CouponState.Ready;

    public void Show(ProgressionModel season, ProgressionLevelModel shown, Action<ProgressionLevelModel> claim, Action buy, bool isFirst)
    {
        level = shown;
        var waiting = season.BonusLevelCompletedCount - season.BonusLevelClaimedCount;
        var isReady = season.BonusPurchased && waiting > 0 && !season.IsTaken(shown) || RewardClaim.IsLost(shown.Press);
        coupon.Show(isReady ? CouponState.Ready : season.IsInBonusLevel ? CouponState.Next : CouponState.Locked);
        reward.Show(shown.FreeRedeemable);
        text.Text = TextFor(season, shown);
        meter.Show(season.IsSeasonComplete ? season.Gained : 0, season.IsSeasonComplete ? season.Needed : shown.LevelRequirement);
        button.Clear();
        button.SetActive(true);
        if (isReady)
        {
            button.AddAction("Common/Claim", () => claim(shown), isFirst ? ButtonLook.Main : ButtonLook.Plain).Owner.Fill();
            RoosterItem.Make(button.AddRow(0, name: "Count").At(Point.TopRight, 88, 44, 44, 16)).SetRoosterCount(waiting);
        }
        else if (SeasonPass.CanBuy(season)) button.AddAction("Progressions/GET_PASS", buy).Owner.Fill();
    }

    /// <summary>Says what it takes, or what it brings.</summary>
    public static string TextFor(ProgressionModel season, ProgressionLevelModel level) => (season.IsSeasonComplete, season.BonusPurchased) switch
    {
        (true, true) when season.BonusLevelClaimedCount < season.BonusLevelCompletedCount => I2Loc.Get("Progressions/BONUS_LEVEL_CLAIM"),
        _ when season.IsEndedSeason => I2Loc.Get("Progressions/OVER"),
        (false, true) => I2Loc.Get("Progressions/BONUS_LEVEL_SEASON_NO_BONUS_1"),
        (false, false) => $"{I2Loc.Get("Progressions/BONUS_LEVEL_SEASON_NO_BONUS_1")} {I2Loc.Get("Progressions/BONUS_LEVEL_SEASON_NO_BONUS_2")}",
        (true, false) => I2Loc.Get("Progressions/BONUS_LEVEL_SEASON_NO_BONUS_2"),
        _ => level.FreeRewardsDescription,
    };

    /// <summary>Whether there is another one is seen with the news.</summary>
    public void TearOff()
    {
        button.SetActive(false);
        coupon.Loosen();
    }
}
