using System.Text.Json;
using Velkor.Backend.Economy;
using Velkor.Backend.Packs;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;
using Velkor.Testing;

namespace Velkor.Backend.Tests.Packs;

public sealed class PackOpeningTests : BackendTest
{
    string profile = "";

    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        profile = (await Client.BecomeGuest()).Profile!;
    }

    [Fact]
    public async Task A_pack_is_opened_once_and_answers_the_same_again()
    {
        var pack = await Give("pack-pe321g");

        var first = await Open(pack);
        await Restart();
        var again = await Open(pack);

        Assert.Equal(12, Cards(first).Distinct().Count());
        Assert.Equal(Cards(first), Cards(again));
        Assert.Equal(17, await CountCopies());
        Assert.Equal("grand", first.Data.GetProperty("pack_definitions").GetProperty("pack-pe321g").GetProperty("english_name").GetString()!.Split(' ')[^1].ToLowerInvariant());
        Assert.Empty(Books.FindDifferences(Folder));
    }

    [Fact]
    public async Task A_pack_that_this_version_does_not_know_hides_no_other()
    {
        var (gone, left) = (await Give("pack-pe321g"), await Give("pack-pe321g"));
        await Restart(() =>
        {
            using var store = new Store(Path.Combine(Folder, "state.db"), readOnly: false);
            store.Begin();
            store.Run("UPDATE packs_instances SET pack_id = 'pack-of-tomorrow' WHERE id = ?1", long.Parse(gone));
            store.Commit();
            return Task.CompletedTask;
        });
        var home = await Client.Post("packs://pack_instances/find");
        Assert.True(home.Text.Contains($"\"{left}\"", StringComparison.Ordinal), home.Text);
        Assert.Equal((int)ErrorCode.NotFoundInDatabase, (await Open(gone)).Code);
    }

    /// <summary>The app marks a card as new when all its copies came with the packs that it has just opened.</summary>
    [Fact]
    public async Task Cards_are_counted_when_all_packs_are_open()
    {
        var packs = await Task.WhenAll(Enumerable.Range(0, 3).Select(_ => Give("pack-pellan-starter")));

        var instances = (await Open(packs)).Data.GetProperty("instance_data").EnumerateArray()
            .SelectMany(opened => opened.GetProperty("collectible_instances").EnumerateArray()).ToArray();

        // Three starters fill the first list, for each holds what is still lacking.
        Assert.Equal(15, instances.Select(IdOf).Distinct().Count());
        Assert.All(instances, card => Assert.Equal(1, card.GetProperty("collectible_definition").GetProperty("owned_count").GetInt32()));
        Assert.All(instances, card => Assert.Equal("Circles", card.GetProperty("collectible_definition").GetProperty("set_meta").GetProperty("wave_name").GetString()));
    }

    [Fact]
    public async Task Nobody_opens_what_is_not_theirs()
    {
        var mine = await Give("pack-pellan-daily");
        using var stranger = await AnotherClient().BecomeGuest();
        var theirs = JsonDocument.Parse(await Backend.Controls.Grant(stranger.Profile!, """{"packs": {"pack-pellan-daily": 1}}"""))
            .RootElement.GetProperty("pack_instance_ids").EnumerateObject().Single().Name;

        Assert.Equal((int)ErrorCode.NotFoundInDatabase, (await Open(mine, theirs)).Code);
        Assert.Equal((int)ErrorCode.NotFoundInDatabase, (await Open("nothing")).Code);

        Assert.Equal(5, await CountCopies());
        Assert.Equal(4, (await Client.Get("packs://pack_instances/unopened_count")).Data.GetProperty("count").GetInt32());
    }

    [Fact]
    public async Task The_rarest_come_last()
    {
        var pack = await Give("pack-pe321g");
        var versions = (await Open(pack)).Data.GetProperty("instance_data")[0].GetProperty("collectible_instances").EnumerateArray()
            .Select(card => Array.IndexOf(versionsInOrder, card.GetProperty("collectible_definition").GetProperty("parallel_id").GetString())).ToArray();
        Assert.Equal(versions.Order(), versions);
        Assert.True(versions[^1] > 0);
    }

    [Fact]
    public async Task A_pack_of_the_week_holds_what_it_was_given_for()
    {
        var world = WorldCatalogue.Of("pellan");
        var set = Market.Of(world).OfWeek(GameTime.WeekOf(GameTime.DayOf(Clock.GetUtcNow())))[0];
        var pack = await Give("pack-pellan-night");
        var before = await LookOf(PackCatalogue.NightPrintOf(set));
        Clock.Advance(TimeSpan.FromDays(20));
        Client.Keep(await Client.Post("auth://auth/refresh_jwt", $$"""{"refresh_token": "{{Client.RefreshToken}}"}"""));
        Assert.All(Cards(await Open(pack)).Select(id => world.FindCard(id)!).Where(static card => card.Parallel.Order == 1), card => Assert.Equal(set, card.Set));
        Assert.Equal(before, await LookOf(PackCatalogue.NightPrintOf(set)));
    }

    async Task<string> LookOf(string pack) => (await Client.Post("packs://pack_definitions/find", $$$"""{"filter_fields": {"id": ["{{{pack}}}"]}}"""))
        .Data.GetProperty("pack_definitions")[0].GetProperty("img").GetString()!;

    static readonly string[] versionsInOrder =
        ["parallel-base", "parallel-tide", "parallel-ember", "parallel-sterling", "parallel-prism", "parallel-nocturne", "parallel-aurum", "parallel-solitaire"];

    async Task<string> Give(string pack) => JsonDocument.Parse(await Backend.Controls.Grant(profile, $$$"""{"packs": {"{{{pack}}}": 1}}"""))
        .RootElement.GetProperty("pack_instance_ids").EnumerateObject().Single().Name;

    Task<Reply> Open(params string[] packs) =>
        Client.Post("packs://pack_instances/open", $$"""{"pack_instance_ids": {{JsonSerializer.Serialize(packs)}}}""");

    async Task<int> CountCopies() =>
        (await Client.Post("users://profiles/find_one", $$$"""{"filter_fields": {"id": "{{{profile}}}"}}""")).Data
            .GetProperty("profile").GetProperty("collectible_instance_count").GetInt32();

    static string[] Cards(Reply reply) =>
        [.. reply.Data.GetProperty("instance_data")[0].GetProperty("collectible_instances").EnumerateArray().Select(IdOf)];

    static string IdOf(JsonElement instance) => instance.GetProperty("collectible_definition_id").GetString()!;
}
