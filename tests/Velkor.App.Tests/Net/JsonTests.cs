using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using Velkor.Services;

namespace Velkor.App.Tests.Net;

public sealed class JsonTests : AppRunTest
{
    sealed class Loose
    {
        public bool Flag { get; init; }
        public int Whole { get; init; }
        public long Long { get; init; }
        public float Broken { get; init; }
        public string? Text { get; init; }
        public DateTime At { get; init; }

        [JsonConverter(typeof(RecordOrNumber<Level>))]
        public Level? Level { get; init; }
    }

    sealed record Level(int Number);

    [Theory]
    [InlineData("flag", "1", true)]
    [InlineData("flag", "\"Yes\"", true)]
    [InlineData("flag", "\" yes\"", false)]
    [InlineData("flag", "\"2\"", false)]
    [InlineData("flag", "null", null)]
    [InlineData("whole", "3.99", 3)]
    [InlineData("whole", "-3.99", -3)]
    [InlineData("whole", "5000000000", null)]
    [InlineData("whole", "\"3\"", null)]
    [InlineData("whole", "null", null)]
    [InlineData("long", "7", 7L)]
    [InlineData("broken", "0.1", 0.1f)]
    [InlineData("text", "5000000000", "5000000000")]
    [InlineData("text", "1.5", "1.5")]
    public void Loose_values_find_their_type_and_others_spoil_the_document(string member, string json, object? expected)
    {
        var document = $$"""{"{{member}}": {{json}}, "unknown": [1]}""";
        if (expected is null)
        {
            Assert.Throws<JsonException>(() => JsonMapper.Read<Loose>(document));
            return;
        }
        var property = typeof(Loose).GetProperties().Single(property => property.Name.Equals(member, StringComparison.OrdinalIgnoreCase));
        Assert.Equal(expected, property.GetValue(JsonMapper.Read<Loose>(document)));
    }

    [Fact]
    public void A_moment_is_one_in_utc_and_a_level_may_be_a_number()
    {
        var noon = new DateTime(2026, 1, 1, 12, 0, 0, DateTimeKind.Utc);
        foreach (var text in (string[])["2026-01-01T12:00:00Z", "2026-01-01 12:00:00", "2026-01-01T14:00:00+02:00"])
        {
            var at = JsonMapper.Read<Loose>($$"""{"at": "{{text}}"}""")!.At;
            Assert.Equal((noon, DateTimeKind.Utc), (at, at.Kind));
        }
        Assert.Equal(1, JsonMapper.Read<Dictionary<string, int>>("""{"As It Stands": 1.5}""")!["As It Stands"]);
        Assert.Null(JsonMapper.Read<Loose>("""{"level": 3}""")!.Level);
        Assert.Equal(3, JsonMapper.Read<Loose>("""{"level": {"number": 3}}""")!.Level!.Number);
    }

    [Theory]
    [InlineData("a,,b", 3)]
    [InlineData("", 1)]
    public void Texts_with_commas_are_lists(string text, int count)
    {
        var list = JsonMapper.Read<CSVStringList>($"\"{text}\"")!;
        Assert.Equal(count, list.Count);
        Assert.Equal($"\"{text}\"", Encoding.UTF8.GetString(JsonMapper.Write(list)));
    }

    sealed class Everything : PagedRequest
    {
        public Everything()
        {
            AddFilter("name", 1);
            AddFilter("name", 2);
            AddGreaterThanFilter("name", 5);
            AddGreaterThanFilter("price", 1);
            AddLessThanFilter("price", 9);
            AddOrFilter("a", "x");
            AddOrFilter("b", null);
            AddFilter("tags", "old");
            HasAny("tags", ["new", "rare"]);
            AddAppFilter();
            AddSelect("id");
            AddSort("price", false);
            AddSort("name", true);
            AddUpdate("seen", true);
        }

        public void AskTwice() => AddGreaterThanFilter("price", 2);
        public void AskMore() => AddFilter("more", 1);
    }

    [Fact]
    public void A_query_has_the_form_that_the_backend_reads()
    {
        var request = new Everything();
        Same("""
            {"filter_fields": {"name": 1, "price": {"gt": 1, "lt": 9}, "or": [{"a": "x"}, {"b": null}],
                "tags": {"has_any": ["new", "rare"]}, "app": "pellan"},
             "select_fields": ["id"], "sorts": [{"price": false}, {"name": true}], "update_fields": {"seen": true}, "page": 1, "page_count": 150,
             "KEY_HAS_ANY": "has_any"}
            """, request);
        Same("""{"filter_fields": {}, "select_fields": [], "page": 1, "page_count": 150}""", new PagedSimpleRequest());
        Assert.Throws<ArgumentException>(request.AskTwice);

        var next = (Everything)request.ShallowCopy();
        next.Page = 3;
        next.AskMore();
        Assert.Equal((1, true), (request.Page, request.FilterFields.ContainsKey("more")));
    }

    static void Same(string expected, object request)
    {
        var (wanted, written) = (JsonDocument.Parse(expected).RootElement, JsonDocument.Parse(JsonMapper.Write(request)).RootElement);
        Assert.True(JsonElement.DeepEquals(wanted, written), Encoding.UTF8.GetString(JsonMapper.Write(request)));
    }
}
