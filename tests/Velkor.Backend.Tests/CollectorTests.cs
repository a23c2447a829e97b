using Velkor.Backend.Collection;
using Velkor.Backend.Collectors;
using Velkor.Backend.Economy;
using Velkor.Backend.Packs;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;
using Velkor.Testing;

namespace Velkor.Backend.Tests;

public sealed class CollectorTests : BackendTest
{
    static readonly World World = WorldCatalogue.Of("pellan");
    static readonly Collector[] Collectors = [.. Collector.AllIn("pellan")];

    [Fact]
    public async Task Some_have_just_begun_and_others_have_thousands()
    {
        await Client.BecomeGuest();
        Clock.Advance(TimeSpan.FromMinutes(1));
        var people = (await Client.Post("users://profiles/search_by_username", """{"user_name": "", "page_count": 0}""")).Data.GetProperty("profiles").EnumerateArray().ToArray();

        var scores = people.Select(person => person.GetProperty("collection_value_total").GetDouble()).Order().ToArray();
        Assert.InRange(scores[0], 15, 50);
        Assert.InRange(scores[50], 1000, 3000);
        Assert.InRange(scores[99], 5000, 15_000);

        var richest = people.MaxBy(person => person.GetProperty("collection_value_total").GetDouble()).GetProperty("id").GetString();
        var binder = (await Client.Post("collectibles://collectible_binder/find", $$"""{"mode": "mine", "profile_id": "{{richest}}", "page_count": 1}""")).Data;
        Assert.InRange(binder.GetProperty("total_count").GetInt32(), 1500, 3500);
        Assert.True(binder.GetProperty("collectible_definitions")[0].GetProperty("owned_count").GetInt32() > 0);
    }

    [Fact]
    public async Task Somebody_has_what_can_no_longer_be_bought()
    {
        await Client.BecomeMember();
        Clock.Advance(TimeSpan.FromMinutes(1));
        foreach (var card in World.Sets.First(static set => set.Availability == Availability.SoldOut).Waves[0].Variants[0].Cards)
        {
            var found = await Client.Post("trading://trade_partner", $$$"""{"filter_fields": {"to_collectible_id": "{{{card.Id}}}"}}""");
            Assert.NotEqual(0, found.Data.GetProperty("total_count").GetInt32());
        }
    }

    [Fact]
    public async Task Nobodys_page_is_empty()
    {
        await Client.BecomeGuest();
        Clock.Advance(TimeSpan.FromMinutes(1));
        foreach (var collector in Collectors.Where(static collector => collector.Number % 20 is 2 or 12 or 17 or 19).Take(8))
        {
            var person = (await Client.Post("users://social/get_social", $$"""{"id": "{{collector.Profile}}", "following": true, "followers": true}""")).Data;
            Assert.NotEqual(0, person.GetProperty("total_following").GetInt32());
            var favourites = await Client.Post("collectibles://collectible_binder/find", $$"""{"mode": "favorites", "profile_id": "{{collector.Profile}}"}""");
            Assert.InRange(favourites.Data.GetProperty("total_count").GetInt32(), 4, 12);
        }
        var trophies = await Client.Post("dispensary://trophy_instances/find", $$"""{"filter_fields": {"profile_id": ["{{Collectors[17].Profile}}"] } }""");
        Assert.NotEqual(0, trophies.Data.GetProperty("trophy_instances").GetArrayLength());
    }

    [Fact]
    public async Task A_world_that_stood_still_has_caught_up()
    {
        await Client.BecomeGuest();
        var first = Clock.GetUtcNow();
        using var store = new Store(Path.Combine(Folder, "state.db"), readOnly: false);
        GameTime.Open(store, "pellan", first);

        store.Begin();
        Habits.CatchUp(store, "pellan", first.AddDays(30));
        var atOnce = Collectors.Select(collector => Shelf.Read(store, collector)!.Counts.ToArray()).ToArray();
        store.RollBack();

        store.Begin();
        for (var day = 0; day <= 30; day++) Habits.CatchUp(store, "pellan", first.AddDays(day));
        Assert.Equal(atOnce, Collectors.Select(collector => Shelf.Read(store, collector)!.Counts.ToArray()));
        store.RollBack();
    }

