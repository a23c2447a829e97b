using System.Text;
using System.Text.Json;
using Velkor.Backend.Requests;

namespace Velkor.Backend.Tests;

/// <summary>How a route's record becomes an answer, and a request's body values.</summary>
public sealed class AnswerTests
{
    static readonly DateTimeOffset Noon = new(2026, 3, 1, 13, 0, 0, TimeSpan.FromHours(1));

    public static TheoryData<object?, string> Answers => new()
    {
        { null, """{"status":200,"data":{}}""" },
        { true, """{"status":200,"data":true}""" },
        { new { UserName = "Ann", Email = (string?)null, Since = Noon }, """{"status":200,"data":{"user_name":"Ann","since":"2026-03-01T12:00:00.000Z"}}""" },
        { new Dictionary<string, int> { ["FILTER_KEY"] = 1, ["percentile_95"] = 2 }, """{"status":200,"data":{"FILTER_KEY":1,"percentile_95":2}}""" },
        { new WholeAnswer(new { Packs = new[] { new { PackId = "a" } } }), """{"packs":[{"pack_id":"a"}],"status":200}""" },
    };

    [Theory]
    [MemberData(nameof(Answers))]
    public void Records_are_written_as_clients_read_them(object? data, string expected)
    {
        var call = new Call("packs://packs/find", plain: false);
        call.Give(data);
        Assert.Equal(expected, Encoding.UTF8.GetString(call.Answer));
    }

    [Fact]
    public void A_map_is_read_with_the_kind_of_its_values()
    {
        Assert.Equal(new Dictionary<string, int> { ["a"] = 1, ["b"] = 3 }, Counts("""{"cards": {"a": 1, "b": 3}}"""));
        Assert.Empty(Counts("{}"));
    }

    [Theory]
    [InlineData("""{"cards": ["a"]}""")]
    [InlineData("""{"cards": {"a": 0}}""")]
    [InlineData("""{"cards": {"a": "1"}}""")]
    [InlineData("""{"cards": {"a": 1e99}}""")]
    public void A_map_of_anything_else_is_refused(string body) => Assert.Equal(ErrorCode.ModelValidation, Assert.Throws<Refusal>(() => Counts(body)).Code);

    static IReadOnlyDictionary<string, int> Counts(string body) =>
        new Body(JsonDocument.Parse(body).RootElement).Map("cards", static (map, card) => map.Count(card));
}
