namespace Velkor.Testing.Living;

/// <summary>Faces and titles: people choose among those that they have, and whoever looks sees the same.</summary>
static class LookDeeds
{
    public static async Task DressUp(Player player, BusyWorld world)
    {
        var all = await player.Find("users://customization_definitions/find_available", "{}", "customization_definitions");
        if (player.PickFrom(all) is not { } look) return;
        var (kind, id) = (look.GetProperty("customization_type").GetString()!, look.GetProperty("id").GetString()!);
        var chosen = await player.Ask("users://customization_instances/select", $$"""{"customization_type": "{{kind}}", "customization_selection": "{{id}}"}""", mayRefuse: true);
        world.Count(chosen.Code == 0 ? "new looks" : "locked looks");
        if (chosen.Code != 0) return;
        var seen = await player.Find("users://customization_instances/find", $$$"""{"filter_fields": {"profile_id": ["{{{player.Profile}}}"]}}""", "customization_instances");
        Deeds.Expect(seen[0].GetProperty(kind).GetString() == id, $"{player.Profile} has chosen {id} and shows {seen}");
    }
}