    [Fact]
    public async Task A_clock_that_was_ahead_leaves_the_collectors_as_they_would_be()
    {
        await Client.BecomeGuest();
        var now = Clock.GetUtcNow();
        var collector = Collectors[12];
        var card = World.FindCard("pe3111001")!;
        using var store = new Store(Path.Combine(Folder, "state.db"), readOnly: false);
        store.Begin();
        GameTime.Open(store, "pellan", now);
        Habits.CatchUp(store, "pellan", now.AddDays(2));
        var lived = Collectors.Select(one => Shelf.Read(store, one)!.Counts.ToArray()).ToArray();
        Shelf.Change(store, collector, card, 1);
        var given = Ownership.Count(store, collector.Profile, card);

        Habits.CatchUp(store, "pellan", now.AddDays(800));
        Habits.CatchUp(store, "pellan", now.AddDays(2));

        Assert.Equal(given, Ownership.Count(store, collector.Profile, card));
        Shelf.Change(store, collector, card, -1);
        Assert.Equal(lived, Collectors.Select(one => Shelf.Read(store, one)!.Counts.ToArray()));
        store.RollBack();
    }

    [Fact]
    public async Task Nobody_holds_more_copies_than_were_printed()
    {
        await Client.BecomeGuest();
        using var store = new Store(Path.Combine(Folder, "state.db"), readOnly: false);
        store.Begin();
        GameTime.Open(store, "pellan", Clock.GetUtcNow());
        Habits.CatchUp(store, "pellan", Clock.GetUtcNow().AddDays(150));
        var shelves = Collectors.Select(collector => Shelf.Read(store, collector)!).ToArray();
        store.RollBack();

        var market = Market.Of(World);
        foreach (var card in World.Cards.Where(card => card.Parallel.PrintRun > 0))
        {
            // Packs hold a card until it is sold out, so people can get all that is left.
            var printed = 0;
            while (!PrintRun.IsSoldOut(market, card, age: 0, printed)) printed++;
            Assert.InRange(shelves.Sum(shelf => shelf[card]) + printed, 0, card.Parallel.PrintRun);
        }
    }

    [Fact]
    public async Task Cards_change_hands_with_a_collector()
    {
        var me = (await Client.BecomeGuest()).Profile!;
        using var store = new Store(Path.Combine(Folder, "state.db"), readOnly: false);
        var now = Clock.GetUtcNow();
        var collector = Collectors[12];
        Card first = World.FindCard("pe3111001")!, missing = World.FindCard("pe0111001")!;
        store.Begin();
        Habits.CatchUp(store, "pellan", now);
        var before = Ownership.Count(store, collector.Profile, first);

        Ownership.Move(store, first, me, collector.Profile, "swap 1", now);

        Assert.Equal((0, before + 1), (Ownership.Count(store, me, first), Ownership.Count(store, collector.Profile, first)));
        Assert.Throws<Refusal>(() => Ownership.Move(store, first, me, collector.Profile, "swap 2", now));
        Assert.Throws<Refusal>(() => Ownership.Move(store, missing, me, null, "craft 1", now));

        Ownership.Move(store, first, collector.Profile, me, "swap 3", now);
        Marks.Set(store, World, me, Marks.Lock, new Dictionary<string, bool> { [first.Id] = true });
        Assert.Equal((0, Hold.Lock), Ownership.Free(store, me, first));
        Assert.Throws<Refusal>(() => Ownership.Move(store, first, me, collector.Profile, "swap 4", now));
        store.Commit();
        Assert.Empty(Books.FindDifferences(Folder));
    }

    [Fact]
    public async Task Others_see_who_is_there()
    {
        await Client.BecomeGuest();
        var people = (await Client.Post("users://profiles/find_with_options", """{"with_online_status": true, "page_count": 0}""")).Data.GetProperty("profiles").EnumerateArray();
        var online = people.Where(person => person.GetProperty("status").GetString() == "online").Select(person => person.GetProperty("id").GetString());
        Assert.Equal(
            Collectors.Where(collector => collector.IsOnline(Clock.GetUtcNow())).Select(collector => collector.Profile).Append(Client.Profile).Order(), online.Order());
    }

    /// <summary>Most come in the evening, and somebody is always there.</summary>
    [Fact]
    public void They_come_and_go()
    {
        var online = Enumerable.Range(0, 7 * 24).Select(hour => new DateTimeOffset(2026, 3, 2, 0, 30, 0, TimeSpan.Zero).AddHours(hour))
            .Select(time => (time.ToLocalTime().Hour, Count: Collectors.Count(collector => collector.IsOnline(time)))).ToLookup(entry => entry.Hour, entry => entry.Count);
        Assert.InRange(online[20].Average(), 12, 26);
        Assert.InRange(online[15].Average(), 3, 10);
        Assert.InRange(online[3].Average(), 1, 8);
    }
}
