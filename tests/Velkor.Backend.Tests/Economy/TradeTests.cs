using System.Text.Json;
using Velkor.Backend.Collection;
using Velkor.Backend.Collectors;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;
using Velkor.Testing;

namespace Velkor.Backend.Tests.Economy;

public sealed class TradeTests : BackendTest
{
    const string Trades = "trading://trades";

    static readonly World World = WorldCatalogue.Of("pellan");

    /// <summary>A card that the person has, and one that a collector who is there has twice.</summary>
    async Task<(string Mine, string Theirs, Collector Collector)> Meet()
    {
        Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(9);
        await Client.BecomeMember();
        Clock.Advance(TimeSpan.FromMinutes(1));
        await Client.Get("users://profiles/active");
        using var store = new Store(Path.Combine(Folder, "state.db"), readOnly: true);
        var owned = Ownership.Of(store, Client.Profile!).Keys.Select(World.FindCard).OfType<Card>().ToList();
        foreach (var collector in Collector.AllIn("pellan").Where(collector => collector.IsOnline(Clock.GetUtcNow())))
        {
            var shelf = Shelf.Read(store, collector)!;
            var mine = owned.Find(card => shelf[card] == 0);
            var theirs = World.Cards.FirstOrDefault(card => !card.IsAward && shelf[card] > 1 && !owned.Contains(card) && card.Parallel == mine?.Parallel);
            if (mine is not null && theirs is not null) return (mine.Id, theirs.Id, collector);
        }
        throw new InvalidOperationException("Nobody is there to trade with");
    }

    Task<Reply> Propose(string mine, string theirs, Collector to, string comment = "") => Client.Post(Trades + "/create",
        $$"""{"comment": "{{comment}}", "to_id": "{{to.Profile}}", "to_definition_ids": {"{{theirs}}": 1}, "from_definition_ids": {"{{mine}}": 1} }""");

    Task<Reply> Lock(string card, bool on) => Client.Post("collectibles://collectible_binder/lock", $$"""{"preferences": {"{{card}}": {{(on ? "true" : "false")}}} }""");

    async Task<int> Owned(string card, string? profile = null) => (await Client.Post("collectibles://collectible_binder/find",
        $$"""{"profile_id": "{{profile ?? Client.Profile}}", "filter_fields": {"id": ["{{card}}"]} }""")).Data.GetProperty("collectible_definitions")[0].GetProperty("owned_count").GetInt32();

    async Task<JsonElement> Latest() => (await Client.Post(Trades, """{"sorts": [{"modified_at": false}, {"id": false}]}""")).Data.GetProperty("trades")[0];

    async Task<IEnumerable<string?>> FinishedMissions() => (await Client.Post("quests://quest_instances/quests_for_profile")).Data.GetProperty("quest_instances").EnumerateArray()
        .Where(static quest => quest.GetProperty("status").GetString() == "claimable").Select(static quest => quest.GetProperty("quest_definition_id").GetString()).Order();

    async Task<string?> State() => (await Latest()).GetProperty("trade_state").GetString();

    [Fact]
    public async Task A_fair_offer_is_accepted_after_a_moment_and_the_cards_change_hands()
    {
        var (mine, theirs, collector) = await Meet();
        var before = await Owned(theirs, collector.Profile);

        Assert.Equal(12012, (await Propose(mine, theirs, collector, "Give it to me, bitch")).Code);
        Assert.Equal(0, (await Propose(mine, theirs, collector, "What do you think?")).Code);
        Assert.Equal(("pending", "What do you think?"), (await State(), (await Latest()).GetProperty("comments")[0].GetProperty("comment").GetString()));
        Assert.Contains("first-trade", await FinishedMissions());
        Clock.Advance(TimeSpan.FromMinutes(3));

        Assert.Equal("accepted", await State());
        Assert.Equal((0, 1), (await Owned(mine), await Owned(theirs)));
        Assert.Equal((1, before - 1), (await Owned(mine, collector.Profile), await Owned(theirs, collector.Profile)));
        Assert.Empty(Books.FindDifferences(Folder));
    }

