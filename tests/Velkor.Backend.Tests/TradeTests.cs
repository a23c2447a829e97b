using System.Text.Json;
using Velkor.Backend.Collection;
using Velkor.Backend.Collectors;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;
using Velkor.Testing;

namespace Velkor.Backend.Tests;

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
        Assert.Equal(2, (await Latest()).GetProperty("comments").GetArrayLength());
        var said = $$"""{"id": "{{(await Latest()).GetProperty("id").GetString()}}", "comment": "Thank you"}""";
        Assert.Equal((0, (int)ErrorCode.CommentTooSoon), ((await Client.Post(Trades + "/comment", said)).Code, (await Client.Post(Trades + "/comment", said)).Code));
        Clock.Advance(TimeSpan.FromMinutes(3));
        Assert.Equal(collector.Profile, (await Latest()).GetProperty("comments")[3].GetProperty("commenter").GetString());
        // the last word is that of whoever blocks the other one
        Assert.Equal(0, (await Client.Post(Trades + "/comment", said)).Code);
        await Client.Post("users://social/ignore", $$"""{"target_id": "{{collector.Profile}}", "ignore": true}""");
        Clock.Advance(TimeSpan.FromMinutes(3));
        Assert.Equal(5, (await Latest()).GetProperty("comments").GetArrayLength());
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
        Assert.Equal(13304, (await Propose(mine, theirs, collector)).Code);
        await Lock(mine, on: true);
        Clock.Advance(TimeSpan.FromMinutes(3));

        Assert.Equal("pending", await State());
        Assert.Equal((1, 0), (await Owned(mine), await Owned(theirs)));
        Clock.Advance(TimeSpan.FromDays(1));
        // it was over some minutes ago, however late somebody looks
        var trade = await Latest();
        Assert.Equal(("expired", trade.GetProperty("expires_at").GetString()), (await State(), trade.GetProperty("modified_at").GetString()));
    }

    static string Change(JsonElement trade, string more = "") =>
        $$$"""{"filter_fields": {"id": "{{{trade.GetProperty("id")}}}", "trade_state_id": "{{{trade.GetProperty("trade_state_id")}}}"{{{more}}}}}""";

    static string Content(string gives, string asks) => $$""", "from_definition_ids": {"{{gives}}": 1}, "to_definition_ids": {"{{asks}}": 1}""";

    /// <summary>Two people who have been here for a while, each with a card of their own.</summary>
    async Task<(SignedClient Other, string Mine, string Theirs)> MeetSomebody()
    {
        Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(9);
        await Client.BecomeMember();
        var other = await AnotherClient().BecomeMember("FRIEDA");
        Clock.Advance(TimeSpan.FromDays(4));
        var cards = World.Cards.Where(static card => !card.IsAward && card.Parallel.Order == 3).Take(3).Select(static card => card.Id).ToList();
        await Backend.Controls.Grant(Client.Profile!, $$$"""{"collectibles": {"{{{cards[0]}}}": 1}}""");
        await Backend.Controls.Grant(other.Profile!, $$$"""{"collectibles": {"{{{cards[1]}}}": 1, "{{{cards[2]}}}": 1}}""");
        return (other, cards[0], cards[1]);
    }

    async Task<JsonElement> ProfileOf(string id) => (await Client.Post("users://profiles/find_with_options", $$$"""{"filter_fields": {"id": "{{{id}}}"}}""")).Data.GetProperty("profiles")[0];

    [Fact]
    public async Task A_collector_refuses_with_a_better_idea_and_rates_who_takes_it()
    {
        var (_, _, collector) = await Meet();
        using var store = new Store(Path.Combine(Folder, "state.db"), readOnly: true);
        var shelf = Shelf.Read(store, collector)!;
        var spares = World.Cards.Where(card => !card.IsAward && card.Parallel.Order == 1 && shelf[card] == 0).Take(6).Select(static card => card.Id).ToList();
        await Backend.Controls.Grant(Client.Profile!, $$$"""{"collectibles": {{{{string.Join(", ", spares.Select(static card => $"\"{card}\": 2"))}}}}}""");
        var wanted = World.Cards.First(card => card.Parallel.Order == 2 && shelf[card] > 1).Id;

        Assert.Equal(0, (await Propose(spares[0], wanted, collector)).Code);
        Clock.Advance(TimeSpan.FromMinutes(3));
        var better = await Latest();
        var asked = better.GetProperty("to_collectibles").GetProperty("definition_ids").EnumerateObject().Select(static card => card.Name).ToList();
        Assert.Equal(("pending", collector.Profile, 5), (better.GetProperty("trade_state").GetString(), better.GetProperty("from_id").GetString(), asked.Count));
        Assert.Contains(spares[0], asked);
        Assert.NotEqual("", better.GetProperty("comments")[0].GetProperty("comment").GetString());
        var rated = (await ProfileOf(Client.Profile!)).GetProperty("trader_rating_count").GetInt32();
        Assert.Equal(0, (await Client.Post(Trades + "/accept", Change(better))).Code);

        Assert.Equal((0, 1, 1), (rated, await Owned(wanted), await Owned(spares[0])));
        Assert.Equal(4, (await ProfileOf(Client.Profile!)).GetProperty("trader_rating").GetDouble());
        Assert.Empty(Books.FindDifferences(Folder));
    }

    [Fact]
    public async Task A_counter_offer_is_what_counts_and_both_say_how_it_was()
    {
        var (other, mine, theirs) = await MeetSomebody();
        var offer = (await Client.Post(Trades + "/create", $$"""{"to_id": "{{other.Profile}}", "comment": "Please"{{Content(mine, theirs)}}}""")).Data;
        var another = World.Cards.Where(static card => !card.IsAward && card.Parallel.Order == 3).ElementAt(2).Id;
        var better = (await other.Post(Trades + "/update", Change(offer, Content(another, mine)))).Data;
        Assert.Equal((other.Profile, offer.GetProperty("id").GetString()), (better.GetProperty("from_id").GetString(), better.GetProperty("id").GetString()));
        Assert.Equal(12008, (await Client.Post(Trades + "/accept", Change(offer))).Code);
        Assert.Equal(12009, (await Client.Post(Trades + "/cancel", Change(offer))).Code);
        Assert.Equal(0, (await Client.Post(Trades + "/comment", $$"""{"id": "{{offer.GetProperty("id").GetString()}}", "comment": "Even better"}""")).Code);
        using (var stranger = await AnotherClient().BecomeMember("GUSTAV")) Assert.Equal(12009, (await stranger.Post(Trades, Change(offer))).Code);
        Assert.Equal(0, (await Client.Post(Trades + "/accept", Change(better))).Code);
        Assert.Equal((0, 1, 0), (await Owned(mine), await Owned(another), await Owned(theirs)));

        foreach (var stars in (int[])[2, 5])
            Assert.Equal(0, (await Client.Post(Trades + "/rate", $$$"""{"filter_fields": {"id": "{{{offer.GetProperty("id").GetString()}}}"}, "update_fields": {"rating": {{{stars}}}}}""")).Code);
        var profile = await ProfileOf(other.Profile!);
        Assert.Equal((2, 1), (profile.GetProperty("trader_rating").GetInt32(), profile.GetProperty("trader_rating_count").GetInt32()));
        var seen = (await other.Post(Trades, Change(offer))).Data;
        // whoever has blocked somebody hears nothing more of them, and what was open between them is over
        var last = (await Client.Post(Trades + "/create", $$"""{"to_id": "{{other.Profile}}"{{Content(another, mine)}}}""")).Data;
        await other.Post("users://social/ignore", $$"""{"target_id": "{{Client.Profile}}", "ignore": true}""");
        Assert.Equal("voided", (await Client.Post(Trades, Change(last))).Data.GetProperty("trade_state").GetString());
        Assert.Equal(12015, (await Client.Post(Trades + "/comment", $$"""{"id": "{{offer.GetProperty("id").GetString()}}", "comment": "Hello?"}""")).Code);
        Assert.Equal(["Please", "Even better"], seen.GetProperty("comments").EnumerateArray().Select(static comment => comment.GetProperty("comment").GetString()));
        other.Dispose();
    }

    [Fact]
    public async Task An_offer_ends_when_its_cards_are_crafted_away()
    {
        var (other, mine, theirs) = await MeetSomebody();
        var spare = World.Cards.First(static card => card is { IsAward: false, Parallel.Name: "Base" } && card.Set.Availability == Availability.ForSale).Id;
        await Backend.Controls.Grant(Client.Profile!, $$$"""{"collectibles": {"{{{spare}}}": 8}}""");
        var offers = new List<JsonElement>();
        foreach (var card in new[] { spare, mine }) offers.Add((await Client.Post(Trades + "/create", $$"""{"to_id": "{{other.Profile}}"{{Content(card, theirs)}}}""")).Data);
        Assert.Equal(0, (await Client.Post("crafting://v2/crafting_hub_instance/start", $$$"""{"craft_id": "dye-bath", "inputs": {"{{{spare}}}": 8}}""")).Code);
        foreach (var (offer, state) in offers.Zip(["voided", "pending"])) Assert.Equal(state, (await Client.Post(Trades, Change(offer))).Data.GetProperty("trade_state").GetString());
        other.Dispose();
    }

    [Fact]
    public async Task Whoever_blocks_somebody_has_nothing_open_with_them()
    {
        var (other, mine, theirs) = await MeetSomebody();
        var offer = (await Client.Post(Trades + "/create", $$"""{"to_id": "{{other.Profile}}"{{Content(mine, theirs)}}}""")).Data;
        async Task<int> Waiting() => (await other.Get(Trades + "/pending_count")).Data.GetProperty("count").GetInt32();
        Assert.Equal(1, await Waiting());
        await other.Post("users://social/ignore", $$"""{"target_id": "{{Client.Profile}}", "ignore": true}""");
        Assert.Equal((0, "voided"), (await Waiting(), (await Client.Post(Trades, Change(offer))).Data.GetProperty("trade_state").GetString()));
        // neither is offered the other one as somebody to trade with
        foreach (var (reader, blocked) in new[] { (other, Client), (Client, other) })
            Assert.DoesNotContain(blocked.Profile!, (await reader.Post("users://profiles/search_by_username", """{"page_count": 200}""")).Text, StringComparison.Ordinal);
        other.Dispose();
    }

    [Fact]
    public async Task Only_one_of_all_that_happens_at_once_ends_a_trade()
    {
        var (other, mine, theirs) = await MeetSomebody();
        for (var round = 0; round < 8; round++)
        {
            var offer = (await Client.Post(Trades + "/create", $$"""{"to_id": "{{other.Profile}}"{{Content(mine, theirs)}}}""")).Data;
            var ends = await Task.WhenAll(
                other.Post(Trades + "/accept", Change(offer)), other.Post(Trades + "/decline", Change(offer)), Client.Post(Trades + "/cancel", Change(offer)), other.Post(Trades + "/accept", Change(offer)));
            Assert.Single(ends, static end => end.Code == 0);
            Assert.All(ends.Where(static end => end.Code != 0), static end => Assert.InRange(end.Code, 12005, 12008));
            if (await State() == "accepted") (mine, theirs) = (theirs, mine);
        }
        Assert.Equal((1, 1), (await Owned(mine), await Owned(theirs, other.Profile)));
        Assert.Empty(Books.FindDifferences(Folder));
        other.Dispose();
    }

    [Fact]
    public async Task Who_has_a_card_to_spare_is_found_and_who_has_locked_it_is_not()
    {
        var (other, _, theirs) = await MeetSomebody();
        async Task<List<JsonElement>> Find(string more = "") => [.. (await Client.Post("trading://trade_partner",
            $$$"""{"filter_fields": {"to_collectible_id": "{{{theirs}}}"{{{more}}}}}""")).Data.GetProperty("trade_partners").EnumerateArray()];

        var found = await Find();
        Assert.Contains(other.Profile, found.Select(static partner => partner.GetProperty("profile").GetProperty("id").GetString()));
        Assert.All(found, partner => Assert.True(partner.GetProperty("ownership_info").GetProperty(theirs).GetInt32() > 0));
        Assert.Single(await Find(""", "user_name": "frie" """));
        Assert.Empty(await Find(""", "following": true"""));
        await other.Post("collectibles://collectible_binder/lock", $$"""{"preferences": {"{{theirs}}": true} }""");
        Assert.Empty(await Find(""", "user_name": "frie" """));
        other.Dispose();
    }

    [Fact]
    public async Task The_first_finished_list_brings_the_first_visitor()
    {
        await Meet();
        var packs = (await Client.Post("packs://pack_instances/find")).Data.GetProperty("pack_instances").EnumerateArray().Select(static pack => $"\"{pack.GetProperty("id").GetString()}\"");
        await Client.Post("packs://pack_instances/open", $$"""{"pack_instance_ids": [{{string.Join(", ", packs)}}]}""");
        await Backend.Controls.Grant(Client.Profile!, """{"collectibles": {"pe3111001": 1, "pe2611002": 1, "pe2011003": 1, "pe3311002": 1, "pe2711001": 1}}""");
        Clock.Advance(TimeSpan.FromMinutes(2.1));

        var offer = await Latest();
        Assert.Equal(("pending", Client.Profile), (offer.GetProperty("trade_state").GetString(), offer.GetProperty("to_id").GetString()));
        Assert.DoesNotContain('{', offer.GetProperty("comments")[0].GetProperty("comment").GetString()!);
    }

    [Fact]
    public async Task Somebody_who_comes_every_day_is_followed_from_the_fourth_on()
    {
        Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(10);
        await Client.BecomeMember();
        async Task<int> Followers() => (await Client.Post("users://social/get_social", $$"""{"id": "{{Client.Profile}}", "followers": true}""")).Data.GetProperty("followers").EnumerateObject().Count();
        for (var day = 1; day < 4; day++, Clock.Advance(TimeSpan.FromDays(1)))
        {
            await Client.Get("users://profiles/active");
            Assert.Equal(0, await Followers());
        }
        await Client.Get("users://profiles/active");
        Assert.Equal(1, await Followers());
        Assert.Contains("Somebody follows you", $"{(await Client.Post("mail://mail_instances/find_available")).Data}", StringComparison.Ordinal);
    }

    [Fact]
    public async Task A_collector_takes_several_copies_of_one_card_for_several_of_another()
    {
        var (_, _, collector) = await Meet();
        using var store = new Store(Path.Combine(Folder, "state.db"), readOnly: true);
        var shelf = Shelf.Read(store, collector)!;
        var (mine, theirs) = (World.Cards.First(card => !card.IsAward && card.Parallel.Order == 1 && shelf[card] == 0).Id, World.Cards.First(card => card.Parallel.Order == 1 && shelf[card] > 2).Id);
        await Backend.Controls.Grant(Client.Profile!, $$$"""{"collectibles": {"{{{mine}}}": 3}}""");
        var before = await Owned(theirs);
        var offer = await Client.Post(Trades + "/create", $$"""{"to_id": "{{collector.Profile}}", "from_definition_ids": {"{{mine}}": 2}, "to_definition_ids": {"{{theirs}}": 2} }""");
        Assert.Equal(0, offer.Code);
        Clock.Advance(TimeSpan.FromMinutes(3));

        Assert.Equal(("accepted", 1, before + 2), (await State(), await Owned(mine), await Owned(theirs)));
    }

    [Fact]
    public async Task Twenty_five_agreed_trades_win_a_trophy()
    {
        var (other, mine, theirs) = await MeetSomebody();
        for (var trades = 0; trades < 25; trades++)
        {
            Assert.DoesNotContain("Trader's Scale", await Trophies());
            var offer = (await Client.Post(Trades + "/create", $$"""{"to_id": "{{other.Profile}}"{{Content(mine, theirs)}}}""")).Data;
            Assert.Equal(0, (await other.Post(Trades + "/accept", Change(offer))).Code);
            (mine, theirs) = (theirs, mine);
        }
        Assert.Contains("Trader's Scale", await Trophies());
        other.Dispose();

        async Task<IEnumerable<string?>> Trophies() => (await Client.Post("dispensary://trophy_instances/find")).Data.GetProperty("trophy_instances").EnumerateArray()
            .Select(static won => won.GetProperty("trophy_definition").GetProperty("display_name").GetString());
    }
}
