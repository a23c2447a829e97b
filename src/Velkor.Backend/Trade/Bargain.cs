using Velkor.Backend.Collection;
using Velkor.Backend.Collectors;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Trade;

using Side = IReadOnlyDictionary<string, int>;

/// <summary>Looks for what would be fair instead: the cards that somebody wants, for doubles of theirs that are worth exactly as much.</summary>
internal static class Bargain
{
    /// <summary>Cards on a side, and what they are worth at most: beyond it nobody has doubles enough.</summary>
    const int MostCards = 9, HighestPrice = 1500;

    /// <returns>What the collector would give, and what they would take for it.</returns>
    public static (Side Gives, Side Asks)? Find(Store store, World world, Shelf shelf, Trade trade)
    {
        var wanted = trade.Asks.Where(entry => Dealer.PriceOf(shelf, world.FindCard(entry.Key)!, entry.Value) is not null).ToDictionary();
        var price = wanted.Sum(entry => Dealer.PriceOf(shelf, world.FindCard(entry.Key)!, entry.Value) ?? 0);
        if (wanted.Count == 0 || wanted.Values.Sum() > MostCards || price > HighestPrice) return null;
        var offered = trade.Gives.Keys.Select(world.FindCard).OfType<Card>().Where(card => shelf[card] == 0 && Ownership.Free(store, trade.From, card).Copies > 0).ToList();
        var spare = Spares(store, world, trade.From).Where(card => shelf[card] == 0 && !offered.Contains(card) && !wanted.ContainsKey(card.Id)).ToList();
        // what was offered already stays on the table, where that can be fair
        var kept = offered.Sum(static card => card.Parallel.TradeValue) <= price ? offered : [];
        var asked = Pay(price - kept.Sum(static card => card.Parallel.TradeValue), spare, MostCards - kept.Count) is { } more ? kept.Concat(more) : Pay(price, [.. offered, .. spare], MostCards);
        return asked is null ? null : (wanted, asked.ToDictionary(static card => card.Id, static _ => 1));
    }

    /// <summary>What somebody has more than once, and can give.</summary>
    public static IEnumerable<Card> Spares(Store store, World world, string person) =>
        Ownership.Of(store, person).Where(static entry => entry.Value > 1).Select(entry => world.FindCard(entry.Key)!).Where(card => Ownership.Free(store, person, card).Copies > 0);

    /// <summary>The fewest cards that are worth exactly so much.</summary>
    static List<Card>? Pay(int price, List<Card> cards, int most)
    {
        var ways = new List<Card>?[price + 1];
        ways[0] = [];
        foreach (var card in cards.GroupBy(static card => card.Parallel.TradeValue).SelectMany(alike => alike.Take(MostCards)))
            for (var sum = price; sum >= card.Parallel.TradeValue; sum--)
                if (ways[sum - card.Parallel.TradeValue] is { } before && before.Count < most && (ways[sum] is not { } known || known.Count > before.Count + 1))
                    ways[sum] = [.. before, card];
        return ways[price];
    }
}
