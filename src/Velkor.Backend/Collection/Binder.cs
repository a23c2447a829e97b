using Velkor.Backend.Accounts;
using Velkor.Backend.Economy;
using Velkor.Backend.Games;
using Velkor.Backend.Packs;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Collection;

/// <summary>The cards of an edition as a reader sees them in somebody's collection, which may be their own.</summary>
internal sealed class Binder
{
    readonly Dictionary<string, int> owned;
    readonly Dictionary<string, int> readerOwned;
    readonly ILookup<string, string> ownerMarks;
    readonly Dictionary<string, HashSet<string>> readerMarks;
    readonly Func<Card, int> kept;
    readonly Lazy<Dictionary<string, int>> seekerOwned;
    readonly Lazy<Dictionary<string, (int Printed, int Burned)>> prints;
    readonly Lazy<CardScores?> scores;

    Binder(Store store, World world, string reader, string owner, string seeker, DateTimeOffset now)
    {
        (World, Market, Age) = (world, Market.Of(world), GameTime.AgeOf(store, world.Edition, now));
        scores = new(() => CardScores.Of(world, now));
        owned = Ownership.Of(store, owner);
        readerOwned = reader == owner ? owned : Ownership.Of(store, reader);
        ownerMarks = Marks.Of(store, owner);
        readerMarks = (reader == owner ? ownerMarks : Marks.Of(store, reader))
            .ToDictionary(static marked => marked.Key, static marked => marked.ToHashSet());
        kept = Ownership.Kept(store, owner);
        seekerOwned = new(() => Ownership.Of(store, seeker));
        prints = new(() => store.All(
            "SELECT card_id, printed, burned FROM collection_prints",
            static row => KeyValuePair.Create(row.Text(0), ((int)row.Number(1), (int)row.Number(2)))).ToDictionary());
    }

    public World World { get; }

    public Market Market { get; }

    /// <summary>How many days the edition's first one is past.</summary>
    public int Age { get; }

    /// <param name="seeker">Somebody else who could use some of the cards.</param>
    public static Binder Of(Store store, string reader, string owner, DateTimeOffset now, string? seeker = null) =>
        new(store, WorldCatalogue.Of(Registry.AppOf(store, reader)), reader, owner, seeker ?? owner, now);

    /// <param name="place">Its place in a list that was asked for.</param>
    public BinderCard Show(Card card, int place = 0) => new(this, card, place);

    /// <summary>The cards of a list: all there are, those that the owner has, or those that they marked.</summary>
    public IEnumerable<BinderCard> In(string mode) => (mode switch
    {
        "" or "all" => World.Cards,
        "mine" => Find(owned.Keys),
        "unlocked" => Find(owned.Keys.Except(ownerMarks[Marks.Lock])),
        "locked" => Find(ownerMarks[Marks.Lock]),
        "favorites" => Find(ownerMarks[Marks.Favourite]),
        "wishlist" => Find(ownerMarks[Marks.Wish]),
        "tradelist" => Find(ownerMarks[Marks.Trade]),
        // What one has bookmarked is one's own affair, in somebody else's binder too.
        "flagged" => Find(readerMarks.GetValueOrDefault(Marks.Bookmark, [])).Where(card => owned.ContainsKey(card.Id)),
        _ => throw Refusal.WrongField("mode"),
    }).Select(card => Show(card));

    public IEnumerable<Card> Find(IEnumerable<string> ids) => ids.Select(World.FindCard).OfType<Card>();

    /// <summary>What cards tell of games; nothing where none are played.</summary>
    public CardScores? Scores => scores.Value;

    public int Owned(Card card) => owned.GetValueOrDefault(card.Id);

    public int ReaderOwned(Card card) => readerOwned.GetValueOrDefault(card.Id);

    /// <summary>Whether whoever could use some of the cards lacks one.</summary>
    public bool IsNeeded(Card card) => !seekerOwned.Value.ContainsKey(card.Id);

    public bool IsMarked(Card card, string mark) => readerMarks.TryGetValue(mark, out var marked) && marked.Contains(card.Id);

    /// <summary>How many copies its owner must keep.</summary>
    public int Kept(Card card) => kept(card);

    public (int Printed, int Burned) Prints(Card card) => prints.Value.GetValueOrDefault(card.Id);
}
