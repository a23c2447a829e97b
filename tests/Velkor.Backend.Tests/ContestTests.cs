using System.Text.Json;
using Velkor.Backend.Collection;
using Velkor.Backend.Contests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;
using Velkor.Testing;

namespace Velkor.Backend.Tests;

/// <summary>The clock begins on a Sunday at noon.</summary>
public sealed class ContestTests : BackendTest
{
    const string Definitions = "contests://contest_definitions/", Instances = "contests://contest_instances/", Binder = "collectibles://collectible_binder/find";

    static readonly World World = WorldCatalogue.Of("pellan");

    static readonly IReadOnlyList<Card> Owned = [.. World.Sets.Take(4).SelectMany(static set => set.Waves).SelectMany(static wave => wave.Variants[0].Cards.Skip(1))];

    /// <summary>Somebody with an account, who owns most Base cards of a few sets.</summary>
    async Task Begin()
    {
        Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(90);
        await Client.BecomeMember();
        await Backend.Controls.Grant(Client.Profile!, $$$"""{"collectibles": { {{{string.Join(", ", Owned.Select(static card => $"\"{card.Id}\": 1"))}}} } }""");
    }

    async Task<JsonElement[]> FindOpen() => [.. (await Client.Post(Definitions + "eligible", """{"filter_fields": {"status": ["enrolling", "in_progress"]}}""")).Data.GetProperty("contest_definitions").EnumerateArray()];

    async Task<JsonElement> FindOpen(string kind) => (await FindOpen()).First(contest => IdOf(contest).Contains(kind, StringComparison.Ordinal));

    static string IdOf(JsonElement record) => record.GetProperty("id").GetString()!;

    Task<Reply> Join(string contest) => Client.Post(Instances + "join", $$"""{"contest_definition_id": "{{contest}}", "lineup": {} }""");

    async Task<JsonElement> FindEntry(string contest, SignedClient? client = null) =>
        (await (client ?? Client).Post(Instances + "find_instances", $$$"""{"filter_fields": {"contest_definition_id": "{{{contest}}}"}}""")).Data.GetProperty("contest_instances")[0];

    /// <summary>The cards that fit a slot and are not taken, as the picker asks for them.</summary>
    async Task<IEnumerable<string>> FindFitting(JsonElement slot)
    {
        var filters = slot.GetProperty("filters");
        string[] parts =
        [
            .. new[] { ("designation_id", "positions"), ("parallel_id", "parallels") }.Where(part => filters.GetProperty(part.Item2).GetArrayLength() > 0).Select(part => $"\"{part.Item1}\": {filters.GetProperty(part.Item2)}"),
            $$"""
            "tags": {"has_any": {{filters.GetProperty("tags")}}}, "is_scoring": true
            """,
        ];
        return (await Client.Post(Binder, $$"""{"mode": "mine", "filter_fields": { {{string.Join(", ", parts)}} }, "sorts": [{"boost": false}, {"name": true}]}""")).Data
            .GetProperty("collectible_definitions").EnumerateArray().Select(IdOf);
    }

    /// <summary>A card for each slot, none twice.</summary>
    async Task<string?[]> Choose(JsonElement contest, params string?[] without)
    {
        var chosen = new List<string?>();
        foreach (var slot in contest.GetProperty("contest_entry_slots").EnumerateArray()) chosen.Add((await FindFitting(slot)).First(card => !chosen.Contains(card) && !without.Contains(card)));
        return [.. chosen];
    }

    Task<Reply> PutUp(JsonElement entry, params string?[] cards)
    {
        var players = cards.Index().Where(static slot => slot.Item is not null).GroupBy(static slot => World.FindCard(slot.Item!)!.Person.Id)
            .Select(static player => $$"""
                "{{player.Key}}": {"name": "", "position": "", "definition_ids": { {{string.Join(", ", player.GroupBy(static slot => slot.Item).Select(static card => $"\"{card.Key}\": [{string.Join(", ", card.Select(static slot => slot.Index + 1))}]"))}} } }
                """);
        return Client.Post(Instances + "update_lineup", $$"""{"contest_instance_id": "{{IdOf(entry)}}", "lineup": { {{string.Join(", ", players)}} } }""");
    }

    Task<Reply> Claim(JsonElement entry) => Client.Post(Instances + "claim", $$"""{"id": "{{IdOf(entry)}}"}""");

