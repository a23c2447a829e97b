using Velkor.Collectibles;

namespace Velkor.Contests;

/// <summary>A lineup that somebody changes and has not confirmed yet. Slots go by their places, from 0.</summary>
sealed class LineupDraft(JoinedLineup joined)
{
    readonly JoinedContestInfo contest = joined.Contest;
    readonly string?[] cards = [.. joined.Contest.LineupSlots.Select(static slot => slot.AssignedCardId)];
    readonly Dictionary<string, CollectibleModel> known = new(joined.Cards);

    public JoinedContestInfo Contest => contest;
    public IReadOnlyList<ContestSlotInfo> Slots => contest.LineupSlots;

    /// <summary>The card in a slot.</summary>
    public CollectibleModel? this[int slot]
    {
        get => cards[slot] is { } id ? known.GetValueOrDefault(id) : null;
        set
        {
            cards[slot] = value?.Id;
            if (value is not null) known[value.Id] = value;
        }
    }

    /// <summary>The cards on the field, slot by slot.</summary>
    public IEnumerable<CollectibleModel> Cards => Enumerable.Range(0, cards.Length).Select(slot => this[slot]).OfType<CollectibleModel>();

    /// <summary>The cards that stood in some slots before anything was changed. They can always go back.</summary>
    public IEnumerable<CollectibleModel> CardsBefore(Func<ContestSlotInfo, bool> slots) =>
        Slots.Where(slots).Select(slot => slot.AssignedCardId is { } id ? known.GetValueOrDefault(id) : null).OfType<CollectibleModel>();

    public bool IsEmpty => cards.All(static card => card is null);
    public bool HasChanges => Enumerable.Range(0, cards.Length).Any(IsChanged);

    /// <summary>Whether the lineup is still the one that was begun with.</summary>
    public bool IsOf(JoinedContestInfo now) => now.LineupSlots.Select(static slot => slot.AssignedCardId).SequenceEqual(Slots.Select(static slot => slot.AssignedCardId));

    /// <summary>The same changes to a lineup that was made meanwhile, on another device.</summary>
    public LineupDraft On(JoinedLineup now)
    {
        var next = new LineupDraft(now);
        var places = Enumerable.Range(0, cards.Length).Where(slot => !next.IsBlocked(slot)).ToList();
        foreach (var slot in places.Where(IsChanged)) next[slot] = this[slot];
        // whoever was put up there, too, stands where they were put here
        foreach (var slot in places.OrderBy(IsChanged))
            if (next[slot] is { } card && next.HasPlayerOf(card, next.Slots[slot])) next[slot] = null;
        return next;
    }

    bool IsChanged(int slot) => Slots[slot].AssignedCardId != cards[slot];

    /// <summary>Whether it can be sent. The rules follow the clock.</summary>
    public bool CanConfirm => HasChanges && contest.IsLineupEditable;

    /// <summary>In how many slots a card stands.</summary>
    public int CountOf(string card) => cards.Count(other => other == card);

    /// <summary>Whether the player on a card stands elsewhere on the field.</summary>
    /// <param name="except">The slot that the card is for.</param>
    public bool HasPlayerOf(CollectibleModel card, ContestSlotInfo except) =>
        Slots.Index().Any(slot => slot.Item.Id != except.Id && this[slot.Index] is { } other && other.Options?.ExternalKey == card.Options?.ExternalKey);

    /// <summary>Cards that are new on the field. Whoever moves one from slot to slot has changed nothing.</summary>
    public int ReassignedSlotCount => cards.OfType<string>().Distinct().Sum(card => Math.Max(0, CountOf(card) - Slots.Count(slot => slot.AssignedCardId == card)));

    /// <summary>Swaps that would be left; none without a limit. Fewer than none when there are too many changes.</summary>
    public int? RemainingSwapCount => contest.ContestDefinition switch
    {
        { CardSwapLimit: null } => null,
        { CardsSwappingType: ContestCardsSwappingType.QUICKPLAY } => 0,
        { CardSwapLimit: { } limit } => contest.IsCharged ? limit - contest.CardSwapCount - ReassignedSlotCount : Math.Max(0, limit - contest.CardSwapCount),
    };

    bool IsQuickPlay => contest.ContestDefinition.CardsSwappingType == ContestCardsSwappingType.QUICKPLAY;

    /// <summary>What has begun to play stays.</summary>
    bool IsBlocked(int slot) => IsQuickPlay && contest.ContestDefinition.IsStarted && Slots[slot].IsAssigned;

    /// <summary>How many slots nobody can fill any more once the lineup is sent.</summary>
    public int EmptyForGood => IsQuickPlay && contest.ContestDefinition.IsStarted ? cards.Count(static card => card is null) : 0;

    /// <summary>Whether a card that was on the field has been taken out. It can come back without a swap.</summary>
    bool MissesOwn => Slots.Any(slot => slot.AssignedCardId is { } own && CountOf(own) == 0);

    /// <summary>Whether a card can be put into a slot.</summary>
    public bool CanFill(int slot) => !IsBlocked(slot) && (IsQuickPlay ? contest.IsLineupEditable : RemainingSwapCount is null or > 0 || RemainingSwapCount == 0 && cards[slot] is null && MissesOwn);

    /// <summary>Whether a slot can be emptied, also to take back a change for which there are no swaps.</summary>
    public bool CanClear(int slot) => cards[slot] is not null && !IsBlocked(slot)
        && (IsQuickPlay ? contest.IsLineupEditable : !(contest.CardSwapCount >= contest.ContestDefinition.CardSwapLimit));

    /// <summary>The slot that is filled after another: the next empty one, and from the end on the first.</summary>
    /// <param name="without">Slots that are left out.</param>
    public int? NextAfter(int slot, IReadOnlySet<int>? without = null)
    {
        if (!IsQuickPlay && RemainingSwapCount <= 0) return null;
        var open = Enumerable.Range(0, cards.Length).Where(place => cards[place] is null && !IsBlocked(place) && without?.Contains(place) != true).ToList();
        return open.Exists(place => place > slot) ? open.Find(place => place > slot) : open is [var first, ..] ? first : null;
    }

    public void Clear()
    {
        for (var slot = 0; slot < cards.Length; slot++)
            if (!IsBlocked(slot)) cards[slot] = null;
    }

    /// <summary>The card of each slot by its number, as it is sent.</summary>
    public IReadOnlyDictionary<int, string?> Lineup => Slots.Index().ToDictionary(static slot => slot.Item.Id, slot => cards[slot.Index]);
}
