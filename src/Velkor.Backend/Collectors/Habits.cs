using System.Collections.Concurrent;
using Velkor.Backend.Economy;
using Velkor.Backend.Packs;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Collectors;

/// <summary>What the collectors open, day by day, by the same odds as everybody.</summary>
internal static class Habits
{
    /// <summary>Nobody waits for what happened in ten years, should a clock have jumped.</summary>
    const int LongestAbsence = 500;

    const int Favourites = 8;

    static readonly ConcurrentDictionary<(string App, int First), Lazy<byte[][]>> pasts = [];

    /// <summary>Brings all collectors of an edition up to today, from whichever day they had.</summary>
    public static void CatchUp(Store store, string app, DateTimeOffset now)
    {
        var market = Market.Of(WorldCatalogue.Of(app));
        var (first, today) = (GameTime.FirstDayOf(store, app, now), GameTime.DayOf(now));
        foreach (var collector in Collector.AllIn(app))
        {
            var known = store.First(
                "SELECT day, cards FROM collectors_shelves WHERE profile_id = ?1",
                static row => new Stored((int)row.Number(0), row.Bytes(1)), collector.Profile);
            // A clock was ahead once: those days have not been lived yet.
            var isAhead = known?.Day > today;
            if (isAhead) known = null;
            var shelf = new Shelf(collector, known?.Cards ?? PastOf(market, first)[collector.Number]);
            Live(collector, shelf, market, Math.Max(known?.Day ?? first, today - LongestAbsence) + 1, today, first);
            if (isAhead) shelf.TakeOverMoves(store);
            store.Run(
                "INSERT INTO collectors_shelves VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET day = ?2, cards = ?3",
                collector.Profile, today, shelf.Counts.ToArray());
            shelf.WriteTotals(store);
        }
    }

    // What was before the first day is the same on every server that began then, so a process with many of them works it out once.
    static byte[][] PastOf(Market market, int first) => pasts.GetOrAdd((market.World.Edition, first), _ => new Lazy<byte[][]>(() =>
    [
        .. Collector.AllIn(market.World.Edition).Select(collector =>
        {
            var shelf = Begin(market, collector);
            Live(collector, shelf, market, first - Collector.PastOf(collector.Number), first, first);
            return shelf.Counts.ToArray();
        }),
    ])).Value;

    // Everybody begins with the same short list. Cards of which there is one only, and which have an owner, lie with those who collect longest.
    static Shelf Begin(Market market, Collector collector)
    {
        var shelf = new Shelf(collector);
        foreach (var card in market.Album.Variants[0].Cards) shelf.Add(card);
        foreach (var card in market.World.Cards.Where(static card => card.Parallel.PrintRun == 1))
            if (PrintRun.IsSoldOut(market, card, age: 0, printed: 0) && OwnerOf(card) == collector.Number) shelf.Add(card);
        return shelf;
    }

    static int OwnerOf(Card card)
    {
        var dice = new Dice($"owner of {card.Id}");
        return new[] { dice.Next(Collector.Count), dice.Next(Collector.Count), dice.Next(Collector.Count) }.MaxBy(Collector.PastOf);
    }

    static void Live(Collector collector, Shelf shelf, Market market, int from, int until, int first)
    {
        // hardly any limited card is for them, and each would be looked for among thousands
        var places = new Dictionary<Variant[], Card[]>();
        for (var day = from; day <= until; day++) Live(collector, shelf, market, day, first, CardsOf);

        Card[] CardsOf(Variant[] lists)
        {
            if (!places.TryGetValue(lists, out var cards)) places[lists] = cards = [.. lists.SelectMany(static variant => variant.Cards).Where(shelf.CouldWant)];
            return cards;
        }
    }

    static void Live(Collector collector, Shelf shelf, Market market, int day, int first, Func<Variant[], Card[]> cardsOf)
    {
        var dice = new Dice($"collector {collector.Number}, day {day}");
        var age = Math.Max(0, day - first);
        for (var packs = (int)((PacksADay(collector.Habit) * 2 * dice.Next()) + dice.Next()); packs > 0; packs--)
        {
            var kind = dice.Chance(0.12) ? PackKind.Premium : PackKind.Standard;
            var wave = dice.Chance(0.6) ? FavouriteOf(collector, market, ref dice) : dice.Pick(dice.Pick(market.OfWeek(GameTime.WeekOf(day))).Waves);
            Open(kind, wave, ref dice);
        }
        // what is no longer sold still lies in some drawer: otherwise nobody could ever get it
        var drawer = new Dice($"drawer of collector {collector.Number}, day {day}");
        if (market.Gone.Count > 0 && drawer.Chance(0.008)) Open(PackKind.Standard, drawer.Pick(market.Gone), ref drawer);

        void Open(PackKind kind, Wave wave, ref Dice dice)
        {
            var pack = new PackDefinition("", "", kind, [wave]);
            foreach (var card in pack.Fill(market, 0, static _ => false, card => shelf.Wants(card) && !PrintRun.IsSoldOut(market, card, age, 0), ref dice, cardsOf))
                shelf.Add(card);
        }
    }

    static Wave FavouriteOf(Collector collector, Market market, ref Dice dice)
    {
        var taste = new Dice($"favourite {dice.Next(Favourites)} of collector {collector.Number}");
        return taste.Pick(taste.Pick(market.Sets).Waves);
    }

    public static double PacksADay(Habit habit) => habit switch
    {
        Habit.Weekly => 0.5,
        Habit.Daily => 2.2,
        Habit.Hourly => 3.8,
        _ => 1,
    };

    sealed record Stored(int Day, byte[] Cards);
}
