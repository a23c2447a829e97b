using Velkor.Redemption;
using Velkor.Services;
using Velkor.Stores;
using Velkor.UI;

namespace Velkor.Seasons;

/// <param name="Level">Its place in the season, from 0.</param>
public sealed record SeasonLevelInitializerData(string ProgressionInstanceId, int Level);

/// <summary>One level of a season: all that it brings, what it takes, and the button that fetches it.</summary>
sealed class LevelScreen : Component
{
    const float RewardHeight = 190;

    ContentArea area = null!;

    public static void Build(SceneObject screen, SeasonLevelInitializerData opened)
    {
        var made = screen.Add<LevelScreen>();
        made.area = ContentArea.Page(screen, token => Find(opened, token), made.Fill);
    }

    protected override void OnEnable()
    {
        // whoever buys the face that it promises gets another one here
        this.HearWhileActive<ProductPurchasedEvent>(_ => area.Renew());
        // it may be reached, or taken, on another device
        this.HearWhileActive<ActivityChangedEvent>(changed =>
        {
            if (changed.Type == ActivityType.Season) area.Renew();
        });
    }

    sealed record Shown(ProgressionModel Season, ProgressionLevelModel Level);

    static async Task<ServiceResult<Shown>> Find(SeasonLevelInitializerData opened, CancellationToken token) =>
        (await ProgressionService.Instance.GetAll(token)).Select(found =>
        {
            var season = found.Find(season => season.ProgressionInstanceId == opened.ProgressionInstanceId);
            return season?.Levels.ElementAtOrDefault(opened.Level) is { } level ? new Shown(season, level) : null;
        });

    void Fill(SceneObject page, Shown shown)
    {
        var (season, level) = shown;
        var head = page.AddRow(Space.OneAndHalf, name: "Head");
        head.Get<StackGroup>()!.Align = Point.Left;
        head.AddWaymark(Space.Six).Show(level.DisplayLevel, level.IsReached ? WaymarkState.Reached : level.IsInProgress ? WaymarkState.Here : WaymarkState.Ahead, level.Share);
        var words = head.AddColumn(4, name: "Words").Asks(0, flexibleWidth: 1);
        words.AddHeadline(TextFor(season, level), TypeSize.Title);
        if (level.IsInProgress && (!level.IsBonusLevel || season.IsInBonusLevel))
        {
            page.AddText(I2Loc.Get("Progressions/XP_OF", UIUtility.FormatNumber(season.Gained, 0), UIUtility.FormatNumber(season.Needed, 0)), TypeSize.Small, weight: Kit.Bold);
            page.AddExperience().Done = season.Share;
        }
        else if (!level.IsReached && !level.IsBonusLevel && !season.IsEndedSeason) page.AddText(I2Loc.Get("Progressions/XP_NEEDED_TO_UNLOCK", UIUtility.FormatAmount(level.XPNeeded)));
        var isLost = RewardClaim.IsLost(level.Press);
        if (!level.IsBonusLevel) AddReward(page, "Progressions/FREE", level.FreeRedeemable, level.FreeRewardsDescription, null, !isLost && level.FreeRedeemableClaimStatus == ClaimStatus.Claimed);
        AddReward(page, "Progressions/PASS", level.IsBonusLevel ? level.FreeRedeemable : level.BonusRedeemable, level.BonusRewardsDescription, SeasonKit.Gold,
            !isLost && level.BonusRedeemableClaimStatus == ClaimStatus.Claimed, isLocked: !season.BonusPurchased);
        if (level.IsClaimable || isLost)
        {
            var place = page.AddColumn(0, name: "Claim");
            place.AddAction("Common/Claim", () => Claim(season, level), ButtonLook.Main);
            var count = place.AddRow(0, name: "Count").At(Point.TopRight, 88, 44, 10, 16);
            count.GetOrAdd<LayoutElement>().IgnoreLayout = true;
            RoosterItem.Make(count).SetRoosterCount(level.IsBonusLevel ? season.BonusLevelCompletedCount - season.BonusLevelClaimedCount : 0);
        }
        if (SeasonPass.CanBuy(season)) page.AddAction("Progressions/GET_PASS", () => Run(async _ =>
        {
            await SeasonPass.Offer(season);
            area.RenewTaken();
        }), ButtonLook.Paper);
    }

    static void AddReward(SceneObject page, string term, Redeemable reward, string text, Color? metal, bool isTaken, bool isLocked = false)
    {
        if (reward.NumUniqueItems == 0) return;
        var coupon = page.AddCoupon(hangsRight: metal is null, metal);
        var row = coupon.Place.AddRow(Space.One, new Margins(Space.Two, Space.One, Space.Three, Space.One)).Fill();
        row.Get<StackGroup>()!.Align = Point.Left;
        var words = row.AddColumn(Space.Half, name: "Words").Asks(0, flexibleWidth: 1);
        if (isTaken) words.New("Taken").Asks(height: 60).AddStamp(I2Loc.Get("Progressions/LEVEL_DETAILS_COMPLETED"), Sticker.Red, 220, Point.Left, 0, 0, 4);
        var title = words.AddTitle(text != "" ? text : I2Loc.Get(term));
        (title.MaxLines, title.SmallestFontSize) = (3, TypeSize.Small);
        row.AddReward(RewardHeight).Show(reward);
        coupon.Owner.Asks(0, RewardHeight + Space.Two, flexibleWidth: 1);
        coupon.Show(isLocked ? CouponState.Locked : CouponState.Next);
    }

    static string TextFor(ProgressionModel season, ProgressionLevelModel level) => (level.FreeRedeemableClaimStatus, level.BonusRedeemableClaimStatus) switch
    {
        _ when level.IsBonusLevel => BonusRow.TextFor(season, level),
        (ClaimStatus.Claimable, _) or (_, ClaimStatus.Claimable) => I2Loc.Get("Progressions/LEVEL_DETAILS_CLAIMABLE"),
        (ClaimStatus.Claimed, ClaimStatus.Claimed) => I2Loc.Get("Progressions/LEVEL_DETAILS_COMPLETED"),
        // neither experience nor a pass changes it any more
        _ when season.IsEndedSeason => I2Loc.Get(level.IsReached ? "Progressions/LEVEL_DETAILS_COMPLETED" : "Progressions/OVER"),
        (ClaimStatus.Claimed, ClaimStatus.Pending) => I2Loc.Get("Progressions/LEVEL_DETAILS_COMPLETED_NO_BONUS"),
        (ClaimStatus.Pending, _) => I2Loc.Get("Progressions/LEVEL_DETAILS_PENDING"),
        (ClaimStatus.InProgress, _) => I2Loc.Get("Progressions/LEVEL_DETAILS_IN_PROGRESS"),
        _ => "",
    };

    void Claim(ProgressionModel season, ProgressionLevelModel level) => RoutineManager.Start(async _ =>
    {
        await SeasonClaim.Take(season, level);
        area.RenewTaken();
    });
}
