using Velkor.Backend.Collection;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Collectors;

/// <summary>The lists of a collector, which nobody keeps: they wish for what their fuller lists lack, give what they have twice, and love some of their rarest.</summary>
internal static class Wants
{
    const double FullEnough = 0.6;

    /// <summary>Among how many of the rarest they choose their favourites.</summary>
    const int Precious = 40;

    public static ILookup<string, string> Of(Store store, Collector collector)
    {
        var world = WorldCatalogue.Of(collector.App);
        if (Shelf.Read(store, collector) is not { } shelf) return Array.Empty<string>().ToLookup(static _ => "");
        var wishes = world.Sets.SelectMany(static set => set.Variants).Select(variant => (variant, Owned: variant.Cards.Count(card => shelf[card] > 0)))
            .Where(static list => list.Owned < list.variant.Cards.Count && list.Owned >= FullEnough * list.variant.Cards.Count)
            .OrderBy(static list => list.variant.Cards.Count - list.Owned).SelectMany(list => list.variant.Cards.Where(card => shelf[card] == 0));
        var spares = world.Cards.Where(card => shelf[card] > 1).OrderByDescending(static card => card.Parallel.Order);
        var loved = world.Cards.Where(card => shelf[card] > 0).OrderByDescending(static card => card.Parallel.Order).Take(Precious)
            .OrderBy(card => new Dice($"{card.Id} and collector {collector.Number}").Next()).Take(collector.Habit == Habit.Weekly ? 4 : 12);
        return Listed(wishes, Marks.Wish).Concat(Listed(spares, Marks.Trade)).Concat(Listed(loved, Marks.Favourite)).ToLookup(static entry => entry.Mark, static entry => entry.Card);

        static IEnumerable<(string Mark, string Card)> Listed(IEnumerable<Card> cards, string mark) => cards.Take(Marks.Limits[mark]).Select(card => (mark, card.Id));
    }
}
