using Velkor.Redemption;
using Velkor.UI;

namespace Velkor.Seasons;

/// <summary>The running season at home: how far the person is, and the coupon that comes next.</summary>
sealed class SeasonTile : Component
{
    const float Height = 190, CouponWidth = 244;

    SceneObject tile = null!;
    Label title = null!, time = null!, gained = null!;
    Waymark mark = null!;
    ProgressBar bar = null!;
    Coupon coupon = null!;
    RedeemableItemPanel reward = null!;
    RoosterItem count = null!;
    LevelMotion motion = null!;

    public static void Build(SceneObject shelf)
    {
        var item = shelf.New("Season").Asks(height: Height);
        shelf.Add(new SeasonTile { tile = item }).Make();
    }

    void Make()
    {
        var ground = tile.AddTile("Ground", SeasonKit.Purple).Fill(0, 14);
        ground.Pressable(static () =>
        {
            Navigator.Open(LayoutDefinitions.GetProgressionScreen(), clearStack: true);
            AnalyticsManager.Instance?.TrackEvent("progressions.navigate_from_home");
        }).Localized("NavMenu/SEASON");
        ground.Get<FocusRing>()!.Corner = Kit.TileCorner;
        title = ground.AddHeadline("", 42).OneLine();
        title.SmallestFontSize = 26;
        title.Owner.Top(50, 14, 24, CouponWidth + Space.One);
        time = ground.AddText("", TypeSize.Small, Color.White.WithAlpha(0.85f)).OneLine();
        time.Owner.Top(32, 64, 24, CouponWidth + Space.One);
        time.Owner.Add<TimerView>();
        mark = ground.AddWaymark(64);
        mark.Owner.At(Point.BottomLeft, 64, 64, 22, 14);
        gained = ground.AddText("", TypeSize.Small, weight: Kit.Bold).OneLine();
        gained.Owner.Bottom(32, 42, 100, CouponWidth + Space.Two);
        bar = ground.AddExperience();
        bar.Owner.Bottom(Space.One, 22, 100, CouponWidth + Space.Two);
        coupon = tile.AddCoupon(hangsRight: true);
        coupon.Owner.Laid(Point.Right, CouponWidth, 118, 10, 4, 4);
        coupon.Place.Stacked(Axis.Horizontal, 0, new Margins(Space.One, Space.Half)).Align = Point.Left;
        reward = coupon.Place.AddRewardLine(92);
        count = RoosterItem.Make(tile.AddRow(0, name: "Count").At(Point.TopRight, 88, 44, 10, 8));
        motion = tile.Add(new LevelMotion { Number = mark.Owner, Drawn = (_, share) => bar.Done = share });
        tile.SetActive(false);
    }

    // also each time that the person comes back
    protected override void OnEnable()
    {
        ProgressionManager.Current.Changed.Add(Show);
        Show();
        ProgressionManager.Current.RefreshOld();
    }

    protected override void OnDisable() => ProgressionManager.Current.Changed.Remove(Show);

    void Show()
    {
        var season = ProgressionManager.Current.CurrentMainProgression;
        tile.SetActive(season is not null);
        if (season is null) return;
        title.Text = season.ProgressionTitle;
        // where the clocks disagree about the end, asking again and again brings nothing
        var isOver = season.Ends <= Stage.Run.Clock.GetUtcNow().UtcDateTime;
        if (season.Ends is { } end) time.Owner.Get<TimerView>()!.StartTimer(end, I2Loc.Get("Progressions/ENDS_IN"), completedCb: isOver ? null : static () => _ = ProgressionManager.Current.Refresh());
        mark.Show(season.DisplayLevel, WaymarkState.Reached);
        gained.Text = season switch
        {
            { IsSeasonComplete: true, BonusPurchased: false } => I2Loc.Get("Progressions/UNLOCK_BONUS_REWARDS"),
            { IsSeasonComplete: true, IsBonusActive: false } => I2Loc.Get("Progressions/SEASON_COMPLETE"),
            _ => I2Loc.Get("Progressions/XP_OF", UIUtility.FormatNumber(season.Gained, 0), UIUtility.FormatNumber(season.Needed, 0)),
        };
        motion.Show(season);
        // what comes next for everybody; with the pass, what that adds
        var isOfPass = season.BonusPurchased || season.NextFreeRedeemable.NumUniqueItems == 0;
        coupon.Show(isOfPass && !season.BonusPurchased ? CouponState.Locked : CouponState.Next);
        reward.Show(isOfPass ? season.NextBonusRedeemable : season.NextFreeRedeemable);
        count.SetRoosterCount(ProgressionManager.Current.ClaimableCount ?? 0);
    }
}
