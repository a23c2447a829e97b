namespace Velkor.Testing.Living;

/// <summary>What people do in a season.</summary>
static class SeasonDeeds
{
    const string Route = "progressions://progression_instances/";

    /// <summary>Fetches what all levels have, and now and then buys the pass.</summary>
    public static async Task Claim(Player player, BusyWorld world)
    {
        foreach (var season in (await player.Get(Route + "my_progression")).Data.GetProperty("progression_instances").EnumerateArray())
        {
            var id = season.GetProperty("id");
            if (player.Random.Next(5) == 0) await player.Ask(Route + "purchase", $$"""{"progression_definition_id": "{{id}}", "operation_id": "{{player.NewName()}}"}""", mayRefuse: true);
            foreach (var level in season.GetProperty("progression_definition").GetProperty("level_definitions").EnumerateArray())
            {
                if (!level.GetProperty("claim_state").EnumerateObject().Any(static state => state.Value.GetString() == "claimable")) continue;
                var press = player.NewName();
                var paid = await Ask(press);
                // it may have been over in between
                if (paid.Code != 0) continue;
                Deeds.Expect(paid.Data.GetRawText() == (await Ask(press)).Data.GetRawText(), $"The same press brought something else for {level}");
                Deeds.Expect((await Ask(player.NewName())).Code != 0, $"{player.Profile} was paid twice for {level}");
                world.Count("levels");

                Task<Reply> Ask(string name) => player.Ask(
                    Route + "claim", $$"""{"progression_instance_id": "{{id}}", "level_definition_id": "{{level.GetProperty("id")}}", "operation_id": "{{name}}"}""", mayRefuse: true, isDelicate: true);
            }
        }
    }
}
