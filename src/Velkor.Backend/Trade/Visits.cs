using Velkor.Backend.Accounts;
using Velkor.Backend.Collection;
using Velkor.Backend.Collectors;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Trade;

/// <summary>Collectors come by with an offer of their own: a card that somebody's nearest list lacks, for a spare one of the same value.</summary>
internal static class Visits
{
    public const string First = "trading.first_visit";

    static readonly TimeSpan lately = TimeSpan.FromDays(3), soon = TimeSpan.FromMinutes(2);

    /// <summary>Whoever has an account and a finished list for the first time is visited soon.</summary>
    public static void Expect(Store store, string person, DateTimeOffset now)
    {
        if (store.Any("SELECT 1 FROM trading_visited WHERE profile_id = ?1", person) || !store.Any("SELECT 1 FROM awards_instances WHERE profile_id = ?1", person)) return;
        if (Profile.Find(store, person) is not { } profile || !TradeRules.MayBeAsked(profile)) return;
        store.Run("INSERT INTO trading_visited VALUES (?1)", person);
        store.Later(First, now + soon, person);
    }

    public static void ToOne(Store store, string person, DateTimeOffset now)
    {
        if (Profile.Find(store, person) is { } profile) To(store, [profile], profile.App, now);
    }

    /// <summary>Visits each person who was there lately.</summary>
    public static void ToAll(Store store, string app, DateTimeOffset now) => To(store, Reachable(store, app, now), app, now);

    /// <summary>Those to whom collectors come.</summary>
    public static List<Profile> Reachable(Store store, string app, DateTimeOffset now) =>
        Profile.InApp(store, app).Where(profile => Collector.Find(profile.Id) is null && TradeRules.MayBeAsked(profile) && now - profile.ActiveAt < lately).ToList();

    static void To(Store store, List<Profile> people, string app, DateTimeOffset now)
    {
        if (people.Count == 0) return;
        var shelves = Collector.AllIn(app).Select(collector => (collector, Shelf.Read(store, collector)!)).Where(static entry => entry.Item2 is not null).ToList();
        // where there is nothing to swap now, the next card that comes is another occasion
        foreach (var person in people.Where(person => !Offer(store, WorldCatalogue.Of(app), person.Id, shelves, now)))
            store.Run("DELETE FROM trading_visited WHERE profile_id = ?1", person.Id);
    }

    static bool Offer(Store store, World world, string person, List<(Collector Collector, Shelf Shelf)> shelves, DateTimeOffset now)
    {
        var owned = Ownership.Of(store, person);
        var lists = world.Sets.SelectMany(static set => set.Variants).Where(variant => variant.Award is not null && variant.Cards.Any(Has) && !variant.Cards.All(Has))
            .OrderBy(variant => variant.Cards.Count(card => !Has(card))).Take(3).ToList();
        // nobody offers what somebody else has offered already
        var offered = Trade.OpenOf(store, person).SelectMany(trade => trade.GivenBy(trade.Other(person)).Keys).ToHashSet();
        var spare = Bargain.Spares(store, world, person).ToList();
        var first = new Dice($"visit of {person} at {now.ToUnixTimeSeconds()}").Next(Math.Max(1, shelves.Count));
        foreach (var list in lists)
            foreach (var (collector, shelf) in shelves.Skip(first).Concat(shelves.Take(first)))
            {
                if (list.Cards.FirstOrDefault(card => !Has(card) && !offered.Contains(card.Id) && shelf[card] > 1) is not { } given) continue;
                if (spare.Find(card => shelf[card] == 0 && card.Parallel == given.Parallel) is not { } asked) continue;
                if (Relations.Exists(store, person, Relations.Ignored, collector.Profile)) continue;
                var saying = Saying.By(collector, Profile.Find(store, collector.Profile)!.UserName!, "trade-offer", $"{person} {given.Id}",
                    ("card", Dealer.NameOf(given)), ("other", Dealer.NameOf(asked)), ("list", NameOf(list)));
                Trades.Propose(store, collector.Profile, person, new Dictionary<string, int> { [given.Id] = 1 }, new Dictionary<string, int> { [asked.Id] = 1 },
                    new TradeComment(collector.Profile, "", now, saying), now);
                return true;
            }
        return false;

        bool Has(Card card) => owned.ContainsKey(card.Id);
    }

    public static string NameOf(Variant list) => list.Wave.Set.Waves.Count == 1 ? list.Wave.Set.Name : $"{list.Wave.Set.Name}: {list.Wave.Name}";
}
