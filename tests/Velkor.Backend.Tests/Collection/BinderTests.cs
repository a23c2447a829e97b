using System.Text.Json;
using Velkor.Collectibles;
using Velkor.Testing;

namespace Velkor.Backend.Tests.Collection;

public sealed class BinderTests : BackendTest
{
    const string Service = "collectibles://collectible_binder/";

    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        await Client.BecomeGuest();
        await Backend.Controls.Grant(Client.Profile!, """{"collectibles": {"pe0111001": 3, "pe0111002": 1, "pe3111001": 1}}""");
    }

    [Theory]
    [InlineData("""{"mode": "mine", "filter_fields": {"year": 2023}}""", "pe0111001 pe0111002")]
    [InlineData("""{"mode": "mine", "filter_fields": {"year": "2023"}, "sorts": [{"checklist_num": false}]}""", "pe0111002 pe0111001")]
    [InlineData("""{"mode": "all", "filter_fields": {"id": ["pe3111001", "pe0111003", "pe0111001", "no"]}, "sorts": [{"ordered_ids": true}]}""", "pe3111001 pe0111003 pe0111001")]
    [InlineData("""{"mode": "all", "filter_fields": {"id": ["pe0111003", "pe0111001"], "is_owned": false}}""", "pe0111003")]
    [InlineData("""{"mode": "all", "filter_fields": {"id": ["pe0111001", "pe0000001"]}, "sorts": [{"newness": false}]}""", "pe0000001 pe0111001")]
    [InlineData("""{"mode": "unlocked", "sorts": [{"duplicates": false}], "page_count": 1}""", "pe0111001")]
    [InlineData("""{"mode": "favorites"}""", "")]
    public async Task A_binder_shows_what_is_asked_for(string request, string ids)
    {
        var reply = await Client.Post(Service + "find", request);
        Assert.Equal(ids, string.Join(' ', Ids(reply)));
    }

    [Fact]
    public async Task Each_page_that_is_listed_holds_cards()
    {
        var settings = (await Client.Get(Service + "context")).Data.GetProperty("binder_settings");
        foreach (var category in settings.GetProperty("binder_categories").EnumerateObject().Select(category => category.Value))
        {
            var pages = (await Client.Post(Service + "index", $$$"""{"mode": "mine", "sorts": [{"{{{category.GetProperty("SORT_KEY").GetString()}}}": true}]}""")).Data.GetProperty("index");
            var found = 0;
            foreach (var page in pages.EnumerateArray())
            {
                var cards = Ids(await Client.Post(Service + "find", $$$"""{"mode": "mine", "filter_fields": {"{{{category.GetProperty("FILTER_KEY").GetString()}}}": "{{{page.GetString()}}}"}}"""));
                Assert.NotEmpty(cards);
                found += cards.Length;
            }
            Assert.Equal(7, found);
        }
    }

    /// <summary>Clients look a screen up here before they open it, and everything that it names.</summary>
    [Fact]
    public async Task The_settings_of_all_screens_can_be_used()
    {
        var settings = (await Client.Get(Service + "context")).Data.GetProperty("binder_settings");
        Assert.Equal(typeof(ScreenTypes).GetFields().Select(field => field.GetRawConstantValue()).Except([ScreenTypes.SETS]).Order(), settings.GetProperty("screens").EnumerateObject().Select(screen => screen.Name).Order());
        foreach (var screen in settings.GetProperty("screens").EnumerateObject().Select(screen => screen.Value))
        {
            foreach (var category in screen.GetProperty("CATEGORIES").EnumerateArray())
            {
                var filters = category.GetProperty("FILTERS").EnumerateArray()
                    .Select(name => settings.GetProperty("binder_filters").GetProperty(name.GetString()!))
                    .Select(filter => $"\"{filter.GetProperty("FILTER_KEY")}\": {filter.GetProperty("FILTER_OPTIONS")[0].GetProperty("OPTION").GetRawText()}");
                foreach (var sort in category.GetProperty("SORTS").EnumerateArray().Select(name => settings.GetProperty("binder_sorts").GetProperty(name.GetString()!)))
                {
                    var sorts = sort.GetProperty("SORT_OPTIONS").EnumerateArray().Select(option => $"{{\"{option.GetProperty("SORT_KEY")}\": {option.GetProperty("OPTION").GetRawText()}}}");
                    var request = $$$"""{"mode": {{{screen.GetProperty("MODE").GetRawText()}}}, "filter_fields": {{{{string.Join(", ", filters)}}}}, "sorts": [{{{string.Join(", ", sorts)}}}]}""";
                    Assert.Equal(0, (await Client.Post(Service + "find", request)).Code);
                }
            }
        }
    }

    [Fact]
    public async Task Marks_stay_within_their_limits()
    {
        Assert.Equal((2, 25, 23), await Mark("lock", """{"pe0111001": true, "pe0111002": true, "pe0111003": true}"""));
        Assert.Equal((1, 100, 99), await Mark("tradelist", """{"pe0111001": true, "pe3111001": true}"""));
        Assert.Equal((1, 25, 24), await Mark("lock", """{"pe0111002": false}"""));
        Assert.Equal("pe0111001", Assert.Single(Ids(await Client.Post(Service + "find", """{"mode": "locked"}"""))));

        var wishes = string.Join(", ", Enumerable.Range(1, 60).Select(number => $"\"pe{(number <= 20 ? "061" : number <= 40 ? "031" : "051")}1{((number - 1) % 18) + 1:000}\": true"));
        var (changed, _, left) = await Mark("wishlist", $"{{{wishes}}}");
        Assert.Equal(0, left);
        Assert.Equal(50, changed);
        Assert.Equal((0, 50, 0), await Mark("wishlist", """{"pe0111001": true}"""));
    }

    [Fact]
    public async Task Others_see_the_cards_and_not_what_they_may_do_with_them()
    {
        await Mark("favorite", """{"pe0111001": true}""");
        using var reader = await AnotherClient().BecomeGuest();

        var card = (await reader.Post(Service + "find", $$"""{"mode": "favorites", "profile_id": "{{Client.Profile}}"}""")).Data.GetProperty("collectible_definitions")[0];

        Assert.Equal("pe0111001", card.GetProperty("id").GetString());
        Assert.Equal((3, 0, false), (card.GetProperty("owned_count").GetInt32(), card.GetProperty("my_owned_count").GetInt32(), card.GetProperty("favorited").GetBoolean()));
    }

    [Fact]
    public async Task What_others_need_is_found_among_ones_own_cards()
    {
        await Mark("lock", """{"pe3111001": true}""");
        using var other = await AnotherClient().BecomeGuest();
        await Backend.Controls.Grant(other.Profile!, """{"collectibles": {"pe0111001": 1, "pe0111003": 1}}""");
        var found = await Client.Post(Service + "find", $$$"""{"mode": "unlocked", "profile_id": "{{{other.Profile}}}", "filter_fields": {"they_need": true}}""");
        Assert.Equal(["pe0111002"], Ids(found));
        Assert.Equal(1, found.Data.GetProperty("collectible_definitions")[0].GetProperty("owned_count").GetInt32());
    }

    [Fact]
    public async Task The_newest_cards_come_first()
    {
        await Backend.Controls.Grant(Client.Profile!, """{"collectibles": {"pe0111002": 1}}""");
        Assert.Equal(["pe0111002", "pe3111001"], Ids(await Client.Get(Service + "recently_acquired")).Take(2));
    }

    [Fact]
    public async Task Words_find_people_and_clubs()
    {
        var cards = (await Client.Post(Service + "find", """{"filter_fields": {"id": "pe0111001"}}""")).Data.GetProperty("collectible_definitions")[0];
        var words = $"{cards.GetProperty("secondary_name").GetString()!.ToUpperInvariant()} heritage";
        Assert.Contains("pe0111001", Ids(await Client.Post(Service + "find", JsonSerializer.Serialize(new { search = words }))));
        // she is called Anaïs, which not every keyboard has
        Assert.NotEmpty(Ids(await Client.Post(Service + "find", """{"search": "quezalda anais"}""")));
        Assert.Empty(Ids(await Client.Post(Service + "find", """{"search": "nobody of this name"}""")));
    }

    async Task<(int Changed, int Limit, int Left)> Mark(string mark, string cards)
    {
        var data = (await Client.Post(Service + mark, $$"""{"preferences": {{cards}}}""")).Data;
        return (data.GetProperty("count").GetInt32(), data.GetProperty("total_count").GetInt32(), data.GetProperty("remaining_count").GetInt32());
    }

    static string[] Ids(Reply reply) => [.. reply.Data.GetProperty("collectible_definitions").EnumerateArray().Select(card => card.GetProperty("id").GetString()!)];
}
