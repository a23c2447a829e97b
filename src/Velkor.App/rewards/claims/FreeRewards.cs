using Velkor.Home;
using Velkor.Notifications;
using Velkor.Redemption;
using Velkor.Services;
using Velkor.UI;
using static Velkor.FeatureStateSettings;

namespace Velkor.Claims;

/// <summary>On the table at home: the mystery box, and the one gift of time that can be taken now, or comes next.</summary>
sealed class FreeRewards : Component, IFocusWatcher
{
    const string BoxPress = "mystery box";

    static readonly IReadOnlyDictionary<int, string>
        boxRefusals = new Dictionary<int, string> { [ErrorCodes.DISPENSARY_MYSTERY_BOX_CLAIM_CANNOT_CLAIM_YET] = "Error/ALREADY_CLAIMED_MYSTERY_BOX" },
        giftRefusals = new Dictionary<int, string> { [ErrorCodes.MINIGAMES_CLAIMABLE_PERIOD_EXCEPTION] = "Error/ALREADY_CLAIMED_REWARDS" };

    ClaimItemView? box, gift;
    IReadOnlyList<TimedClaimable> gifts = [];
    Routine? lookingForBox, lookingForGifts;

    public static void Build(SceneObject shelf)
    {
        var (boxState, giftState) = (GetFeatureState(FEATURE_KEY_MYSTERY_BOX_REWARD), GetFeatureState(FEATURE_KEY_COINS_REWARD));
        if (boxState == FeatureState.Off && giftState == FeatureState.Off) return;
        shelf.AddShelfTitle("").Localized("Home/FREE_REWARDS");
        var row = shelf.AddRow(Space.One, name: "Free rewards").Asks(height: ClaimItemView.Height);
        var made = new FreeRewards();
        if (boxState != FeatureState.Off)
        {
            made.box = ClaimItemView.Make(row, "Mystery box", Color.Parse("#5A35C9"), MysteryBoxPopup.Open);
            made.box.ClaimButtonClicked.Add(made.ClaimBox);
            made.box.IsOff = boxState == FeatureState.TempOff;
        }
        if (giftState != FeatureState.Off)
        {
            made.gift = ClaimItemView.Make(row, "Gift", Color.Parse("#197558"));
            made.gift.ClaimButtonClicked.Add(made.ClaimGift);
            made.gift.IsOff = giftState == FeatureState.TempOff;
        }
        shelf.Add(made);
    }

    protected override void OnCreate()
    {
        ShowName();
        this.Hear<LanguageChangedEvent>(_ =>
        {
            ShowName();
            ShowGift();
        });
    }

    void ShowName() => box?.Show(I2Loc.Get("Claim/Mystery Box"), URLs.GetPropImageUrl("box"));

    // also each time that the person comes back
    protected override void OnEnable() => Look();

    // a window that stood open over night has another day's gifts
    public void OnApplicationFocus(bool focused)
    {
        if (focused && IsRunning) Look();
    }

    void Look()
    {
        LookForBox();
        LookForGifts();
    }

    void LookForBox()
    {
        if (box is not null) RestartWhileActive(ref lookingForBox, async token => ShowBox((await Patience.Ask(() => MysteryBoxService.Instance.FindNext(token), token)).NextClaimableTime));
    }

    void LookForGifts()
    {
        if (gift is not null) RestartWhileActive(ref lookingForGifts, async token =>
        {
            if (ProfileManager.Instance is null) return;
            gifts = await Patience.Ask(() => TimedClaimableService.Instance.Find(token), token);
            Remind(gifts);
            ShowGift();
        });
    }

    static DateTime Now => AppRun.Current.Clock.GetUtcNow().UtcDateTime;

    void ShowBox(DateTime next)
    {
        if (next > Now) LocalNotificationManager.Instance?.Plan(NoticeKind.MysteryBox, "", next);
        else LocalNotificationManager.Instance?.Cancel(NoticeKind.MysteryBox, "");
        box?.SetCountDown(RewardClaim.IsLost(BoxPress) ? null : next, () => box.SetCountDown(null));
    }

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

    TimedClaimable? Current => gifts.FirstOrDefault(IsReady) ?? gifts.MinBy(static one => one.TimeUntilNextClaim);

    void ShowGift()
    {
        gift?.Owner.SetActive(Current is not null);
        if (Current is not { } current) return;
        gift?.Show(current.Title, PictureOf(current.Redeemable));
        gift?.SetCountDown(IsReady(current) ? null : Now + current.TimeUntilNextClaim, ShowGift);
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
    void ClaimBox() => RoutineManager.Start(async _ =>
    {
        AnalyticsManager.Instance?.TrackEvent("homescreen.mystery_box.view");
        var claimed = await RewardClaim.Take(
            BoxPress, static _ => MysteryBoxService.Instance.Claim(), static answer => answer.RedemptionResponse, new MysteryBoxThemeModel(), boxRefusals);
        if (IsDestroyed) return;
        if (claimed is not null) ShowBox(claimed.NextClaimableTime);
        else LookForBox();
    });

    void ClaimGift() => RoutineManager.Start(async _ =>
    {
        if (Current is not { } current || !IsReady(current)) return;
        AnalyticsManager.Instance?.TrackEvent("homescreen.free_pack.claim");
        var claimed = await RewardClaim.Take(
            PressOf(current), press => TimedClaimableService.Instance.Claim(current.Id, press), static answer => answer.RedemptionResponse, refusals: giftRefusals);
        if (claimed is not null) AnalyticsManager.Instance?.TrackTimedClaimable_Claim(current.Id);
        if (!IsDestroyed) LookForGifts();
    });
}
