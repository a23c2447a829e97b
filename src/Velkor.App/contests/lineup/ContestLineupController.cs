using Material.Icons;
using Velkor.Collectibles;
using Velkor.Engine.Text;
using Velkor.UI;
using static Velkor.LayoutDefinitions;

namespace Velkor.Contests;

/// <summary>The person's cards on the field of a contest, and what they bring while the games go on.</summary>
sealed class ContestLineupController(JoinedContestData opened) : ContestScreenBase, ISizeWatcher
{
    const float SideWidth = 600, FootHeight = 96, Falls = 0.2f, Jump = 1.16f;

    readonly List<Player> players = [];
    SceneObject content = null!, lineup = null!, side = null!, news = null!, newsList = null!, foot = null!;
    LineupBoard board = null!;
    Button edit = null!;
    JoinedContestInfo? contest;
    Routine? starting;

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
        news = side.AddPaper(PaperCut.Sheet);
        newsList = news.New("News").Fill();
        foot = content.New("Foot");
        edit = foot.AddAction("Contests/EDIT", () => Edit(FirstEmptySlot), ButtonLook.Main);
        edit.Owner.Fill();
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
            lineup.Parent!.Fill(right: SideWidth + Space.One);
            lineup.Fill();
            side.Fill();
            (side.Transform.AnchorMin, side.Transform.SizeDelta, side.Transform.Pivot) = (new(1, 0), new(SideWidth, 0), Point.Right);
            side.Transform.AnchoredPosition = default;
            board.Owner.Top(LineupBoard.Height, Space.One);
            news.Fill(0, LineupBoard.Height + 2 * Space.One, 0, FootHeight + 2 * Space.One);
            foot.At(Point.BottomRight, SideWidth, FootHeight, 0, Space.One);
            return;
        }
        lineup.Parent!.Fill();
        lineup.Fill(0, LineupBoard.Height + Space.Two, 0, FootHeight + Space.One);
        side.Top(LineupBoard.Height, Space.One, Space.One, Space.One);
        board.Owner.Fill();
        foot.Bottom(FootHeight, Space.One, Space.Two, Space.Two);
    }

    void Show(JoinedLineup found)
    {
        var before = contest;
        contest = found.Contest;
        board.Show(contest);
        foot.SetActive(contest.IsLineupEditable);
        edit.Localized(contest.LineupSlots.Any(static slot => slot.IsAssigned) ? "Contests/EDIT" : "Contests/FILL");
        if (before is null || LookOf(before) != LookOf(contest)) ShowField(found);
        ShowPoints(before);
        ShowNews();
        Watch(contest, "Contests/MSG_VIEW_RESULTS_HERE");
        WaitForStart(found);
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
                place.Owner.Pressable(() => LineupCards.Open(players.Select(static player => player.Card), card)).Label = card.FullName;
                players.Add(new(card, place, hasBegun ? place.Owner.AddPlates("0", LineupPlaces.SignHeight).HangBelow() : null));
                continue;
            }
            var open = places.AddOpenPlace(slot.Position is { Length: > 0 } position ? position : null, I2Loc.Get("Contests/EMPTY_SLOT"), () => EditSlot(index));
            open.Owner.Get<Button>()!.Interactable = contest.IsLineupEditable;
        }
    }

    void ShowPoints(JoinedContestInfo? before)
    {
        var earned = contest!.Events.GroupBy(static scored => scored.PlayerKey ?? "").ToDictionary(static player => player.Key, static player => player.Sum(static scored => scored.TotalPoints));
        foreach (var (card, place, points) in players)
        {
            var text = ContestTexts.Points(earned.GetValueOrDefault(card.Options?.ExternalKey ?? ""));
            if (points is null || text == points.Text) continue;
            points.Turn(text);
            points.HangBelow();
            if (before is null) continue;
            points.Color = Theme.Current.Accent;
            if (!Kit.WantsCalm) Celebrate(place, contest.Events.FirstOrDefault(scored => scored.PlayerKey == card.Options?.ExternalKey));
        }
    }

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

    void ShowNews()
    {
        newsList.Clear();
        if (contest!.Events.Count == 0)
        {
            newsList.AddQuietText("", align: TextAlign.Centre).Localized("Contests/NO_SCORING_EVENTS_AVAILABLE").Owner.Fill();
            return;
        }
        var page = newsList.AddScrollingPage(0, Space.OneAndHalf);
        foreach (var scored in contest.Events.Take(30))
        {
            var row = page.AddRow(Space.One, name: scored.PlayerName ?? "").Asks(height: 88);
            row.Get<StackGroup>()!.Align = Point.Left;
            var words = row.AddColumn(2, name: "Words").Asks(0, flexibleWidth: 1);
            words.AddText(scored.PlayerName ?? "").OneLine();
            words.AddQuietText(PlayerEventTypeNamings.GetEventTypeName(scored.Type ?? "") + ContestTexts.Between + AgeOf(scored)).OneLine();
            row.AddText(ContestTexts.Signed(scored.TotalPoints), align: TextAlign.Right, weight: Kit.Bold).OneLine();
        }
    }

    string AgeOf(ContestEventDTO scored)
    {
        var age = Stage.Run.Clock.GetUtcNow().UtcDateTime - scored.EventTime;
        return age < TimeSpan.FromMinutes(1) ? I2Loc.Get("Contests/JUST_HAPPENED") : TimeTexts.Worded(age);
    }

    /// <summary>What can be changed changes at the very moment at which the contest begins.</summary>
    void WaitForStart(JoinedLineup found)
    {
        var left = contest!.ContestDefinition.Time - Stage.Run.Clock.GetUtcNow().UtcDateTime;
        // until then the next answer comes first
        if (left <= TimeSpan.Zero || left.TotalSeconds > 2 * RefreshInterval) return;
        RestartWhileActive(ref starting, async token =>
        {
            await Wait.Seconds(left.TotalSeconds, token);
            foot.SetActive(contest.IsLineupEditable);
            ShowField(found);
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
