using Velkor.Backend.Accounts;
using Velkor.Backend.Collection;
using Velkor.Backend.Collectors;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Trading;

/// <summary>How collectors trade: never to anybody's gain in value, so that what people win are cards that they lacked.</summary>
internal static class Dealer
{
    static readonly TimeSpan lately = TimeSpan.FromDays(3);

    /// <summary>Some moments after the collector has seen the offer, which may be on another day.</summary>
    public static DateTimeOffset AnswersAt(Collector collector, Trade trade, DateTimeOffset now)
    {
        var seen = now;
        while (!collector.IsOnline(seen) && seen < trade.ExpiresAt) seen = seen.AddMinutes(15);
        return seen.AddSeconds(new Dice($"answer to trade {trade.StateId}").Between(20, 120));
    }

    /// <summary>Answers an offer, unless it has changed since it was made.</summary>
    public static void Answer(Store store, string stateId, DateTimeOffset now)
    {
        var id = stateId.Split('.')[0];
        if (Trade.Find(store, id) is not { State: TradeState.Pending } trade || trade.StateId != stateId) return;
        if (IsFair(store, Collector.Find(trade.To)!, trade)) Trades.Accept(store, id, stateId, trade.To, now);
        else Trades.Decline(store, id, trade.To, now);
    }

    // He takes only what he lacks, gives a last copy for double its value, and never one of a finished list.
    static bool IsFair(Store store, Collector collector, Trade trade)
    {
        var (world, shelf) = (WorldCatalogue.Of(collector.App), Shelf.Read(store, collector));
        if (shelf is null || trade.Gives.Any(entry => entry.Value > 1 || shelf[world.FindCard(entry.Key)!] > 0)) return false;
        var price = 0;
        foreach (var (card, count) in trade.Asks.Select(entry => (world.FindCard(entry.Key)!, entry.Value)))
        {
            var left = shelf[card] - count;
            if (left < 0 || (left == 0 && card.Variant.Cards.All(other => shelf[other] > 0))) return false;
            price += card.Parallel.TradeValue * (left > 0 ? count : count + 1);
        }
        return Trade.ValueOf(world, trade.Gives) >= price;
    }

    /// <summary>Offers each person who was there lately a card that their nearest list lacks, for a spare one of the same value.</summary>
    public static void VisitAll(Store store, string app, DateTimeOffset now)
    {
        var people = Profile.InApp(store, app).Where(profile => Collector.Find(profile.Id) is null && TradeRules.MayTrade(profile) && now - profile.ActiveAt < lately).ToList();
        if (people.Count == 0) return;
        var shelves = Collector.AllIn(app).Select(collector => (collector, Shelf.Read(store, collector)!)).Where(static entry => entry.Item2 is not null).ToList();
        foreach (var person in people) Visit(store, WorldCatalogue.Of(app), person.Id, shelves, now);
    }

    static void Visit(Store store, World world, string person, List<(Collector Collector, Shelf Shelf)> shelves, DateTimeOffset now)
    {
        var owned = Ownership.Of(store, person);
        var nearest = world.Sets.SelectMany(static set => set.Variants).Where(variant => variant.Award is not null && variant.Cards.Any(Has) && !variant.Cards.All(Has))
            .MinBy(variant => variant.Cards.Count(card => !Has(card)));
        if (nearest is null) return;
        var spare = owned.Where(static entry => entry.Value > 1).Select(entry => world.FindCard(entry.Key)!)
            .Where(card => !card.IsAward && Ownership.Free(store, person, card).Copies > 1).ToList();
        var first = new Dice($"visit of {person} at {now.ToUnixTimeSeconds()}").Next(shelves.Count);
        foreach (var (collector, shelf) in shelves.Skip(first).Concat(shelves.Take(first)))
        {
            if (nearest.Cards.FirstOrDefault(card => !Has(card) && shelf[card] > 1) is not { } given) continue;
            if (spare.Find(card => shelf[card] == 0 && card.Parallel == given.Parallel) is not { } asked) continue;
            if (Relations.Exists(store, person, Relations.Ignored, collector.Profile)) continue;
            Trades.Propose(store, collector.Profile, person, new Dictionary<string, int> { [given.Id] = 1 }, new Dictionary<string, int> { [asked.Id] = 1 }, "", now);
            return;
        }

        bool Has(Card card) => owned.ContainsKey(card.Id);
    }
}
