using System.Text.Json;
using Velkor.Backend.Accounts;
using Velkor.Backend.Core;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.CollectorTimeline;

/// <summary>What people show each other: cards with a few words, and their lists.</summary>
internal sealed class CollectorTimelineBackend : IFeature
{
    const string Posts = "social://collector_timelines";

    public string Name => "timeline";

    public IReadOnlyList<string> Migrations { get; } =
    [
        """
        CREATE TABLE timeline_posts (
            id INTEGER PRIMARY KEY, app TEXT NOT NULL, author TEXT NOT NULL REFERENCES accounts_profiles, kind TEXT,
            text TEXT NOT NULL, places TEXT,                                  -- of collectors the key of a sentence, and as JSON what stands in its places
            cards TEXT NOT NULL, total INTEGER NOT NULL,                      -- the first of a list as JSON, and how many are on it
            found_by TEXT NOT NULL,                                           -- the names of the cards and what people have written, in capitals
            collection_id TEXT, at INTEGER NOT NULL, likes INTEGER NOT NULL DEFAULT 0);
        CREATE INDEX timeline_posts_newest ON timeline_posts (app, at);
        CREATE INDEX timeline_posts_liked ON timeline_posts (app, likes, at);
        CREATE INDEX timeline_posts_author ON timeline_posts (author, at);
        CREATE TABLE timeline_likes (
            post_id INTEGER NOT NULL REFERENCES timeline_posts ON DELETE CASCADE, profile_id TEXT NOT NULL REFERENCES accounts_profiles, at INTEGER NOT NULL,
            PRIMARY KEY (post_id, profile_id)) WITHOUT ROWID;
        CREATE INDEX timeline_likes_newest ON timeline_likes (post_id, at);
        CREATE TABLE timeline_flags (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles, post_id INTEGER NOT NULL REFERENCES timeline_posts ON DELETE CASCADE, at INTEGER NOT NULL,
            PRIMARY KEY (profile_id, post_id)) WITHOUT ROWID;
        CREATE INDEX timeline_flags_post ON timeline_flags (post_id);
        """,
    ];

    public void AddRoutes(RouteTable routes)
    {
        routes.Read(Posts + "/find", static (call, store) =>
        {
            var (page, total) = TimelinePost.In(call, store, TimelineView.Of(call));
            var people = PeopleOf(store, page);
            return new
            {
                CollectorTimelinePosts = new
                {
                    Posts = page.Select(post => Show(call, post, people)), TotalCount = total,
                    Profiles = people.ToDictionary(static person => person.Key, person => person.Value.SeenBy(call.Profile, OnlineStatus.Of(store, person.Value, call.Profile, call.Now))),
                },
            };
        });
        routes.Once(Posts, static (call, store) =>
        {
            var id = TimelinePost.Write(call, store, call.Body.TextOrNone("post_text") ?? "", call.Body.TextOrNone("list_type"), CardsIn(call.Body), call.Body.NumberOrNone("total_number"),
                call.Body.TextOrNone("curated_collection_id"));
            Exhibitors.Expect(store, call.App, id, call.Now);
            return new { CollectorTimelines = new[] { Show(call, TimelinePost.Find(store, call.Profile, call.App, id)!, []) } };
        });
        routes.Change(Posts, static (call, store) =>
        {
            foreach (var id in IdsIn(call.Body.Part("filter_fields"), "id")) TimelinePost.Delete(call, store, Find(call, store, id));
            return new { };
        }, method: "DELETE");
        routes.Change(Posts + "/like", static (call, store) =>
        {
            Writing.CheckAuthor(store, call.Profile);
            foreach (var (id, likes) in call.Body.Map("preferences", static (map, name) => map.Flag(name)))
                if (Find(call, store, id) is var post && post.Author != call.Profile) TimelinePost.Like(store, call.Profile, post.Id, likes, call.Now);
            return new { };
        });
        routes.Read(Posts + "/likers", static (call, store) => new
        {
            CollectorTimelineLikers = store.All(
                "SELECT profile_id FROM timeline_likes WHERE post_id = ?1 ORDER BY at DESC LIMIT 500", static row => new { LikerProfileId = row.Text(0), Id = row.Text(0) },
                Find(call, store, call.Body.Part("filter_fields").Text("collector_timeline_post_id")).Id),
        });
        routes.Change(Posts + "/flag", static (call, store) =>
        {
            var post = Find(call, store, call.Body.Text("post_id"));
            if (post.Author == call.Profile) throw new Refusal(ErrorCode.Forbidden, "Nobody reports themselves");
            if (store.Run("INSERT OR IGNORE INTO timeline_flags VALUES (?1, ?2, ?3)", call.Profile, post.Id, call.Now) == 0) throw new Refusal(ErrorCode.AlreadyDone, "You have reported this");
            return new { };
        });
    }

    static TimelinePost Find(Call call, Store store, string id) => (long.TryParse(id, out var number) ? TimelinePost.Find(store, call.Profile, call.App, number) : null)
        ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such post", id);

    static IReadOnlyList<string> IdsIn(Body filters, string name) => filters.Member(name) is { ValueKind: JsonValueKind.Array } ? filters.TextsOrNone(name)! : [filters.Text(name)];

    /// <summary>Each thing is sent by its id, with its kind. Only cards are shown here.</summary>
    static List<string> CardsIn(Body body)
    {
        if (body.Member("items") is not { } items || items.ValueKind == JsonValueKind.Null) return [];
        if (items.ValueKind != JsonValueKind.Array) throw Refusal.WrongField("items");
        return [.. items.EnumerateArray().Select(static item => item.ValueKind == JsonValueKind.Object && item.EnumerateObject().ToList() is [{ Value.ValueKind: JsonValueKind.String } only]
            && only.Value.GetString() == "collectible" ? only.Name : throw Refusal.WrongField("items"))];
    }

    /// <summary>Who has written posts, and who liked them last.</summary>
    static Dictionary<string, Profile> PeopleOf(Store store, IEnumerable<TimelinePost> posts) =>
        Profile.Among(store, posts.SelectMany(static post => post.Likers.Append(post.Author)).Distinct()).ToDictionary(static person => person.Id);

    static object Show(Call call, TimelinePost post, Dictionary<string, Profile> people) => new
    {
        Id = $"{post.Id}", ProfileId = post.Author, CreatedAt = post.At, ModifiedAt = post.At, NumLikers = post.Likes, PostText = post.TextIn(call.Language), ListType = post.Kind,
        Items = post.Cards.Select(static card => new Dictionary<string, string> { [card] = "collectible" }), TotalNumber = post.Total, CuratedCollectionId = post.Collection, LikedByMe = post.IsLiked,
        MostRecentLikers = post.Likers.Where(people.ContainsKey).Select(id => new { ProfileId = id, people[id].UserName, AvatarId = people[id].Looks.Avatar }),
    };

    public void AddDueWork(Agenda agenda)
    {
        agenda.Register(Exhibitors.Look, static (store, due) => Exhibitors.LookAt(store, due.Subject, due.Now));
        agenda.Register("timeline.talk", static (store, due) => Exhibitors.Show(store, due.Subject, due.Now), static now => now + Exhibitors.Often, begins: TimeSpan.FromSeconds(50));
    }
}
