using System.Text.Json;
using Velkor.Backend.Collection;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Tests.Collection;

public sealed class SetTests : BackendTest
{
    static readonly World world = WorldCatalogue.Of("pellan");
    // not the plain printing: everybody begins with some cards of that
    static readonly Variant shortest = world.Sets.SelectMany(set => set.Variants).Where(variant => variant.Award is not null && variant.Parallel.Order == 2).MinBy(variant => variant.Cards.Count)!;

    Task<string> Give(IEnumerable<Card> cards) =>
        Backend.Controls.Grant(Client.Profile!, JsonSerializer.Serialize(new { collectibles = cards.ToDictionary(card => card.Id, _ => 1) }));

    async Task<JsonElement> Ask(string route, string body = "{}") => (await Client.Post("collections://" + route, body)).Data;

    [Fact]
    public async Task Sets_tell_how_much_of_them_somebody_has()
    {
        await Client.BecomeGuest();
        await Give(shortest.Cards.Take(2));
        var set = shortest.Wave.Set;

        var found = (await Ask("sets/index", $$$"""{"filter_fields": {"id": "{{{set.Id}}}"}}""")).GetProperty("sets")[0];
        var all = (await Ask("variants/overall", $$"""{"set_id": "{{set.Id}}"}""")).GetProperty("variants").EnumerateArray().ToList();
        Assert.Equal(all.Sum(variant => variant.GetProperty("owned_collectibles").GetInt32()), found.GetProperty("owned_collectibles").GetInt32());
        Assert.Equal(set.Variants.Sum(variant => variant.Cards.Count), found.GetProperty("total_collectibles").GetInt32());
        var own = all.Single(variant => variant.GetProperty("id").GetString() == shortest.Id);
        Assert.InRange(own.GetProperty("owned_collectibles").GetInt32(), 2, 3);
        Assert.Equal(shortest.Cards.Count, own.GetProperty("card_ids").GetArrayLength());
    }

    [Fact]
    public async Task Sets_are_described_in_the_language_of_who_asks()
    {
        await Client.BecomeGuest();
        var set = shortest.Wave.Set;
        var pack = world.Packs.First(pack => pack.Wave.Set == set).Id;
        Assert.Equal(set.GermanDescription, (await AskInGerman("collections://sets/index", set.Id)).GetProperty("sets")[0].GetProperty("description").GetString());
        Assert.Equal(set.GermanDescription, (await AskInGerman("store://products/find_by_id", pack)).GetProperty("products")[0].GetProperty("des").GetString());

        async Task<JsonElement> AskInGerman(string route, string id)
        {
            using var request = Client.Request("POST", route, $$$"""{"filter_fields": {"id": ["{{{id}}}"]}}""");
            request.Headers.Add("Accept-Language", Languages.German);
            return (await Client.Send(request)).Data;
        }
    }

    [Theory]
    [InlineData("""{"mode": "all"}""", true)]
    [InlineData("""{"mode": "mine"}""", false)]
    [InlineData("""{"mode": "all", "search": "floodlight 2026"}""", false)]
    [InlineData("""{"mode": "all", "filter_fields": {"progress": "complete"}}""", false)]
    public async Task Sets_are_found_by_what_people_look_for(string request, bool findsAll)
    {
        await Client.BecomeGuest();
        var found = (await Ask("sets/index", request)).GetProperty("sets").GetArrayLength();
        if (findsAll) Assert.Equal(world.Sets.Count, found);
        else Assert.InRange(found, 0, world.Sets.Count / 2);
    }

