using System.Text.Json;
using Velkor.Backend.Requests;
using Velkor.Backend.Worlds;
using Velkor.Testing;

namespace Velkor.Backend.Tests;

/// <summary>Letters and the newspaper.</summary>
public sealed class MailTests : BackendTest
{
    async Task<JsonElement[]> Letters() => [.. (await Client.Post("mail://mail_instances/find_available")).Data.GetProperty("mail_instances").EnumerateArray()];

    async Task<JsonElement[]> Articles(string query = "{}") => [.. (await Client.Post("articles://articles/for_profile", query)).Data.GetProperty("articles").EnumerateArray()];

    static string Text(JsonElement of, string member) => of.GetProperty(member).GetString()!;

    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(400);
        await Client.BecomeGuest();
        // the world begins a moment after the first person has come
        Clock.Advance(TimeSpan.FromMinutes(1));
        await Client.Get("users://profiles/active");
    }

    [Fact]
    public async Task Whoever_was_away_finds_one_letter_with_one_gift()
    {
        await Client.Get("users://profiles/active");
        Assert.Empty(await Letters());
        Clock.Advance(TimeSpan.FromDays(7));
        await Client.Get("users://profiles/active");
        await Client.Get("users://profiles/active");

        var letter = Assert.Single(await Letters());
        var body = $$"""{"instance_id": "{{Text(letter, "id")}}"}""";
        Assert.Equal("Good to see you", Text(letter.GetProperty("mail_definition"), "title"));
        Assert.Equal(1, (await Client.Get("mail://mail_instances/available_count")).Data.GetProperty("count").GetInt32());
        Assert.Equal("opened", Text((await Client.Post("mail://mail_instances/open", body)).Data.GetProperty("mail_instance"), "status"));
        Assert.Equal(0, (await Client.Get("mail://mail_instances/available_count")).Data.GetProperty("count").GetInt32());

        // a letter with a gift can't be thrown away, and is claimed once
        Assert.Equal(0, (await Client.Post("mail://mail_instances/remove", body)).Data.GetProperty("count").GetInt32());
        var claims = await Task.WhenAll(Enumerable.Range(0, 4).Select(_ => Client.Post("mail://mail_instances/claim", body)));
        Assert.Single(claims, static claim => claim.Code == 0);
        Assert.Empty(await Letters());
    }

    [Fact]
    public async Task Letters_come_by_mail_as_well_as_soon_as_somebody_wants_that()
    {
        Client.Keep(await Client.Post("auth://auth/register_user", $$"""
            {"profile_id": "{{Client.Profile}}", "user_name": "MATILDA", "auth_type": "google", "access": "M", "access_token": "{{Client.ProviderToken("google", "M")}}",
             "email": "matilda@example.com", "age_verification": true}
            """));
        async Task<int> CountMails()
        {
            Clock.Advance(TimeSpan.FromDays(7));
            await Client.Get("users://profiles/active");
            return Backend.Controls.Outbox.Count(static mail => mail is { To: "matilda@example.com", Subject: "Good to see you" });
        }

        Assert.Equal(0, await CountMails());
        await Client.Post("users://profiles/toggle_email", """{"email_opt_in": true}""");
        Assert.Equal(1, await CountMails());
        await Client.Post("users://profiles/toggle_email", """{"email_opt_in": false}""");
        Assert.Equal(1, await CountMails());
    }

    [Fact]
    public async Task Articles_appear_day_by_day_and_a_paper_each_monday()
    {
        var first = await Articles();
        Assert.Equal("first-list", Text(first.MaxBy(static article => Text(article, "calculated_date")), "id"));
        Assert.Single(first, static article => Text(article, "id").StartsWith("monday-", StringComparison.Ordinal));
        Clock.Advance(TimeSpan.FromDays(3));
        Assert.NotEqual("first-list", Text((await Articles()).MaxBy(static article => Text(article, "calculated_date")), "id"));
        Clock.Advance(TimeSpan.FromDays(57));
        var later = await Articles("""{"sorts": [{"calculated_date": false}], "page_count": 0}""");
        Assert.InRange(later.Length, 20, 30);
        Assert.All(later, static article => Assert.DoesNotContain("{", Text(article, "title")));
        var paper = later.First(static article => Text(article, "id").StartsWith("monday-", StringComparison.Ordinal));
        Assert.DoesNotContain(paper.GetProperty("widgets").EnumerateArray(), static widget => widget.GetProperty("data").ToString().Contains("{set}", StringComparison.Ordinal));
        Assert.All(await Articles("""{"filter_fields": {"or": [{"type": "How to Play"}, {"type": "Misc"}]}}"""), static article => Assert.Contains(Text(article, "type"), new[] { "How to Play", "Misc" }));
    }

    [Fact]
    public async Task The_gift_of_the_week_can_be_taken_until_the_next_paper()
    {
        static (string Id, string Status) GiftIn(IEnumerable<JsonElement> articles) => articles.Where(static article => Text(article, "id").StartsWith("monday-", StringComparison.Ordinal))
            .SelectMany(static article => article.GetProperty("widgets").EnumerateArray()).Where(static widget => Text(widget, "type") == "claimable_widget")
            .Select(static widget => (Text(widget, "id"), Text(widget, "status"))).First();
        Task<Reply> Claim(string id) => Client.Post("articles://claimable_widget_instances/claim", $$$"""{"filter_fields": {"widget_id": "{{{id}}}"}}""");

        var gift = GiftIn(await Articles());
        Assert.Equal(0, (await Claim(gift.Id)).Code);
        Assert.Equal((int)ErrorCode.ArticleClaimed, (await Claim(gift.Id)).Code);
        Assert.Equal("claimed", GiftIn(await Articles()).Status);
        Clock.Advance(TimeSpan.FromDays(7));
        var next = GiftIn(await Articles("""{"sorts": [{"publish_at": false}]}"""));
        Assert.Equal("unclaimed", next.Status);
        Clock.Advance(TimeSpan.FromDays(7));
        Assert.Equal((int)ErrorCode.ArticleNotClaimable, (await Claim(next.Id)).Code);
    }

    [Fact]
    public async Task What_was_read_and_liked_is_remembered()
    {
        int Unread(Reply reply) => reply.Data.GetProperty("num").GetInt32();
        var unread = Unread(await Client.Get("articles://articles/count_unread"));
        await Client.Post("articles://articles/view", """{"filter_fields": {"id": "first-list"}}""");
        Assert.Equal(unread - 1, Unread(await Client.Get("articles://articles/count_unread")));
        var likes = (await Articles("""{"filter_fields": {"id": "first-list"}}"""))[0].GetProperty("likes").GetInt32();
        await Client.Post("articles://articles/like", """{"article_id": "first-list"}""");
        await Client.Post("articles://articles/like", """{"article_id": "first-list"}""");
        var liked = (await Articles("""{"filter_fields": {"id": "first-list"}}"""))[0];
        Assert.Equal((likes + 1, true, true), (liked.GetProperty("likes").GetInt32(), liked.GetProperty("liked").GetBoolean(), liked.GetProperty("viewed").GetBoolean()));
        await Client.Get("articles://articles/mark_all_read");
        Assert.Equal(0, Unread(await Client.Get("articles://articles/count_unread")));
    }

    /// <summary>What an article names must exist in its world, in both languages.</summary>
    [Fact]
    public void Every_world_has_news()
    {
        foreach (var world in WorldCatalogue.Editions.Select(WorldCatalogue.Of))
        {
            var articles = Velkor.Backend.Articles.Article.In(world, 20_000, DateTimeOffset.UnixEpoch.AddDays(20_100)).ToList();
            Assert.InRange(articles.Count, 14, 40);
            foreach (var widget in articles.SelectMany(static article => article.Widgets))
            {
                if (widget.Kind is "cards" or "film") Assert.All(widget.Content.Split(' '), id => Assert.NotNull(world.FindCard(id)));
                Assert.Contains(widget.Key, Texts.Of("Articles", Languages.German));
            }
        }
    }
}
