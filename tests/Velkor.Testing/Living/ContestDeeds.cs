using System.Text.Json;

namespace Velkor.Testing.Living;

/// <summary>Contests: people enter, put up whatever fits, swap now and then, and fetch what they have won. Nobody is paid twice.</summary>
static class ContestDeeds
{
    const string Instances = "contests://contest_instances/";

    public static async Task Play(Player player, BusyWorld world)
    {
        if (player.IsGuest) return;
        await Enter(player, world);
        var entries = await player.Find(Instances + "find_instances", """{"page_count": 10, "sorts": [{"claimable": false}, {"is_final": true}, {"contest_definition": {"contest_start": false}}]}""", "contest_instances");
        foreach (var entry in entries.EnumerateArray())
        {
            if (entry.GetProperty("claimable").GetBoolean()) await Claim(player, world, entry);
            else if (entry.GetProperty("contest_definition").GetProperty("status").GetString() is "enrolling" or "in_progress") await PutUp(player, world, entry);
        }
    }

    static async Task Enter(Player player, BusyWorld world)
    {
        var open = await player.Find("contests://contest_definitions/eligible", """{"filter_fields": {"status": ["enrolling", "in_progress"]}}""", "contest_definitions");
        if (player.PickFrom(open) is not { } contest) return;
        var joined = await player.Ask(Instances + "join", $$"""{"contest_definition_id": "{{contest.GetProperty("id")}}", "operation_id": "{{player.NewName()}}"}""", mayRefuse: true, isDelicate: true);
        world.Count(joined.Code == 0 ? "contests" : "refused contests");
    }

    static async Task PutUp(Player player, BusyWorld world, JsonElement entry)
    {
        var slots = entry.GetProperty("contest_definition").GetProperty("contest_entry_slots");
        var slot = player.PickFrom(slots)!.Value;
        var positions = slot.GetProperty("filters").GetProperty("positions");
        var cards = await player.Find("collectibles://collectible_binder/find",
            $$$"""{"mode": "mine", "filter_fields": {"is_scoring": true, "rarity": {"le": 3}{{{(positions.GetArrayLength() == 0 ? "" : $", \"designation_id\": {positions}")}}}} }""", "collectible_definitions");
        if (player.PickFrom(cards) is not { } card) return;
        var put = await player.Ask(Instances + "update_lineup", $$"""
            {"contest_instance_id": "{{entry.GetProperty("id")}}", "lineup": {"one": {"definition_ids": {"{{card.GetProperty("id")}}": [{{slot.GetProperty("number")}}]} } } }
            """, mayRefuse: true);
        world.Count(put.Code == 0 ? "lineups" : "refused lineups");
    }

    static async Task Claim(Player player, BusyWorld world, JsonElement entry)
    {
        var request = $$"""{"id": "{{entry.GetProperty("id")}}", "operation_id": "{{player.NewName()}}"}""";
        var claimed = await player.Ask(Instances + "claim", request, mayRefuse: true, isDelicate: true);
        if (claimed.Code == 0) world.Count("prizes");
        Deeds.Expect((await player.Ask(Instances + "claim", $$"""{"id": "{{entry.GetProperty("id")}}"}""", mayRefuse: true)).Code != 0, $"{player.Profile} was paid twice for {entry.GetProperty("id")}");
    }
}
