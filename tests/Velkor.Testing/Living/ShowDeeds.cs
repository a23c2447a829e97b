namespace Velkor.Testing.Living;

static class ShowDeeds
{
    const string Collections = "collections://curated_collections", Timeline = "social://collector_timelines";

    /// <summary>Puts a collection together, copies or deletes one, and shows it on the timeline.</summary>
    public static async Task Show(Player player, BusyWorld world)
    {
        var cards = await player.Find("collectibles://collectible_binder/find", """{"mode": "mine", "page_count": 40}""", "collectible_definitions");
        if (player.PickFrom(cards) is not { } card) return;
        var id = card.GetProperty("id").GetString();
        var found = await player.Find(Collections + "/find", """{"sorts": [{"num_likers": false}]}""", "curated_collections");
        if (player.PickFrom(found) is { } other) await player.Ask(Collections + "/like", $$$"""{"preferences": {"{{{other.GetProperty("id").GetString()}}}": true}}""", mayRefuse: true);
        var made = await player.Ask(
            Collections, $$"""{"name": "Number {{player.Random.Next(60)}}", "collectible_definition_ids": ["{{id}}"], "operation_id": "{{player.NewName()}}"}""", mayRefuse: true);
        if (made.Code == 0) world.Count("collections");
        var shown = await player.Ask(Timeline, $$"""{"post_text": "Look at this", "items": [{"{{id}}": "collectible"}], "operation_id": "{{player.NewName()}}"}""", mayRefuse: true);
        if (shown.Code == 0) world.Count("posts");
    }
}