    async Task<JsonElement> Board(string contest, string more = "\"page\": 1, \"page_count\": 250") => (await Client.Post($"leaderboards://leaderboard_entries/{(more.Contains("jump", StringComparison.Ordinal) ? "jump_to" : "get")}",
        $$$"""{"filter_fields": {"type": "contest", "subtype": "regular_2026", "source": "{{{contest}}}"}, "sorts": [{"rank_order": true}], {{{more}}} }""")).Data.GetProperty("leaderboard");

    async Task<int> Coins() => (await Client.Post("users://profiles/find_one", $$$"""{"filter_fields": {"id": "{{{Client.Profile}}}"} }""")).Data.GetProperty("profile").GetProperty("coins").GetInt32();

    [Fact]
    public async Task What_begins_in_the_new_year_belongs_to_a_season_that_people_see()
    {
        Clock.Advance(new DateTimeOffset(Clock.GetUtcNow().Year, 12, 31, 21, 0, 0, TimeSpan.Zero) - Clock.GetUtcNow());
        await Begin();
        Clock.Advance(TimeSpan.FromMinutes(1));
        var open = await FindOpen();
        var seasons = (await Client.Get("configuration://resources/get")).Data.GetProperty("Config").GetProperty("ContestSeasonFilter").GetString()!;
        Assert.All(open, contest => Assert.Contains($"{contest.GetProperty("season")}", seasons, StringComparison.Ordinal));
    }

    [Fact]
    public async Task An_evening_with_five_cards_from_dusk_to_the_prize()
    {
        await Begin();
        var contest = await FindOpen("five");
        var id = IdOf(contest);
        Assert.Equal(0, (await Join(id)).Code);
        Assert.Equal(13213, (await Join(id)).Code);
        Assert.DoesNotContain(await FindOpen(), open => IdOf(open) == id);
        var entry = await FindEntry(id);
        var cards = await Choose(contest);
        Assert.Equal(0, (await PutUp(entry, cards)).Code);
        Assert.Equal(0, (await PutUp(entry, [.. cards[..4], null])).Code);
        Assert.Equal(0, (await PutUp(entry, cards)).Code);
        Assert.Equal(13202, (await Claim(entry)).Code);

        Clock.Advance(TimeSpan.FromHours(7));
        entry = await FindEntry(id);
        Assert.Equal("in_progress", entry.GetProperty("contest_definition").GetProperty("status").GetString());
        Assert.Equal(13207, (await PutUp(entry, [null, .. cards[1..]])).Code);
        // nobody can give away what plays
        using (var store = new Store(Path.Combine(Folder, "state.db"), readOnly: true)) Assert.Equal((0, Hold.Lineup), Ownership.Free(store, Client.Profile!, World.FindCard(cards[0]!)!));

        Clock.Advance(TimeSpan.FromMinutes(179));
        var (ranking, board) = (await FindEntry(id), await Board(id));
        Assert.Equal("ranking", ranking.GetProperty("contest_definition").GetProperty("status").GetString());
        Clock.Advance(TimeSpan.FromMinutes(20));
        entry = await FindEntry(id);
        Assert.Equal(("final", true), (entry.GetProperty("contest_definition").GetProperty("status").GetString(), entry.GetProperty("claimable").GetBoolean()));
        Assert.Equal(40, board.GetProperty("total_count").GetInt32());
        Assert.Equal(board.GetRawText(), (await Board(id)).GetRawText());
        Assert.Equal((ranking.GetProperty("place").GetInt32(), ranking.GetProperty("total").GetDouble()), (entry.GetProperty("place").GetInt32(), entry.GetProperty("total").GetDouble()));
        Assert.Equal(entry.GetProperty("total").GetDouble(), entry.GetProperty("contest_instance_scores").EnumerateArray().Sum(static scored => scored.GetProperty("total_points").GetDouble()), 0.5);
        Assert.InRange(entry.GetProperty("total").GetDouble(), 5, 150);

        Assert.Equal(1, (await Client.Get(Instances + "claimable_count")).Data.GetProperty("count").GetInt32());
        var before = await Coins();
        Assert.Equal(0, (await Claim(entry)).Code);
        Assert.Equal(13211, (await Claim(entry)).Code);
        Assert.Equal(before + entry.GetProperty("redeemable").GetProperty("coins").GetInt32(), await Coins());
        using (var store = new Store(Path.Combine(Folder, "state.db"), readOnly: true)) Assert.Equal((1, Hold.None), Ownership.Free(store, Client.Profile!, World.FindCard(cards[0]!)!));
        Assert.Empty(Books.FindDifferences(Folder));
    }

