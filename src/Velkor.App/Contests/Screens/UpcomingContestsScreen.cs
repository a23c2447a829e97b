using Velkor.Collectibles;
using Velkor.Login;
using Velkor.Redemption;
using Velkor.Services;
using Velkor.UI;
using static Velkor.LayoutDefinitions;

namespace Velkor.Contests;

/// <summary>The contests that the person can enter, each on a tile with one of their players and the first prize.</summary>
sealed class UpcomingContestsScreen : ContestScreenBase
{
    const float TileHeight = 316, NarrowestTile = 640, PackWidth = 132;

    IReadOnlyList<CollectibleModel> stars = [];

    /// <summary>Contests are for those who have an account and have confirmed its address.</summary>
    static bool IsMember => ProfileManager.Instance?.Current is { RegisteredAndVerified: true };

    public static void Build(SceneObject screen)
    {
        var made = screen.Add<UpcomingContestsScreen>();
        made.Area = ContentArea.Page(screen, made.Fetch, made.Fill);
        made.Area.RefreshInterval = RefreshInterval;
        made.Area.FillEmpty = made.FillEmpty;
    }

    async Task<ServiceResult<List<ContestInfo>>> Fetch(CancellationToken token)
    {
        if (!IsMember) return ServiceResult.Success.With(new List<ContestInfo>());
        var contests = ContestsService.Instance.GetUpcomingContestsInfo(token);
        if (stars.Count == 0) stars = await ContestLook.FetchStars(token);
        return await contests;
    }

    void FillEmpty(SceneObject page)
    {
        var (text, way) = ProfileManager.Instance?.Current is { IsGuest: false } ? ("Contests/FOR_CONFIRMED_TEXT", "Contests/CONFIRM_ADDRESS") : ("Contests/FOR_MEMBERS_TEXT", "Contests/GET_ACCOUNT");
        AddEmptyField(IsMember
            ? page.AddWaiting(420, I2Loc.Get("Contests/NO_CONTESTS"), "")
            : page.AddWaiting(420, I2Loc.Get("Contests/FOR_MEMBERS"), I2Loc.Get(text), I2Loc.Get(way), () => RoutineManager.Start(async _ =>
            {
                if (await LoginNavigationHandler.LetIn("contests.join") && !IsDestroyed) Area.Reload();
            })));
    }

    /// <summary>A field on which nobody stands.</summary>
    internal static void AddEmptyField(SceneObject room)
    {
        var field = room.New("Field").At(Point.Centre, 600, 420);
        field.Add(new Mask { Radius = Space.Corner });
        field.AddPlayingField();
        var lineup = field.AddLineup(["", "", "", "", ""]);
        for (var i = 0; i < 5; i++) lineup.AddOpenPlace(null, "", static () => { }).Owner.Get<Button>()?.Interactable = false;
    }

    void Fill(SceneObject page, List<ContestInfo> contests)
    {
        page.Get<PaddingLimit>()!.Widest = contests.Count > 1 ? Space.Table : Space.Column;
        page.New("Air").Asks(height: Space.Half);
        var tiles = page.AddTiles("Contests", NarrowestTile, TileHeight, fewest: 1);
        tiles.Get<GridGroup>()!.Spacing = new(Space.OneAndHalf);
        foreach (var (place, contest) in contests.Index()) AddTile(tiles, contest, stars.Count == 0 ? null : stars[place % stars.Count]);
    }

    static void AddTile(SceneObject page, ContestInfo contest, CollectibleModel? star)
    {
        var tile = page.AddTile(contest.Title, ContestLook.ColorOf(contest.CardsSwappingType));
        tile.AddRays(Color.White.WithAlpha(0.1f), Point.Right, -240);
        tile.AddFigure(star, 258, -88);
        if (contest.Prize is { } prize && RewardContents.Of(prize, RewardContents.DisplayOrder) is [var best, ..])
        {
            var thing = RedeemableItemView.Make(tile, PackWidth * 1.5f, hasCaption: false);
            thing.Show(best, RedeemableItemPanel.CacheTag, [], null);
            thing.Owner.Laid(Point.BottomRight, PackWidth, PackWidth * 1.5f, 6, -12, turn: 7);
        }
        var words = tile.AddColumn(Space.Half, name: "Words").At(Point.TopLeft, 440, 200, 30, -24);
        words.Get<StackGroup>()!.ExpandWidth = false;
        var title = words.AddHeadline(contest.Title, 62);
        (title.MaxLines, title.SmallestFontSize) = (2, 40);
        title.Owner.Asks(width: 330);
        var rules = words.AddRow(Space.Half, name: "Rules");
        rules.Get<StackGroup>()!.Align = Point.Left;
        rules.AddText(I2Loc.GetPlural("Contests/CARDS", contest.LineupSlots.Count) + ContestTexts.Between, TypeSize.Small, weight: Kit.Bold).OneLine();
        rules.AddIcon(ContestLook.IconOf(contest.CardsSwappingType), 28);
        // the sign says that there is no limit, and more words would run into the player
        rules.AddText(contest.CardSwapLimit is null ? I2Loc.Get("Contests/SWAPS") : I2Loc.Get("Contests/SWAPS_AVAILABLE", ContestTexts.Swaps(contest)), TypeSize.Small, weight: Kit.Bold).OneLine();
        var ticket = tile.AddPaper(PaperCut.Ticket).At(Point.BottomLeft, 0, 64, 24, 22).Fits(height: false);
        ticket.Stacked(Axis.Horizontal, Space.One, new Margins(Space.OneAndHalf, 0)).Align = Point.Centre;
        ticket.AddText("", TypeSize.Small, weight: Kit.Bold).OneLine().Owner.Add<TimerView>().StartTimer(contest.Time, I2Loc.Get("Contests/STARTS_IN"), I2Loc.Get("Contests/IN_PROGRESS"));
        ticket.AddFold();
        ticket.AddText(ContestTexts.Players(contest), TypeSize.Small, weight: Kit.Bold).OneLine();
        var price = tile.AddPaper().At(Point.TopRight, 0, 52, -22, -18).Fits(height: false);
        price.Stacked(Axis.Horizontal, Space.One, new Margins(Space.One, 0)).Align = Point.Centre;
        price.AddFee(contest.Cost);
        tile.Pressable(() => Open(contest)).Label = contest.Title;
    }

    static void Open(ContestInfo contest)
    {
        ContestEvents.Track("contests.join.see_details", contest.Id);
        Navigator.Open(GetContestDetailsScreen(new ContestDetailsData(contest.Id, ContestDetailsScreenType.UPCOMING_CONTEST) { Contest = contest }));
    }
}
