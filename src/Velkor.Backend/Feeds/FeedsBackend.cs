using Velkor.Backend.Accounts;
using Velkor.Backend.Core;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Feeds;

/// <summary>What people say to each other about trades, and below articles, contests and campaigns.</summary>
internal sealed class FeedsBackend : IFeature
{
    const string Posts = "feed://feed_posts/";

    public string Name => "feeds";

    public IReadOnlyList<string> Migrations { get; } =
    [
        """
        CREATE TABLE feeds_posts (
            id INTEGER PRIMARY KEY, feed TEXT NOT NULL, root_id INTEGER REFERENCES feeds_posts ON DELETE CASCADE, author TEXT NOT NULL REFERENCES accounts_profiles,
            text TEXT NOT NULL, places TEXT,                                  -- of collectors the key of a sentence, and as JSON what stands in its places
            at INTEGER NOT NULL, active_at INTEGER NOT NULL,                  -- when something was last said in its thread
            likes INTEGER NOT NULL DEFAULT 0, answers INTEGER NOT NULL DEFAULT 0);
        CREATE INDEX feeds_posts_newest ON feeds_posts (feed, at) WHERE root_id IS NULL;
        CREATE INDEX feeds_posts_liked ON feeds_posts (feed, likes, at) WHERE root_id IS NULL;
        CREATE INDEX feeds_posts_thread ON feeds_posts (root_id, at);
        CREATE INDEX feeds_posts_author ON feeds_posts (author, at);
        CREATE TABLE feeds_likes (
            post_id INTEGER NOT NULL REFERENCES feeds_posts ON DELETE CASCADE, profile_id TEXT NOT NULL REFERENCES accounts_profiles, at INTEGER NOT NULL,
            PRIMARY KEY (post_id, profile_id)) WITHOUT ROWID;
        CREATE TABLE feeds_flags (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles, post_id INTEGER NOT NULL REFERENCES feeds_posts ON DELETE CASCADE, at INTEGER NOT NULL,
            PRIMARY KEY (profile_id, post_id)) WITHOUT ROWID;
        CREATE INDEX feeds_flags_post ON feeds_flags (post_id);
        CREATE TABLE feeds_threads (                                          -- in which somebody has written
            profile_id TEXT NOT NULL REFERENCES accounts_profiles, root_id INTEGER NOT NULL REFERENCES feeds_posts ON DELETE CASCADE, seen_at INTEGER NOT NULL,
            PRIMARY KEY (profile_id, root_id)) WITHOUT ROWID;
        CREATE INDEX feeds_threads_root ON feeds_threads (root_id);
        """,
        "DROP INDEX feeds_posts_author",
        // whose answers somebody doesn't see is told without a look at what they say
        "DROP INDEX feeds_posts_thread; CREATE INDEX feeds_posts_thread ON feeds_posts (root_id, at, author)",
    ];

