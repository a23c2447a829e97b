using Velkor.Backend.Collectors;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Collection;

/// <summary>How people mark cards: as favourites, as locked, for their lists.</summary>
internal static class Marks
{
    public const string Favourite = "favorite";
    public const string Lock = "lock";
    public const string Wish = "wishlist";
    public const string Trade = "tradelist";
    public const string Bookmark = "flag";

    /// <summary>Each mark, with the number of cards that may bear it.</summary>
    public static readonly IReadOnlyDictionary<string, int> Limits =
        new Dictionary<string, int> { [Favourite] = 50, [Lock] = 25, [Wish] = 50, [Trade] = 100, [Bookmark] = 100 };

    /// <summary>The marked cards of somebody, by mark.</summary>
    public static ILookup<string, string> Of(Store store, string profile) => Collector.Find(profile) is { } collector ? Wants.Of(store, collector) : store.All(
        "SELECT mark, card_id FROM collection_marks WHERE profile_id = ?1",
        static row => (Mark: row.Text(0), Card: row.Text(1)), profile).ToLookup(static entry => entry.Mark, static entry => entry.Card);

    public static bool IsLocked(Store store, string profile, Card card) =>
        store.Any("SELECT 1 FROM collection_marks WHERE profile_id = ?1 AND mark = 'lock' AND card_id = ?2", profile, card.Id);

    /// <summary>
    /// Marks cards, or takes the mark away. What isn't possible is left out: a card beyond the limit, a card that one doesn't own, except for a
    /// wish, or one on the trade list that is locked or an award.
    /// </summary>
    /// <returns>How many cards changed, and how many places are left.</returns>
    public static (int Changed, int Left) Set(Store store, World world, string profile, string mark, IReadOnlyDictionary<string, bool> cards)
    {
        var changed = 0;
        foreach (var (id, on) in cards.OrderBy(static card => card.Value))
        {
            var card = world.FindCard(id) ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such card", id);
            if (!on) changed += store.Run("DELETE FROM collection_marks WHERE profile_id = ?1 AND mark = ?2 AND card_id = ?3", profile, mark, id);
            else if (Count(store, profile, mark) < Limits[mark] && MayBear(store, profile, card, mark))
            {
                changed += store.Run("INSERT OR IGNORE INTO collection_marks VALUES (?1, ?2, ?3)", profile, mark, id);
                if (mark == Lock) store.Run("DELETE FROM collection_marks WHERE profile_id = ?1 AND mark = ?2 AND card_id = ?3", profile, Trade, id);
            }
        }
        return (changed, Limits[mark] - Count(store, profile, mark));
    }

    static bool MayBear(Store store, string profile, Card card, string mark) => mark switch
    {
        Wish => true,
        Trade when card.IsAward || IsLocked(store, profile, card) => false,
        _ => Ownership.Count(store, profile, card) > 0,
    };

    static int Count(Store store, string profile, string mark) =>
        (int)store.First("SELECT COUNT(*) FROM collection_marks WHERE profile_id = ?1 AND mark = ?2", static row => row.Number(0), profile, mark);
}
