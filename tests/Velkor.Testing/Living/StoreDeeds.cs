namespace Velkor.Testing.Living;

/// <summary>Buying: nobody pays twice, or for nothing.</summary>
static class StoreDeeds
{
    /// <summary>Takes anything from the shelves, whether or not there is enough for it.</summary>
    public static async Task Buy(Player player, BusyWorld world)
    {
        var shelves = await player.Find("store://store", """{"filter_fields": {"type_ids": {"has_any": ["store_front", "currency"]}}}""", "categories");
        var offers = player.PickFrom(player.PickFrom(shelves)!.Value.GetProperty("products"))!.Value.GetProperty("store_items");
        var offer = player.PickFrom(offers)!.Value;
        var price = offer.GetProperty("currency_cost");
        if (price.TryGetProperty("iap", out _)) return;
        var gives = offer.GetProperty("redeemable").GetProperty("coins").GetInt32();
        var request = $$"""{"store_item_id": "{{offer.GetProperty("id")}}", "operation_id": "{{player.NewName()}}"}""";

        var before = await FindPurse(player);
        var packs = await CountPacks(player);
        var bought = await player.Ask("store://purchase", request, mayRefuse: true, isDelicate: true);
        // The same press once more changes nothing.
        if (player.Random.Next(4) == 0)
            Deeds.Expect((await player.Ask("store://purchase", request, mayRefuse: true)).Code == bought.Code, $"{request} was answered otherwise the second time: {bought.Text}");
        var isBought = bought.Code == 0;
        world.Count(isBought ? "purchases" : "refused purchases");
        var expected = isBought ? (before.Coins - price.GetProperty("coins").GetInt32() + gives, before.Gems - price.GetProperty("gems").GetInt32()) : before;
        var after = await FindPurse(player);
        Deeds.Expect(after == expected, $"{request}: {before} became {after} in place of {expected}, and the answer was {bought.Text}");
        Deeds.Expect(await CountPacks(player) == packs + (isBought && gives == 0 ? 1 : 0), $"{request} did not bring its pack: {bought.Text}");
    }

    /// <summary>Pays with play money, and may leave before the goods have come: whatever is paid comes at another time.</summary>
    public static async Task BuyGems(Player player, BusyWorld world)
    {
        var gems = (await FindPurse(player)).Gems;
        var paid = await player.Ask("payments://payments/pay", $$"""{"code": "gems.60", "operation_id": "{{player.NewName()}}"}""", mayRefuse: true, isDelicate: true);
        world.Count(paid.Code == 0 ? "payments" : "declined payments");
        if (player.Random.Next(3) == 0) return;
        foreach (var payment in (await player.Find("payments://payments/find", "{}", "undelivered")).EnumerateArray())
        {
            var request = $$$"""{"store_item_id": "gems.60", "receipt": {"purchaseToken": {{{payment.GetProperty("token").GetRawText()}}}}}""";
            await player.Ask("store://purchase", request, isDelicate: true);
            gems += 60;
        }
        Deeds.Expect((await FindPurse(player)).Gems == gems, $"{player.Profile} has not got the gems that were paid");
    }

    static async Task<(int Coins, int Gems)> FindPurse(Player player)
    {
        var profile = await player.Find("users://profiles/find_one", $$$"""{"filter_fields": {"id": "{{{player.Profile}}}"}}""", "profile");
        return (profile.GetProperty("coins").GetInt32(), profile.GetProperty("gems").GetInt32());
    }

    static async Task<int> CountPacks(Player player) => (await player.Get("packs://pack_instances/unopened_count")).Data.GetProperty("count").GetInt32();
}
