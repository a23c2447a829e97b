using Velkor.Backend.Accounts;
using Velkor.Backend.Collectors;
using Velkor.Backend.Core;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.CuratedCollections;

/// <summary>Collections of one's own: cards that belong together for somebody.</summary>
internal sealed class CuratedCollectionsBackend : IFeature
{
    const string Collections = "collections://curated_collections";

    public string Name => "showcases";

    public IReadOnlyList<string> Migrations { get; } =
    [
        """
        CREATE TABLE showcases_own (
            id INTEGER PRIMARY KEY, app TEXT NOT NULL, owner TEXT NOT NULL REFERENCES accounts_profiles, name TEXT NOT NULL, name_key TEXT NOT NULL,
            is_known INTEGER NOT NULL DEFAULT 0,                              -- whether the name is the key of a text, which everybody reads in their language
            featured TEXT, created_at INTEGER NOT NULL, modified_at INTEGER NOT NULL, likes INTEGER NOT NULL DEFAULT 0, UNIQUE (owner, name_key));
        CREATE INDEX showcases_own_newest ON showcases_own (app, created_at);
        CREATE TABLE showcases_cards (
            showcase_id INTEGER NOT NULL REFERENCES showcases_own ON DELETE CASCADE, card_id TEXT NOT NULL, place INTEGER NOT NULL,
            PRIMARY KEY (showcase_id, card_id)) WITHOUT ROWID;
        CREATE TABLE showcases_likes (
            showcase_id INTEGER NOT NULL REFERENCES showcases_own ON DELETE CASCADE, profile_id TEXT NOT NULL REFERENCES accounts_profiles, at INTEGER NOT NULL,
            PRIMARY KEY (showcase_id, profile_id)) WITHOUT ROWID;
        """,
    ];

    public void AddRoutes(RouteTable routes)
    {
        routes.Read(Collections + "/find", static (call, store) =>
        {
            var filters = call.Body.Part("filter_fields");
            var ids = filters.Member("id") is { ValueKind: System.Text.Json.JsonValueKind.Array } ? filters.TextsOrNone("id") : filters.TextOrNone("id") is { } one ? [one] : null;
            if (ids is not null)
            {
                var found = ids.Distinct().Select(id => CuratedCollection.Find(call, store, id)).OfType<CuratedCollection>().ToList();
                return ShowAll(call, store, found, found.Count);
            }
            var (page, total) = CuratedCollection.In(call, store, CuratedCollectionView.Of(call.Body));
            return ShowAll(call, store, page, total);
        });
        routes.Once(Collections, static (call, store) =>
        {
            var id = CuratedCollection.Create(call, store, call.Body.Text("name"), call.Body.TextsOrNone("collectible_definition_ids") ?? [], call.Body.TextOrNone("featured"));
            return new { CuratedCollections = new[] { Show(CuratedCollection.Find(call, store, $"{id}")!) } };
        });
        routes.Change(Collections + "/update_curated_collection", static (call, store) =>
        {
            var collection = Find(call, store, call.Body.Part("filter_fields").Text("id"));
            CuratedCollection.Change(call, store, collection, call.Body.TextOrNone("name"), call.Body.TextsOrNone("addCollectibles") ?? [], call.Body.TextsOrNone("removeCollectibles") ?? [], call.Body.TextOrNone("featured"));
            return Show(Find(call, store, $"{collection.Id}"));
        });
        routes.Once(Collections + "/copy", static (call, store) =>
        {
            var source = Find(call, store, call.Body.Text("source_curated_collection_id"));
            var id = CuratedCollection.Create(call, store, call.Body.Text("new_curated_collection_name"), source.Cards, source.Featured);
            return Show(Find(call, store, $"{id}"));
        });
        routes.Change(Collections + "/like", static (call, store) =>
        {
            foreach (var (id, likes) in call.Body.Map("preferences", static (map, name) => map.Flag(name)))
                if (Find(call, store, id) is var collection && collection.Owner != call.Profile) CuratedCollection.Like(store, call.Profile, collection.Id, likes, call.Now);
            return new { };
        });
        routes.Read(Collections + "/likers", static (call, store) => new
        {
            CuratedCollectionLikers = store.All(
                "SELECT profile_id FROM showcases_likes WHERE showcase_id = ?1 ORDER BY at DESC LIMIT 500", static row => new { LikerProfileId = row.Text(0) },
                Find(call, store, call.Body.Part("filter_fields").Text("curated_collection_id")).Id),
        });
        routes.Change(Collections, static (call, store) =>
        {
            var collection = Find(call, store, call.Body.Part("filter_fields").Text("id"));
            if (store.Run("DELETE FROM showcases_own WHERE id = ?1 AND owner = ?2", collection.Id, call.Profile) == 0) throw new Refusal(ErrorCode.Forbidden, "Only who has made a collection deletes it");
            return new { };
        }, method: "DELETE");
    }

