using Material.Icons;
using Velkor.Engine.Text;
using Velkor.Notifications;
using Velkor.Services;
using Velkor.UI;
using static Velkor.LayoutDefinitions;

namespace Velkor.Contests;

/// <summary>How everybody stands in a contest, on a board that turns while the games go on. The person's own place lies in front of it.</summary>
sealed class StandingsScreen(JoinedContestData opened, int pageCount) : ContestScreenBase
{
    const int UsualPage = 250;
    const float OwnHeight = 112;

    JoinedContestInfo? contest;
    LongList<StandingLine> list = null!;
    Pill following = null!;
    Label pageText = null!, nobody = null!;
    Button previous = null!, next = null!;
    SceneObject own = null!, pages = null!;
    StandingRow ownRow = null!;

    /// <summary>The one that is asked for; none asks for the one on which the person stands.</summary>
    int? page = 1;
    int lastPage = 1;
    bool isOtherPage = true;

    protected override string ContestId => opened.ContestId;

    sealed record Shown(JoinedContestInfo Contest, ContestStandingsInfo Board);

    public static void Build(SceneObject screen, JoinedContestData opened) => Build(screen, opened, UsualPage);

    internal static void Build(SceneObject screen, JoinedContestData opened, int pageCount) => screen.Add(new StandingsScreen(opened, pageCount));

    protected override void OnCreate()
    {
        Area = ContentArea.Make(Owner.AddPage(Space.One), Fetch, Show, out var content, static _ => false);
        Area.RefreshInterval = RefreshInterval;
        Area.Empty = static () => (MaterialIconKind.TrophyOutline, I2Loc.Get("Contests/MSG_CONTEST_IS_NOT_JOINED"), "");
        content.Stacked(Axis.Vertical, Space.Half, new Margins(0, 0, 0, Space.Half));
        var tools = content.AddRow(Space.One, name: "Tools").Asks(height: Space.Touch);
        tools.Get<StackGroup>()!.Align = Point.Left;
        following = Pill.Make(tools, I2Loc.Get("Contests/I_FOLLOW"), false);
        following.Changed.Add(_ => Go(1));
        tools.AddAction("Contests/PRIZES", OpenPrizes).Owner.Asks(height: 72);
        tools.New("Spring").Asks(0, flexibleWidth: 1);
        pages = tools.AddRow(0, name: "Pages");
        pages.Get<StackGroup>()!.Align = Point.Centre;
        previous = pages.AddIconButton(MaterialIconKind.ChevronLeft, "", () => Go(page - 1)).Localized("Contests/PREVIOUS_PAGE").TakingEveryPress();
        pageText = pages.AddText("", weight: Kit.Bold).OneLine();
        next = pages.AddIconButton(MaterialIconKind.ChevronRight, "", () => Go(page + 1)).Localized("Contests/NEXT_PAGE").TakingEveryPress();
        var board = content.AddScoreBoard(float.MaxValue).Asks(0, 0, 1, 1);
        list = board.New("Places").Fill(Space.One).AddLongList<StandingLine>(StandingRow.Height, StandingRow.Build, (row, line) => row.Get<StandingRow>()!.Show(line, Open));
        list.Show([]);
        nobody = board.AddHeadline("", align: TextAlign.Centre);
        nobody.Owner.Fill(Space.Two);
        own = content.AddPanel("Own place", Theme.Current.Accent, 18, 12).Asks(height: OwnHeight);
        own.Themed(Theme.Paper);
        ownRow = StandingRow.Fill(own, 72, Space.Two);
        own.Pressable(ShowMe).Label = I2Loc.Get("Contests/SHOW_ME");
        own.Add(new ClearFoot(OwnHeight));
    }

    async Task<ServiceResult<Shown>> Fetch(CancellationToken token)
    {
        var joined = await ContestsService.Instance.GetJoinedContestInfo(opened.ContestId, token);
        if (!joined.HasData) return joined.With<Shown>(null);
        var definition = joined.Data.ContestDefinition;
        var board = page is { } number
            ? await ContestsService.Instance.GetContestStandingsInfo(definition, following.IsOn ? ContestStandingsInfoFilterType.FOLLOWING : ContestStandingsInfoFilterType.ALL, number, pageCount, token)
            : await ContestsService.Instance.GetContestStandingsInfo(definition, ProfileManager.Existing.ProfileId, pageCount, token);
        return board.Select(found => new Shown(joined.Data, found));
    }

