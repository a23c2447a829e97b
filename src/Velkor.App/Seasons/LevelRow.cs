using Velkor.Redemption;
using Velkor.UI;

namespace Velkor.Seasons;

/// <summary>A level on the cord of a season: a coupon for everybody at its left, a golden one for those with the pass at its right. One press tears off both.</summary>
sealed class LevelRow : Component
{
    const float Height = 122, CouponHeight = 112, Middle = 94, ButtonHeight = 108, Cord = 8, WideButton = 420, LockRoom = 46;

    Coupon free = null!, pass = null!;
    RedeemableItemPanel freeReward = null!, passReward = null!;
    Waymark mark = null!;
    SceneObject done = null!, buttons = null!;
    ProgressionLevelModel? level;

    public static LevelRow Make(SceneObject page, Action<ProgressionLevelModel> open)
    {
        var item = page.AddColumn(0, name: "Level");
        var made = item.Add<LevelRow>();
        AddCord(item, Color.Black.WithAlpha(0.45f));
        made.done = AddCord(item, Theme.Current.Accent);
        var band = item.AddRow(0, name: "Band").Asks(height: Height);
        band.Get<StackGroup>()!.Align = Point.Left;
        (made.free, made.freeReward) = AddCoupon(null);
        made.mark = band.New("Middle").Asks(Middle, Height).AddWaymark();
        made.mark.Owner.At(Point.Centre, 72, 72);
        (made.pass, made.passReward) = AddCoupon(SeasonKit.Gold);
        made.buttons = item.AddRow(0, name: "Claim").Asks(height: ButtonHeight);
        made.buttons.Get<StackGroup>()!.Align = Point.Centre;
        return made;

        (Coupon, RedeemableItemPanel) AddCoupon(Color? metal)
        {
            var coupon = band.AddCoupon(hangsRight: metal is null, metal);
            coupon.Owner.Asks(0, CouponHeight, flexibleWidth: 1).Pressable(() => { if (made.level is { } shown) open(shown); });
            // beside the lock, where there may be one
            coupon.Place.Stacked(Axis.Horizontal, 0, new Margins(Space.One, Space.Half, metal is null ? Space.Half : LockRoom, Space.Half)).Align = Point.Left;
            return (coupon, coupon.Place.AddRewardLine(CouponHeight - Space.One));
        }
    }

    static SceneObject AddCord(SceneObject item, Color color)
    {
        var cord = item.AddPanel("Cord", color, 0);
        cord.Add<LayoutElement>().IgnoreLayout = true;
        (cord.Transform.AnchorMin, cord.Transform.AnchorMax, cord.Transform.SizeDelta) = (new(0.5f, 0), new(0.5f, 1), new(Cord, 0));
        return cord;
    }

    public bool IsReady => free.State == CouponState.Ready || pass.State == CouponState.Ready;

    /// <param name="isFirst">Of several that can be taken only one draws the eye.</param>
    public void Show(ProgressionModel season, ProgressionLevelModel shown, Action<ProgressionLevelModel> claim, bool isFirst)
    {
        level = shown;
        var isLost = RewardClaim.IsLost(shown.Press);
        free.Show(StateOf(shown.FreeRedeemableClaimStatus, isLost));
        pass.Show(season.BonusPurchased ? StateOf(shown.BonusRedeemableClaimStatus, isLost) : CouponState.Locked);
        freeReward.Show(shown.FreeRedeemable);
        passReward.Show(shown.BonusRedeemable);
        free.Owner.Get<Button>()!.Label = $"{I2Loc.Get("Progressions/LEVEL", $"{shown.DisplayLevel}")}, {I2Loc.Get("Progressions/FREE")}";
        pass.Owner.Get<Button>()!.Label = $"{I2Loc.Get("Progressions/LEVEL", $"{shown.DisplayLevel}")}, {I2Loc.Get("Progressions/PASS")}";
        mark.Show(shown.DisplayLevel, shown.IsReached ? WaymarkState.Reached : shown.IsInProgress ? WaymarkState.Here : WaymarkState.Ahead, shown.Share);
        done.SetActive(shown.IsReached || shown.IsInProgress);
        // up to the mark of the level that the person is in
        done.Transform.AnchorMin = new(0.5f, shown.IsReached ? 0 : 0.5f);
        buttons.Clear();
        buttons.SetActive(IsReady);
        if (!IsReady) return;
        var button = buttons.AddAction("Common/Claim", () => claim(shown), isFirst ? ButtonLook.Main : ButtonLook.Paper).Owner;
        if (season.BonusPurchased) button.Asks(width: WideButton);
        else
        {
            // below its own coupon
            button.Asks(0, flexibleWidth: 1);
            buttons.New("Beside").Asks(Middle, 0);
            buttons.New("Beside").Asks(0, 0, 1);
        }
    }

    static CouponState StateOf(ClaimStatus status, bool isLost) => status switch
    {
        _ when isLost => CouponState.Ready,
        ClaimStatus.Claimed => CouponState.Taken,
        ClaimStatus.Claimable => CouponState.Ready,
        ClaimStatus.InProgress => CouponState.Next,
        _ => CouponState.Ahead,
    };

    /// <summary>The level was reached: the number jumps, and its coupons come loose, one after the other.</summary>
    public void Loosen() => Run(async token =>
    {
        if (Kit.WantsCalm) return;
        mark.Owner.ScaleTo(1.5f, 0.18f, Easing.BackOut, () => mark.Owner.ScaleTo(1, 0.25f));
        foreach (var coupon in new[] { free, pass })
        {
            if (coupon.State != CouponState.Ready) continue;
            coupon.Loosen();
            await Wait.Seconds(0.12, token);
        }
    });

    /// <summary>The pass was bought: what was locked shines, and is there.</summary>
    public void Unlock()
    {
        if (!Kit.WantsCalm) pass.Owner.ScaleTo(1.06f, 0.15f, Easing.CubicOut, () => pass.Owner.ScaleTo(1, 0.25f));
    }

    /// <summary>What it had is the person's: nothing is left to press, also while the news of it are on their way.</summary>
    public void TearOff()
    {
        buttons.SetActive(false);
        foreach (var coupon in new[] { free, pass })
            if (coupon.State == CouponState.Ready) coupon.TearOff();
    }
}
