using System.Text.Json;
using Velkor.Backend.Accounts;
using Velkor.Backend.Economy;
using Velkor.Backend.Queries;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.CuratedCollections;

/// <summary>Cards that somebody has put together for a reason of their own, as one person finds them.</summary>
internal sealed record CuratedCollection(
    long Id, string Owner, string Name, string? Featured, DateTimeOffset CreatedAt, DateTimeOffset ModifiedAt, long Likes, bool IsLiked, IReadOnlyList<string> Cards, long OwnedCount)
{
    public const int Most = 30, MostCards = 100;

    const int LongestName = 50;

    // ?1 is the reader, ?2 the collectors' words in their language
    const string Select =
        """
        SELECT s.id, s.owner, coalesce((SELECT value FROM json_each(?2) WHERE s.is_known AND key = s.name), s.name) AS title, s.featured, s.created_at, s.modified_at, s.likes,
            EXISTS (SELECT 1 FROM showcases_likes WHERE showcase_id = s.id AND profile_id = ?1),
            (SELECT json_group_array(card_id) FROM (SELECT card_id FROM showcases_cards WHERE showcase_id = s.id ORDER BY place)),
            (SELECT count(*) FROM showcases_cards AS c WHERE c.showcase_id = s.id AND EXISTS (SELECT 1 FROM collection_cards WHERE profile_id = ?1 AND card_id = c.card_id))
        FROM showcases_own AS s
        """;

    static string Words(string language) => JsonSerializer.Serialize(Idea.NamesIn(language));

    // what cannot be had yet is not seen in a collection, so nobody counts it either, nor does it lie on top
    static Func<Row, CuratedCollection> ReaderFor(World world) => row =>
    {
        var cards = Wire.Read<List<string>>(row.Text(8)).FindAll(card => world.FindCard(card)?.Set.Availability is not Availability.ComingSoon);
        var featured = row.TextOrNone(3) is { } chosen && cards.Contains(chosen) ? chosen : cards.FirstOrDefault();
        return new(row.Number(0), row.Text(1), row.Text(2), featured, row.Time(4), row.Time(5), row.Number(6), row.Flag(7), cards, row.Number(9));
    };

    public static CuratedCollection? Find(Call call, Store store, string id) =>
        long.TryParse(id, out var number) ? store.First($"{Select} WHERE s.id = ?3 AND s.app = ?4", ReaderFor(WorldCatalogue.Of(call.App)), call.Profile, Words(call.Language), number, call.App) : null;

    /// <summary>A page of them, and how many there are on all.</summary>
    public static (List<CuratedCollection> Page, long Total) In(Call call, Store store, CuratedCollectionView view)
    {
        // both statements are given the same values, and must name them all; whoever asks for nobody in particular meets none whom they have blocked
        const string Wanted =
            """
             WHERE ?2 <> '' AND s.app = ?3
                AND (s.owner IN (SELECT value FROM json_each(?4)) OR ?4 IS NULL AND NOT EXISTS (SELECT 1 FROM accounts_relations WHERE profile_id = ?1 AND kind = 'ignored' AND target_id = s.owner))
                AND (?8 IS NULL OR s.owner <> ?8) AND (NOT ?5 OR s.featured IS NOT NULL) AND (NOT ?6 OR s.likes > 0)
                AND (?7 = '' OR CASE WHEN s.is_known THEN s.name IN (SELECT value FROM json_each(?9)) ELSE finds(?7, s.name) END)
            """;
        var (words, search) = (Words(call.Language), new SearchWords(view.Search));
        var known = JsonSerializer.Serialize(Idea.NamesIn(call.Language).Where(name => search.AreIn(name.Value)).Select(static name => name.Key));
        return (store.All($"{Select}{Wanted} ORDER BY {view.Order}, s.id LIMIT ?10 OFFSET ?11", ReaderFor(WorldCatalogue.Of(call.App)),
                call.Profile, words, call.App, view.Owners, view.OnlyFeatured, view.OnlyLiked, view.Search, view.Except, known, view.Size, view.Start),
            store.First($"SELECT count(*) FROM showcases_own AS s{Wanted}", static row => row.Number(0),
                call.Profile, words, call.App, view.Owners, view.OnlyFeatured, view.OnlyLiked, view.Search, view.Except, known));
    }

    public static long Create(Call call, Store store, string name, IReadOnlyList<string> cards, string? featured)
    {
        Writing.CheckAuthor(store, call.Profile);
        var kept = CheckName(name);
        if (store.First("SELECT count(*) FROM showcases_own WHERE owner = ?1", static row => row.Number(0), call.Profile) >= Most) throw new Refusal(ErrorCode.TooManyCollections, "There are too many collections");
        var id = store.First(
            "INSERT INTO showcases_own (app, owner, name, name_key, created_at, modified_at) VALUES (?1, ?2, ?3, ?4, ?5, ?5) ON CONFLICT DO NOTHING RETURNING id", static row => row.Number(0),
            call.App, call.Profile, kept, kept.ToUpperInvariant(), call.Now);
        if (id == 0) throw new Refusal(ErrorCode.CollectionNameTaken, "You have a collection with this name");
        Fill(call, store, id, cards, [], featured);
        Track.Note(store, new Deed(call.Profile, DeedKind.MadeCollection, [$"{id}"], call.Now));
        return id;
    }

    static string CheckName(string name)
    {
        var kept = Writing.Check(name, LongestName, ErrorCode.CollectionNameInvalid);
        return kept != "" ? kept : throw new Refusal(ErrorCode.CollectionNameInvalid, "A collection needs a name");
    }

    /// <summary>Changes all that is asked for, or nothing.</summary>
    public static void Change(Call call, Store store, CuratedCollection collection, string? name, IReadOnlyList<string> added, IReadOnlyList<string> removed, string? featured)
    {
        if (collection.Owner != call.Profile) throw new Refusal(ErrorCode.Forbidden, "Only who has made a collection changes it");
        if (name is not null)
        {
            var kept = CheckName(name);
            if (store.Any("SELECT 1 FROM showcases_own WHERE owner = ?1 AND name_key = ?2 AND id <> ?3", call.Profile, kept.ToUpperInvariant(), collection.Id))
                throw new Refusal(ErrorCode.CollectionNameTaken, "You have a collection with this name");
            store.Run("UPDATE showcases_own SET name = ?2, name_key = ?3, is_known = 0 WHERE id = ?1", collection.Id, kept, kept.ToUpperInvariant());
        }
        Fill(call, store, collection.Id, added, removed, featured);
        store.Run("UPDATE showcases_own SET modified_at = ?2 WHERE id = ?1", collection.Id, call.Now);
    }

    static void Fill(Call call, Store store, long id, IReadOnlyList<string> added, IReadOnlyList<string> removed, string? featured)
    {
        // before the work: others wait for it
        if (added.Distinct().Count() > MostCards) throw new Refusal(ErrorCode.CollectionFull, "There are too many cards");
        var world = WorldCatalogue.Of(call.App);
        foreach (var card in removed) store.Run("DELETE FROM showcases_cards WHERE showcase_id = ?1 AND card_id = ?2", id, card);
        foreach (var card in added)
        {
            if (world.FindCard(card) is null) throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such card", card);
            Put(store, id, card);
        }
        if (store.First("SELECT count(*) FROM showcases_cards WHERE showcase_id = ?1", static row => row.Number(0), id) > MostCards) throw new Refusal(ErrorCode.CollectionFull, "There are too many cards");
        if (featured is not null) store.Run("UPDATE showcases_own SET featured = ?2 WHERE id = ?1", id, featured);
        // what lies on top is one of its cards: the first, when nobody has chosen or the chosen one is gone
        store.Run(
            """
            UPDATE showcases_own SET featured = (SELECT card_id FROM showcases_cards WHERE showcase_id = ?1 ORDER BY place LIMIT 1)
            WHERE id = ?1 AND NOT EXISTS (SELECT 1 FROM showcases_cards WHERE showcase_id = ?1 AND card_id = featured)
            """, id);
    }

    public static void Put(Store store, long id, string card) => store.Run(
        "INSERT OR IGNORE INTO showcases_cards SELECT ?1, ?2, coalesce(max(place), 0) + 1 FROM showcases_cards WHERE showcase_id = ?1", id, card);

    public static void Like(Store store, string reader, long id, bool likes, DateTimeOffset at)
    {
        var changed = likes
            ? store.Run("INSERT OR IGNORE INTO showcases_likes SELECT id, ?2, ?3 FROM showcases_own WHERE id = ?1", id, reader, at)
            : store.Run("DELETE FROM showcases_likes WHERE showcase_id = ?1 AND profile_id = ?2", id, reader);
        if (changed > 0) store.Run("UPDATE showcases_own SET likes = likes + ?2 WHERE id = ?1", id, likes ? 1 : -1);
    }
}
