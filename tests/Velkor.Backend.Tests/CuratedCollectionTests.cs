using System.Text.Json;
using Velkor.Backend.CuratedCollections;
using Velkor.Backend.Requests;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Tests;

/// <summary>Collections that people put together themselves.</summary>
public sealed class CuratedCollectionTests : BackendTest
{
    const string Collections = "collections://curated_collections";

    async Task<JsonElement[]> Find(string query = "{}") => [.. (await Client.Post(Collections + "/find", query)).Data.GetProperty("curated_collections").EnumerateArray()];

    static string Text(JsonElement of, string member) => of.GetProperty(member).GetString()!;

    [Fact]
    public void Each_idea_finds_cards()
    {
        Assert.Equal([], Idea.For("pellan").Where(static idea => idea.CardsIn(WorldCatalogue.Of("pellan")).Count() < 3).Select(static idea => idea.Key));
        // no other world has all of them, but none is without
        Assert.All(WorldCatalogue.Editions.Where(static edition => edition != "pellan"), static edition => Assert.InRange(Idea.For(edition).Count(idea => idea.CardsIn(WorldCatalogue.Of(edition)).Count() >= 3), 5, 14));
    }

    [Fact]
    public async Task Somebody_makes_one_changes_it_and_others_copy_it()
    {
        await Client.BecomeMember();
        var other = await AnotherClient().BecomeMember("FRIEDA");
        var cards = WorldCatalogue.Of("pellan").Cards.Take(102).Select(static card => card.Id).ToList();
        var id = Text((await Client.Post(Collections, $$"""{"name": " Falcons at night ", "collectible_definition_ids": ["{{cards[0]}}", "{{cards[1]}}"], "featured": "{{cards[1]}}"}"""))
            .Data.GetProperty("curated_collections")[0], "id");
        Assert.Equal((int)ErrorCode.CollectionNameTaken, (await Client.Post(Collections, """{"name": "FALCONS at night"}""")).Code);
        Assert.Equal((int)ErrorCode.CollectionNameInvalid, (await Client.Post(Collections, """{"name": "  "}""")).Code);

        Task<Testing.Reply> Change(Testing.SignedClient by, string change) => by.Post(Collections + "/update_curated_collection", $$"""{"filter_fields": {"id": "{{id}}"}, {{change}}}""");
        Assert.Equal((int)ErrorCode.Forbidden, (await Change(other, """ "name": "Mine" """)).Code);
        // all of a change or nothing
        Assert.Equal((int)ErrorCode.CollectionFull, (await Change(Client, $""" "name": "Too many", "addCollectibles": ["{string.Join("\", \"", cards)}"] """)).Code);
        Assert.Equal("Falcons at night", Text((await Find($$$"""{"filter_fields": {"id": "{{{id}}}"}}"""))[0], "name"));
        // the card on top is taken out: the next one lies there
        var changed = (await Change(Client, $""" "removeCollectibles": ["{cards[1]}"], "addCollectibles": ["{cards[2]}"] """)).Data;
        Assert.Equal((cards[0], 2), (Text(changed, "featured"), changed.GetProperty("total_count").GetInt32()));

        foreach (var _ in new[] { 1, 2 }) Assert.Equal(0, (await other.Post(Collections + "/like", $$$"""{"preferences": {"{{{id}}}": true}}""")).Code);
        Assert.Equal(0, (await other.Post(Collections + "/copy", $$"""{"source_curated_collection_id": "{{id}}", "new_curated_collection_name": "Falcons at night"}""")).Code);
        var found = await Find("""{"search": "falcons", "sorts": [{"num_likers": false}]}""");
        Assert.Equal([1, 0], found.Select(static one => one.GetProperty("num_likers").GetInt32()));
        Assert.Equal((int)ErrorCode.Forbidden, (await other.Send(other.Request("DELETE", Collections, $$$"""{"filter_fields": {"id": "{{{id}}}"}}"""))).Code);
        Assert.Equal(0, (await Client.Send(Client.Request("DELETE", Collections, $$$"""{"filter_fields": {"id": "{{{id}}}"}}"""))).Code);
        Assert.Single(await Find("""{"search": "falcons"}"""));
        await Client.Post("users://social/ignore", $$"""{"target_id": "{{other.Profile}}", "ignore": true}""");
        Assert.Empty(await Find("""{"search": "falcons"}"""));
        Assert.Single(await Find($$$"""{"filter_fields": {"owner_profile_id": "{{{other.Profile}}}"}}"""));
    }

    [Fact]
    public async Task Names_stand_where_people_look_for_them_in_the_alphabet()
    {
        await Client.BecomeMember();
        foreach (var name in new[] { "zebras", "Älter als die Lampe", "Birds", "émigrés" }) await Client.Post(Collections, $$"""{"name": "{{name}}"}""");
        var found = await Find($$$"""{"filter_fields": {"owner_profile_id": "{{{Client.Profile}}}"}, "sorts": [{"name": true}]}""");
        Assert.Equal(["Älter als die Lampe", "Birds", "émigrés", "zebras"], found.Select(static one => Text(one, "name")));
    }

    [Fact]
    public async Task Collectors_have_some_and_everybody_reads_their_names()
    {
        await Client.BecomeGuest();
        Clock.Advance(TimeSpan.FromMinutes(2));
        await Client.Get("users://profiles/active");
        var all = await Find();
        Assert.InRange(all.Length, 20, 26);
        var soon = WorldCatalogue.Of("pellan").Cards.Where(static card => card.Set.Availability == Availability.ComingSoon).Select(static card => card.Id).ToHashSet();
        Assert.DoesNotContain(all.SelectMany(static one => one.GetProperty("collectible_definition_ids").EnumerateArray().Append(one.GetProperty("featured"))), card => soon.Contains(card.GetString()!));
        Assert.Equal("Left-handers at dusk", Text(Assert.Single(await Find("""{"search": "left-handers"}""")), "name"));
    }

    [Fact]
    public async Task Names_are_found_in_small_letters_too_whatever_the_language()
    {
        await Client.BecomeMember();
        Clock.Advance(TimeSpan.FromMinutes(2));
        await Client.Post(Collections, """{"name": "Über den Wolken"}""");
        foreach (var (search, name) in new[] { ("über den", "Über den Wolken"), ("HÖHENLUFT", "Höhenluft"), (" wolken uber ", "Über den Wolken") })
        {
            using var request = Client.Request("POST", Collections + "/find", $$"""{"search": "{{search}}"}""");
            request.Headers.Add("Accept-Language", Languages.German);
            Assert.Equal(name, Text(Assert.Single((await Client.Send(request)).Data.GetProperty("curated_collections").EnumerateArray()), "name"));
        }
    }
}
