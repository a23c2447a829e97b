using System.Text.Json;
using Velkor.Backend.Worlds;

namespace Velkor.Testing.Living;

/// <summary>
/// Somebody who has collected for nine days, at a Saturday evening in the middle of the games: their binder is full, contests have brought prizes and
/// another one runs, offers lie on the table, a friend has written. For tests of screens that only show what they can with something on them.
/// </summary>
public sealed class Regular(AppDriver app, SignedClient person, SignedClient friend)
{
    /// <summary>As long as names can be, and with broad letters.</summary>
    public const string Friend = "MAMMOTHGROWERWITHWARMWOOLMITTENS", Album = "Wandering whimbrels & other summer guests";

    const string Binder = "collectibles://collectible_binder/", Contests = "contests://contest_instances/", Trades = "trading://trades", Talk = "feed://feed_posts/",
        Albums = "collections://curated_collections", Timeline = "social://collector_timelines", Campaigns = "campaigns://", Workbench = "crafting://v2/crafting_hub_instance/";

    World World => WorldCatalogue.Of(person.App);

    /// <summary>Lives through the days. The app has not started yet.</summary>
    public void Live()
    {
        app.Meanwhile(Begin);
        app.Clock.Advance(TimeSpan.FromDays(8));
        app.Meanwhile(GoOn);
        app.Clock.Advance(TimeSpan.FromHours(31.5));
        app.Meanwhile(GetVisited);
    }

    async Task<bool> Begin()
    {
        friend.App = person.App;
        await friend.BecomeMember(Friend);
        await app.Backend.Controls.Grant(person.Profile!, Things(copies: 2));
        await app.Backend.Controls.Grant(friend.Profile!, Things(copies: 1));
        await EnterContests();
        await Do(person, Workbench + "start", new { craft_id = "dye-bath", inputs = (await FindDoubles()).Where(card => World.FindCard(card)!.Parallel.Order == 1).Take(8).ToDictionary(static card => card, static _ => 1) });
        var campaign = (await person.Get(Campaigns + "campaigns/my_hub")).Data.GetProperty("my_hub")[0];
        await Do(person, Campaigns + "journeys/join", new { campaign_id = IdOf(campaign), journey_id = IdOf(campaign) });
        return true;
    }

    async Task<bool> GoOn()
    {
        await EnterContests(without: "stakes");
        await Meet();
        var (own, theirs) = (await FindDoubles(), await FindCards(friend));
        await Offer(friend, person, theirs[6..7], own[^5..^4]);
        return true;
    }

    /// <summary>What lies on the table this evening.</summary>
    async Task<bool> GetVisited()
    {
        var (own, theirs) = (await FindDoubles(), await FindCards(friend));
        await Offer(person, friend, own[^1..], theirs[..2]);
        var visit = await Offer(friend, person, theirs[2..6], own[^4..^1]);
        await Offer(friend, person, theirs[7..8], own[^6..^5]);
        var agreed = new { filter_fields = new { id = IdOf(visit), trade_state_id = visit.GetProperty("trade_state_id").GetString() } };
        await Do(person, Trades + "/accept", agreed);
        return true;
    }

    string Things(int copies)
    {
        var cards = World.Cards.Where(static card => !card.IsAward && card.Set.Availability != Availability.ComingSoon).Where(static (_, index) => index % 7 == 0);
        return JsonSerializer.Serialize(new
        {
            collectibles = cards.ToDictionary(static card => card.Id, _ => copies), coins = 12_450, gems = 1_280, tickets = 14, xp = 2_150,
            packs = new Dictionary<string, int> { [$"pack-{World.Edition}-daily"] = 3, [$"pack-{World.Edition}-ember"] = 1 },
        });
    }

