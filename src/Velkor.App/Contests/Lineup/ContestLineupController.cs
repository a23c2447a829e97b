using Material.Icons;
using Velkor.Collectibles;
using Velkor.Engine.Text;
using Velkor.Feeds;
using Velkor.Notifications;
using Velkor.UI;
using static Velkor.LayoutDefinitions;

namespace Velkor.Contests;

/// <summary>The person's cards on the field of a contest, and what they bring while the games go on.</summary>
sealed class ContestLineupController(JoinedContestData opened) : ContestScreenBase, ISizeWatcher
{
    const float SideWidth = 660, FootHeight = 96, Falls = 0.2f, Jump = 1.16f;

    readonly List<Player> players = [];
    SceneObject content = null!, lineup = null!, side = null!, news = null!, foot = null!;
    LongList<ScoredEvent> events = null!;
    Label nothing = null!;
    LineupBoard board = null!;
    Button edit = null!;
    JoinedContestInfo? contest;
    Routine? starting;
    FeedTray? tray;

    /// <summary>A card on the field, with its points below once it has begun.</summary>
    sealed record Player(CollectibleModel Card, CardPlace Place, NumberPlates? Points);

    protected override string ContestId => opened.ContestId;

    public static void Build(SceneObject screen, JoinedContestData opened) => screen.Add(new ContestLineupController(opened)).Make();

    void Make()
    {
        Area = ContentArea.Make(Owner, token => JoinedLineup.Fetch(opened.ContestId, token), Show, out content);
        Area.RefreshInterval = RefreshInterval;
        Area.Empty = static () => (MaterialIconKind.BaseballDiamondOutline, I2Loc.Get("Contests/MSG_CONTEST_IS_NOT_JOINED"), "");
        var field = content.New("Field").Fill();
        field.AddPlayingField();
        lineup = field.New("Places").Fill();
        side = content.New("Side");
        board = LineupBoard.Make(side, OpenSchedule);
        board.MilestoneClaimed.Add(Claim);
        news = side.AddPaper(PaperCut.Sheet);
        events = news.New("Events").Fill(0, Space.Half, 0, Space.Half).AddLongList<ScoredEvent>(EventRow.Height, EventRow.Build, static (row, scored) => row.Get<EventRow>()!.Show(scored));
        nothing = news.AddQuietText("", align: TextAlign.Centre).Localized("Contests/NO_SCORING_EVENTS_AVAILABLE");
        nothing.Owner.Fill(Space.Two);
        foot = content.New("Foot");
        foot.Add(new ClearFoot(FootHeight + Space.Two));
        var buttons = foot.AddRow(Space.One).Fill();
        buttons.AddAction("Social/Comments", Talk, ButtonLook.Paper, MaterialIconKind.CommentOutline).Owner.Asks(height: FootHeight);
        edit = buttons.AddAction("Contests/EDIT", () => Edit(FirstEmptySlot), ButtonLook.Main);
        edit.Owner.Asks(0, FootHeight, 1);
        OnSizeChanged();
    }

    // Where there is room for it, what has just happened stands beside the field.
    public void OnSizeChanged()
    {
        if (side is null) return;
        var isWide = Transform.Width >= LayoutTemplate.WideFrom;
        news.SetActive(isWide);
        if (isWide)
        {
            lineup.Parent!.Fill(right: SideWidth + 2 * Space.One);
            lineup.Fill();
            side.Fill();
            (side.Transform.AnchorMin, side.Transform.SizeDelta, side.Transform.Pivot) = (new(1, 0), new(SideWidth, 0), Point.Right);
            side.Transform.AnchoredPosition = new(-Space.One, 0);
            board.Owner.Top(board.Height, Space.One);
            news.Fill(0, board.Height + 2 * Space.One, 0, FootHeight + 2 * Space.One);
            foot.At(Point.BottomRight, SideWidth, FootHeight, -Space.One, Space.One);
            return;
        }
        lineup.Parent!.Fill();
        lineup.Fill(0, board.Height + Space.Two, 0, FootHeight + Space.One);
        side.Top(board.Height, Space.One, Space.One, Space.One);
        board.Owner.Fill();
        foot.Bottom(FootHeight, Space.One, Space.Two, Space.Two);
    }

    void Show(JoinedLineup found)
    {
        var before = contest;
        contest = found.Contest;
        board.Show(contest);
        edit.Owner.SetActive(contest.IsLineupEditable);
        foot.SetActive(contest.IsLineupEditable || contest.ContestDefinition.FeedSourceId is not null);
        edit.Localized(contest.LineupSlots.Any(static slot => slot.IsAssigned) ? "Contests/EDIT" : "Contests/FILL");
        if (before is null || LookOf(before) != LookOf(contest)) ShowField(found);
        ShowPoints(before);
        ShowNews(before);
        OnSizeChanged();
        Watch(contest, "Contests/MSG_VIEW_RESULTS_HERE");
        WaitForStart(found);
    }

    void Talk()
    {
        if (contest?.ContestDefinition.FeedSourceId is not { } id) return;
        tray ??= PopupTray.Add(Owner, new FeedTray(new(FeedType.Contests, id)));
        tray.Show();
    }

    /// <summary>What the field shows beside the points.</summary>
    static string LookOf(JoinedContestInfo contest) => $"{contest.Score is null} {contest.IsLineupEditable} {string.Join(' ', contest.LineupSlots.Select(static slot => slot.AssignedCardId))}";

