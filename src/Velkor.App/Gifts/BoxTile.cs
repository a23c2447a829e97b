using Velkor.Home;
using Velkor.Notifications;
using Velkor.Redemption;
using Velkor.Services;

namespace Velkor.Gifts;

/// <summary>The mystery box at home.</summary>
sealed class BoxTile : HomeShelf<MysteryBoxInfo>
{
    static readonly IReadOnlyDictionary<int, string> refusals = new Dictionary<int, string> { [ErrorCodes.DISPENSARY_MYSTERY_BOX_CLAIM_CANNOT_CLAIM_YET] = "Error/ALREADY_CLAIMED_MYSTERY_BOX" };

    const string Press = "mystery box";

    ClaimItemView tile = null!;

    public static ClaimItemView Make(SceneObject row)
    {
        var tile = ClaimItemView.Make(row, "Mystery box", Color.Parse("#5A35C9"), MysteryBoxPopup.Open);
        var made = new BoxTile { tile = tile };
        tile.ClaimButtonClicked.Add(made.Claim);
        row.Add(made);
        return tile;
    }

    protected override void OnCreate()
    {
        ShowName();
        this.Hear<LanguageChangedEvent>(_ => ShowName());
    }

    void ShowName() => tile.Show(I2Loc.Get("Claim/Mystery Box"), URLs.GetPropImageUrl("box"));

    // whoever has taken it knows when the next one comes
    protected override HomeChange ChangedBy => HomeChange.Gift;

    protected override Task<ServiceResult<MysteryBoxInfo>> Ask(CancellationToken token) => MysteryBoxService.Instance.FindNext(token);

    protected override void Show(MysteryBoxInfo found)
    {
        var next = found.NextClaimableTime;
        if (next > Stage.Run.Clock.GetUtcNow().UtcDateTime) LocalNotificationManager.Instance?.Plan(NoticeKind.MysteryBox, "", next);
        else LocalNotificationManager.Instance?.Cancel(NoticeKind.MysteryBox, "");
        tile.SetCountDown(RewardClaim.IsLost(Press) ? null : next, () => tile.SetCountDown(null));
    }

    // the person may go on to another screen from within what it brings
    void Claim() => RoutineManager.Start(async _ =>
    {
        AnalyticsManager.Instance?.TrackEvent("homescreen.mystery_box.view");
        var claimed = await RewardClaim.Take(
            Press, static _ => MysteryBoxService.Instance.Claim(), static answer => answer.RedemptionResponse, new MysteryBoxThemeModel(), refusals);
        if (claimed is not null) Learn(new(claimed.NextClaimableTime));
        else Forget();
    });
}
