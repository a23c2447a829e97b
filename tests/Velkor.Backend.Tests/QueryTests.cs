/*
 * Checks how a JSON request body filters, sorts and pages a list, without starting a backend. Each
 * request goes through Run, which parses it and hands it to Query.Run with four fixed cards and
 * the table of fields a request may name. Results are compared as the joined ids of the cards, so
 * "adcb" states both the choice and the order. Requests that can't be understood, or that hold far
 * too many items, must end in a Refusal.
 */
using System.Text.Json;
using Velkor.Backend.Queries;
using Velkor.Backend.Requests;

namespace Velkor.Backend.Tests;

public sealed class QueryTests
{
    /// <summary>
    /// The expected id strings below rest on these values and on this order, which is also the
    /// order of an unsorted result. Year serves as the day in March 2026 for Made, so changing one
    /// moves the results of the date filters too.
    /// </summary>
    static readonly Card[] Cards =
    [
        new("a", "Red Fox", 3, true, ["rare"], null),
        new("b", "Blue Whale", 1, false, ["rare", "signed"], "x"),
        new("c", "Red Panda", 2, true, [], "y"),
        new("d", "Owl", 2, false, ["signed"], "x"),
    ];

    /// <summary>
    /// The names are those a request uses, and a dotted one can also be written nested: "set.id" or
    /// {"set": {"id": ...}}. With emptyIsNobody an empty list for "set.id" matches no card, whereas
    /// an empty list for "id" filters nothing.
    /// </summary>
    static readonly Fields<Card> Fields = new Fields<Card>()
        .Add("id", card => card.Id)
        .Add("name", card => card.Name)
        .Add("year", card => card.Year)
        .Add("owned", card => card.Owned)
        .Add("tags", card => card.Tags)
        .Add("set.id", card => card.Set, emptyIsNobody: true)
        .Add("made", card => card.Made);

    /// <summary>
    /// Some rows traced: 01:00 at +01:00 is midnight UTC on 2 March, the same instant as
    /// 1772409600, so "ge" keeps a, c and d and "le" keeps b, c and d. In a sort, false means
    /// descending: by year a (3) comes first, then d and c (both 2) by name, Owl before Red Panda,
    /// then b (1). Sorting by set puts the card without one first. Page 2 of 3 items leaves only d,
    /// and a page_count of 0 doesn't cut.
    /// </summary>
    [Theory]
    [InlineData("""{}""", "abcd")]
    [InlineData("""{"filter_fields": {"id": "b"}}""", "b")]
    [InlineData("""{"filter_fields": {"id": ["d", "a"]}}""", "ad")]
    [InlineData("""{"filter_fields": {"id": []}}""", "abcd")]
    [InlineData("""{"filter_fields": {"id": [""]}}""", "")]
    [InlineData("""{"filter_fields": {"year": [3, 1]}}""", "ab")]
    [InlineData("""{"filter_fields": {"set.id": []}}""", "")]
    [InlineData("""{"filter_fields": {"set": {"id": {"has_any": []}}}}""", "")]
    [InlineData("""{"filter_fields": {"made": {"ge": "2026-03-02T01:00:00+01:00"}}}""", "acd")]
    [InlineData("""{"filter_fields": {"made": {"le": 1772409600}}}""", "bcd")]
    [InlineData("""{"filter_fields": {"made": ["2026-03-02"]}}""", "cd")]
    [InlineData("""{"sorts": [{"made": false}]}""", "acdb")]
    [InlineData("""{"filter_fields": {"year": {"gt": 1, "lt": 3}}}""", "cd")]
    [InlineData("""{"filter_fields": {"year": {"ge": 2, "le": 2}}}""", "cd")]
    [InlineData("""{"filter_fields": {"year": {"!=": 2}, "owned": true}}""", "a")]
    [InlineData("""{"filter_fields": {"set.id": {"ne": null}, "id": {"ne": "b"}}}""", "cd")]
    [InlineData("""{"filter_fields": {"name": {"like": "red"}}}""", "ac")]
    [InlineData("""{"filter_fields": {"tags": {"has_any": ["signed", "gold"]}}}""", "bd")]
    [InlineData("""{"filter_fields": {"tags": {"has_any": "rare"}}}""", "ab")]
    [InlineData("""{"filter_fields": {"set": {"id": "x"}}}""", "bd")]
    [InlineData("""{"filter_fields": {"or": [{"id": "a"}, {"year": 2, "owned": false}]}}""", "ad")]
    [InlineData("""{"filter_fields": {"or": [{"id": "a"}, {"id": "b"}], "owned": true}}""", "a")]
    [InlineData("""{"sorts": [{"year": false}, {"name": true}]}""", "adcb")]
    [InlineData("""{"sorts": [{"set": {"id": true}}]}""", "abdc")]
    [InlineData("""{"page": 2, "page_count": 3}""", "d")]
    [InlineData("""{"page": 9, "page_count": 3}""", "")]
    [InlineData("""{"page": 2147483647, "page_count": 2147483647}""", "")]
    [InlineData("""{"page_count": 0}""", "abcd")]
    [InlineData("""{"KEY_HAS_ANY": "has_any", "select_fields": ["id"], "update_fields": {}}""", "abcd")]
    public void Requests_choose_order_and_cut(string request, string ids) =>
        Assert.Equal(ids, string.Concat(Run(request).Items.Select(card => card.Id)));

    /// <summary>
    /// Three cards pass the filter but the page holds one, so Total has to be counted before the
    /// cut.
    /// </summary>
    [Fact]
    public void The_total_counts_all_pages() => Assert.Equal(3, Run("""{"filter_fields": {"id": {"!=": "a"}}, "page_count": 1}""").Total);

    [Theory]
    [InlineData("""{"filter_fields": {"colour": 1}}""")]
    [InlineData("""{"filter_fields": {"name": {"like": 1}}}""")]
    [InlineData("""{"filter_fields": {"or": {"id": "a"}}}""")]
    [InlineData("""{"filter_fields": {"id": [["a"]]}}""")]
    [InlineData("""{"sorts": [{"colour": true}]}""")]
    [InlineData("""{"sorts": {"name": true}}""")]
    [InlineData("""{"page_count": -1}""")]
    public void What_makes_no_sense_is_refused(string request) =>
        Assert.Equal(ErrorCode.ModelValidation, Assert.Throws<Refusal>(() => Run(request)).Code);

    /// <summary>
    /// ITEMS becomes 40,000 copies of an item that is valid by itself, so it is the number of them
    /// that must be refused.
    /// </summary>
    [Theory]
    [InlineData("""{"sorts": [ITEMS]}""", """{"name": true}""")]
    [InlineData("""{"filter_fields": {"or": [ITEMS]}}""", """{"name": "Owl"}""")]
    public void What_has_no_end_is_refused(string request, string item) =>
        Assert.Throws<Refusal>(() => Run(request.Replace("ITEMS", string.Join(',', Enumerable.Repeat(item, 40_000)))));

    static Page<Card> Run(string request) => Query.Run(new Body(JsonDocument.Parse(request).RootElement), Cards, Fields);

    sealed record Card(string Id, string Name, int Year, bool Owned, string[] Tags, string? Set)
    {
        public DateTimeOffset Made => new(2026, 3, Year, 0, 0, 0, TimeSpan.Zero);
    }
}