    [Fact]
    public async Task Whoever_owns_more_is_visited_and_can_accept_once()
    {
        await Meet();
        await Backend.Controls.Grant(Client.Profile!, """{"collectibles": {"pe3111001": 2, "pe2611002": 2, "pe2011003": 2, "pe3311002": 2, "pe2711001": 2}}""");
        Clock.Advance(TimeSpan.FromHours(1));

        Assert.Equal(1, (await Client.Get(Trades + "/pending_count")).Data.GetProperty("count").GetInt32());
        var offer = await Latest();
        var seen = $$$"""{"filter_fields": {"id": "{{{offer.GetProperty("id")}}}", "trade_state_id": "{{{offer.GetProperty("trade_state_id")}}}"}}""";
        var (given, asked) = (CardOf("from_collectibles"), CardOf("to_collectibles"));
        string CardOf(string side) => offer.GetProperty(side).GetProperty("definition_ids").EnumerateObject().First().Name;

        await Lock(asked, on: true);
        Assert.Equal(12017, (await Client.Post(Trades + "/accept", seen)).Code);
        await Lock(asked, on: false);
        Assert.Equal(0, (await Client.Post(Trades + "/accept", seen)).Code);
        Assert.Equal(12008, (await Client.Post(Trades + "/accept", seen)).Code);
        Assert.Equal(1, await Owned(given));
        Assert.Empty(Books.FindDifferences(Folder));
    }

    [Fact]
    public async Task A_new_profile_is_no_source_of_cards_whoever_makes_the_offer()
    {
        Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(9);
        await Client.BecomeMember();
        using var other = await AnotherClient().BecomeMember("FRIEDA");
        var (common, rare) = (CardOf(1), CardOf(4));
        await Backend.Controls.Grant(Client.Profile!, $$$"""{"collectibles": {"{{{common}}}": 1}}""");
        await Backend.Controls.Grant(other.Profile!, $$$"""{"collectibles": {"{{{rare}}}": 1}}""");

        Assert.Equal(12001, (await Offer(other, rare, common, Client)).Code);
        Assert.Equal(12014, (await Offer(Client, common, rare, other)).Code);
        Clock.Advance(TimeSpan.FromDays(3));
        Assert.Equal(0, (await Offer(Client, common, rare, other)).Code);

        static string CardOf(int printing) => World.Cards.First(card => !card.IsAward && card.Parallel.Order == printing).Id;
        static Task<Reply> Offer(SignedClient from, string gives, string asks, SignedClient to) => from.Post(Trades + "/create",
            $$"""{"to_id": "{{to.Profile}}", "to_definition_ids": {"{{asks}}": 1}, "from_definition_ids": {"{{gives}}": 1} }""");
    }

    [Fact]
    public async Task Nothing_moves_when_half_of_it_can_not()
    {
        var (mine, theirs, collector) = await Meet();
        using var guest = await AnotherClient().BecomeGuest();
        Assert.Equal(12001, (await guest.Post(Trades + "/create", $$"""{"to_id": "{{collector.Profile}}", "to_definition_ids": {"{{theirs}}": 1}, "from_definition_ids": {"{{mine}}": 1} }""")).Code);
        Assert.Equal(12003, (await Propose(theirs, mine, collector)).Code);
        Assert.Equal(0, (await Propose(mine, theirs, collector)).Code);
        Assert.Equal(12014, (await Propose(mine, theirs, collector)).Code);
        await Lock(mine, on: true);
        Clock.Advance(TimeSpan.FromMinutes(3));

        Assert.Equal("pending", await State());
        Assert.Equal((1, 0), (await Owned(mine), await Owned(theirs)));
        Clock.Advance(TimeSpan.FromDays(1));
        Assert.Equal("expired", await State());
    }
}
