using Material.Icons;
using Velkor.Collectibles;
using Velkor.Notifications;
using Velkor.Services;
using Velkor.UI;
using static Velkor.LayoutDefinitions;

namespace Velkor.Contests;

/// <summary>The field on which somebody puts up their cards, slot by slot. What they do counts when they confirm it.</summary>
sealed class ContestLineupEditorController(LineupEditorData opened) : ContestScreenBase, IEditableInitializer
{
    const float Head = 112, DiscSize = 54, FliesIn = 0.24f;

    LineupDraft? draft;
    int? chosen;
    readonly HashSet<int> withNobody = [];
    SceneObject lineup = null!;
    ContestCardSelectionController selection = null!;
    Label swaps = null!;
    Button clear = null!, confirm = null!;
    Routine? starting;
    bool mayLeave, hasToldOfSwaps;

    protected override string ContestId => opened.ContestId;

    public static void Build(SceneObject screen, LineupEditorData opened) => screen.Add(new ContestLineupEditorController(opened)).Make();

    void Make()
    {
        Owner.AddPlayingField();
        var page = Owner.AddColumn(0, name: "Lineup editor").Fill();
        var head = page.AddRow(Space.One, new Margins(Space.Two, 0), "Head").Asks(height: Head);
        head.Get<StackGroup>()!.Align = Point.Left;
        WayBack.Make(head);
        var title = head.AddHeadline("").OneLine().Localized("Contests/MY_LINEUP");
        title.SmallestFontSize = TypeSize.Small;
        title.Owner.Asks(0, flexibleWidth: 1);
        swaps = head.AddNote("", size: TypeSize.Small);
        swaps.Owner.Parent!.SetActive(false);
        Area = ContentArea.Make(page, token => JoinedLineup.Fetch(opened.ContestId, token), Show, out var content);
        Area.RefreshInterval = RefreshInterval;
        Area.Empty = static () => (MaterialIconKind.BaseballDiamondOutline, I2Loc.Get("Contests/MSG_CONTEST_IS_NOT_JOINED"), "");
        var body = content.AddColumn(0, name: "Body").Fill();
        lineup = body.New("Field").Asks(0, 0, 1, 1);
        selection = ContestCardSelectionController.Make(body);
        const float footHeight = 120;
        var foot = body.AddPanel("Foot", Theme.Current.Background, 0).Asks(height: footHeight);
        foot.Add(new ClearFoot(footHeight));
        selection.Owner.Add(new ClearFoot(footHeight + ContestCardSelectionController.Height));
        var buttons = foot.Stacked(Axis.Horizontal, Space.One, new Margins(Space.Two, Space.One));
        buttons.Align = Point.Centre;
        foot.Add(new PaddingLimit { Group = buttons, Margin = Space.Two });
        clear = foot.AddAction("Contests/CLEAR_LINEUP", Clear, ButtonLook.Quiet);
        confirm = foot.AddAction("Contests/CONFIRM_LINEUP", Confirm, ButtonLook.Main);
        confirm.Owner.Asks(240, flexibleWidth: 1);
        // whoever comes too late finds nothing to do here
        selection.CancelSelection();
        clear.Owner.SetActive(false);
        confirm.Interactable = false;
    }

    protected override void OnCreate() => this.Hear<LanguageChangedEvent>(_ =>
    {
        if (draft is not null) Choose(chosen);
    });

    void Show(JoinedLineup found)
    {
        if (LeaveIfOver(found.Contest)) return;
        // what was changed here stays
        if (draft is not null && !draft.IsOf(found.Contest))
        {
            draft = draft.On(found);
            Choose(chosen);
        }
        else if (draft is null)
        {
            draft = new(found);
            Choose(opened.SlotIndex is { } first && first >= 0 && first < draft.Slots.Count ? first : null, isByItself: opened.SlotIndex == draft.NextAfter(-1));
        }
        WaitForStart();
    }

    bool LeaveIfOver(JoinedContestInfo contest)
    {
        var definition = contest.ContestDefinition;
        var words = definition switch
        {
            { State: ContestState.CANCELLED } => ("Contests/CANCELED", CancelledTerm(definition)),
            { State: ContestState.FINAL } when contest.RewardState >= ContestRewardState.CLAIMABLE => ("Contests/FINISHED", "Contests/MSG_VIEW_RESULTS_HERE"),
            { State: >= ContestState.SCORING } => ("Contests/FINISHED", "Contests/MSG_CONTEST_ENDED"),
            { IsStarted: true } when !contest.IsLineupEditable => ("Contests/REASSIGNMENT_FORBIDDEN", "Contests/MSG_CONTEST_ALREADY_STARTED"),
            _ => default,
        };
        if (words.Item1 is null || mayLeave) return mayLeave;
        mayLeave = true;
        if (definition.State == ContestState.FINAL) FinishedContests.TellOnce(definition.Id);
        ShowMessage(definition.State, I2Loc.Get(words.Item1), null, I2Loc.Get(words.Item2), () =>
        {
            if (definition.State == ContestState.CANCELLED) Navigator.Open(GetContestsScreen(ContestsScreenTab.JOINED_CONTESTS, definition.Id), removeCurrent: true);
            else NavigateBack();
        });
        return true;
    }

