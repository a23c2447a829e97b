using System.Globalization;
using System.Text.Json;
using Velkor.Backend.Collectors;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Testing;

namespace Velkor.Backend.Tests;

/// <summary>What people and collectors say to each other.</summary>
public sealed class FeedTests : BackendTest
{
    const string Posts = "feed://feed_posts/";

    static string Text(JsonElement of, string member) => of.GetProperty(member).GetString()!;

    static async Task<JsonElement> Send(SignedClient client, string route, string body) => (await client.Post(Posts + route, body)).Data;

    static async Task<JsonElement[]> Feed(SignedClient client, string id = "trading:", string rest = "") =>
        [.. (await Send(client, "find_feed", $$"""{"feed_definition_id": "{{id}}"{{rest}}}""")).GetProperty("feed").GetProperty("feed_posts").EnumerateArray()];

    static async Task<int> Unseen(SignedClient client) => (await client.Get(Posts + "unviewed_count_for_profile")).Data.GetProperty("count").GetInt32();

    static string Comment(string text, string feed = "trading:") => $$"""{"feed_definition_id": "{{feed}}", "comment": "{{text}}"}""";

    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(400);
        await Client.BecomeMember("ANNIKA");
    }

    [Fact]
    public async Task A_thread_is_answered_seen_liked_and_taken_back()
    {
        var other = AnotherClient();
        await other.BecomeMember("FRIEDA");
        var post = Text(await Send(Client, "post", Comment("Who has a moth twice?")), "post_id");
        Clock.Advance(TimeSpan.FromSeconds(1));
        var answer = Text(await Send(other, "reply", $$"""{"parent_id": "{{post}}", "comment": "I do <b>"}"""), "post_id");
        Assert.Equal((1, 0), (await Unseen(Client), await Unseen(other)));
        // an answer to an answer stands in the same thread
        Clock.Advance(TimeSpan.FromSeconds(1));
        await Send(Client, "reply", $$"""{"parent_id": "{{answer}}", "comment": "Show me"}""");
        var thread = (await Send(Client, "show_thread", $$"""{"post_id": "{{post}}"}""")).GetProperty("feed_posts").EnumerateArray().ToList();
        Assert.Equal(["Who has a moth twice?", "I do <b>", "Show me"], thread.Select(static said => Text(said, "comment")));
        Assert.Equal((0, 1), (await Unseen(Client), await Unseen(other)));

        foreach (var (client, liked) in new[] { (other, true), (other, true), (Client, true) }) await Send(client, "like", $$"""{"post_id": "{{post}}", "like": {{(liked ? "true" : "false")}}}""");
        var seen = (await Feed(other)).First(said => Text(said, "id") == post);
        Assert.Equal((1, 2, true), (seen.GetProperty("likers_count").GetInt32(), seen.GetProperty("reply_count").GetInt32(), seen.GetProperty("liked").GetBoolean()));

        // what somebody has reported is gone for them alone
        await Send(other, "flag", $$"""{"post_id": "{{post}}", "flag": true}""");
        Assert.DoesNotContain(await Feed(other), said => Text(said, "id") == post);
        Assert.Contains(await Feed(Client), said => Text(said, "id") == post);
        Assert.Equal((int)ErrorCode.CommentNotDeleted, (await other.Post(Posts + "delete", $$"""{"post_id": "{{post}}"}""")).Code);
        Assert.Equal(0, (await Client.Post(Posts + "delete", $$"""{"post_id": "{{post}}"}""")).Code);
        Assert.Equal(0, await Unseen(other));
        Assert.NotEqual(0, (await Client.Post(Posts + "reply", $$"""{"parent_id": "{{answer}}", "comment": "Hello?"}""")).Code);
    }

    [Fact]
    public async Task Whoever_is_blocked_brings_no_news()
    {
        var other = AnotherClient();
        await other.BecomeMember("FRIEDA");
        var post = Text(await Send(Client, "post", Comment("Who has a moth twice?")), "post_id");
        var theirs = Text(await Send(other, "post", Comment("Who has two?")), "post_id");
        await Send(Client, "reply", $$"""{"parent_id": "{{theirs}}", "comment": "I do"}""");
        await Send(other, "post", Comment("A good read", "article:first-list"));
        await Client.Post("users://social/ignore", $$"""{"target_id": "{{other.Profile}}", "ignore": true}""");
        Clock.Advance(TimeSpan.FromSeconds(1));
        await Send(other, "reply", $$"""{"parent_id": "{{post}}", "comment": "Not you"}""");
        Assert.Equal(0, await Unseen(Client));
        Assert.Single((await Send(Client, "show_thread", $$"""{"post_id": "{{post}}"}""")).GetProperty("feed_posts").EnumerateArray());
        // nobody is promised an answer that they will not find
        async Task<int> Answers(SignedClient reader) => (await Feed(reader)).First(said => Text(said, "id") == post).GetProperty("reply_count").GetInt32();
        Assert.Equal((0, 1), (await Answers(Client), await Answers(other)));
        foreach (var (reader, count) in new[] { (Client, 0), (other, 1) })
            Assert.Contains($$"""article:first-list","feed_definition":{"root_post_count":{{count}}""", (await reader.Post("articles://articles/for_profile")).Text, StringComparison.Ordinal);
        // nor told of one by somebody else in a thread that they no longer see
        using var store = new Store(Path.Combine(Folder, "state.db"), readOnly: false);
        var told = new List<string?>();
        store.Listener = news => told.Add(news.Profile);
        foreach (var thread in new[] { post, theirs })
        {
            store.Begin();
            Feeds.Post.Write(store, Collector.AllIn("pellan").First(), Feeds.Feed.About("pellan"), long.Parse(thread, CultureInfo.InvariantCulture), new Saying("reply", new Dictionary<string, string>()), Clock.GetUtcNow());
            store.Commit();
        }
        Assert.Single(told, person => person == Client.Profile);
    }

    [Theory]
    [InlineData("", "trading:", 10001)]
    [InlineData("   ", "trading:", 10001)]
    [InlineData("\u200B\u2800", "trading:", 10001)]
    [InlineData("Hello", "trading:other", 14005)]
    [InlineData("Hello", "article:none", 14005)]
    [InlineData("Hello", "nothing", 14005)]
    [InlineData("You fucking moth", "trading:", 12012)]
    [InlineData("Greetings from Scunthorpe", "trading:", 0)]
    public async Task What_cannot_be_said_is_refused_with_its_reason(string text, string feed, int reason) =>
        Assert.Equal(reason, (await Client.Post(Posts + "post", Comment(text, feed))).Code);

    [Fact]
    public async Task People_have_room_and_take_their_time()
    {
        Assert.Equal((int)ErrorCode.TextTooLong, (await Client.Post(Posts + "post", Comment(new string('a', 201)))).Code);
        var answers = await Task.WhenAll(Enumerable.Range(0, 5).Select(number => Client.Post(Posts + "post", Comment($"Number {number}"))));
        Assert.Single(answers, static answer => answer.Code == 0);
        Assert.All(answers, static answer => Assert.Contains(answer.Code, new[] { 0, (int)ErrorCode.CommentTooSoon }));
        Clock.Advance(TimeSpan.FromSeconds(31));
        Assert.Equal(0, (await Client.Post(Posts + "post", Comment("Later"))).Code);
        var guest = AnotherClient();
        await guest.BecomeGuest();
        Assert.Equal((int)ErrorCode.CannotWrite, (await guest.Post(Posts + "post", Comment("Hello"))).Code);
    }

    [Fact]
    public async Task Collectors_talk_among_themselves_and_answer_within_minutes()
    {
        Clock.Advance(TimeSpan.FromMinutes(1));
        await Client.Get("users://profiles/active");
        Clock.Advance(TimeSpan.FromDays(20));
        await Client.Get("users://profiles/active");
        var first = await Feed(Client);
        Assert.InRange(first.Length, 20, 60);
        Assert.All(first, static said => Assert.DoesNotContain("{", Text(said, "comment")));
        // no sentence of an evening twice
        var evening = Clock.GetUtcNow().AddHours(-12);
        var lately = first.Where(said => said.GetProperty("created_at").GetDateTimeOffset() > evening).Select(static said => Text(said, "comment")).ToList();
        Assert.Equal(lately.Distinct(), lately);
        var liked = await Feed(Client, rest: """, "sorts": [{"likers_count": false}], "page_count": 5""");
        Assert.Equal(first.Select(static said => said.GetProperty("likers_count").GetInt32()).OrderDescending().Take(5), liked.Select(static said => said.GetProperty("likers_count").GetInt32()));
        Assert.NotEmpty(await Feed(Client, "article:first-list"));

        await Send(Client, "post", Comment("Good evening"));
        Clock.Advance(TimeSpan.FromMinutes(10));
        await Client.Get("users://profiles/active");
        Assert.Equal(1, await Unseen(Client));
        // nobody falls silent after a clock that was ahead
        using (var store = new Store(Path.Combine(Folder, "state.db"), readOnly: false))
            store.Run("UPDATE feeds_posts SET at = ?1 WHERE id = (SELECT max(id) FROM feeds_posts WHERE feed = 'pellan/trading:' AND root_id IS NULL AND places IS NOT NULL)", Clock.GetUtcNow().AddYears(50));
        // a year later it has not piled up
        for (var month = 0; month < 12; month++)
        {
            Clock.Advance(TimeSpan.FromDays(30));
            await Client.Get("users://profiles/active");
        }
        Assert.InRange((await Feed(Client, rest: """, "page_count": 500""")).Length, 20, 80);
    }
}