    [Fact]
    public async Task A_weekend_with_three_swaps_and_milestones()
    {
        await Begin();
        Clock.Advance(TimeSpan.FromDays(1));
        var contest = await FindOpen("nine");
        var id = IdOf(contest);
        await Join(id);
        var cards = await Choose(contest);
        await PutUp(await FindEntry(id), cards);

        Clock.Advance(TimeSpan.FromDays(5));
        var entry = await FindEntry(id);
        var early = entry.GetProperty("total").GetDouble();
        Assert.True(early > 0);
        // the last three slots take the same people: to move cards among them is no swap
        Assert.Equal(0, (await PutUp(entry, [.. cards[..6], cards[7], cards[6], cards[8]])).Code);
        Assert.Equal(0, (await FindEntry(id)).GetProperty("swap_count").GetInt32());
        var others = await Choose(contest, cards);
        Assert.Equal(13207, (await PutUp(entry, [.. others[..4], .. cards[4..]])).Code);
        Assert.Equal(0, (await PutUp(entry, [.. others[..2], .. cards[2..]])).Code);
        Assert.Equal(0, (await PutUp(entry, [.. others[..3], .. cards[3..]])).Code);
        Assert.Equal(13207, (await PutUp(entry, [.. others[..4], .. cards[4..]])).Code);
        entry = await FindEntry(id);
        // what the old cards have brought stays
        Assert.Equal((3, early), (entry.GetProperty("swap_count").GetInt32(), entry.GetProperty("total").GetDouble()));

        Clock.Advance(TimeSpan.FromDays(1.5));
        entry = await FindEntry(id);
        Assert.True(entry.GetProperty("total").GetDouble() > early);
        Assert.Equal(60, (await Board(id)).GetProperty("total_count").GetInt32());
        Assert.Equal(0, (await Claim(entry)).Code);
        Assert.Equal(1, await CountClaimable());
        foreach (var milestone in entry.GetProperty("contest_definition").GetProperty("contest_milestones").EnumerateArray())
        {
            var isReached = entry.GetProperty("contest_milestone_instance").GetProperty("accrued_value").GetInt32() >= milestone.GetProperty("score_threshold").GetInt32();
            Assert.Equal(isReached ? 0 : 14002, (await ClaimMilestone(milestone)).Code);
            if (isReached) Assert.Equal(14001, (await ClaimMilestone(milestone)).Code);
        }
        Assert.Equal(0, (await FindEntry(id)).GetProperty("contest_milestone_instance").GetProperty("claimable_count").GetInt32());
        Assert.Equal(0, await CountClaimable());
        Assert.Empty(Books.FindDifferences(Folder));

        async Task<int> CountClaimable() => (await Client.Post(Instances + "find_instances", """{"filter_fields": {"claimable": true}}""")).Data.GetProperty("total_count").GetInt32();
        Task<Reply> ClaimMilestone(JsonElement milestone) => Client.Post("contests://contest_milestone_instances/claim", $$"""{"contest_instance_id": "{{IdOf(entry)}}", "contest_milestone_id": "{{IdOf(milestone)}}"}""");
    }

    [Fact]
    public async Task A_milestone_that_was_reached_stays_so_when_points_are_lost_afterwards()
    {
        await Begin();
        Clock.Advance(TimeSpan.FromDays(1));
        var id = IdOf(await FindOpen("nine"));
        var contest = Contest.Find(World, id)!;
        // some end below what they had
        var (cards, lost) = Enumerable.Range(0, 5000).Select(Try).First(static tried => tried.Lost > 0);
        await Join(id);
        var entry = await FindEntry(id);
        Assert.Equal(0, (await PutUp(entry, cards)).Code);
        Clock.Advance(contest.End.AddSeconds(-1) - Clock.GetUtcNow());
        var before = (await FindEntry(id)).GetProperty("contest_milestone_instance").GetRawText();
        Clock.Advance(TimeSpan.FromMinutes(1));
        entry = await FindEntry(id);
        Assert.Equal(before, entry.GetProperty("contest_milestone_instance").GetRawText());
        Assert.True(entry.GetProperty("total").GetDouble() < lost);
        Assert.Equal(0, (await Client.Post("contests://contest_milestone_instances/claim", $$"""{"contest_instance_id": "{{IdOf(entry)}}", "contest_milestone_id": "{{Participation.MilestoneId(contest, lost)}}"}""")).Code);

        (string?[] Cards, int Lost) Try(int number)
        {
            var (dice, chosen) = (new Dice($"lineup {number}"), new List<Card>());
            foreach (var slot in contest.Plan.Slots)
            {
                var fitting = Owned.Where(card => slot.Fits(card) && chosen.TrueForAll(other => other.Person != card.Person)).ToList();
                chosen.Add(fitting[(int)(dice.Next() * fitting.Count)]);
            }
            string?[] ids = [.. chosen.Select(static card => card.Id)];
            var tried = new Entry(0, "", contest, contest.Opens, [new StoredLineup(contest.Opens, ids)], 0, false, null, 0, 0, null);
            var (best, total) = (Participation.BestOf(tried, contest.End), Participation.ScoreOf(tried, contest.End));
            return (ids, contest.Plan.Milestones.FirstOrDefault(points => best >= points && total < points));
        }
    }