    /// <summary>The rules change at the very moment at which the contest begins.</summary>
    void WaitForStart()
    {
        var left = draft!.Contest.ContestDefinition.Time - Stage.Run.Clock.GetUtcNow().UtcDateTime;
        // until then the next answer comes first
        if (left <= TimeSpan.Zero || left.TotalSeconds > 2 * RefreshInterval) return;
        RestartWhileActive(ref starting, async token =>
        {
            await Wait.Seconds(left.TotalSeconds, token);
            if (!LeaveIfOver(draft.Contest)) ShowLineup();
        });
    }

    /// <summary>Chooses a slot whose card is looked for; none puts the tray away.</summary>
    /// <param name="isByItself">Whether it goes on to the next one where nobody fits.</param>
    void Choose(int? slot, bool isByItself = false)
    {
        chosen = slot is { } wanted && draft!.CanFill(wanted) ? slot : null;
        ShowLineup();
        if (chosen is { } open) selection.SelectCardFor(draft!.Slots[open], draft, Place, isByItself ? () => PassOver(open) : null);
        else
        {
            selection.CancelSelection();
            if (isByItself && Stage.Input.Selection.IsByKeyboard) Stage.Input.Selection.Set(confirm.Owner);
        }
    }

    void Press(int slot)
    {
        selection.TakesKeyboard = Stage.Input.Selection.IsByKeyboard;
        Choose(slot);
    }

    void PassOver(int slot)
    {
        withNobody.Add(slot);
        // whoever has no card for any of them is told so
        if (draft!.NextAfter(slot, withNobody) is null && !draft.HasChanges) Choose(slot);
        else Choose(draft.NextAfter(slot, withNobody), isByItself: true);
    }

    void Place(CollectibleModel card)
    {
        if (chosen is not { } slot) return;
        Sounds.Play(Sound.SetDown);
        var from = selection.PlaceOf(card) is { } place && !Kit.WantsCalm ? SeenPlace.Of(place, Owner) : (SeenPlace?)null;
        draft![slot] = card;
        Choose(draft.NextAfter(slot, withNobody), isByItself: true);
        if (from is { } start) Fly(card, start, lineup.Children[0].Children[slot]);
    }

    /// <summary>Lets a card go from the tray to its place on the field.</summary>
    void Fly(CollectibleModel card, SeenPlace from, SceneObject placed) => Run(async token =>
    {
        var flying = Owner.New("Flying card").At(Point.Centre, from.Size.X, from.Size.Y, from.Middle.X, from.Middle.Y);
        flying.AddCard(card).Owner.Fill();
        placed.GetOrAdd<Group>().Alpha = 0;
        // where it will stand is known when the field has been laid out
        await Wait.NextFrame(token);
        if (placed.IsDestroyed) flying.Destroy();
        else
        {
            var to = SeenPlace.Of(placed, Owner);
            flying.ScaleTo(to.Size.X / from.Size.X, FliesIn, Easing.CubicOut);
            flying.MoveTo(to.Middle, FliesIn, Easing.CubicOut, () =>
            {
                placed.Live()?.Get<Group>()!.Alpha = 1;
                flying.Destroy();
            });
        }
    });

    void TakeOut(int slot)
    {
        withNobody.Clear();
        draft![slot] = null;
        Choose(slot);
    }

    void Clear()
    {
        withNobody.Clear();
        draft?.Clear();
        Choose(0);
    }

    void ShowLineup()
    {
        if (draft is null) return;
        var hadKeyboard = Stage.Input.Selection.Current.Live() is { } selected && selected.GetAbove<LineupPlaces>() is not null;
        lineup.Clear();
        var places = lineup.AddLineup([.. draft.Slots.Select(static slot => slot.Position)]);
        foreach (var (index, slot) in draft.Slots.Index()) AddSlot(places, index, slot);
        if (hadKeyboard) Stage.Input.Selection.Set(places.Children[chosen ?? 0]);
        ShowSwaps();
        clear.Owner.SetActive(draft.Contest.ContestDefinition.CardsSwappingType == ContestCardsSwappingType.UNLIMITED);
        clear.Interactable = !draft.IsEmpty;
        confirm.Interactable = draft.CanConfirm;
    }

