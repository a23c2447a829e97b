using System.Text.Json;

namespace Velkor.Testing.Living;

/// <summary>Trading, with collectors and with whoever they visit: the cards themselves are counted at the end.</summary>
public static class TradeDeeds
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

    /// <summary>Offers another person some cards for some of theirs, whatever they are worth.</summary>
    public static async Task OfferSomebody(Player player, BusyWorld world)
    {
        var others = world.Members.Where(other => other != player.Profile).ToList();
        if (player.IsGuest || others.Count == 0) return;
        var other = others[player.Random.Next(others.Count)];
        if (await Choose(player, player.Profile) is not { } given || await Choose(player, other) is not { } asked) return;
        var offered = await player.Ask(Trades + "/create", $$"""{"to_id": "{{other}}", {{Content(given, asked)}}, "comment": "A swap?", "operation_id": "{{player.NewName()}}"}""", mayRefuse: true, isDelicate: true);
        world.Count(offered.Code == 0 ? "offers to people" : "refused offers to people");
    }

    /// <summary>Agrees to what others have offered, or declines it, or has another idea; and takes back some offers of their own.</summary>
    public static async Task Answer(Player player, BusyWorld world)
    {
        var trades = await player.Find(Trades, """{"filter_fields": {"trade_state": ["pending"]}}""", "trades");
        foreach (var trade in trades.EnumerateArray())
        {
            var luck = player.Random.Next(10);
            var id = trade.GetProperty("id").GetString();
            if (trade.GetProperty("from_id").GetString() == player.Profile)
            {
                if (luck == 0 && player.Random.Next(4) == 0) await Do("cancel", "taken back");
                continue;
            }
            if (luck < 7) await Do("accept", "trades");
            else if (luck == 7) await Do("decline", "declined");
            else if (await Choose(player, player.Profile) is { } given && await Choose(player, trade.GetProperty("from_id").GetString()!) is { } asked)
                await Do("update", "counter-offers", $", {Content(given, asked)}");

            async Task Do(string how, string what, string more = "")
            {
                var request = $$$"""{"filter_fields": {"id": "{{{id}}}", "trade_state_id": "{{{trade.GetProperty("trade_state_id").GetString()}}}"{{{more}}}}, "operation_id": "{{{player.NewName()}}}"}""";
                var done = await player.Ask($"{Trades}/{how}", request, mayRefuse: true, isDelicate: true);
                world.Count(done.Code == 0 ? what : "refused answers");
                // pressed twice
                if (done.Code == 0) Deeds.Expect(done.Data.GetRawText() == (await player.Ask($"{Trades}/{how}", request)).Data.GetRawText(), $"{request} was answered in two ways");
            }
        }
    }

    /// <summary>People who only open packs and trade.</summary>
    public static async Task TradeOnly(Player player, BusyWorld world)
    {
        switch (player.Random.Next(8))
        {
            case 0: await world.Grant(player, """{"collectibles": {"pe3111001": 1, "pe2611002": 1, "pe2011003": 1, "pe3311002": 1}}"""); break;
            case 1: await Offer(player, world); break;
            case < 5: await OfferSomebody(player, world); break;
            default: await Answer(player, world); break;
        }
    }

    static string Content(Dictionary<string, int> given, Dictionary<string, int> asked) => $"\"from_definition_ids\": {JsonSerializer.Serialize(given)}, \"to_definition_ids\": {JsonSerializer.Serialize(asked)}";

    /// <summary>One to three cards of somebody, each once.</summary>
    static async Task<Dictionary<string, int>?> Choose(Player player, string owner)
    {
        var cards = await FindCards(player, owner);
        var chosen = new Dictionary<string, int>();
        for (var left = 1 + player.Random.Next(3); left > 0 && player.PickFrom(cards) is { } card; left--) chosen[card.GetProperty("id").GetString()!] = 1;
        return chosen.Count == 0 ? null : chosen;
    }

    static Task<JsonElement> FindCards(Player player, string owner) =>
        player.Find("collectibles://collectible_binder/find", $$"""{"mode": "mine", "profile_id": "{{owner}}"}""", "collectible_definitions");
}
