using Velkor.Engine.Text;
using Velkor.Redemption;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Articles;

/// <summary>A gift that people cut out of an article. What was taken leaves a hole.</summary>
sealed class ArticleGift(WidgetData widget, string title, DateTime? expiresAt, DateTime? availableAt, Redeemable reward, ArticleFilms films) : Component
{
    const float Thing = 216, FarAhead = 3650;

    static readonly IReadOnlyDictionary<int, string> refusals = new Dictionary<int, string>
    {
        [ErrorCodes.CLAIM_WIDGET_FAILED] = "Error/CLAIM_WIDGET_ERROR",
        [ErrorCodes.CLAIM_WIDGET_ALREADY_CLAIMED] = "Error/ALREADY_CLAIMED_REWARDS",
    };

    Button claim = null!;
    TimerView time = null!;
    Label hole = null!;

    DateTime Now => Stage.Run.Clock.GetUtcNow().UtcDateTime;
    CutOut Line => Owner.Get<CutOut>()!;

    /// <summary>Whether there is something to take, if only what nobody has seen because the answer was lost.</summary>
    public static bool Waits(WidgetData widget) => widget.Status == "unclaimed" || IsLost(widget);

    static bool IsLost(WidgetData widget) => RewardClaim.IsLost(PressOf(widget));
    static string PressOf(WidgetData widget) => $"gift {widget.Id}";

    protected override void OnCreate()
    {
        var place = Line.Place;
        var words = place.AddColumn(6, name: "Words").Fill(32, 34, Thing + 50, 24);
        words.Get<StackGroup>()!.Align = Point.TopLeft;
        var headline = words.AddHeadline(title, 42);
        (headline.MaxLines, headline.SmallestFontSize) = (2, 28);
        time = words.AddQuietText("").OneLine().Owner.Add<TimerView>();
        claim = place.AddAction("Common/Claim", Claim, ButtonLook.Main);
        claim.Owner.At(Point.BottomLeft, 250, 92, 30, 26);
        var item = place.AddReward(Thing, 1);
        item.Owner.At(Point.Right, Thing, Thing, -28);
        item.Show(reward);
        hole = Owner.AddText(I2Loc.Get("Articles/CLAIMED"), color: Theme.Current.QuietText, align: TextAlign.Centre);
        hole.Owner.Fill(32, 34, 32, 24);
        Show(widget.Status);
    }

    void Show(string? status)
    {
        var isAhead = availableAt > Now;
        Line.IsCut = status == "claimed" && !IsLost(widget);
        hole.Owner.SetActive(Line.IsCut);
        claim.Interactable = IsLost(widget) || (status == "unclaimed" && !isAhead);
        if (isAhead) time.StartTimer(availableAt!.Value, I2Loc.Get("Common/AVAILABLE_IN"), completedCb: () => Show(status));
        else if (expiresAt is { } end && (end - Now).TotalDays < FarAhead) time.StartTimer(end, I2Loc.Get("Common/Expires In"), I2Loc.Get("Common/Expired"), () => claim.Interactable = IsLost(widget));
    }

    void Claim() => RoutineManager.Start(async _ =>
    {
        films.Live()?.Pause();
        var taken = await RewardClaim.Take(PressOf(widget), press => ArticleService.Instance.Claim(widget.Id, press), static answer => answer, refusals: refusals);
        GlobalEventDispatcher.Existing.dispatcher.Dispatch(new ActivityChangedEvent(ActivityType.Articles));
        // whatever has come of it, the server knows how it stands now
        var status = taken is not null ? "claimed" : (await ArticleService.Instance.FindWidget(widget.Id))?.Status;
        if (!IsDestroyed && status is not null) Show(status);
    });
}
