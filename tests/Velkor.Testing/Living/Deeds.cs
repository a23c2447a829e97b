using System.Text.Json;

namespace Velkor.Testing.Living;

/// <summary>
/// What people do in a <see cref="BusyWorld"/>. A feature adds a line to the list, and a method that does it as its screens would. Whatever doesn't hold
/// is thrown.
/// </summary>
public static class Deeds
{
    /// <summary>How often each is done, beside the others.</summary>
    static readonly (int Often, Func<Player, BusyWorld, Task> Do)[] all =
    [
        (4, OpenPacks),
        (3, BeRewarded),
        (2, ClaimAwards),
        (2, ClaimMissions),
        (1, SeasonDeeds.Claim),
        (2, MarkCards),
        (1, LookAround),
        (3, StoreDeeds.Buy),
        (1, StoreDeeds.BuyGems),
        (2, TradeDeeds.Offer),
        (2, ContestDeeds.Play),
        (2, TradeDeeds.OfferSomebody),
        (2, TradeDeeds.Answer),
        (1, LookDeeds.DressUp),
        (3, GiftDeeds.Take),
        (2, CraftDeeds.Craft),
        (2, JourneyDeeds.Spin),
        (2, JourneyDeeds.Travel),
        (1, JourneyDeeds.ReadPost),
        (2, FeedDeeds.Talk),
        (1, ShowDeeds.Show),
    ];

    public static Task DoOne(Player player, BusyWorld world)
    {
        var left = player.Random.Next(all.Sum(static deed => deed.Often));
        return all.First(deed => (left -= deed.Often) < 0).Do(player, world);
    }

    static async Task OpenPacks(Player player, BusyWorld world)
    {
        var waiting = await player.Find("packs://pack_instances/find", "{}", "pack_instances");
        if (waiting.GetArrayLength() == 0) return;
        var ids = string.Join(", ", waiting.EnumerateArray().Take(1 + player.Random.Next(5)).Select(static pack => $"\"{pack.GetProperty("id")}\""));
        var opened = await Open();
        world.Count("packs", opened.GetArrayLength());
        // Pressed twice, or asked again after a start: a pack holds what it held.
        if (player.Random.Next(10) == 0) Expect(CardsIn(opened) == CardsIn(await Open()), $"The packs {ids} changed");

        Task<JsonElement> Open() => player.Find("packs://pack_instances/open", $$"""{"pack_instance_ids": [{{ids}}]}""", "instance_data");
    }

    static string CardsIn(JsonElement opened) => string.Join(' ', opened.EnumerateArray().SelectMany(static pack => pack.GetProperty("collectible_instances").EnumerateArray())
        .Select(static card => card.GetProperty("collectible_definition_id")));

    /// <summary>Gives what people earn by being there.</summary>
    static async Task BeRewarded(Player player, BusyWorld world)
    {
        string[] rewards =
        [
            """{"coins": 250, "xp": 40}""", """{"packs": {"pack-pellan-daily": 1}}""", """{"packs": {"pack-pellan-mystery": 1}, "gems": 5}""",
            """{"packs": {"pack-pe321g": 1}, "tickets": 2}""", """{"packs": {"pack-pellan-ember": 1, "pack-pe31-gap": 2}}""",
        ];
        await player.Get("users://profiles/active");
        await world.Grant(player, rewards[player.Random.Next(rewards.Length)]);
    }

    static async Task ClaimAwards(Player player, BusyWorld world)
    {
        const string Route = "collections://set_award_instance/";
        var awards = await player.Find(Route + "find", """{"filter_fields": {"instance_status": "granted"}}""", "set_award_instances");
        if (player.PickFrom(awards) is not { } award) return;
        var request = $$"""{"set_award_instance_id": "{{award.GetProperty("id")}}"}""";
        // When its answer was lost, asking once more is refused: it has been paid, and is paid once.
        var claimed = await player.Ask(Route + "claim", request, mayRefuse: true, isDelicate: true);
        if (claimed.Code == 0) world.Count("awards");
        Expect((await player.Ask(Route + "claim", request, mayRefuse: true)).Code != 0, $"{player.Profile} was paid twice for {award}");
    }

    static async Task ClaimMissions(Player player, BusyWorld world)
    {
        const string Route = "quests://quest_instances/";
        var missions = await player.Find(Route + "quests_for_profile", "{}", "quest_instances");
        foreach (var mission in missions.EnumerateArray().Where(static mission => mission.GetProperty("status").GetString() == "claimable"))
        {
            var press = player.NewName();
            var paid = await Claim(press);
            Expect(paid.Data.GetRawText() == (await Claim(press)).Data.GetRawText(), $"The same press brought something else for {mission}");
            Expect((await Claim(player.NewName(), mayRefuse: true)).Code != 0, $"{player.Profile} was paid twice for {mission}");
            world.Count("missions");

            Task<Reply> Claim(string press, bool mayRefuse = false) => player.Ask(
                Route + "claim", $$"""{"quest_instance_id": "{{mission.GetProperty("id")}}", "operation_id": "{{press}}"}""", mayRefuse: mayRefuse, isDelicate: true);
        }
    }

    static async Task MarkCards(Player player, BusyWorld _)
    {
        var cards = await player.Find("collectibles://collectible_binder/find", """{"mode": "mine", "sorts": [{"name": true}]}""", "collectible_definitions");
        if (player.PickFrom(cards) is not { } card) return;
        var (mark, member) = player.Random.Next(3) switch { 0 => ("favorite", "favorited"), 1 => ("lock", "locked"), _ => ("tradelist", "tradelisted") };
        var on = !card.GetProperty(member).GetBoolean();
        await player.Ask($"collectibles://collectible_binder/{mark}", $$"""{"preferences": {"{{card.GetProperty("id")}}": {{(on ? "true" : "false")}}} }""");
    }

    /// <summary>Collectors trade, and may have less than before. What lists tell of them still agrees with what they have.</summary>
    static async Task LookAround(Player player, BusyWorld world)
    {
        if (!world.IsClockRight) return;
        var collector = $"c0113c70-0000-4000-8000-0001{player.Random.Next(100):x8}";
        var found = (await player.Ask("collectibles://collectible_binder/find", $$"""{"mode": "mine", "profile_id": "{{collector}}", "page_count": 20}""")).Data;
        var profile = (await player.Find("users://profiles/find", $$$"""{"filter_fields": {"id": "{{{collector}}}"} }""", "profiles"))[0];
        var (different, copies) = (found.GetProperty("total_count").GetInt32(), profile.GetProperty("collectible_instance_count").GetInt32());
        Expect(different <= copies, $"The collector {collector} shows {different} different cards among {copies}");
    }

    public static void Expect(bool holds, string otherwise)
    {
        if (!holds) throw new InvalidOperationException(otherwise);
    }
}
