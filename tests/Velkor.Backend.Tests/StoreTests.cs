using System.Text.Json;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Stores;
using Velkor.Testing;

namespace Velkor.Backend.Tests;

public sealed class StoreTests : BackendTest
{
    string me = "";

    async Task Come()
    {
        await Client.BecomeGuest();
        me = Client.Profile!;
    }

    Task<Reply> Buy(string offer, string operation, SignedClient? client = null) => (client ?? Client).Post("store://purchase",
        $$"""{"store_item_id": "{{offer}}", "operation_id": "{{operation}}", "receipt": null}""");

    Task<Reply> Redeem(string token, SignedClient? client = null) => (client ?? Client).Post("store://purchase",
        $$$"""{"store_item_id": "gems.330", "receipt": {"purchaseToken": "{{{token}}}"}}""");

    Task<Reply> Pay(string code, string operation) => Client.Post("payments://payments/pay", $$"""{"code": "{{code}}", "operation_id": "{{operation}}"}""");

    async Task<(int Coins, int Gems)> Purse()
    {
        var profile = (await Client.Post("users://profiles/find_one", $$$"""{"filter_fields": {"id": "{{{me}}}"}}""")).Data.GetProperty("profile");
        return (profile.GetProperty("coins").GetInt32(), profile.GetProperty("gems").GetInt32());
    }

    async Task<JsonElement[]> Shelves(string type) => [.. (await Client.Post("store://store", $$$$"""{"filter_fields": {"type_ids": {"has_any": ["{{{{type}}}}"]}}}"""))
        .Data.GetProperty("categories").EnumerateArray()];

    async Task<string> OfferOfWeek(int place = 1) =>
        (await Shelves("store_front"))[0].GetProperty("products")[place].GetProperty("store_items")[0].GetProperty("id").GetString()!;

    [Fact]
    public async Task A_purchase_is_paid_once_however_often_it_is_asked_for()
    {
        await Come();
        var offer = await OfferOfWeek();
        var first = await Buy(offer, "press-1");
        Assert.Equal((200, 50), await Purse());
        Assert.Equal(1, first.Data.GetProperty("purchase_count").GetInt32());
        Assert.Single(first.Data.GetProperty("redemption_response").GetProperty("pack_instance_ids").EnumerateObject());

        // who marks card after card meanwhile pushes out no answer that has cost something
        for (var i = 0; i <= 100; i++) await Client.Post("collectibles://collectible_binder/wishlist", $$"""{"preferences": {}, "operation_id": "mark {{i}}"}""");
        await Restart();
        Assert.Equal(first.Data.ToString(), (await Buy(offer, "press-1")).Data.ToString());
        Assert.Equal((200, 50), await Purse());

        Assert.Equal("There are not enough coins", (await Buy(offer, "press-2")).Message);
        Assert.Equal(4, (await Client.Get("packs://pack_instances/unopened_count")).Data.GetProperty("count").GetInt32());
        Assert.Empty(Books.FindDifferences(Folder));
    }

    [Fact]
    public async Task A_press_counts_once_also_after_a_day_on_which_the_clock_was_ahead()
    {
        await Come();
        using var store = new Store(Path.Combine(Folder, "state.db"), readOnly: false);
        var done = 0;
        for (var press = 0; press < 200; press++) Press($"{press}", Clock.GetUtcNow().AddYears(1));
        Press("the next day", Clock.GetUtcNow());
        Press("the next day", Clock.GetUtcNow());
        Assert.Equal(201, done);

        void Press(string name, DateTimeOffset at) => KeptAnswer.Of(store, me, name, at, () => ++done);
    }

    [Fact]
    public async Task What_is_limited_comes_again_next_week()
    {
        Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(30);
        await Come();
        await Backend.Controls.Grant(Client.Profile!, """{"coins": 10000, "gems": 300}""");
        var offer = await OfferOfWeek();
        for (var i = 0; i < 5; i++) Assert.Equal(200, (await Buy(offer, $"a{i}")).Status);
        Assert.Equal("You can't buy any more of this", (await Buy(offer, "a5")).Message);
        var (coins, _) = await Purse();
        Assert.Equal(7000, coins);
        // somebody has had theirs: there are more for others
        Assert.False((await Shelves("store_front"))[0].GetProperty("products")[1].GetProperty("store_items")[0].TryGetProperty("status", out _));

        // it is Sunday noon: nothing is left of what everybody buys from
        var night = await OfferOfWeek(0);
        Assert.Equal("This is sold out", (await Buy(night, "n0")).Message);
        Clock.Advance(TimeSpan.FromHours(13));
        // whoever has been asked about this set before midnight has not agreed to another one
        Assert.Equal("This is not offered any more", (await Buy(night, "n1")).Message);
        night = await OfferOfWeek(0);
        Assert.Equal(200, (await Buy(night, "n1")).Status);
        Clock.Advance(TimeSpan.FromHours(100));
        Assert.Equal("sold_out", (await Shelves("store_front"))[0].GetProperty("products")[0].GetProperty("store_items")[0].GetProperty("status").GetString());
        Assert.Equal("This is sold out", (await Buy(night, "n2", await OtherWithGems())).Message);
        Assert.Equal(200, (await Buy(await OfferOfWeek(), "b1")).Status);
    }

