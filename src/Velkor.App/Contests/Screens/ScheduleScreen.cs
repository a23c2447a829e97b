using Material.Icons;
using Velkor.Collectibles;
using Velkor.Engine.Text;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Contests;

/// <summary>The games in which the cards of a contest play, on one board.</summary>
sealed class ScheduleScreen(ContestDetailsData opened) : ContestScreenBase
{
    ContestInfo? contest = opened.Contest;
    LongList<ContestGameInfo> list = null!;

    protected override string ContestId => opened.ContestId;

    public static void Build(SceneObject screen, ContestDetailsData opened) => screen.Add(new ScheduleScreen(opened));

    protected override void OnCreate()
    {
        Area = ContentArea.Make(Owner.AddPage(Space.One), Fetch, Show, out var content);
        Area.RefreshInterval = RefreshInterval;
        Area.Empty = static () => (MaterialIconKind.CalendarClock, I2Loc.Get("Contests/NO_GAMES"), "");
        var board = content.AddScoreBoard(float.MaxValue).Fill(bottom: Space.One);
        list = board.New("Games").Fill(Space.One).AddLongList<ContestGameInfo>(GameRow.Height, GameRow.Build, static (row, game) => row.Get<GameRow>()!.Show(game));
        list.Show([]);
    }

    async Task<ServiceResult<List<ContestGameInfo>>> Fetch(CancellationToken token)
    {
        if (contest is null)
        {
            var found = await ContestsService.Instance.GetContestInfo(opened.ContestId, token);
            if (!found.HasData) return found.With<List<ContestGameInfo>>(null);
            contest = found.Data;
        }
        return await ContestsService.Instance.GetContestGamesInfo(contest.GameIds, token);
    }

    void Show(List<ContestGameInfo> games)
    {
        var isFirst = list.Data.KnownCount == 0;
        list.Data.SetCache(games);
        // the evening that is on comes first
        if (isFirst && games.FindIndex(static game => game.State is ContestGameState.LIVE or ContestGameState.PENDING) is > 0 and var next) list.Cells.ScrollTo(next);
    }
}

/// <summary>Two clubs, and how it stands between them or when they meet. Who visits stands first.</summary>
sealed class GameRow : Component
{
    public const float Height = 148;
    const float LogoSize = 92, PlateHeight = 72, ScoreWidth = 112;

    readonly (ImageView Logo, NumberPlates Score, Label Name)[] sides = new (ImageView, NumberPlates, Label)[2];
    Label time = null!, day = null!;
    string? shown;

    public static void Build(SceneObject row)
    {
        var made = row.Add<GameRow>();
        row.Stacked(Axis.Horizontal, Space.One, new Margins(Space.One, 0)).Align = Point.Left;
        row.AddLine(0.5f).Bottom(2, -Space.Half / 2, Space.One, Space.One).Get<LayoutElement>()!.IgnoreLayout = true;
        made.AddSide(0);
        var middle = row.AddColumn(0, name: "Time").Asks(0, flexibleWidth: 1);
        middle.Get<StackGroup>()!.Align = Point.Centre;
        made.time = middle.AddText("", align: TextAlign.Centre, weight: Kit.Bold).OneLine();
        made.day = middle.AddQuietText("", align: TextAlign.Centre).OneLine();
        made.AddSide(1);
    }

    void AddSide(int side)
    {
        var column = Owner.AddColumn(0, name: "Club").Asks(LogoSize + ScoreWidth + Space.One, flexibleWidth: 0);
        var line = column.New("Line");
        line.Stacked(Axis.Horizontal, 0).Align = Point.Centre;
        // the score stands between a club and the middle
        if (side == 1) sides[side].Score = AddScore(line);
        sides[side].Logo = line.AddPicture();
        sides[side].Logo.Owner.Asks(LogoSize, LogoSize);
        if (side == 0) sides[side].Score = AddScore(line);
        sides[side].Name = column.AddQuietText("", align: side == 0 ? TextAlign.Left : TextAlign.Right).OneLine();
        (sides[side].Name.FontSize, sides[side].Name.SmallestFontSize) = (20, 18);
    }

    static NumberPlates AddScore(SceneObject line)
    {
        var room = line.New("Score").Asks(ScoreWidth, PlateHeight);
        room.Stacked(Axis.Horizontal).Align = Point.Centre;
        return room.AddPlates("", PlateHeight);
    }

    public void Show(ContestGameInfo game)
    {
        var isSame = shown == game.Id;
        shown = game.Id;
        var isLive = game.State == ContestGameState.LIVE;
        Show(sides[0], game.VisitingTeamKey, game.VisitingTeamName, game.Score?.VisitingTeam, isLive, isSame);
        Show(sides[1], game.HomeTeamKey, game.HomeTeamName, game.Score?.HomeTeam, isLive, isSame);
        time.Text = game.State switch
        {
            ContestGameState.CANCELLED => I2Loc.Get("Common/STATUS_CANCELLED"),
            ContestGameState.FINISHED => I2Loc.Get("Contests/FINAL"),
            ContestGameState.LIVE => I2Loc.Get("Contests/LIVE"),
            _ => ContestTexts.Time(game.Time),
        };
        time.Color = isLive ? Theme.Current.Accent : Theme.Of(Owner).Text;
        day.Text = isLive ? "" : ContestTexts.Day(ContestTexts.Local(game.Time));
        day.Owner.SetActive(!isLive);
    }

    static void Show((ImageView Logo, NumberPlates Score, Label Name) side, string teamKey, string name, int? score, bool isLive, bool isSame)
    {
        var club = CollectibleManager.Instance?.GetAffiliationByExternalKey(teamKey);
        side.Name.Text = name;
        side.Logo.Show(URLs.GetGroupImageUrl(club?.Image));
        side.Score.Color = isLive ? Theme.Current.Accent : Color.White;
        var text = score?.ToString(CultureUtility.Current) ?? "";
        if (isSame) side.Score.Turn(text);
        else side.Score.Text = text;
    }
}
