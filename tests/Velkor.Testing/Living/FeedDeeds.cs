using System.Text.Json;

namespace Velkor.Testing.Living;

/// <summary>What people say about trades: it stands there once, and each thread knows how often it was answered.</summary>
static class FeedDeeds
{
    const string Posts = "feed://feed_posts/";

    public static async Task Talk(Player player, BusyWorld world)
    {
        var feed = await player.Find(Posts + "find_feed", """{"feed_definition_id": "trading:", "page_count": 30}""", "feed");
        var posts = feed.GetProperty("feed_posts");
        if (player.IsGuest || player.PickFrom(posts) is not { } post) return;
        // people look after what they have begun
        if (player.Random.Next(3) == 0) post = posts.EnumerateArray().FirstOrDefault(IsOwn, post);
        var id = post.GetProperty("id").GetString()!;
        switch (player.Random.Next(5))
        {
            case 0: await Say("post", "\"feed_definition_id\": \"trading:\"", "comments"); break;
            case 1 when IsOwn(post):
                // it may be gone already, and only the answer was lost
                await player.Ask(Posts + "delete", $$"""{"post_id": "{{id}}"}""", mayRefuse: true);
                Deeds.Expect((await player.Ask(Posts + "show_thread", $$"""{"post_id": "{{id}}"}""", mayRefuse: true)).Code != 0, $"What {player.Profile} took back is still there");
                world.Count("comments taken back");
                break;
            case 2: await player.Ask(Posts + "like", $$"""{"post_id": "{{id}}", "like": {{(player.Random.Next(3) > 0 ? "true" : "false")}}}"""); break;
            default: await Say("reply", $"\"parent_id\": \"{id}\"", "answers"); break;
        }
        var thread = await player.Ask(Posts + "show_thread", $$"""{"post_id": "{{id}}", "page_count": 500}""", mayRefuse: true);
        if (thread.Code != 0) return;
        var said = thread.Data.GetProperty("feed_posts");
        Deeds.Expect(said[0].GetProperty("reply_count").GetInt32() == said.GetArrayLength() - 1, $"The thread {id} has other answers than it counts: {said}");

        bool IsOwn(JsonElement one) => one.GetProperty("profile_id").GetString() == player.Profile;

        async Task Say(string how, string where, string what)
        {
            var request = $$"""{ {{where}}, "comment": "Number {{player.Random.Next(1000)}}", "operation_id": "{{player.NewName()}}"}""";
            var told = await player.Ask(Posts + how, request, mayRefuse: true, isDelicate: true);
            world.Count(told.Code == 0 ? what : "refused words");
            if (told.Code == 0) Deeds.Expect(IdOf(told) == IdOf(await player.Ask(Posts + how, request)), $"{request} was said twice");
        }
    }

    static string? IdOf(Reply reply) => reply.Data.GetProperty("post_id").GetString();
}