    [Fact]
    public async Task Nobody_ends_above_the_most_points_that_they_have_had()
    {
        await Begin();
        var contest = Contest.Find(World, IdOf(await FindOpen("stakes")))!;
        var fitting = contest.Plan.Slots.Select(slot => World.Cards.Where(slot.Fits).ToList()).ToList();
        for (var number = 0; number < 1000; number++)
        {
            var dice = new Dice($"lineup {number}");
            var lineup = new StoredLineup(contest.Opens, [.. fitting.Select(cards => cards[(int)(dice.Next() * cards.Count)].Id)]);
            var entry = new Entry(0, "", contest, contest.Opens, [lineup], 0, false, null, 0, 0, null);
            Assert.InRange(Participation.ScoreOf(entry, contest.End), double.MinValue, Participation.BestOf(entry, contest.End));
        }
    }

    [Fact]
    public async Task Four_evenings_for_a_fee()
    {
        await Begin();
        var contest = await FindOpen("stakes");
        var id = IdOf(contest);
        await Backend.Controls.Grant(Client.Profile!, """{"coins": 500}""");
        var before = await Coins();
        Assert.Equal(0, (await Join(id)).Code);
        Assert.Equal(before - 500, await Coins());
        for (var evening = 0; evening < 4; evening++)
        {
            Clock.Advance(TimeSpan.FromDays(1));
            Assert.Equal(0, (await PutUp(await FindEntry(id), await Choose(contest))).Code);
        }
        Clock.Advance(TimeSpan.FromHours(8.5));
        Assert.Equal(13214, (await PutUp(await FindEntry(id))).Code);
        Clock.Advance(TimeSpan.FromDays(1));

        var entry = await FindEntry(id);
        var me = (await Board(id, $"\"jump_to_profile_id\": \"{Client.Profile}\", \"page_count\": 10")).GetProperty("entries").EnumerateArray().First(row => row.GetProperty("profile_id").GetString() == Client.Profile);
        Assert.Equal((entry.GetProperty("place").GetInt32(), entry.GetProperty("total").GetDouble()), (me.GetProperty("rank").GetInt32(), me.GetProperty("score").GetDouble()));
        Assert.Equal(0, (await Claim(entry)).Code);
        Assert.Equal(entry.TryGetProperty("redeemable", out _), entry.GetProperty("place").GetInt32() <= 10);
        Assert.Equal(0, (await Board(id, "\"page\": 1, \"filter_type\": \"following\"")).GetProperty("total_count").GetInt32());
        Assert.Empty(Books.FindDifferences(Folder));
    }

    [Fact]
    public async Task A_lineup_takes_only_what_is_allowed()
    {
        await Begin();
        var contest = await FindOpen("nine");
        var id = IdOf(contest);
        await Join(id);
        var entry = await FindEntry(id);
        var cards = await Choose(contest);
        var missing = World.Cards.First(card => card.Person.Position.Abbreviation == "SP" && card.Parallel.Order == 2 && !card.IsAward).Id;
        Assert.Equal(13217, (await PutUp(entry, missing)).Code);
        Assert.Equal(13216, (await PutUp(entry, [null, null, null, null, null, null, cards[6], cards[6]])).Code);
        Assert.Equal(10001, (await PutUp(entry, cards[1])).Code);
        Assert.Equal(10001, (await PutUp(entry, [.. cards, cards[0]])).Code);
        using var other = await AnotherClient().BecomeMember("FRIEDA");
        Assert.Equal(10005, (await other.Post(Instances + "update_lineup", $$"""{"contest_instance_id": "{{IdOf(entry)}}", "lineup": {} }""")).Code);
        using var guest = await AnotherClient().BecomeGuest();
        var refused = await guest.Post(Definitions + "eligible");
        Assert.Equal(13209, refused.Code);
        Assert.Contains("Cannot enter contests with unregistered profile", refused.Text);
        Assert.Equal(13209, (await guest.Post(Instances + "join", $$"""{"contest_definition_id": "{{id}}"}""")).Code);
    }