    void ShowField(JoinedLineup found)
    {
        lineup.Clear();
        players.Clear();
        var hasBegun = contest!.Score is not null;
        var places = lineup.AddLineup([.. contest.LineupSlots.Select(static slot => slot.Position)]);
        foreach (var (index, slot) in contest.LineupSlots.Index())
        {
            if (slot.AssignedCardId is { } id && found.Cards.GetValueOrDefault(id) is { } card)
            {
                var place = hasBegun ? places.AddCard(card) : places.AddPlayer(card, slot);
                place.Pressable(() => LineupCards.Open(players.Select(static player => player.Card), card));
                players.Add(new(card, place, hasBegun ? place.Owner.AddPlates("0", LineupPlaces.SignHeight).HangBelow() : null));
                continue;
            }
            var open = places.AddOpenPlace(slot.Position is { Length: > 0 } position ? position : null, I2Loc.Get("Contests/EMPTY_SLOT"), () => EditSlot(index));
            open.Owner.Get<Button>()!.Interactable = contest.IsLineupEditable;
        }
    }

    void ShowPoints(JoinedContestInfo? before)
    {
        var (earned, known) = (EarnedIn(contest!), EarnedIn(before ?? contest!));
        foreach (var (card, place, points) in players)
        {
            var player = card.Options?.ExternalKey ?? "";
            // more than one decimal is wider than a card
            var text = ContestTexts.Points(Math.Round(earned.GetValueOrDefault(player), 1));
            if (points is null || text == points.Text) continue;
            points.Turn(text);
            points.HangBelow();
            // also after a change of the lineup, when all plates are new
            if (earned.GetValueOrDefault(player) == known.GetValueOrDefault(player)) continue;
            points.Color = Theme.Current.Accent;
            if (!Kit.WantsCalm) Celebrate(place, contest!.Events.FirstOrDefault(scored => scored.PlayerKey == player));
        }
    }

    static Dictionary<string, double> EarnedIn(JoinedContestInfo contest) =>
        contest.Events.GroupBy(static scored => scored.PlayerKey ?? "").ToDictionary(static player => player.Key, static player => player.Sum(static scored => scored.TotalPoints));

    /// <summary>A card that has just scored jumps, and a note says what its player did.</summary>
    static void Celebrate(CardPlace place, ContestEventDTO? latest)
    {
        place.Owner.ScaleTo(Jump, 0.16f, Easing.CubicOut, () => place.Live()?.Owner.ScaleTo(1, 0.3f, Easing.BackOut));
        if (latest is not { TotalPoints: > 0, Type: { } type }) return;
        Sounds.Play(Sound.Stamp);
        var note = place.Owner.AddNote(PlayerEventTypeNamings.GetEventTypeName(type), size: TypeSize.Small).Owner.Parent!;
        note.At(Point.Top, 0, 44, 0, 22).Fits(height: false);
        note.ScaleTo(1.8f, 0);
        note.ScaleTo(1, Falls, Easing.QuadraticIn);
        note.FadeTo(0, 4, static time => time < 0.9f ? 0 : (time - 0.9f) * 10, () => note.Live()?.Destroy());
    }

    void ShowNews(JoinedContestInfo? before)
    {
        var cards = contest!.CardsByPlayer;
        // to whoever has just come nothing is news
        var latest = before is null ? DateTime.MaxValue : before.Events.FirstOrDefault()?.EventTime ?? DateTime.MinValue;
        events.Show([.. contest.Events.Select(scored => new ScoredEvent(scored, cards.GetValueOrDefault(scored.PlayerKey ?? ""), scored.EventTime > latest))]);
        nothing.Owner.SetActive(contest.Events.Count == 0);
    }

    void Claim(ContestMilestoneInfo milestone) => Run(async _ =>
    {
        await ContestClaim.TakeMilestone(contest!, milestone);
        Area.RenewTaken();
    });

    /// <summary>What can be changed changes at the very moment at which the contest begins.</summary>
    void WaitForStart(JoinedLineup found)
    {
        var left = contest!.ContestDefinition.Time - Stage.Run.Clock.GetUtcNow().UtcDateTime;
        // until then the next answer comes first
        if (left <= TimeSpan.Zero || left.TotalSeconds > 2 * RefreshInterval) return;
        RestartWhileActive(ref starting, async token =>
        {
            await Wait.Seconds(left.TotalSeconds, token);
            edit.Owner.SetActive(contest.IsLineupEditable);
            foot.SetActive(contest.IsLineupEditable || contest.ContestDefinition.FeedSourceId is not null);
            ShowField(found);
            // points and places take the place of the waiting
            Area.Renew();
        });
    }

    int? FirstEmptySlot => contest!.LineupSlots.Index().Where(static slot => !slot.Item.IsAssigned).Select(static slot => (int?)slot.Index).FirstOrDefault();

    void Edit(int? slot)
    {
        ContestEvents.Track("contests.lineup.edit_lineup_clicked", opened.ContestId);
        Navigator.Open(GetContestLineupEditorScreen(opened.ContestId, slot, navigateToLineupOnConfirm: false));
    }

    void EditSlot(int slot)
    {
        ContestEvents.Track("contests.lineup.edit_lineup_slot_clicked", opened.ContestId);
        Navigator.Open(GetContestLineupEditorScreen(opened.ContestId, slot, navigateToLineupOnConfirm: false));
    }

    void OpenSchedule()
    {
        ContestEvents.Track("contests.lineup.schedule_clicked", opened.ContestId);
        Navigator.Open(GetContestScheduleScreen(new ContestDetailsData(opened.ContestId, ContestDetailsScreenType.JOINED_CONTEST) { Contest = contest?.ContestDefinition }));
    }
}
