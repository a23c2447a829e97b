using System.Text;
using Velkor.Backend.Accounts;
using Velkor.Backend.Collectors;
using Velkor.Backend.Economy;
using Velkor.Backend.Notifications;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Feeds;

/// <summary>Something said in a feed, as one person finds it: with whether they like it, and when they last saw what was answered.</summary>
/// <param name="Root">What it answers to; none for what begins a thread.</param>
internal sealed record Post(
    long Id, string Feed, long? Root, string Author, string Text, Saying? Said, DateTimeOffset At, long Likes, long Answers, DateTimeOffset ActiveAt, bool IsLiked, DateTimeOffset? SeenAt)
{
    /// <summary>How many answers the reader finds. Most people have reported and blocked nobody, and need no look at each of them.</summary>
    const string AnswersSeen =
        """
        p.answers - CASE WHEN EXISTS (SELECT 1 FROM feeds_flags WHERE profile_id = ?1) OR EXISTS (SELECT 1 FROM accounts_relations WHERE profile_id = ?1 AND kind = 'ignored')
            THEN (SELECT count(*) FROM feeds_posts AS a WHERE a.root_id = p.id
                AND (EXISTS (SELECT 1 FROM feeds_flags WHERE profile_id = ?1 AND post_id = a.id)
                    OR EXISTS (SELECT 1 FROM accounts_relations WHERE profile_id = ?1 AND kind = 'ignored' AND target_id = a.author)))
            ELSE 0 END
        """;

    const string Select =
        $"""
        SELECT p.id, p.feed, p.root_id, p.author, p.text, p.places, p.at, p.likes, {AnswersSeen}, p.active_at,
            EXISTS (SELECT 1 FROM feeds_likes WHERE post_id = p.id AND profile_id = ?1), (SELECT seen_at FROM feeds_threads WHERE profile_id = ?1 AND root_id = p.id)
        FROM feeds_posts AS p
        """;

    /// <summary>Nobody sees again what they have reported, nor what people write whom they have blocked.</summary>
    const string Seen =
        """
        NOT EXISTS (SELECT 1 FROM feeds_flags WHERE profile_id = ?1 AND post_id = p.id)
            AND NOT EXISTS (SELECT 1 FROM accounts_relations WHERE profile_id = ?1 AND kind = 'ignored' AND target_id = p.author)
        """;

    public static Post? Find(Store store, string reader, long id) => store.First($"{Select} WHERE p.id = ?2", Read, reader, id);

    /// <summary>A page of what begins threads in a feed.</summary>
    public static List<Post> In(Store store, string reader, Feed feed, FeedView view) => store.All(
        $"""
        {Select} WHERE p.feed = ?2 AND p.root_id IS NULL AND {Seen}
            AND (NOT ?3 OR p.author = ?1)
            AND (NOT (?4 OR ?5) OR ?4 AND EXISTS (SELECT 1 FROM accounts_relations WHERE profile_id = ?1 AND kind = 'following' AND target_id = p.author)
                OR ?5 AND EXISTS (SELECT 1 FROM accounts_profiles WHERE id = p.author AND ' ' || tags || ' ' LIKE '% team %'))
        ORDER BY {view.Order} LIMIT ?6 OFFSET ?7
        """, Read, reader, feed.Key, view.OnlyOwn, view.OnlyFollowed, view.OnlyTeam, view.Size, view.Start);

    /// <summary>A thread: what began it, and then the answers in their order.</summary>
    public static List<Post> Thread(Store store, string reader, long root, FeedView view) =>
        store.All($"{Select} WHERE (p.id = ?2 OR p.root_id = ?2) AND {Seen} ORDER BY p.root_id IS NOT NULL, p.at, p.id LIMIT ?3 OFFSET ?4", Read, reader, root, view.Size, view.Start);

    /// <summary>The threads in which somebody has written, the liveliest first.</summary>
    public static List<Post> ThreadsOf(Store store, string reader, FeedView view) => store.All(
        $"{Select} JOIN feeds_threads AS t ON t.root_id = p.id WHERE t.profile_id = ?1 AND {Seen} ORDER BY p.active_at DESC, p.id DESC LIMIT ?2 OFFSET ?3", Read, reader, view.Size, view.Start);

    public static long CountUnseen(Store store, string reader) => store.First(
        $"SELECT count(*) FROM feeds_threads AS t JOIN feeds_posts AS p ON p.id = t.root_id WHERE t.profile_id = ?1 AND p.active_at > t.seen_at AND {Seen}", static row => row.Number(0), reader);

    /// <summary>How many comments and answers somebody finds in each feed of a kind, by what people talk about.</summary>
    public static Dictionary<string, (long Roots, long Answers)> Count(Store store, string reader, Feed kind) => store.All(
        $"SELECT p.feed, count(*), sum({AnswersSeen}) FROM feeds_posts AS p WHERE p.root_id IS NULL AND p.feed >= ?2 AND p.feed < ?3 AND {Seen} GROUP BY p.feed",
        static row => (Feeds.Feed.Read(row.Text(0)).SourceId, row.Number(1), row.Number(2)), reader, kind.KeyOfKind, kind.KeyOfKind[..^1] + ';')
        .ToDictionary(static entry => entry.SourceId, static entry => (entry.Item2, entry.Item3));

    static Post Read(Row row)
    {
        var said = row.TextOrNone(5) is { } places ? new Saying(row.Text(4), Wire.Read<Dictionary<string, string>>(places)) : null;
        return new(row.Number(0), row.Text(1), row.NumberOrNone(2), row.Text(3), row.Text(4), said, row.Time(6), row.Number(7), row.Number(8), row.Time(9), row.Flag(10), row.TimeOrNone(11));
    }

    /// <summary>What a person says.</summary>
    public static long Write(Store store, string author, Feed feed, long? root, string text, DateTimeOffset now)
    {
        Writing.CheckAuthor(store, author);
        var words = Writing.Check(text, Feeds.Feed.Longest);
        if (words == "") throw Refusal.WrongField("comment");
        // who answers is in the middle of a conversation
        if (root is null) Pace.Keep(store, author, feed.Source, Feeds.Feed.Pause, now);
        else Pace.Keep(store, author, "answers", TimeSpan.Zero, now);
        var id = store.First("INSERT INTO feeds_posts (feed, root_id, author, text, at, active_at) VALUES (?1, ?2, ?3, ?4, ?5, ?5) RETURNING id", static row => row.Number(0), feed.Key, root, author, words, now);
        Answered(store, root, author, now);
        store.Run("INSERT INTO feeds_threads VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET seen_at = ?3", author, root ?? id, now);
        if (root is not null) TellOthers(store, author, root.Value);
        Track.Note(store, new Deed(author, DeedKind.WroteComment, [feed.Id], now));
        return id;
    }

    /// <summary>What a collector says.</summary>
    public static long Write(Store store, Collector author, Feed feed, long? root, Saying said, DateTimeOffset at)
    {
        var id = store.First("INSERT INTO feeds_posts (feed, root_id, author, text, places, at, active_at) VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?6) RETURNING id",
            static row => row.Number(0), feed.Key, root, author.Profile, said.Key, Encoding.UTF8.GetString(Wire.Write(said.Places)), at);
        Answered(store, root, author.Profile, at);
        if (root is not null) TellOthers(store, author.Profile, root.Value);
        return id;
    }

    static void Answered(Store store, long? root, string author, DateTimeOffset at)
    {
        if (root is null) return;
        // what somebody says is no news to those who have blocked them
        store.Run(
            """
            UPDATE feeds_threads SET seen_at = max(seen_at, ?3) WHERE root_id = ?1 AND seen_at >= (SELECT active_at FROM feeds_posts WHERE id = ?1)
                AND EXISTS (SELECT 1 FROM accounts_relations WHERE profile_id = feeds_threads.profile_id AND kind = 'ignored' AND target_id = ?2)
            """, root, author, at);
        store.Run("UPDATE feeds_posts SET answers = answers + 1, active_at = max(active_at, ?2) WHERE id = ?1", root, at);
    }

    static void TellOthers(Store store, string author, long root)
    {
        // nobody is led to what they don't see
        var readers = store.All(
            """
            SELECT t.profile_id FROM feeds_threads AS t JOIN feeds_posts AS p ON p.id = t.root_id WHERE p.id = ?1 AND t.profile_id <> ?2
                AND NOT EXISTS (SELECT 1 FROM accounts_relations WHERE profile_id = t.profile_id AND kind = 'ignored' AND target_id IN (?2, p.author))
                AND NOT EXISTS (SELECT 1 FROM feeds_flags WHERE profile_id = t.profile_id AND post_id = p.id)
            """, static row => row.Text(0), root, author);
        foreach (var person in readers)
        {
            store.Tell(person, new { Activity = "threads" });
            Message.Send(store, person, NotificationKind.FeedCommentReplied, "threads", Profile.Find(store, author)?.UserName ?? "");
        }
    }

    /// <summary>Pressing twice changes nothing more.</summary>
    public static void Like(Store store, string reader, long id, bool likes, DateTimeOffset at)
    {
        var changed = likes
            ? store.Run("INSERT OR IGNORE INTO feeds_likes SELECT id, ?2, ?3 FROM feeds_posts WHERE id = ?1", id, reader, at)
            : store.Run("DELETE FROM feeds_likes WHERE post_id = ?1 AND profile_id = ?2", id, reader);
        if (changed > 0) store.Run("UPDATE feeds_posts SET likes = likes + ?2 WHERE id = ?1", id, likes ? 1 : -1);
    }

    /// <summary>Takes back what its author has said. What was answered to it goes, too.</summary>
    public static void Delete(Store store, string author, long id)
    {
        var post = Find(store, author, id);
        if (store.Run("DELETE FROM feeds_posts WHERE id = ?1 AND author = ?2", id, author) == 0) throw new Refusal(ErrorCode.CommentNotDeleted, "Only who has written a comment deletes it");
        if (post!.Root is not { } root) return;
        store.Run(
            "UPDATE feeds_posts SET answers = answers - 1, active_at = coalesce((SELECT max(at) FROM feeds_posts WHERE root_id = ?1), at) WHERE id = ?1", root);
    }
}
