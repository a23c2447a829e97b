namespace Velkor.Testing.Living;

static class GiftDeeds
{
    /// <summary>Takes what time has brought, and presses twice: each comes once.</summary>
    public static async Task Take(Player player, BusyWorld world)
    {
        const string Timed = "minigames://timed_claimables/";
        var gifts = await player.Find(Timed + "find_available", "{}", "timed_claimables");
        if (player.PickFrom(gifts) is not { } gift) return;
        // it may have been taken before
        var press = player.NewName();
        var taken = await Claim(press);
        if (taken.Code != 0) return;
        world.Count("gifts");
        Deeds.Expect(taken.Data.GetRawText() == (await Claim(press)).Data.GetRawText(), $"The same press brought something else for {gift}");

        Task<Reply> Claim(string name) => player.Ask(
            Timed + "claim", $$"""{"timed_claimable_id": "{{gift.GetProperty("id")}}", "operation_id": "{{name}}"}""", mayRefuse: true, isDelicate: true);
    }
}