    static CuratedCollection Find(Call call, Store store, string id) => CuratedCollection.Find(call, store, id) ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such collection");

    static object ShowAll(Call call, Store store, List<CuratedCollection> collections, long total) => new
    {
        CuratedCollections = collections.Select(Show), TotalCount = total, MaxCuratedCollections = CuratedCollection.Most,
        Profiles = Profile.Among(store, collections.Select(static collection => collection.Owner).Distinct()).ToDictionary(static owner => owner.Id, owner => owner.SeenBy(call.Profile)),
    };

    static object Show(CuratedCollection collection) => new
    {
        Id = $"{collection.Id}", OwnerProfileId = collection.Owner, collection.Name, collection.Featured, collection.CreatedAt, collection.ModifiedAt, NumLikers = collection.Likes, LikedByMe = collection.IsLiked,
        TotalCount = collection.Cards.Count, collection.OwnedCount, MaxCollectiblesPerCc = CuratedCollection.MostCards, CollectibleDefinitionIds = collection.Cards,
    };

    public void AddDueWork(Agenda agenda) =>
        agenda.Register("showcases.week", static (store, due) => Live(store, due.Subject, due.Now), static now => now.AddDays(7), begins: TimeSpan.FromSeconds(40));

    /// <summary>The collectors' collections stand there from the first day, and each week they look at those of others.</summary>
    static void Live(Store store, string app, DateTimeOffset now)
    {
        var (world, collectors) = (WorldCatalogue.Of(app), Collector.AllIn(app).ToList());
        if (!store.Any("SELECT 1 FROM showcases_own WHERE app = ?1 AND is_known", app))
            foreach (var idea in Idea.For(app)) Make(store, world, idea, collectors, now);
        var dice = new Dice($"likes in {app} at {now.ToUnixTimeSeconds()}");
        foreach (var id in store.All("SELECT id FROM showcases_own WHERE app = ?1 ORDER BY modified_at DESC LIMIT 60", static row => row.Number(0), app))
            if (dice.Chance(0.4)) CuratedCollection.Like(store, dice.Pick(collectors).Profile, id, likes: true, now);
    }

    static void Make(Store store, World world, Idea idea, List<Collector> collectors, DateTimeOffset now)
    {
        var dice = new Dice($"{idea.Key} in {world.Edition}");
        var cards = idea.CardsIn(world).Take(CuratedCollection.MostCards).ToList();
        if (cards.Count < 3) return;
        var id = store.First(
            "INSERT INTO showcases_own (app, owner, name, name_key, is_known, featured, created_at, modified_at) VALUES (?1, ?2, ?3, ?3, 1, ?4, ?5, ?5) RETURNING id", static row => row.Number(0),
            world.Edition, dice.Pick(collectors).Profile, idea.Key, dice.Pick(cards).Id, now.AddDays(-1 - dice.Next(200)));
        foreach (var card in cards) CuratedCollection.Put(store, id, card.Id);
        for (var likes = dice.Next(45); likes > 0; likes--) CuratedCollection.Like(store, dice.Pick(collectors).Profile, id, likes: true, now.AddHours(-dice.Next(500)));
    }
}