    void AddSlot(SceneObject places, int index, ContestSlotInfo slot)
    {
        if (draft![index] is { } card)
        {
            var player = places.AddPlayer(card, slot);
            player.Pressable(() => LineupCards.Open(draft.Cards, card));
            if (!draft.CanClear(index)) return;
            var disc = player.Owner.AddPanel("Disc", Theme.Current.Background.WithAlpha(0.9f), DiscSize / 2).At(Point.TopRight, DiscSize, DiscSize, Space.One, Space.One);
            disc.AddIconButton(MaterialIconKind.Close, I2Loc.Get("Contests/TAKE_OUT", card.FullName), () => TakeOut(index), size: 32).Owner.Fill();
            return;
        }
        var place = places.AddOpenPlace(slot.Position is { Length: > 0 } position ? position : null, I2Loc.Get(index == chosen ? "Contests/CHOOSE_CARD" : "Contests/EMPTY_SLOT"), () => Press(index));
        place.IsChosen = index == chosen;
        place.Owner.Get<Button>()!.Interactable = draft.CanFill(index);
    }

    void ShowSwaps()
    {
        var (contest, left) = (draft!.Contest, draft.RemainingSwapCount);
        var value = contest.ContestDefinition.CardsSwappingType == ContestCardsSwappingType.QUICKPLAY ? I2Loc.Get("Contests/NONE_LIMIT")
            : left is null ? I2Loc.Get("Contests/UNLIMITED") : left.Value.ToString(CultureUtility.Current);
        var term = left is null ? "Contests/SWAPS_AVAILABLE"
            : !contest.ContestDefinition.IsStarted ? "Contests/SWAPS_REMAINING_AFTER_CONTEST_START"
            : contest.IsCharged ? "Contests/SWAPS_REMAINING" : "Contests/SWAPS_REMAINING_AFTER_CHANGE";
        swaps.Text = I2Loc.Get(term, value);
        swaps.Owner.Parent!.SetActive(true);
        if (left < 0 && !hasToldOfSwaps) TellOfSwaps();
        hasToldOfSwaps = left < 0;
    }

    void TellOfSwaps() => PopupManager.Instance?.Instantiate(I2Loc.Get("Contests/MSG_REDUCE_YOUR_CHANGES"), I2Loc.Get("Contests/SWAP_LIMIT_EXCEEDED"));

    void Confirm()
    {
        if (draft!.RemainingSwapCount < 0) TellOfSwaps();
        else if (draft.EmptyForGood is > 0 and var empty) ShowConfirmation(I2Loc.Get("Contests/CONFIRM_LINEUP"), I2Loc.GetPlural("Contests/STAYS_EMPTY", empty), Assign, null, "Common/Yes");
        // whoever has just read what changes cost is not asked the same again
        else if (PopupManager.Instance?.InstantiateContestRestrictedPopup(draft.Contest.ContestDefinition.CardsSwappingType, Assign) != true) AssignSlots();
    }

    void AssignSlots()
    {
        var (definition, swapping) = (draft!.Contest.ContestDefinition, draft.Contest.ContestDefinition.CardsSwappingType);
        if (swapping == ContestCardsSwappingType.UNLIMITED || !definition.IsStarted) Assign();
        else ShowConfirmation(I2Loc.Get("Contests/CONFIRM_LINEUP"), swapping == ContestCardsSwappingType.LIMITED ? I2Loc.Get("Contests/MSG_SURE_TO_CHANGE_LINEUP") : ContestRestrictedPopup.RuleOf(swapping), Assign, null, "Common/Yes");
    }

    void Assign() => Run(async _ =>
    {
        var contest = draft!.Contest;
        var (isCharged, isStarted) = (contest.IsCharged, contest.ContestDefinition.IsStarted);
        var result = await Busy.While(() => ContestsService.Instance.AssignLineupSlots(contest.InstanceId, draft.Lineup));
        if (!result.IsSuccess)
        {
            Tell(result);
            return;
        }
        mayLeave = true;
        if (isCharged) ContestEvents.Track("contests.lineup.confirm_edit", opened.ContestId);
        else ContestEvents.Track("contests.lineup.confirm_lineup", opened.ContestId, "contest_started", $"{isStarted}");
        if (opened.NavigateToLineupOnConfirm) Navigator.Open(GetJoinedContestScreen(JoinedContestScreenTab.LINEUP, opened.ContestId), removeCurrent: true);
        else NavigateBack();
    });

    // What was changed stays, unless it is too late for all of it.
    void Tell(ServiceResult result)
    {
        if (result.ServerCode != ContestsService.ERROR_CODE_CONTEST_ALREADY_FINISHED) ContestRefusals.Tell(result);
        else
        {
            mayLeave = true;
            ShowMessage(ContestState.FINAL, I2Loc.Get("Contests/FINISHED"), null, I2Loc.Get("Contests/MSG_CONTEST_ENDED_TO_EDIT"), static () => NavigateBack());
        }
    }

    public async Task<bool> TryHaltAsync()
    {
        if (mayLeave || draft is not { HasChanges: true }) return true;
        var popup = PopupManager.Instance?.Instantiate(I2Loc.Get("Contests/LEAVE_LINEUP"), null, I2Loc.Get("Common/Yes"), I2Loc.Get("Common/Cancel"));
        return popup is null || await popup.Ended == PopupEnd.Confirmed;
    }
}
