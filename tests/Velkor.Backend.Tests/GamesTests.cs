using System.Text.Json;

namespace Velkor.Backend.Tests;

public sealed class GamesTests : BackendTest
{
    /// <summary>An evening, an hour into the games, and the morning after.</summary>
    [Fact]
    public async Task A_card_follows_the_games_of_its_player()
    {
        Clock.Advance(TimeSpan.FromHours(8));
        await Client.BecomeGuest();
        var rubric = (await Client.Post("contests://scoring_rubrics/find", """{"filter_fields": {"is_default": true}}""")).Data.GetProperty("scoring_rubrics")[0].GetProperty("rubric");
        var evening = await FindScores();
        var playing = evening.Where(static card => card.Value.GetProperty("playing_now").GetBoolean()).ToList();
        Assert.InRange(playing.Count, 20, 100);
        foreach (var game in evening.Values.SelectMany(static scores => scores.GetProperty("games").EnumerateArray()).Where(static game => game.TryGetProperty("stats", out _)))
        {
            var worth = game.GetProperty("stats").EnumerateObject().Sum(part => part.Value.EnumerateObject().Sum(play =>
                play.Value.GetDouble() * rubric.GetProperty(part.Name).GetProperty(play.Name).GetDouble()));
            Assert.Equal(game.GetProperty("game_points").GetDouble(), worth, 3);
        }

        Clock.Advance(TimeSpan.FromHours(12));
        await Client.BecomeGuest();
        var morning = await FindScores();
        Assert.All(playing, card => Assert.Equal("finished", morning[card.Key].GetProperty("games")[0].GetProperty("status").GetString()));
        Assert.Contains(playing, card => GamePoints(morning[card.Key]) != GamePoints(card.Value));
        Assert.Equal(4, morning.Values.Select(static scores => scores.GetProperty("heat_index_tier").GetString()).Distinct().Count());
    }

    [Theory]
    [InlineData("pellan", 600, "SP RP C SS")]
    [InlineData("frostel", 90, "WAN KEE HER DRE SOV")]
    public async Task The_hottest_of_each_kind_lead_the_board(string edition, int players, string positions)
    {
        using var client = AnotherClient();
        client.App = edition;
        await client.BecomeGuest();
        var board = await Board("");
        Assert.Equal(players, board.Count);
        var tiers = board.Select(static entry => entry.GetProperty("meta").GetProperty("heat_index_tier").GetString()).ToList();
        Assert.Equal(["heat-white-hot", "heat-hot", "heat-warm", "heat-cool"], tiers.Where((tier, place) => place == 0 || tiers[place - 1] != tier));
        Assert.Equal(players / 2, tiers.Count(static tier => tier == "heat-cool"));
        // before, nobody who starts a game ever became hot
        foreach (var position in positions.Split(' '))
            Assert.Contains(board.Take(players / 5), entry => entry.GetProperty("meta").GetProperty("contest_player").GetProperty("primary_position").GetString() == position);
        Assert.All(await Board(""", "heat_index_tier": ["heat-hot"]"""), static entry => Assert.InRange(entry.GetProperty("score").GetDouble(), 80, 94));

        async Task<List<JsonElement>> Board(string filter)
        {
            var answer = await client.Post("leaderboards://leaderboard_entries/get",
                $$"""{"filter_fields": {"app": "{{edition}}", "type": "contest_player", "subtype": "heat_index", "source": "overall"{{filter}}}, "page_count": 1000}""");
            return [.. answer.Data.GetProperty("leaderboard").GetProperty("entries").EnumerateArray()];
        }
    }

    [Fact]
    public async Task A_clock_that_begins_in_1970_has_games_behind_it()
    {
        Clock.Advance(DateTimeOffset.UnixEpoch - Clock.GetUtcNow());
        await Client.BecomeGuest();
        Assert.Contains(await FindScores(), static card => GamePoints(card.Value) != 0);
    }

    static double GamePoints(JsonElement scores) => scores.GetProperty("games")[0].GetProperty("game_points").GetDouble();

    async Task<Dictionary<string, JsonElement>> FindScores() => (await Client.Post("collectibles://collectible_binder/find", """{"filter_fields": {"is_scoring": true}}"""))
        .Data.GetProperty("collectible_definitions").EnumerateArray().ToDictionary(static card => card.GetProperty("id").GetString()!, static card => card.GetProperty("scores"));
}