    /// <summary>They follow each other, trade, and talk about it.</summary>
    async Task Meet()
    {
        await Do(person, "users://social/follow", new { target_id = friend.Profile, follow = true });
        await Do(friend, "users://social/follow", new { target_id = person.Profile, follow = true });
        var own = await FindDoubles();
        foreach (var (index, list) in new[] { "favorite", "lock", "tradelist", "wishlist" }.Index())
            await Do(person, Binder + list, new { preferences = own.Skip(index * 5).Take(5).ToDictionary(static card => card, static _ => true) });

        var made = await Do(person, Albums, new { name = Album, collectible_definition_ids = own.Take(12) });
        await Do(friend, Albums + "/like", new { preferences = new Dictionary<string, bool> { [IdOf(made.GetProperty("curated_collections")[0])] = true } });
        await Do(person, Timeline, new { post_text = "Look what the tide has brought", items = own.Take(3).Select(static card => new Dictionary<string, string> { [card] = "collectible" }) });

        var post = (await Do(person, Talk + "post", new { feed_definition_id = "trading:", comment = "Who has a whimbrel to spare?" })).GetProperty("post_id").GetString();
        await Do(friend, Talk + "reply", new { parent_id = post, comment = "I do, have a look at my trade list!" });
    }

    static async Task<List<string>> FindCards(SignedClient somebody) =>
        [.. (await Find(somebody, Binder + "find", new { mode = "mine", page_count = 40 }, "collectible_definitions")).EnumerateArray().Select(IdOf).Reverse()];

    static Task<JsonElement> Offer(SignedClient from, SignedClient to, List<string> given, List<string> asked) => Do(from, Trades + "/create", new
    {
        to_id = to.Profile, comment = "What do you think of this one?",
        from_definition_ids = given.ToDictionary(static card => card, static _ => 1), to_definition_ids = asked.ToDictionary(static card => card, static _ => 1),
    });

    async Task EnterContests(string without = "none")
    {
        var open = await Find(person, "contests://contest_definitions/eligible", new { filter_fields = new { status = new[] { "enrolling", "in_progress" } } }, "contest_definitions");
        foreach (var contest in open.EnumerateArray().Where(one => !IdOf(one).Contains(without))) await Enter(contest);
    }

    async Task Enter(JsonElement contest)
    {
        await Do(person, Contests + "join", new { contest_definition_id = IdOf(contest) });
        var entry = (await Find(person, Contests + "find_instances", new { page_count = 50 }, "contest_instances")).EnumerateArray()
            .First(one => IdOf(one.GetProperty("contest_definition")) == IdOf(contest));
        var lineup = new Dictionary<string, int[]>();
        foreach (var slot in entry.GetProperty("contest_definition").GetProperty("contest_entry_slots").EnumerateArray())
        {
            var positions = slot.GetProperty("filters").GetProperty("positions");
            var filter = new Dictionary<string, object> { ["is_scoring"] = true, ["rarity"] = new { le = 3 } };
            if (positions.GetArrayLength() > 0) filter["designation_id"] = positions;
            var cards = await Find(person, Binder + "find", new { mode = "mine", filter_fields = filter, page_count = 40 }, "collectible_definitions");
            lineup[cards.EnumerateArray().Select(IdOf).First(card => !lineup.ContainsKey(card))] = [slot.GetProperty("number").GetInt32()];
        }
        await Do(person, Contests + "update_lineup", new { contest_instance_id = IdOf(entry), lineup = new { one = new { definition_ids = lineup } } });
    }

    async Task<List<string>> FindDoubles() =>
        [.. (await Find(person, Binder + "find", new { mode = "unlocked", sorts = new[] { new { duplicates = false } }, page_count = 60 }, "collectible_definitions")).EnumerateArray()
            .Where(static card => card.GetProperty("owned_count").GetInt32() > 1 && card.GetProperty("limited_count").GetInt32() == 0).Select(IdOf)];

    static string IdOf(JsonElement thing) => thing.GetProperty("id").GetString()!;

    static async Task<JsonElement> Find(SignedClient person, string route, object request, string list) => (await Do(person, route, request)).GetProperty(list);

    static async Task<JsonElement> Do(SignedClient person, string route, object request)
    {
        var reply = await person.Post(route, JsonSerializer.Serialize(request));
        return reply.Code == 0 ? reply.Data : throw new AppTestException($"{route} {JsonSerializer.Serialize(request)}: {reply.Text}");
    }
}