    void Show(Shown shown)
    {
        var (isFirst, wantsOwn) = (contest is null, page is null);
        contest = shown.Contest;
        var board = shown.Board;
        (page, lastPage) = (board.Page, Math.Max(1, (board.PlayerCount + pageCount - 1) / pageCount));
        ShowPage();
        list.Data.SetCache(board.Standings.Select(static (standing, index) => new StandingLine(index, standing.Rank, standing.Score, standing.ProfileId, standing.Profile, OwnProfile.IsOwn(standing.ProfileId))));
        nobody.Owner.SetActive(board.Standings.Count == 0);
        nobody.Localized(following.IsOn ? "Social/NOBODY_FOLLOWED" : "Contests/NO_RANKINGS");
        if (isOtherPage) list.Cells.ScrollTo(wantsOwn ? Math.Max(0, board.Standings.ToList().FindIndex(static standing => OwnProfile.IsOwn(standing.ProfileId))) : 0);
        isOtherPage = false;
        var place = contest.Rank is null ? ContestTexts.Players(contest.ContestDefinition) : I2Loc.Get("Contests/OF_PLAYERS", contest.ContestDefinition.PlayerCount.ToString(CultureUtility.Current));
        ownRow.Show(new(0, contest.Rank, contest.Score, ProfileManager.Existing.ProfileId, OwnProfile.Current.Model, false), null, place + ContestTexts.Between + contest.ContestDefinition.Title);
        if (isFirst) pages.SetActive(lastPage > 1);
        Watch(contest, "Contests/MSG_VIEW_RESULTS_HERE");
    }

    void ShowPage()
    {
        pages.SetActive(lastPage > 1);
        pageText.Text = page is { } number ? $"{number.ToString(CultureUtility.Current)} / {lastPage.ToString(CultureUtility.Current)}" : "...";
        (previous.Interactable, next.Interactable) = (page > 1, page < lastPage);
    }

    /// <param name="wanted">None for the page on which the person stands.</param>
    void Go(int? wanted)
    {
        (page, isOtherPage) = (wanted, true);
        ShowPage();
        Area.Reload();
    }

    void ShowMe()
    {
        if (following.IsOn) following.SetWithoutNotify(false);
        Go(null);
    }

    void OpenPrizes()
    {
        if (contest is null) return;
        ContestEvents.Track("contests.standings.prizes_clicked", opened.ContestId);
        Navigator.Open(GetContestPrizesScreen(new ContestDetailsData(opened.ContestId, ContestDetailsScreenType.JOINED_CONTEST) { Contest = contest.ContestDefinition }));
    }

    void Open(StandingLine line)
    {
        if (line.IsOwn || line.Person is not { } person) return;
        ContestEvents.Track("contests.standings.user_clicked", opened.ContestId, "profile_id", line.ProfileId);
        Navigator.Open(GetOtherUserProfileScreen(person));
    }
}

/// <param name="Index">Its place on the page.</param>
readonly record struct StandingLine(int Index, int? Rank, double? Score, string ProfileId, ProfileViewModel? Person, bool IsOwn);

/// <summary>Somebody's place and points. Their plates turn when the board changes while it is seen.</summary>
sealed class StandingRow : Component
{
    public const float Height = 86;
    const float PlateHeight = 46;

    NumberPlates rank = null!, score = null!;
    PersonLine person = null!;
    Panel? ground;
    int shown = -1;
    Action? pressed;

    public static void Build(SceneObject row)
    {
        var made = Fill(row, 60, Space.One);
        row.AddLine(0.5f).Bottom(2, -Space.Half / 2, 0, 0).Get<LayoutElement>()!.IgnoreLayout = true;
        made.ground = row.Add(new Panel { Color = Color.Clear, Radius = Space.SmallCorner });
        row.Pressable(() => made.pressed?.Invoke());
    }

    public static StandingRow Fill(SceneObject row, float face, float margin)
    {
        var made = row.Add<StandingRow>();
        row.Stacked(Axis.Horizontal, Space.One, new Margins(margin, 0)).Align = Point.Left;
        var room = row.New("Rank").Asks(104, PlateHeight);
        room.Stacked(Axis.Horizontal).Align = Point.Right;
        made.rank = room.AddPlates("", PlateHeight);
        made.person = row.AddPerson(face);
        made.score = row.AddPlates("", PlateHeight);
        return made;
    }

    /// <param name="about">What is said below the name.</param>
    public void Show(StandingLine line, Action<StandingLine>? open, string about = "")
    {
        var isSame = shown == line.Index;
        shown = line.Index;
        pressed = open is null ? null : () => open(line);
        rank.Color = line.Rank is <= 3 and > 0 && open is not null ? ContestLook.Gold : Color.White;
        Write(rank, line.Rank?.ToString(CultureUtility.Current) ?? "−", isSame);
        Write(score, line.Score is { } points ? ContestTexts.Points(points) : "−", isSame);
        // somebody may be gone since
        person.Show(line.Person ?? new ProfileViewModel("", "−"), about);
        ground?.Color = line.IsOwn ? Color.White.WithAlpha(0.14f) : Color.Clear;
    }

    static void Write(NumberPlates plates, string number, bool isSame)
    {
        if (isSame) plates.Turn(number);
        else plates.Text = number;
    }
}
