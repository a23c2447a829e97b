using System.Collections.Concurrent;
using System.Collections.Frozen;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Collectors;

/// <summary>All cards of a collector: one byte for each card of the world, in the order in which they were added.</summary>
internal sealed class Shelf
{
    /// <summary>Of a limited card. What a collector has beyond it is given away.</summary>
    const int MostOfLimited = 2;

    const int Most = 4;

    static readonly ConcurrentDictionary<string, Plan> known = [];

    readonly Collector collector;
    readonly Plan plan;
    readonly byte[] counts;

    /// <param name="stored">As it was when the world had fewer cards, perhaps.</param>
    public Shelf(Collector collector, ReadOnlySpan<byte> stored = default)
    {
        this.collector = collector;
        plan = known.GetOrAdd(collector.App, static app => new Plan(WorldCatalogue.Of(app)));
        counts = new byte[plan.Cards.Length];
        stored.CopyTo(counts);
    }

    public ReadOnlySpan<byte> Counts => counts;

    /// <summary>Awards have no place here.</summary>
    public int this[Card card] => plan.Places.TryGetValue(card.Id, out var place) ? counts[place] : 0;

    public static Shelf? Read(Store store, Collector collector) => store.First(
        "SELECT cards FROM collectors_shelves WHERE profile_id = ?1", static row => row.Bytes(0), collector.Profile) is { } stored
        ? new Shelf(collector, stored)
        : null;

    /// <summary>Puts copies of a card there, or takes them away.</summary>
    public static void Change(Store store, Collector collector, Card card, int change)
    {
        var shelf = Read(store, collector);
        if (shelf is null || card.IsAward || shelf[card] + change is < 0 or > byte.MaxValue)
            throw new Refusal(ErrorCode.NotFoundInDatabase, "This collector has no copy to give away, or no room for one", card.Id);
        shelf.counts[shelf.plan.Places[card.Id]] += (byte)change;
        store.Run("UPDATE collectors_shelves SET cards = ?2 WHERE profile_id = ?1", collector.Profile, shelf.counts);
        store.Run("INSERT INTO collectors_moves VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET change = change + ?3", collector.Profile, card.Id, change);
        shelf.WriteTotals(store);
    }

    /// <summary>Puts what has changed hands onto a shelf that was made anew.</summary>
    public void TakeOverMoves(Store store)
    {
        foreach (var (card, change) in store.All(
            "SELECT card_id, change FROM collectors_moves WHERE profile_id = ?1", static row => (row.Text(0), (int)row.Number(1)), collector.Profile))
            if (plan.Places.TryGetValue(card, out var place)) counts[place] = (byte)Math.Clamp(counts[place] + change, 0, byte.MaxValue);
    }

    /// <summary>
    /// Whether a card is ever kept here. Of each hundred collectors one in five has any of a run of a hundred, and two copies at most: so they
    /// never hold more of it than is kept for them.
    /// </summary>
    public bool Wants(Card card) => HasPlaceFor(card, MostOfLimited);

    /// <summary>Whether a card has a place here at all, however many there are by now.</summary>
    public bool CouldWant(Card card) => HasPlaceFor(card, int.MaxValue);

    bool HasPlaceFor(Card card, int most)
    {
        if (card.Parallel.PrintRun is not (> 0 and var run)) return true;
        var place = plan.Places[card.Id];
        return ((collector.Number * 37) + plan.Turns[place]) % Collector.Count < run / 5 && counts[place] < most;
    }

    public void Add(Card card)
    {
        var place = plan.Places[card.Id];
        if (counts[place] < Most) counts[place]++;
    }

    /// <summary>Writes what lists of people show.</summary>
    public void WriteTotals(Store store)
    {
        var (copies, score) = (0, 0.0);
        for (var place = 0; place < counts.Length; place++)
        {
            copies += counts[place];
            if (counts[place] > 0) score += plan.Cards[place].Parallel.Bonus;
        }
        store.Run("UPDATE accounts_profiles SET card_count = ?2, card_score = ?3 WHERE id = ?1", collector.Profile, copies, score);
    }

    public Dictionary<string, int> ToCounts() => plan.Cards.Index().Where(entry => counts[entry.Index] > 0)
        .ToDictionary(static entry => entry.Item.Id, entry => (int)counts[entry.Index]);

    sealed class Plan
    {
        public Plan(World world)
        {
            // Their ids count up with whatever is added to a world, also where it is older than the rest: stored shelves keep their order.
            Cards = [.. world.Sets.OrderBy(static set => set.Id, StringComparer.Ordinal).SelectMany(static set => set.Variants).SelectMany(static variant => variant.Cards)];
            Places = Cards.Index().ToFrozenDictionary(static entry => entry.Item.Id, static entry => entry.Index);
            Turns = [.. Cards.Select(static card => new Dice($"collectors of {card.Id}").Next(Collector.Count))];
        }

        public Card[] Cards { get; }

        public FrozenDictionary<string, int> Places { get; }

        /// <summary>With which of the collectors those begin who want a card.</summary>
        public int[] Turns { get; }
    }
}
