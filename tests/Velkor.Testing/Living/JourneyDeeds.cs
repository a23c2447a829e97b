using System.Text.Json;

namespace Velkor.Testing.Living;

/// <summary>What people do at the arcade, on campaigns and with their post.</summary>
static class JourneyDeeds
{
    const string Mail = "mail://mail_instances/", Arcade = "arcade://arcade_instances/", Campaigns = "campaigns://campaigns/", Journeys = "campaigns://journeys/";

    /// <summary>Spins the wheel as long as there are tickets, and presses twice: each spin brings one prize.</summary>
    public static async Task Spin(Player player, BusyWorld world)
    {
        for (var spins = 0; spins < 6; spins++)
        {
            var board = await player.Find(Arcade + "find_available", "{}", "arcade_instance");
            var press = player.NewName();
            var won = await Play(press);
            if (won.Code != 0) return;
            world.Count("spins");
            Deeds.Expect(won.Data.GetRawText() == (await Play(press)).Data.GetRawText(), "The same press brought another prize");

            Task<Reply> Play(string name) => player.Ask(Arcade + "play", $$"""{"instance_id": "{{board.GetProperty("id")}}", "operation_id": "{{name}}"}""", mayRefuse: true, isDelicate: true);
        }
    }

    /// <summary>Joins a campaign, begins anew where a run has failed, and claims what was reached.</summary>
    public static async Task Travel(Player player, BusyWorld world)
    {
        foreach (var campaign in (await player.Get(Campaigns + "my_hub")).Data.GetProperty("my_hub").EnumerateArray())
        {
            var id = $"\"campaign_id\": \"{campaign.GetProperty("id")}\", \"journey_id\": \"{campaign.GetProperty("id")}\"";
            if (!campaign.TryGetProperty("joined_journey", out _))
            {
                await player.Ask(Journeys + "join", $$"""{{{id}}}""", mayRefuse: true);
                continue;
            }
            var journey = (await player.Ask(Journeys + "my_journey", $$"""{{{id}}}""", mayRefuse: true)).Code == 0 ? (await player.Ask(Journeys + "current_tier", $$"""{{{id}}}""")).Data.GetProperty("current_tier") : default;
            if (journey.ValueKind != JsonValueKind.Object || !journey.TryGetProperty("tier_instance", out var tier)) continue;
            if (tier.GetProperty("status").GetString() == "failed") await player.Ask(Journeys + "restart", $$"""{{{id}}}""", mayRefuse: true);
            foreach (var task in tier.GetProperty("objective_instances").EnumerateArray().Where(static task => task.GetProperty("claimable").GetBoolean()).Take(1))
            {
                var press = player.NewName();
                var request = $$"""{{{id}}, "objective_instance_id": "{{task.GetProperty("id")}}", "operation_id": "{{press}}"}""";
                var paid = await player.Ask(Journeys + "claim_tier", request, mayRefuse: true, isDelicate: true);
                if (paid.Code != 0) continue;
                world.Count("tiers");
                Deeds.Expect(paid.Data.GetRawText() == (await player.Ask(Journeys + "claim_tier", request, mayRefuse: true)).Data.GetRawText(), $"The same press brought something else for {task}");
            }
        }
    }

    /// <summary>Reads the post, takes what is taped to it, and throws some of it away.</summary>
    public static async Task ReadPost(Player player, BusyWorld world)
    {
        if (player.PickFrom(await player.Find(Mail + "find_available", "{}", "mail_instances")) is not { } letter) return;
        var id = $$"""{"instance_id": "{{letter.GetProperty("id")}}"}""";
        await player.Ask(Mail + "open", id);
        var claims = new[] { await player.Ask(Mail + "claim", id, mayRefuse: true, isDelicate: true), await player.Ask(Mail + "claim", id, mayRefuse: true) };
        Deeds.Expect(claims.Count(static claim => claim.Code == 0) < 2, $"{player.Profile} was paid twice for {letter}");
        if (claims[0].Code == 0) world.Count("letters");
        if (player.Random.Next(3) == 0) await player.Ask(Mail + "remove", id);
        foreach (var article in (await player.Find("articles://articles/for_profile", "{}", "articles")).EnumerateArray().Where(static article => !article.GetProperty("viewed").GetBoolean()).Take(1))
        {
            await player.Ask("articles://articles/view", $$$"""{"filter_fields": {"id": "{{{article.GetProperty("id")}}}"}}""");
            foreach (var gift in article.GetProperty("widgets").EnumerateArray().Where(static widget => widget.GetProperty("type").GetString() == "claimable_widget"))
                await player.Ask("articles://claimable_widget_instances/claim", $$$"""{"filter_fields": {"widget_id": "{{{gift.GetProperty("id")}}}"}}""", mayRefuse: true, isDelicate: true);
        }
    }
}
