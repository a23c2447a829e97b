using System.Text;
using System.Text.Json;
using Velkor.Backend.Accounts;
using Velkor.Backend.Collectors;
using Velkor.Backend.CuratedCollections;
using Velkor.Backend.Notifications;
using Velkor.Backend.Queries;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.CollectorTimeline;

/// <summary>Something that somebody shows to everybody, as one person finds it.</summary>
/// <param name="Kind">Which of the author's lists it is; none for cards and words.</param>
/// <param name="Places">Only of what collectors say, whose text is the key of a sentence.</param>
/// <param name="Cards">The first ones of a longer list.</param>
/// <param name="Likers">Who liked it last, without those whom the reader has blocked.</param>
internal sealed record TimelinePost(
    long Id, string Author, string? Kind, string Text, IReadOnlyDictionary<string, string>? Places, IReadOnlyList<string> Cards, long Total, string? Collection, DateTimeOffset At, long Likes,
    bool IsLiked, IReadOnlyList<string> Likers)
{
    public const string Wishes = "wish", Trades = "trade", Album = "curated";
    public const int MostCards = 20;

    const int Longest = 200, LongestList = 1000;

    /// <summary>Nobody has read what was shown last any sooner.</summary>
    static readonly TimeSpan pause = TimeSpan.FromSeconds(5);

    // ?1 is the reader
    const string Select =
        """
        SELECT p.id, p.author, p.kind, p.text, p.places, p.cards, p.total, p.collection_id, p.at, p.likes, EXISTS (SELECT 1 FROM timeline_likes WHERE post_id = p.id AND profile_id = ?1),
            (SELECT json_group_array(profile_id) FROM (SELECT profile_id FROM timeline_likes AS l WHERE post_id = p.id
                AND NOT EXISTS (SELECT 1 FROM accounts_relations WHERE profile_id = ?1 AND kind = 'ignored' AND target_id = l.profile_id) ORDER BY at DESC LIMIT 2))
        FROM timeline_posts AS p
        """;

    public string TextIn(string language) => Places is null
        ? Text
        : new Saying(Text, Places.ToDictionary(static place => place.Key, place => place.Key == "album" ? Idea.NamesIn(language).GetValueOrDefault(place.Value, place.Value) : place.Value)).In(language);

    static TimelinePost Read(Row row) => new(
        row.Number(0), row.Text(1), row.TextOrNone(2), row.Text(3), row.TextOrNone(4) is { } places ? Wire.Read<Dictionary<string, string>>(places) : null, Wire.Read<List<string>>(row.Text(5)), row.Number(6),
        row.TextOrNone(7), row.Time(8), row.Number(9), row.Flag(10), Wire.Read<List<string>>(row.Text(11)));

    public static TimelinePost? Find(Store store, string reader, string app, long id) => store.First($"{Select} WHERE p.id = ?2 AND p.app = ?3", Read, reader, id, app);

    /// <summary>A page of them, and how many there are on all.</summary>
    public static (List<TimelinePost> Page, long Total) In(Call call, Store store, TimelineView view)
    {
        // nobody meets again what they have reported, nor those whom they have muted or blocked; whoever asks for one person gets them
        const string Wanted =
            """
             WHERE p.app = ?2 AND (p.author = ?3 OR ?3 IS NULL AND NOT EXISTS (SELECT 1 FROM accounts_relations WHERE profile_id = ?1 AND kind IN ('muted', 'ignored') AND target_id = p.author))
                AND NOT EXISTS (SELECT 1 FROM timeline_flags WHERE profile_id = ?1 AND post_id = p.id)
                AND (?4 = '' OR finds(?4, p.found_by) OR p.places IS NOT NULL AND p.text IN (SELECT value FROM json_each(?5))
                    OR p.author IN (SELECT a.id FROM accounts_profiles AS a JOIN accounts_users AS u ON u.id = a.user_id WHERE a.app = ?2 AND finds(?4, u.name_key)))
            """;
        var search = new SearchWords(view.Search);
        var said = JsonSerializer.Serialize(search.IsEmpty ? [] : Texts.Of("Talk", call.Language).Where(said => search.AreIn(said.Value)).Select(static said => said.Key));
        return (store.All($"{Select}{Wanted} ORDER BY {view.Order} LIMIT ?6 OFFSET ?7", Read, call.Profile, call.App, view.Author, view.Search, said, view.Size, view.Start),
            store.First($"SELECT count(*) FROM timeline_posts AS p{Wanted}", static row => row.Number(0), call.Profile, call.App, view.Author, view.Search, said));
    }

    /// <summary>What a person shows.</summary>
    public static long Write(Call call, Store store, string text, string? kind, IReadOnlyList<string> cards, int? total, string? collection)
    {
        Writing.CheckAuthor(store, call.Profile);
        var words = Writing.Check(text, Longest, ErrorCode.PostTooLong, ErrorCode.PostInappropriate);
        if (cards.Count > MostCards) throw new Refusal(ErrorCode.PostHasTooManyCards, $"There is room for {MostCards} cards");
        if (kind is not (null or Wishes or Trades or Album)) throw Refusal.WrongField("list_type");
        if (words == "" && cards.Count == 0) throw Refusal.WrongField("post_text");
        if (kind == Album && CuratedCollection.Find(call, store, collection ?? "")?.Owner != call.Profile) throw new Refusal(ErrorCode.NotFoundInDatabase, "You have no such collection");
        var (world, found) = (WorldCatalogue.Of(call.App), new List<Card>());
        foreach (var id in cards) found.Add(world.FindCard(id) ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such card", id));
        Pace.Keep(store, call.Profile, "timeline", pause, call.Now);
        var all = kind is null ? cards.Count : Math.Clamp(total ?? 0, cards.Count, LongestList);
        return Put(store, call.App, call.Profile, kind, words, places: null, found, all, kind == Album ? collection : null, call.Now);
    }

    /// <summary>What a collector shows.</summary>
    public static long Write(Store store, Collector author, string? kind, Saying said, IReadOnlyList<Card> cards, string? collection, DateTimeOffset at) =>
        Put(store, author.App, author.Profile, kind, said.Key, said.Places, [.. cards.Take(MostCards)], cards.Count, collection, at);

    static long Put(Store store, string app, string author, string? kind, string text, IReadOnlyDictionary<string, string>? places, List<Card> cards, int total, string? collection, DateTimeOffset at)
    {
        var names = cards.Select(static card => $"{card.Person.GivenName} {card.Person.FamilyName}".Trim()).Distinct();
        return store.First("INSERT INTO timeline_posts (app, author, kind, text, places, cards, total, found_by, collection_id, at) VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7, ?8, ?9, ?10) RETURNING id",
            static row => row.Number(0), app, author, kind, text, places is null ? null : Encoding.UTF8.GetString(Wire.Write(places)), JsonSerializer.Serialize(cards.Select(static card => card.Id)), total,
            string.Join('\n', places is null ? names.Prepend(text) : names).ToUpperInvariant(), collection, at);
    }

    /// <summary>Takes back what its author has shown.</summary>
    public static void Delete(Call call, Store store, TimelinePost post)
    {
        if (store.Run("DELETE FROM timeline_posts WHERE id = ?1 AND author = ?2", post.Id, call.Profile) == 0) throw new Refusal(ErrorCode.Forbidden, "Only who has shown something takes it back");
    }

    /// <summary>Pressing twice changes nothing more.</summary>
    public static void Like(Store store, string reader, long id, bool likes, DateTimeOffset at)
    {
        var changed = likes
            ? store.Run("INSERT OR IGNORE INTO timeline_likes SELECT id, ?2, ?3 FROM timeline_posts WHERE id = ?1", id, reader, at)
            : store.Run("DELETE FROM timeline_likes WHERE post_id = ?1 AND profile_id = ?2", id, reader);
        if (changed == 0) return;
        var author = store.First("UPDATE timeline_posts SET likes = likes + ?2 WHERE id = ?1 RETURNING author", static row => row.Text(0), id, likes ? 1 : -1)!;
        if (likes && !Relations.Exists(store, author, Relations.Ignored, reader)) Message.Send(store, author, NotificationKind.SocialPostLiked, $"timeline:personal:{id}", Profile.Find(store, reader)?.UserName ?? "");
    }
}
