using System.Collections.Concurrent;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Packs;

/// <summary>What packs are filled from: the sets of a world that are on sale.</summary>
internal sealed class Market
{
    static readonly ConcurrentDictionary<string, Market> known = [];

    readonly Dictionary<(string Wave, int Printing), Variant[]> ofWave;
    readonly Dictionary<(int Year, int Printing), Variant[]> ofYear;
    readonly Dictionary<int, Variant[]> ofAll;
    readonly Dictionary<string, int> places;
    readonly Dictionary<string, double> soldAtFirst;

    Market(World world)
    {
        World = world;
        Sets = [.. world.Sets.Where(static set => set.Availability == Availability.ForSale)];
        Gone = [.. world.Sets.Where(static set => set.Availability == Availability.SoldOut).SelectMany(static set => set.Waves)];
        Album = Sets.Where(static set => set.Waves.Count == 3).MinBy(static set => set.Waves[0].Variants[0].Cards.Count)!.Waves[0];
        places = world.Sets.Index().ToDictionary(static entry => entry.Item.Id, static entry => entry.Index);
        ofWave = Group(world.Sets, static variant => (variant.Wave.Id, variant.Parallel.Order));
        ofYear = Group(Sets, static variant => (variant.Wave.Set.Year, variant.Parallel.Order));
        ofAll = Group(Sets, static variant => variant.Parallel.Order);
        soldAtFirst = world.Cards.Where(static card => card.Parallel.PrintRun > 0).ToDictionary(
            static card => card.Id, card => (0.8 * (1 - NewnessOf(card.Set))) + (0.3 * new Dice("luck of " + card.Id).Next()));
    }

    public World World { get; }

    /// <summary>The sets on sale, the oldest first.</summary>
    public IReadOnlyList<CardSet> Sets { get; }

    /// <summary>What was on sale once. Only collectors still have it.</summary>
    public IReadOnlyList<Wave> Gone { get; }

    /// <summary>The short list that everybody begins with.</summary>
    public Wave Album { get; }

    public static Market Of(World world) => known.GetOrAdd(world.Edition, static (_, world) => new Market(world), world);

    /// <summary>How new a set is: 0 is the oldest one, and none reaches 1. What belongs to none comes right after the last one on sale.</summary>
    public double NewnessOf(CardSet set) => (places.TryGetValue(set.Id, out var place) ? place : places[Sets[^1].Id] - 0.5) / World.Sets.Count;

    /// <summary>How much of a limited card's print run was gone on the first day: more of an old set.</summary>
    public double SoldAtFirst(Card card) => soldAtFirst[card.Id];

    /// <summary>Two sets, others each week.</summary>
    public CardSet[] OfWeek(int week)
    {
        var dice = new Dice($"sets of week {week}");
        var first = dice.Next(Sets.Count);
        return [Sets[first], Sets[(first + 1 + dice.Next(Sets.Count - 1)) % Sets.Count]];
    }

    /// <summary>The lists that waves have themselves in a printing.</summary>
    public Variant[] In(IReadOnlyList<Wave> waves, CardParallel printing) => waves.Count == 1
        ? ofWave.GetValueOrDefault((waves[0].Id, printing.Order), [])
        : [.. waves.SelectMany(wave => ofWave.GetValueOrDefault((wave.Id, printing.Order), []))];

    /// <summary>
    /// Where to look for cards of a printing that waves don't have: in all sets of their year, and then anywhere. A quarter of the waves lack two
    /// common printings; they borrow such cards, so that packs of a kind are all worth the same.
    /// </summary>
    public Variant[][] Beyond(IReadOnlyList<Wave> waves, CardParallel printing) =>
    [
        waves.Count > 0 ? ofYear.GetValueOrDefault((waves[0].Set.Year, printing.Order), []) : [],
        ofAll.GetValueOrDefault(printing.Order, []),
    ];

    static Dictionary<T, Variant[]> Group<T>(IEnumerable<CardSet> sets, Func<Variant, T> key) where T : notnull =>
        sets.SelectMany(static set => set.Variants).GroupBy(key).ToDictionary(static group => group.Key, static group => group.ToArray());
}
