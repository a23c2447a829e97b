using Material.Icons;
using Velkor.Collectibles;
using Velkor.Services;
using Velkor.UI;
using static Velkor.LayoutDefinitions;

namespace Velkor.Contests;

/// <summary>A contest with the cards that the person has put up there.</summary>
sealed record JoinedContest(JoinedContestInfo Contest, IReadOnlyDictionary<string, CollectibleModel> Cards);

/// <summary>The person's contests: what can be fetched, what runs, and what is over.</summary>
sealed class JoinedContestsScreen(ContestListData opened) : ContestScreenBase
{
    const int PageCount = 10;
    const string CacheTag = "Lineups";

    LongList<JoinedContest> list = null!;
    Label choiceName = null!;
    SceneObject mark = null!;
    JoinedContestsChoice choice = JoinedContestsChoice.Load();
    string? wanted = opened.ContestId;

    public static void Build(SceneObject screen, ContestListData opened) => screen.Add(new JoinedContestsScreen(opened));

    protected override void OnCreate()
    {
        var page = Owner.AddPage(Space.One);
        page.Stacked(Axis.Vertical, 0);
        var head = page.AddRow(Space.One, new Margins(Space.One, 0, 0, 0), "Head").Asks(height: Space.Touch);
        choiceName = head.AddHeadline("").OneLine();
        choiceName.SmallestFontSize = TypeSize.Body;
        choiceName.Owner.Asks(0, flexibleWidth: 1);
        var filter = head.AddIconButton(MaterialIconKind.TuneVariant, "", Choose).Localized("Popups/SORT_AND_FILTER");
        mark = filter.Owner.AddPanel("Mark", Theme.Of(head).AccentLine, 10).At(Point.TopRight, 20, 20, -14, -14);
        Area = ContentArea.Pages(page, PageCount, Fetch,
            content => content.AddLongList<JoinedContest>(JoinedContestCard.UsualHeight, JoinedContestCard.Build, (row, joined) => row.Get<JoinedContestCard>()!.Show(joined, this), isMeasured: true), out list);
        Area.RefreshInterval = RefreshInterval;
        Area.FillEmpty = FillEmpty;
        ShowChoice();
    }

    void FillEmpty(SceneObject page)
    {
        var room = choice.HidesSomething
            ? page.AddWaiting(420, I2Loc.Get("Common/NOTHING_HERE"), "", I2Loc.Get("Common/SHOW_ALL"), () => Take(choice with { Type = null, Seasons = [.. choice.Seasons.Select(static season => (season.Season, false))] }))
            : page.AddWaiting(420, I2Loc.Get("Contests/NO_JOINED"), "", I2Loc.Get("Contests/JOIN"), static () => Navigator.Open(GetContestsScreen(ContestsScreenTab.UPCOMING_CONTESTS), removeCurrent: true));
        UpcomingContestsScreen.AddEmptyField(room);
    }

    async Task<ServiceResult<PageOf<JoinedContest>>> Fetch(int page, CancellationToken token)
    {
        var found = await ContestsService.Instance.GetJoinedContestsInfo(page, PageCount, choice.Type ?? JoinedContestsInfoFilterType.ALL, choice.Sort, choice.SeasonsOn, token);
        if (!found.HasData) return found.With<PageOf<JoinedContest>>(null);
        var ids = found.Data.Things.Where(static contest => contest.IsInProgress).SelectMany(static contest => contest.LineupSlots).Select(static slot => slot.AssignedCardId).OfType<string>().Distinct().ToList();
        var cards = ids.Count == 0 ? null : await CollectibleManager.Existing.GetGroupedCollectiblesByIdAsync(ids, CacheTag, token);
        if (wanted is { } id && found.Data.Things.ToList().FindIndex(contest => contest.ContestDefinition.Id == id) is >= 0 and var index) Run(async shown =>
        {
            await Wait.NextFrame(shown);
            list.Cells.ScrollTo((page - 1) * PageCount + index);
        });
        wanted = null;
        return found.Select(answer => new PageOf<JoinedContest>([.. answer.Things.Select(contest => new JoinedContest(contest, cards ?? []))], answer.TotalCount));
    }

    void ShowChoice()
    {
        choiceName.Localized(JoinedContestsChoice.NameOf(choice.Type));
        mark.SetActive(choice.HidesSomething);
    }

    void Choose() => PopupManager.Instance?.InstantiateSortFilterPopup(choice.ToChooseFrom(), (chosen, isUnchanged) =>
    {
        if (!isUnchanged) Take(choice.Take(chosen));
    });

    void Take(JoinedContestsChoice next)
    {
        choice = next;
        choice.Save();
        // the popup may outlive the screen
        if (IsDestroyed) return;
        ShowChoice();
        Area.Reload();
    }

    public void Refresh() => Area.Renew();

    public void ClaimPrize(JoinedContestInfo contest)
    {
        ContestEvents.Track("contests.joined.claim_prize", contest.ContestDefinition.Id);
        Claim(() => ContestClaim.TakePrize(contest));
    }

    public void ClaimMilestone(JoinedContestInfo contest, ContestMilestoneInfo milestone)
    {
        ContestEvents.Track("contests.milestone.claim_prize", contest.ContestDefinition.Id);
        Claim(() => ContestClaim.TakeMilestone(contest, milestone));
    }

    // the person may go on to another screen from within what it brings
    void Claim(Func<Task> claim) => RoutineManager.Start(async _ =>
    {
        await claim();
        // a lost contest that is closed brings nothing, and counts no more all the same
        GlobalEventDispatcher.Instance?.dispatcher?.Dispatch(new ActivityChangedEvent(ActivityType.Contests));
        Area.RenewTaken();
    });
}
