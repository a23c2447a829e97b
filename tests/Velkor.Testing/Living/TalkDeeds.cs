namespace Velkor.Testing.Living;

/// <summary>What people say and show each other.</summary>
static class TalkDeeds
{
    const string Posts = "feed://feed_posts/", Collections = "collections://curated_collections", Timeline = "social://collector_timelines";

    /// <summary>Reads what is said about trades, likes some of it, and says something.</summary>
    public static async Task Talk(Player player, BusyWorld world)
    {
        var said = (await player.Ask(Posts + "find_feed", """{"feed_definition_id": "trading:"}""")).Data.GetProperty("feed").GetProperty("feed_posts");
        if (player.PickFrom(said) is not { } post) return;
        var id = post.GetProperty("id").GetString();
        await player.Ask(Posts + "show_thread", $$"""{"post_id": "{{id}}"}""");
        await player.Ask(Posts + "like", $$"""{"post_id": "{{id}}", "like": {{(player.Random.Next(4) > 0 ? "true" : "false")}}}""", mayRefuse: true);
        // guests only read, and nobody speaks without a pause
        var answers = player.Random.Next(2) == 0;
        var words = $"I have it {player.Random.Next(2, 9)} times";
        var sent = answers
            ? await player.Ask(Posts + "reply", $$"""{"parent_id": "{{id}}", "comment": "{{words}}", "operation_id": "{{player.NewName()}}"}""", mayRefuse: true)
            : await player.Ask(Posts + "post", $$"""{"feed_definition_id": "trading:", "comment": "{{words}}", "operation_id": "{{player.NewName()}}"}""", mayRefuse: true);
        if (sent.Code == 0) world.Count("comments");
    }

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
