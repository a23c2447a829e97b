using System.Collections.Concurrent;
using Velkor.Backend.Games;
using Velkor.Backend.Packs;
using Velkor.Backend.Queries;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Collection;

internal static class BinderRoutes
{
    const string Service = "collectibles://collectible_binder/";
    const int LatestShown = 50;

    static readonly ConcurrentDictionary<string, bool> prepared = [];

    public static void AddTo(RouteTable routes)
    {
        routes.Read(Service + "context", static (call, _) => ContextOf(call.App), method: "GET");
        routes.Read(Service + "find", Find);
        routes.Read(Service + "index", FindPages);
        routes.Read(Service + "recently_acquired", FindLatest, method: "GET");
        foreach (var mark in Marks.Limits.Keys) routes.Once(Service + mark, (call, store) => SetMarks(call, store, mark), isTrifle: true);
    }

    /// <summary>
    /// Makes what the first request for cards would wait for: the world, and whatever the process does only once. For another thread, while the
    /// app still starts.
    /// </summary>
    public static void Prepare(string app, DateTimeOffset now)
    {
        if (!prepared.TryAdd(app, true)) return;
        Wire.Write(ContextOf(app));
        var world = WorldCatalogue.Of(app);
        _ = Market.Of(world);
        _ = CardScores.Of(world, now);
    }

    static object ContextOf(string app)
    {
        var world = WorldCatalogue.Of(app);
        return new { Context = BinderContext.Of(world), BinderSettings = BinderSettings.Of(world) };
    }

    static object Find(Call call, Store store) => Answer(Query.Run(call.Body, Wanted(call, store), BinderCard.Fields));

    static object Answer(Page<BinderCard> page) =>
        new { CollectibleDefinitions = page.Items.Select(static card => card.ToRecord()), TotalCount = page.Total };

    static IEnumerable<BinderCard> Wanted(Call call, Store store)
    {
        var profile = call.Body.TextOrNone("profile_id") is { Length: > 0 } named ? named : call.Profile;
        // What somebody else needs is looked for among one's own cards.
        var binder = call.Body.Part("filter_fields").Member("they_need") is null
            ? Binder.Of(store, call.Profile, profile, call.Now)
            : Binder.Of(store, call.Profile, call.Profile, call.Now, seeker: profile);
        var cards = binder.In(call.Body.TextOrNone("mode") ?? "");
        if (Query.Wanted(call.Body, "id") is { } ids)
        {
            var places = ids.Distinct().Index().ToDictionary(static entry => entry.Item, static entry => entry.Index);
            cards = cards.Where(card => places.ContainsKey(card.Card.Id)).Select(card => binder.Show(card.Card, places[card.Card.Id]));
        }
        var search = new SearchWords(call.Body.TextOrNone("search"));
        return search.IsEmpty ? cards : cards.Where(card => card.Matches(search));
    }

    // The keys of all pages on which there is a card. A client asks for them by their order, and then for the cards of each page.
    static object FindPages(Call call, Store store)
    {
        var cards = Wanted(call, store).Where(Filter.Read(call.Body.Member("filter_fields"), BinderCard.Fields));
        var order = call.Body.Parts("sorts", static sort => sort.Root.EnumerateObject().Select(static member => member.Name).FirstOrDefault()).FirstOrDefault();
        if (order is null) return new { Index = Array.Empty<string>() };
        var category = BinderCategory.Of(WorldCatalogue.Of(call.App)).FirstOrDefault(category => category.Order == order)
            ?? throw Refusal.WrongField("sorts");
        return new { Index = category.PagesOf(cards.Select(static card => card.Card)) };
    }

    static object FindLatest(Call call, Store store)
    {
        var binder = Binder.Of(store, call.Profile, call.Profile, call.Now);
        var ids = store.All(
            "SELECT card_id FROM collection_cards WHERE profile_id = ?1 ORDER BY latest_entry DESC LIMIT ?2",
            static row => row.Text(0), call.Profile, LatestShown);
        return Answer(new Page<BinderCard>([.. binder.Find(ids).Select(card => binder.Show(card))], ids.Count));
    }

    static object SetMarks(Call call, Store store, string mark)
    {
        var cards = call.Body.Map("preferences", static (map, card) => map.Flag(card));
        var (changed, left) = Marks.Set(store, WorldCatalogue.Of(call.App), call.Profile, mark, cards);
        return new { Count = changed, TotalCount = Marks.Limits[mark], RemainingCount = left };
    }
}