    [Fact]
    public async Task Three_loose_cards_are_sold_each_day_whatever_packs_they_are_of()
    {
        Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(30);
        await Come();
        var offers = (await Shelves("store_front")).SelectMany(static shelf => shelf.GetProperty("products").EnumerateArray())
            .SelectMany(static product => product.GetProperty("store_items").EnumerateArray()).Select(static offer => offer.GetProperty("id").GetString()!)
            .Where(static id => id.EndsWith("-single")).ToList();
        for (var i = 0; i < 3; i++)
        {
            var bought = (await Buy(offers[i], $"l{i}")).Data;
            Assert.Equal(i + 1, bought.GetProperty("purchase_count").GetInt32());
            Assert.Single(bought.GetProperty("redemption_response").GetProperty("pack_instance_ids").EnumerateObject());
        }
        Assert.Equal("You can't buy any more of this", (await Buy(offers[3], "l3")).Message);
        Assert.Equal(400, (await Purse()).Coins);
        Clock.Advance(TimeSpan.FromHours(13));
        Assert.Equal(200, (await Buy(offers[3], "l4")).Status);
        // all that was while the clock was ahead
        Clock.Advance(TimeSpan.FromDays(-3));
        Assert.Equal(200, (await Buy(offers[3], "l5")).Status);
        Assert.Empty(Books.FindDifferences(Folder));
    }

    async Task<SignedClient> OtherWithGems()
    {
        var other = await AnotherClient().BecomeGuest();
        await Backend.Controls.Grant(other.Profile!, """{"gems": 300}""");
        return other;
    }

    [Fact]
    public async Task A_payment_buys_its_goods_once_for_whoever_paid()
    {
        await Come();
        Assert.Equal("The payment was declined", (await Pay("gems.1500", "p1")).Message);
        var token = (await Pay("gems.330", "p2")).Data.GetProperty("token").GetString()!;
        Assert.Equal(token, (await Pay("gems.330", "p2")).Data.GetProperty("token").GetString());
        Assert.Equal("The payment was declined", (await Pay("gems.60", "p3")).Message);

        var waiting = (await Client.Post("payments://payments/find")).Data;
        Assert.Equal((1, token), (waiting.GetProperty("purse").GetInt32(), Assert.Single(waiting.GetProperty("undelivered").EnumerateArray()).GetProperty("token").GetString()));
        using (var stranger = await AnotherClient().BecomeGuest()) Assert.Equal("There is no such payment", (await Redeem(token, stranger)).Message);

        Assert.Equal(330, (await Redeem(token)).Data.GetProperty("redemption_response").GetProperty("gems").GetInt32());
        Assert.Equal(330, (await Redeem(token)).Data.GetProperty("redemption_response").GetProperty("gems").GetInt32());
        Assert.Equal((1000, 380), await Purse());
        Assert.Empty((await Client.Post("payments://payments/find")).Data.GetProperty("undelivered").EnumerateArray());
        Assert.Equal("This has to be paid for", (await Buy("gems.60", "p4")).Message);
        Assert.Empty(Books.FindDifferences(Folder));
    }

    [Fact]
    public async Task A_payment_knows_its_purpose_and_nobody_pays_for_what_can_not_be_had()
    {
        await Come();
        var routes = new RouteTable();
        routes.Sell("pass", 400, static (_, paid) => new { paid.Purpose }, static (_, paid) =>
        {
            if (paid.Purpose == "autumn") throw new Refusal(ErrorCode.Forbidden, "This season is over");
        });
        using var store = new Store(Path.Combine(Folder, "state.db"), readOnly: false);
        var now = Clock.GetUtcNow();
        store.Begin();

        Assert.Throws<Refusal>(() => Payments.Take(store, new Paid(me, "autumn", now), "pass", "p1", routes.Goods));
        Assert.Equal(500, Stores.Purse.Of(store, me, now));
        var token = Payments.Take(store, new Paid(me, "winter", now), "pass", "p2", routes.Goods);
        Assert.Equal("""{"purpose":"winter"}""", KeptAnswer.Write(Payments.Redeem(store, me, token, routes.Goods, now.AddDays(40))));
    }

    [Fact]
    public async Task A_purse_fills_each_Monday_from_the_first_day_on()
    {
        Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(365);
        await Come();
        Clock.Advance(TimeSpan.FromDays(35));
        Assert.Equal(1000, await Saved());
        Assert.Equal(200, (await Pay("gems.700", "saved for")).Status);
        Assert.Equal(1, await Saved());
        Clock.Advance(TimeSpan.FromDays(200));
        Assert.Equal(2000, await Saved());

        async Task<int> Saved() => (await Client.Post("payments://payments/find")).Data.GetProperty("purse").GetInt32();
    }

    [Fact]
    public async Task Cards_lead_to_the_packs_that_may_hold_them()
    {
        await Come();
        var found = (await Client.Post("store://dynamic_store/find", """{"filter_fields": {"collectible_type": "card", "collectible_ids": ["pe2611002"]}}""")).Data;
        var packs = found.GetProperty("products").EnumerateArray().SelectMany(product => product.GetProperty("store_items").EnumerateArray())
            .SelectMany(offer => offer.GetProperty("redeemable").GetProperty("packs").EnumerateObject()).Select(pack => pack.Name).ToHashSet();
        Assert.NotEmpty(packs);
        Assert.True(packs.IsSubsetOf(found.GetProperty("pack_definitions").EnumerateObject().Select(pack => pack.Name)));
    }
}