    [Fact]
    public async Task A_contest_can_be_full_or_cancelled_and_the_fee_comes_back_once()
    {
        await Begin();
        await Backend.Controls.Grant(Client.Profile!, """{"coins": 5000}""");
        var (five, stakes) = (IdOf(await FindOpen("five")), IdOf(await FindOpen("stakes")));
        await Backend.Controls.LimitContest(five, 10);
        Assert.Equal(13210, (await Join(five)).Code);

        var before = await Coins();
        await Join(stakes);
        Clock.Advance(TimeSpan.FromDays(1.5));
        await Backend.Controls.CancelContest(stakes);
        await Backend.Controls.CancelContest(stakes);
        Assert.Equal(before, await Coins());
        var entry = await FindEntry(stakes);
        Assert.Equal("cancelled", entry.GetProperty("contest_definition").GetProperty("status").GetString());
        Assert.Equal((13212, 13214), ((await Claim(entry)).Code, (await PutUp(entry)).Code));
        Clock.Advance(TimeSpan.FromDays(5));
        Assert.Equal(13212, (await Claim(entry)).Code);
        Assert.Empty(Books.FindDifferences(Folder));
    }

    /// <summary>A clock was two hours ahead when somebody entered: it isn't over before its last games.</summary>
    [Fact]
    public async Task A_clock_that_was_ahead_ends_no_contest_too_early()
    {
        await Begin();
        Clock.Advance(TimeSpan.FromHours(2));
        var five = await FindOpen("five");
        await Join(IdOf(five));
        await PutUp(await FindEntry(IdOf(five)), await Choose(five));
        Clock.Advance(TimeSpan.FromHours(-2));
        await Client.Get("users://profiles/active");
        Clock.Advance(TimeSpan.FromHours(8.5));
        var running = await Scores();
        Clock.Advance(TimeSpan.FromHours(2));

        Assert.NotEqual(running, await Scores());
        Assert.Equal(0, (await Claim(await FindEntry(IdOf(five)))).Code);

        async Task<double> Scores() => (await Board(IdOf(five))).GetProperty("entries").EnumerateArray().Sum(static entry => entry.GetProperty("score").GetDouble());
    }

    [Theory]
    [InlineData("pellan-nine-999999")]
    [InlineData("pellan-nine--999999")]
    public async Task There_is_no_contest_beyond_all_time(string contest)
    {
        await Begin();
        Assert.Equal(10005, (await Join(contest)).Code);
        Assert.Empty((await Client.Post(Definitions + "eligible", $$$"""{"filter_fields": {"id": ["{{{contest}}}"]}}""")).Data.GetProperty("contest_definitions").EnumerateArray());
    }

    /// <summary>Each evening is known by its games, and they by their scores.</summary>
    [Fact]
    public async Task Games_are_announced_and_scored()
    {
        await Begin();
        var games = (await FindOpen("five")).GetProperty("game_ids").GetRawText();
        Assert.Empty(await Scores());
        Clock.Advance(TimeSpan.FromHours(7));
        Assert.NotEmpty(await Scores());
        Clock.Advance(TimeSpan.FromHours(3));
        Assert.Equal(12, (await Scores()).Length);
        var found = (await Client.Post("contests://games/find", $$$"""{"filter_fields": {"id": {{{games}}}}, "sorts": [{"start_time": true, "id": true}]}""")).Data.GetProperty("games").EnumerateArray().ToArray();
        Assert.Equal(12, found.Length);
        Assert.All(found, static game => Assert.Equal("finished", game.GetProperty("status").GetString()));

        async Task<JsonElement[]> Scores() => [.. (await Client.Post("statistics://game_stats/find", $$$"""{"filter_fields": {"external_game_key": {{{games}}} } }""")).Data.GetProperty("game_stats").EnumerateArray()];
    }
}
