using System.Text.Json;

namespace Velkor.Testing.Living;

/// <summary>Trading, with collectors and with whoever they visit: the cards themselves are counted at the end.</summary>
static class TradeDeeds
{
    const string Trades = "trading://trades";

    /// <summary>Offers a collector a card for one of which he has more, whether or not he wants it.</summary>
    public static async Task Offer(Player player, BusyWorld world)
    {
        if (player.IsGuest) return;
        var collector = $"c0113c70-0000-4000-8000-0001{player.Random.Next(100):x8}";
        if (player.PickFrom(await FindCards(player, player.Profile)) is not { } given) return;
        var spare = (await FindCards(player, collector)).EnumerateArray().FirstOrDefault(static card => card.GetProperty("owned_count").GetInt32() > 1);
        if (spare.ValueKind == JsonValueKind.Undefined) return;
        var request = $$$"""
            {"to_id": "{{{collector}}}", "from_definition_ids": {"{{{given.GetProperty("id")}}}": 1}, "to_definition_ids": {"{{{spare.GetProperty("id")}}}": 1},
             "operation_id": "{{{player.NewName()}}}"}
            """;
        var offered = await player.Ask(Trades + "/create", request, mayRefuse: true, isDelicate: true);
        world.Count(offered.Code == 0 ? "offers" : "refused offers");
        if (offered.Code == 0) Deeds.Expect(offered.Data.GetRawText() == (await player.Ask(Trades + "/create", request)).Data.GetRawText(), $"{request} was offered twice");
    }

    /// <summary>Says yes to whatever others have offered.</summary>
    public static async Task Accept(Player player, BusyWorld world)
    {
        var trades = await player.Find(Trades, "{}", "trades");
        foreach (var trade in trades.EnumerateArray().Where(trade => trade.GetProperty("trade_state").GetString() == "pending" && trade.GetProperty("from_id").GetString() != player.Profile))
        {
            var accepted = await player.Ask(Trades + "/accept",
                $$$"""{"filter_fields": {"id": "{{{trade.GetProperty("id")}}}", "trade_state_id": "{{{trade.GetProperty("trade_state_id")}}}"}, "operation_id": "{{{player.NewName()}}}"}""",
                mayRefuse: true, isDelicate: true);
            world.Count(accepted.Code == 0 ? "trades" : "refused trades");
        }
    }

    static Task<JsonElement> FindCards(Player player, string owner) =>
        player.Find("collectibles://collectible_binder/find", $$"""{"mode": "mine", "profile_id": "{{owner}}"}""", "collectible_definitions");
}
