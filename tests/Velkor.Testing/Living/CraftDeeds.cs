using System.Text.Json;

namespace Velkor.Testing.Living;

static class CraftDeeds
{
    const string Hub = "crafting://v2/crafting_hub_instance/";

    /// <summary>Fetches what is ready, and else puts doubles in, or finishes what is on the fire at once.</summary>
    public static async Task Craft(Player player, BusyWorld world)
    {
        var hub = await player.Find(Hub + "find_my_hub", "{}", "crafting_hub_instance");
        foreach (var run in hub.GetProperty("current_crafts").EnumerateArray().Where(static run => run.GetProperty("state").GetString() != "not started"))
        {
            var craft = run.GetProperty("id").GetString();
            if (run.GetProperty("state").GetString() == "crafting")
            {
                await player.Ask(Hub + "skip", $$"""{"craft_id": "{{craft}}", "cost": {"gems": {{CostOf(hub, craft!)}} }, "operation_id": "{{player.NewName()}}"}""", mayRefuse: true, isDelicate: true);
                return;
            }
            if ((await player.Ask(Hub + "claim", $$"""{"craft_id": "{{craft}}", "operation_id": "{{player.NewName()}}"}""", mayRefuse: true, isDelicate: true)).Code == 0) world.Count("crafts");
        }
        await Begin(player);
    }

    static async Task Begin(Player player)
    {
        const int needed = 8;
        var cards = await player.Find("collectibles://collectible_binder/find", """{"mode": "unlocked", "sorts": [{"duplicates": false}], "page_count": 40}""", "collectible_definitions");
        var inputs = new Dictionary<string, int>();
        foreach (var card in cards.EnumerateArray().Where(static card => card.GetProperty("owned_count").GetInt32() > 1 && card.GetProperty("limited_count").GetInt32() == 0))
            if (inputs.Values.Sum() < needed) inputs[card.GetProperty("id").GetString()!] = 1;
        // it may hold other printings, or cards that are needed elsewhere
        if (inputs.Count == needed)
            await player.Ask(Hub + "start", $$"""{"craft_id": "dye-bath", "inputs": {{JsonSerializer.Serialize(inputs)}}, "operation_id": "{{player.NewName()}}"}""", mayRefuse: true, isDelicate: true);
    }

    static int CostOf(JsonElement hub, string craft) => hub.GetProperty("crafting_sets").EnumerateArray().SelectMany(static set => set.GetProperty("crafts").EnumerateArray())
        .First(one => one.GetProperty("id").GetString() == craft).GetProperty("pay_off_cost").GetProperty("gems").GetInt32();
}
