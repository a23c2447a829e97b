using Velkor.Home;
using Velkor.Notifications;
using Velkor.Redemption;
using Velkor.Services;

namespace Velkor.Gifts;

/// <summary>The gift of time at home that can be taken now, or comes next.</summary>
sealed class GiftTile : HomeShelf<List<TimedClaimable>>
{
    static readonly IReadOnlyDictionary<int, string> refusals = new Dictionary<int, string> { [ErrorCodes.MINIGAMES_CLAIMABLE_PERIOD_EXCEPTION] = "Error/ALREADY_CLAIMED_REWARDS" };

    ClaimItemView tile = null!;
    IReadOnlyList<TimedClaimable> gifts = [];

    /// <summary>The one on the tile. Another may come first by now, but this is what a press takes.</summary>
    TimedClaimable? current;

    public static ClaimItemView Make(SceneObject row)
    {
        var tile = ClaimItemView.Make(row, "Gift", Color.Parse("#197558"));
        var made = new GiftTile { tile = tile };
        tile.ClaimButtonClicked.Add(made.Claim);
        row.Add(made);
        return tile;
    }

    protected override void OnCreate() => this.Hear<LanguageChangedEvent>(_ => ShowGift());

    protected override HomeChange ChangedBy => HomeChange.Gift;

    protected override Task<ServiceResult<List<TimedClaimable>>> Ask(CancellationToken token) => TimedClaimableService.Instance.Find(token);

    protected override void Show(List<TimedClaimable> found)
    {
        gifts = found;
        Remind(gifts);
        ShowGift();
    }

    static DateTime Now => AppRun.Current.Clock.GetUtcNow().UtcDateTime;

    /// <summary>There is one notice, for what comes next. Whoever was signed in before had others.</summary>
    static void Remind(IReadOnlyList<TimedClaimable> gifts)
    {
        var next = gifts.Where(static one => !one.IsClaimable).MinBy(static one => one.TimeUntilNextClaim);
        foreach (var one in gifts)
            if (one == next) LocalNotificationManager.Instance?.Plan(NoticeKind.Coins, one.Id, Now + one.TimeUntilNextClaim);
            else LocalNotificationManager.Instance?.Cancel(NoticeKind.Coins, one.Id);
    }

    static bool IsReady(TimedClaimable one) => one.IsClaimable || RewardClaim.IsLost(PressOf(one));
    static string PressOf(TimedClaimable one) => $"gift {one.Id}";

    void ShowGift()
    {
        current = gifts.FirstOrDefault(IsReady) ?? gifts.MinBy(static one => one.TimeUntilNextClaim);
        tile.Owner.SetActive(current is not null);
        if (current is null) return;
        tile.Show(current.Title, PictureOf(current.Redeemable));
        tile.SetCountDown(IsReady(current) ? null : Now + current.TimeUntilNextClaim, ShowGift);
    }

    static string? PictureOf(Redeemable reward) => reward.CurrentRedeemableType switch
    {
        Redeemable.RedeemableType.Coins => URLs.GetStoreProductImageUrl("coins-4"),
        Redeemable.RedeemableType.Gems => URLs.GetStoreProductImageUrl("gems-3"),
        Redeemable.RedeemableType.Tickets => URLs.GetPropImageUrl("ticket"),
        Redeemable.RedeemableType.Trophy => URLs.GetPropImageUrl("cup"),
        _ => URLs.GetPropImageUrl("parcel"),
    };

    // the person may go on to another screen from within what it brings
    void Claim() => RoutineManager.Start(async _ =>
    {
        if (current is not { } gift || !IsReady(gift)) return;
        AnalyticsManager.Instance?.TrackEvent("homescreen.free_pack.claim");
        var claimed = await RewardClaim.Take(
            PressOf(gift), press => TimedClaimableService.Instance.Claim(gift.Id, press), static answer => answer.RedemptionResponse, refusals: refusals);
        if (claimed is not null)
        {
            AnalyticsManager.Instance?.TrackTimedClaimable_Claim(gift.Id);
            gift.Take();
            Remind(gifts);
            if (!IsDestroyed) ShowGift();
        }
        Forget();
    });
}