    /// <summary>What the context offers must be understood by the list.</summary>
    [Fact]
    public async Task Every_sort_and_filter_that_is_offered_works()
    {
        await Client.BecomeGuest();
        var context = (await Client.Get("collections://sets/context")).Data;
        foreach (var sort in context.GetProperty("sorts").EnumerateArray())
            Assert.Equal(world.Sets.Count, (await Ask("sets/index", $$"""{"sorts": {{sort.GetProperty("sorts").GetRawText()}}}""")).GetProperty("sets").GetArrayLength());
        foreach (var filter in context.GetProperty("filters").EnumerateArray())
        {
            var sizes = new List<int>();
            foreach (var option in filter.GetProperty("filter_options").EnumerateArray())
                sizes.Add((await Ask("sets/index", $$$"""{"filter_fields": {"{{{filter.GetProperty("filter").GetString()}}}": {{{option.GetProperty("option").GetRawText()}}}}}""")).GetProperty("sets").GetArrayLength());
            Assert.Equal(world.Sets.Count, sizes.Sum());
        }
    }

    [Fact]
    public async Task A_completed_list_is_rewarded_once_and_keeps_its_cards()
    {
        await Client.BecomeGuest();
        await Give(shortest.Cards.Skip(1));
        Assert.Equal(0, (await Client.Get("collections://set_award_instance/claimable_count")).Data.GetProperty("count").GetInt32());
        var begun = (await Ask("set_award/progress", """{"page_count": 1}""")).GetProperty("awards_in_progress")[0];
        Assert.Equal(shortest.Cards.Count - 1, begun.GetProperty("progress").GetInt32());

        await Give([shortest.Cards[0]]);
        await Give([shortest.Cards[0]]);
        var waiting = (await Ask("set_award_instance/find", """{"filter_fields": {"instance_status": "granted"}}""")).GetProperty("set_award_instances");
        Assert.Equal(1, waiting.GetArrayLength());
        using (var store = new Store(Path.Combine(Folder, "state.db"), readOnly: true)) Assert.Equal((1, Hold.List), Ownership.Free(store, Client.Profile!, shortest.Cards[0]));
        var claim = $$"""{"set_award_instance_id": "{{waiting[0].GetProperty("id").GetString()}}"}""";

        var claimed = await Ask("set_award_instance/claim", claim);
        Assert.Equal("claimed", claimed.GetProperty("set_award_instance").GetProperty("instance_status").GetString());
        Assert.Equal(shortest.Award!.Id, claimed.GetProperty("redemption_result").GetProperty("collectible_instances")[0].GetProperty("collectible_definition_id").GetString());
        Assert.Equal((int)ErrorCode.NotFoundInDatabase, (await Client.Post("collections://set_award_instance/claim", claim)).Code);

        var card = (await Client.Post("collectibles://collectible_binder/find", $$$"""{"filter_fields": {"id": "{{{shortest.Cards[0].Id}}}"}}""")).Data.GetProperty("collectible_definitions")[0];
        Assert.Equal(1, card.GetProperty("min_req").GetInt32());
    }

    [Fact]
    public async Task Nobody_claims_what_another_has_earned()
    {
        await Client.BecomeGuest();
        await Give(shortest.Cards);
        var id = (await Ask("set_award_instance/find")).GetProperty("set_award_instances")[0].GetProperty("id").GetString();
        using var other = await AnotherClient().BecomeGuest();
        Assert.Equal((int)ErrorCode.NotFoundInDatabase, (await other.Post("collections://set_award_instance/claim", $$"""{"set_award_instance_id": "{{id}}"}""")).Code);
    }

    [Fact]
    public async Task The_steps_of_the_score_are_those_of_all_collections()
    {
        await Client.BecomeGuest();
        // for a moment there is nobody to compare with
        Assert.False((await Client.Post("users://collection_score_percentiles/find_one")).Data.TryGetProperty("percentile", out _));
        Clock.Advance(TimeSpan.FromMinutes(1));
        var table = (await Client.Post("users://collection_score_percentiles/find_one")).Data.GetProperty("percentile");
        var steps = table.EnumerateObject().Where(member => member.Name.StartsWith("percentile_", StringComparison.Ordinal)).Select(member => member.Value.GetDouble()).ToList();
        Assert.Equal(22, steps.Count);
        Assert.Equal(steps.Order(), steps);
        // a newcomer stands below all who have collected for years
        Assert.Equal(5, steps[0]);
        Assert.InRange(steps[11], 1000, 3000);
    }
}
