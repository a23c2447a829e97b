using Velkor.Backend.Awards;
using Velkor.Backend.Collectors;
using Velkor.Backend.Contests;
using Velkor.Backend.Economy;
using Velkor.Backend.Packs;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Collection;

/// <summary>Who owns how many copies of which cards, be they people or collectors.</summary>
internal static class Ownership
{
    /// <summary>How many copies of each card somebody has, by its id.</summary>
    public static Dictionary<string, int> Of(Store store, string profile) => Collector.Find(profile) is { } collector
        ? Shelf.Read(store, collector)?.ToCounts() ?? []
        : store.All(
            "SELECT card_id, count FROM collection_cards WHERE profile_id = ?1",
            static row => KeyValuePair.Create(row.Text(0), (int)row.Number(1)), profile).ToDictionary();

    public static int Count(Store store, string profile, Card card) => Collector.Find(profile) is { } collector
        ? Shelf.Read(store, collector)?[card] ?? 0
        : (int)store.First("SELECT count FROM collection_cards WHERE profile_id = ?1 AND card_id = ?2", static row => row.Number(0), profile, card.Id);

    /// <summary>How many copies of a card somebody can part with now, and what holds others back.</summary>
    public static (int Copies, Hold Hold) Free(Store store, string profile, Card card)
    {
        var count = Count(store, profile, card);
        if (count == 0 || Collector.Find(profile) is not null) return (count, Hold.None);
        if (card.IsAward) return (0, Hold.Award);
        if (Marks.IsLocked(store, profile, card)) return (0, Hold.Lock);
        (int Copies, Hold Hold)[] held =
        [
            (SetAward.IsKept(store, profile, card.Variant) ? 1 : 0, Hold.List),
            (Entry.Plays(store, profile, card) ? 1 : 0, Hold.Lineup),
        ];
        // a copy can be held by several at once, so they don't add up
        var most = held.MaxBy(static reason => reason.Copies);
        return most.Copies == 0 ? (count, Hold.None) : (Math.Max(0, count - most.Copies), most.Hold);
    }

    /// <summary>How many copies of each card somebody must keep, for whoever looks at many at once. What is locked can't be chosen anyway.</summary>
    public static Func<Card, int> Kept(Store store, string profile)
    {
        var (lists, playing) = (SetAward.KeptLists(store, profile), Entry.CardsInPlay(store, profile));
        return card => !card.IsAward && (lists.Contains(card.Variant.Id) || playing.Contains(card.Id)) ? 1 : 0;
    }

    /// <summary>Moves a copy. It comes out of print when nobody gives it, and is destroyed when nobody gets it.</summary>
    public static void Move(Store store, Card card, string? from, string? to, string reason, DateTimeOffset now)
    {
        if (from is null) Count(store, card, printed: 1, burned: 0);
        else Take(store, card, from, reason, now);
        if (to is null) Count(store, card, printed: 0, burned: 1);
        else Give(store, card, to, reason, now, isTraded: from is not null);
    }

    /// <summary>Moves copies between two, all of them at once: nobody completes a list with a card that they give away for it.</summary>
    public static void Exchange(Store store, IReadOnlyList<(Card Card, string From, string To)> copies, string reason, DateTimeOffset now)
    {
        foreach (var (card, from, _) in copies) Take(store, card, from, reason, now);
        foreach (var (card, _, to) in copies) Give(store, card, to, reason, now, isTraded: true);
    }

    /// <summary>Whether packs hold a card no longer.</summary>
    /// <param name="age">How many days the edition's first one is past.</param>
    public static bool IsSoldOut(Store store, Market market, Card card, int age) =>
        card.Parallel.PrintRun > 0 && PrintRun.IsSoldOut(market, card, age, CountPrinted(store, card));

    static int CountPrinted(Store store, Card card) =>
        (int)store.First("SELECT printed FROM collection_prints WHERE card_id = ?1", static row => row.Number(0), card.Id);

    static void Count(Store store, Card card, int printed, int burned) => store.Run(
        "INSERT INTO collection_prints VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET printed = printed + ?2, burned = burned + ?3",
        card.Id, printed, burned);

    static void Give(Store store, Card card, string to, string reason, DateTimeOffset now, bool isTraded)
    {
        if (Collector.Find(to) is { } collector)
        {
            Shelf.Change(store, collector, card, 1);
            return;
        }
        var entry = Ledger.Add(store, to, card.Id, 1, reason, now);
        var count = store.First(
            """
            INSERT INTO collection_cards VALUES (?1, ?2, 1, ?3) ON CONFLICT DO UPDATE SET count = count + 1, latest_entry = ?3 RETURNING count
            """,
            static row => row.Number(0), to, card.Id, entry);
        AddToProfile(store, to, 1, count == 1 ? card.Parallel.Bonus : 0);
        if (count == 1) SetAward.CardArrived(store, to, card, now, isTraded);
    }

    // With the last copy its owner's marks go, too; wishes are for what one lacks.
    static void Take(Store store, Card card, string from, string reason, DateTimeOffset now)
    {
        if (Collector.Find(from) is { } collector)
        {
            Shelf.Change(store, collector, card, -1);
            return;
        }
        if (Free(store, from, card).Copies == 0) throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no copy of this card to give away", card.Id);
        var left = store.First("UPDATE collection_cards SET count = count - 1 WHERE profile_id = ?1 AND card_id = ?2 RETURNING count", static row => row.Number(0), from, card.Id);
        Ledger.Add(store, from, card.Id, -1, reason, now);
        if (left == 0)
        {
            store.Run("DELETE FROM collection_cards WHERE profile_id = ?1 AND card_id = ?2", from, card.Id);
            store.Run("DELETE FROM collection_marks WHERE profile_id = ?1 AND card_id = ?2 AND mark <> 'wishlist'", from, card.Id);
        }
        AddToProfile(store, from, -1, left == 0 ? -card.Parallel.Bonus : 0);
    }

    // Lists of people show these two, so they stand in the profile. More copies of a card add nothing to the score: crafting and trading
    // spare ones never cost rank.
    static void AddToProfile(Store store, string profile, int copies, double score) =>
        store.Run("UPDATE accounts_profiles SET card_count = card_count + ?2, card_score = card_score + ?3 WHERE id = ?1", profile, copies, score);
}
