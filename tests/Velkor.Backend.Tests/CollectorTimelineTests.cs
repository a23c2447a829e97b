using System.Text.Json;
using Velkor.Backend.Requests;
using Velkor.Backend.Worlds;
using Velkor.Testing;

namespace Velkor.Backend.Tests;

/// <summary>What people show each other.</summary>
public sealed class CollectorTimelineTests : BackendTest
{
    const string Posts = "social://collector_timelines";

    static readonly List<string> cards = [.. WorldCatalogue.Of("pellan").Cards.Take(21).Select(static card => card.Id)];

    static string Text(JsonElement of, string member) => of.GetProperty(member).GetString()!;

    static string Items(int count) => $"[{string.Join(", ", cards.Take(count).Select(static card => $$"""{"{{card}}": "collectible"}"""))}]";

    static async Task<JsonElement[]> Find(SignedClient client, string query = """{"filter_fields": {"personal": false}}""") =>
        [.. (await client.Post(Posts + "/find", query)).Data.GetProperty("collector_timeline_posts").GetProperty("posts").EnumerateArray()];

    static async Task<string> Show(SignedClient client, string text, int count = 1) =>
        Text((await client.Post(Posts, $$"""{"post_text": "{{text}}", "items": {{Items(count)}}}""")).Data.GetProperty("collector_timelines")[0], "id");

    static Task<Reply> Delete(SignedClient client, string id) => client.Send(client.Request("DELETE", Posts, $$$"""{"filter_fields": {"id": "{{{id}}}"}}"""));

    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(400);
    }

    [Fact]
    public async Task What_somebody_shows_is_seen_liked_reported_muted_and_taken_back()
    {
        await Client.BecomeMember("ANNIKA");
        var (frieda, otto) = (await AnotherClient().BecomeMember("FRIEDA"), await AnotherClient().BecomeMember("OTTOKAR"));
        var id = await Show(Client, " Three lanterns! ", count: 3);
        Clock.Advance(TimeSpan.FromSeconds(1));
        await Show(frieda, "Mine");
        Assert.Equal(["Three lanterns!", "Mine"], (await Find(otto)).Select(static post => Text(post, "post_text")));
        Assert.Equal("Mine", Text((await Find(otto, """{"sorts": [{"created_at": false}]}"""))[0], "post_text"));
        Assert.Single(await Find(Client, """{"filter_fields": {"personal": true}}"""));

        foreach (var client in new[] { frieda, frieda, otto, Client })
        {
            Clock.Advance(TimeSpan.FromSeconds(1));
            Assert.Equal(0, (await client.Post(Posts + "/like", $$$"""{"preferences": {"{{{id}}}": true}}""")).Code);
        }
        var liked = (await Find(frieda, """{"sorts": [{"num_likers": false}]}"""))[0];
        Assert.Equal((2, true, "OTTOKAR"), (liked.GetProperty("num_likers").GetInt32(), liked.GetProperty("liked_by_me").GetBoolean(), Text(liked.GetProperty("most_recent_likers")[0], "user_name")));
        // whom somebody has blocked is not named to them
        await Client.Post("users://social/ignore", $$"""{"target_id": "{{otto.Profile}}", "ignore": true}""");
        liked = (await Find(Client, """{"filter_fields": {"personal": true}}"""))[0];
        Assert.Equal((2, "FRIEDA"), (liked.GetProperty("num_likers").GetInt32(), Text(liked.GetProperty("most_recent_likers")[0], "user_name")));

        Assert.Equal(0, (await otto.Post(Posts + "/flag", $$"""{"post_id": "{{id}}"}""")).Code);
        Assert.Equal((int)ErrorCode.AlreadyDone, (await otto.Post(Posts + "/flag", $$"""{"post_id": "{{id}}"}""")).Code);
        Assert.Equal(["Mine"], (await Find(otto)).Select(static post => Text(post, "post_text")));
        await otto.Post(Posts + "/mute", $$$"""{"preferences": {"{{{frieda.Profile}}}": true}}""");
        Assert.Empty(await Find(otto));

        // there is none of it in another edition
        var far = AnotherClient();
        far.App = "zenquo";
        await far.BecomeMember("PETRONELLA");
        Assert.Equal((int)ErrorCode.NotFoundInDatabase, (await far.Post(Posts + "/like", $$$"""{"preferences": {"{{{id}}}": true}}""")).Code);

        Assert.Equal((int)ErrorCode.Forbidden, (await Delete(frieda, id)).Code);
        Assert.Equal(0, (await Delete(Client, id)).Code);
        Assert.Single(await Find(frieda));
        // those who would have looked at it find nothing
        Clock.Advance(TimeSpan.FromHours(1));
        await Client.Get("users://profiles/active");
    }

    [Fact]
    public async Task Posts_are_found_by_words_cards_and_people()
    {
        var frieda = await AnotherClient().BecomeMember("FRIEDA");
        await Show(frieda, "Für dich 👍🏽");
        var person = WorldCatalogue.Of("pellan").FindCard(cards[0])!.Person;
        foreach (var (search, count) in new[] { ("für", 1), ("👍 fur", 1), (person.FamilyName.ToLowerInvariant(), 1), ("fried", 1), ("%", 0), ("nothing", 0) })
            Assert.Equal((search, count), (search, (await Find(frieda, $$"""{"search": "{{search}}"}""")).Length));
    }

    [Fact]
    public async Task What_cannot_be_shown_is_refused()
    {
        await Client.BecomeGuest();
        Assert.Equal((int)ErrorCode.CannotWrite, (await Client.Post(Posts, """{"post_text": "Hello"}""")).Code);
        await Client.BecomeMember("ANNIKA");
        foreach (var (body, code) in new[]
        {
            ("""{"post_text": "  "}""", ErrorCode.ModelValidation), ($$"""{"post_text": "{{new string('x', 201)}}"}""", ErrorCode.PostTooLong), ("""{"post_text": "Fuck"}""", ErrorCode.PostInappropriate),
            ($$"""{"items": {{Items(21)}}}""", ErrorCode.PostHasTooManyCards), ("""{"items": [{"pe999": "collectible"}]}""", ErrorCode.NotFoundInDatabase),
            ($$"""{"list_type": "curated", "curated_collection_id": "7", "items": {{Items(1)}}}""", ErrorCode.NotFoundInDatabase),
        }) Assert.Equal((body, (int)code), (body, (await Client.Post(Posts, body)).Code));
        Assert.Empty(await Find(Client));
    }

    [Fact]
    public async Task Collectors_show_what_they_have_in_the_language_of_the_reader()
    {
        var client = AnotherClient();
        client.App = "zenquo";
        await client.BecomeGuest();
        Clock.Advance(TimeSpan.FromMinutes(2));
        await client.Get("users://profiles/active");
        Clock.Advance(TimeSpan.FromDays(6));
        await client.Get("users://profiles/active");
        var posts = await Find(client, """{"page_count": 200}""");
        Assert.InRange(posts.Length, 30, 60);
        Assert.All(posts, static post => Assert.DoesNotContain('{', Text(post, "post_text")));
        Assert.All(posts, static post => Assert.InRange(post.GetProperty("items").GetArrayLength(), 1, 20));
        Assert.Equal(["curated", "regular", "trade", "wish"],
            posts.Select(static post => post.TryGetProperty("list_type", out var kind) ? kind.GetString() : "regular").Distinct().Order());
    }
}