    public void AddRoutes(RouteTable routes)
    {
        routes.Read(Posts + "find_feed", static (call, store) =>
        {
            var feed = Feed.Find(call, store, call.Body.Text("feed_definition_id"));
            return new
            {
                FeedDefinition = new { feed.Id, feed.Source, feed.SourceId, Status = "enabled", CharMax = Feed.Longest, CooldownSec = (int)Feed.Pause.TotalSeconds },
                Feed = Show(call, store, Post.In(store, call.Profile, feed, FeedView.Of(call.Body))),
            };
        });
        routes.Once(Posts + "post", static (call, store) =>
        {
            var feed = Feed.Find(call, store, call.Body.Text("feed_definition_id"));
            feed.CheckOpen(store, call.Now);
            var id = Post.Write(store, call.Profile, feed, root: null, call.Body.Text("comment"), call.Now);
            Chatter.Expect(store, feed, id, call.Now);
            return new { PostId = $"{id}" };
        });
        routes.Once(Posts + "reply", static (call, store) =>
        {
            var to = Find(call, store, "parent_id", ErrorCode.CommentNotReplied);
            var feed = Feed.Read(to.Feed);
            feed.CheckOpen(store, call.Now);
            // what answers to an answer stands in the same thread
            var id = Post.Write(store, call.Profile, feed, to.Root ?? to.Id, call.Body.Text("comment"), call.Now);
            Chatter.Expect(store, feed, id, call.Now);
            return new { PostId = $"{id}" };
        });
        routes.Change(Posts + "like", static (call, store) =>
        {
            var post = Find(call, store, "post_id");
            if (post.Author != call.Profile) Post.Like(store, call.Profile, post.Id, call.Body.Flag("like"), call.Now);
            return new { };
        });
        routes.Change(Posts + "flag", static (call, store) =>
        {
            var post = Find(call, store, "post_id");
            if (post.Author != call.Profile) store.Run("INSERT OR IGNORE INTO feeds_flags VALUES (?1, ?2, ?3)", call.Profile, post.Id, call.Now);
            return new { };
        });
        routes.Change(Posts + "delete", static (call, store) =>
        {
            Post.Delete(store, call.Profile, Find(call, store, "post_id").Id);
            return new { };
        });
        routes.Change(Posts + "show_thread", static (call, store) =>
        {
            var post = Find(call, store, "post_id");
            var root = post.Root ?? post.Id;
            store.Run("UPDATE feeds_threads SET seen_at = max(?3, (SELECT active_at FROM feeds_posts WHERE id = ?2)) WHERE profile_id = ?1 AND root_id = ?2", call.Profile, root, call.Now);
            return Show(call, store, Post.Thread(store, call.Profile, root, FeedView.Of(call.Body)));
        }, quiet: true);
        routes.Read(Posts + "threads_for_profile", static (call, store) => Show(call, store, Post.ThreadsOf(store, call.Profile, FeedView.Of(call.Body))));
        routes.Read(Posts + "unviewed_count_for_profile", static (call, store) => new { Count = Post.CountUnseen(store, call.Profile) }, method: "GET");
    }

    static Post Find(Call call, Store store, string member, ErrorCode missing = ErrorCode.NotFoundInDatabase) =>
        long.TryParse(call.Body.Text(member), out var id) && Post.Find(store, call.Profile, id) is { } post && Feed.Read(post.Feed).App == call.App
            ? post
            : throw new Refusal(missing, "There is no such comment");

    static object Show(Call call, Store store, List<Post> posts)
    {
        var things = posts.Select(static post => post.Feed).Distinct().ToDictionary(static feed => feed, feed => Feed.Read(feed).Describe(call, store));
        return new
        {
            FeedPosts = posts.Select(post => new
            {
                Id = $"{post.Id}", FeedDefinitionId = Feed.Read(post.Feed).Id, ProfileId = post.Author, Comment = post.Said?.In(call.Language) ?? post.Text,
                ParentId = post.Root is { } root ? $"{root}" : null, CreatedAt = post.At, LikersCount = post.Likes, Liked = post.IsLiked, ReplyCount = post.Answers,
                Activity = post.SeenAt is null ? null : new { LastActivityAt = post.ActiveAt, LastViewedAt = post.SeenAt }, things[post.Feed].Article, things[post.Feed].Journey,
            }),
            Profiles = Profile.Among(store, posts.Select(static post => post.Author).Distinct()).ToDictionary(
                static author => author.Id, author => author.SeenBy(call.Profile, OnlineStatus.Of(store, author, call.Profile, call.Now))),
        };
    }

    public void AddDueWork(Agenda agenda)
    {
        agenda.Register(Chatter.Answer, static (store, due) => Chatter.AnswerTo(store, due.Subject, due.Now));
        agenda.Register("feeds.talk", static (store, due) => Chatter.Talk(store, due.Subject, due.Now), static now => now + Chatter.Often, begins: TimeSpan.FromSeconds(20));
    }
}
