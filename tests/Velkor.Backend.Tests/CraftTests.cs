using System.Text.Json;
using Velkor.Backend.Crafting;
using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Tests;

public sealed class CraftTests : BackendTest
{
    const string Hub = "crafting://v2/crafting_hub_instance/";

    static readonly World world = WorldCatalogue.Of("pellan");
    static readonly string[] spare = [.. world.Cards.Where(static card => card is { IsAward: false, Parallel.Name: "Base" } && card.Set.Availability == Availability.ForSale).Take(8).Select(static card => card.Id)];

    Task Give(params (string Card, int Copies)[] cards) => Backend.Controls.Grant(
        Client.Profile!, $$"""{"gems": 20, "collectibles": {{Inputs(cards)}} }""");

    static string Inputs(params (string Card, int Copies)[] cards) => JsonSerializer.Serialize(cards.ToDictionary(static card => card.Card, static card => card.Copies));

    Task<Testing.Reply> Start(string craft, string inputs, string press = "") =>
        Client.Post(Hub + "start", $$"""{"craft_id": "{{craft}}", "inputs": {{inputs}}, "operation_id": "{{press}}{{inputs.GetHashCode()}}"}""");

    Task<Testing.Reply> Skip(int gems) => Client.Post(Hub + "skip", $$"""{"craft_id": "dye-bath", "cost": {"gems": {{gems}} } }""");

    Task<Testing.Reply> Claim(string press) => Client.Post(Hub + "claim", $$"""{"craft_id": "dye-bath", "operation_id": "{{press}}"}""");

    async Task<int> Gems() => (await Client.Post("users://profiles/find", $$"""{"filter_fields": {"id": "{{Client.Profile}}"} }""")).Data.GetProperty("profiles")[0].GetProperty("gems").GetInt32();

    async Task<JsonElement> FindHub() => (await Client.Post(Hub + "find_my_hub")).Data;

    [Fact]
    public async Task Cards_go_in_once_and_one_that_was_missing_comes_out_once()
    {
        await Client.BecomeGuest();
        var before = (await FindHub()).GetProperty("ownership_information").GetProperty("dye-bath").GetProperty("instance_count").GetInt32();
        await Give((spare[0], 5), (spare[1], 4));
        Assert.Equal(before + 9, (await FindHub()).GetProperty("ownership_information").GetProperty("dye-bath").GetProperty("instance_count").GetInt32());

        var inputs = Inputs((spare[0], 5), (spare[1], 3));
        var started = await Start("dye-bath", inputs);
        Assert.Equal("crafting", started.Data.GetProperty("craft").GetProperty("state").GetString());
        Assert.Equal(started.Data.GetRawText(), (await Start("dye-bath", inputs)).Data.GetRawText());
        Assert.Equal(before + 1, started.Data.GetProperty("ownership_information").GetProperty("dye-bath").GetProperty("instance_count").GetInt32());
        Assert.NotEqual(0, (await Claim("early")).Code);

        Clock.Advance(TimeSpan.FromMinutes(30));
        var gems = await Gems();
        // the press came when it had just ended
        Assert.Equal("claimable", (await Skip(2)).Data.GetProperty("craft").GetProperty("state").GetString());
        Assert.Equal(gems, await Gems());
        Assert.Equal(1, (await Client.Get("crafting://crafting_hub_instance/claimable_count")).Data.GetProperty("count").GetInt32());

        var claimed = (await Claim("one")).Data;
        Assert.Equal("pack-pellan-tide", claimed.GetProperty("redemption_result").GetProperty("pack_instance_ids").EnumerateObject().Single().Value.GetString());
        Assert.Equal(claimed.GetRawText(), (await Claim("one")).Data.GetRawText());
        Assert.Equal(13301, (await Claim("two")).Code);
        Assert.Empty(Testing.Books.FindDifferences(Folder));
    }

    [Fact]
    public async Task Finishing_at_once_costs_the_gems_that_were_shown_and_only_once()
    {
        await Client.BecomeGuest();
        await Give((spare[0], 9));
        await Start("dye-bath", Inputs((spare[0], 8)));
        var gems = await Gems();
        Assert.NotEqual(0, (await Skip(1)).Code);
        Assert.Equal(0, (await Skip(2)).Code);
        Assert.Equal(0, (await Skip(2)).Code);
        Assert.Equal(gems - 2, await Gems());
    }

    [Fact]
    public async Task What_was_begun_while_the_clock_was_ahead_takes_no_longer_than_it_should()
    {
        Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(99);
        await Client.BecomeGuest();
        await Give((spare[0], 8));
        Clock.Advance(TimeSpan.FromDays(30));
        await Start("dye-bath", Inputs((spare[0], 8)));
        Clock.Advance(TimeSpan.FromDays(-30));
        var run = (await FindHub()).GetProperty("crafting_hub_instance").GetProperty("current_crafts")[0];
        Assert.Equal(Clock.GetUtcNow().AddMinutes(30), run.GetProperty("ends_at").GetDateTimeOffset());
    }

    [Theory]
    [InlineData("locked", 13008)]
    [InlineData("too few", 13009)]
    [InlineData("kept for a list", 13010)]
    [InlineData("other cards", 10001)]
    [InlineData("too many", 10001)]
    public async Task What_may_not_leave_its_owner_is_refused_and_nothing_is_taken(string why, int code)
    {
        var other = world.Cards.First(static card => card.Parallel.Name == "Tide").Id;
        await Client.BecomeGuest();
        await Give((spare[0], why == "too few" ? 7 : 8), (other, 8));
        if (why == "locked") await Client.Post("collectibles://collectible_binder/lock", $$"""{"preferences": {"{{spare[0]}}": true} }""");
        if (why == "kept for a list")
        {
            using var store = new Store(Path.Combine(Folder, "state.db"), readOnly: false);
            store.Run("INSERT INTO awards_instances (profile_id, variant_id, earned_at) VALUES (?1, ?2, 0)", Client.Profile, world.FindCard(spare[0])!.Variant.Id);
        }
        var given = why == "other cards" ? other : spare[0];
        Assert.Equal(code, (await Start("dye-bath", Inputs((given, why == "too many" ? 9 : 8)))).Code);
        Assert.Empty((await FindHub()).GetProperty("crafting_hub_instance").GetProperty("current_crafts").EnumerateArray());
    }

    [Fact]
    public async Task A_craft_may_ask_for_certain_cards_sets_and_years_come_after_another_and_end()
    {
        await Client.BecomeGuest();
        await Give((spare[0], 9), (spare[1], 9));
        var (set, now) = (world.FindCard(spare[0])!.Set, Clock.GetUtcNow());
        Craft Make(string id, Recipe recipe) => new(id, id, recipe, new Bundle { Coins = 1 }, TimeSpan.Zero, 0);
        var exact = Make("exact", new Recipe(3) { Cards = new Dictionary<string, int> { [spare[0]] = 2, [spare[1]] = 1 } }) with { Most = 2 };
        var child = Make("child", new Recipe(1) { Tags = [set.Id], Years = [set.Year] }) with { Parents = new Dictionary<string, int> { ["exact"] = 2 } };
        using var store = new Store(Path.Combine(Folder, "state.db"), readOnly: false);
        ErrorCode? Do(Craft craft, params (string Card, int Copies)[] cards)
        {
            store.BeginStep();
            try
            {
                CraftRun.Start(store, Client.Profile!, craft, cards.ToDictionary(static card => card.Card, static card => card.Copies), now);
                CraftRun.Claim(store, Client.Profile!, craft, now);
                return null;
            }
            catch (Refusal refusal)
            {
                return refusal.Code;
            }
            finally
            {
                store.EndStep();
            }
        }

        Assert.Equal(ErrorCode.ModelValidation, Do(exact, (spare[0], 1), (spare[1], 2)));
        Assert.Null(Do(exact, (spare[0], 2), (spare[1], 1)));
        Assert.Equal(ErrorCode.CraftNotFound, Do(child, (spare[0], 1)));
        Assert.Null(Do(exact, (spare[0], 2), (spare[1], 1)));
        Assert.Equal(ErrorCode.CraftNotFound, Do(exact, (spare[0], 2), (spare[1], 1)));
        Assert.Equal(ErrorCode.ModelValidation, Do(child, (world.Cards.First(card => card.Set.Year != set.Year && !card.IsAward).Id, 1)));
        Assert.Null(Do(child, (spare[0], 1)));
    }

    [Fact]
    public async Task What_was_offered_for_a_week_can_be_fetched_after_it()
    {
        Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(99);
        await Client.BecomeGuest();
        await Give((spare[0], 9));
        var weekly = Workbench.Of(world).At(Clock.GetUtcNow())[0].Crafts;
        // one that is there for its week only
        while (Workbench.Of(world).At(Clock.GetUtcNow().AddDays(14)).SelectMany(static set => set.Crafts).Contains(weekly[0]))
        {
            Clock.Advance(TimeSpan.FromDays(7));
            weekly = Workbench.Of(world).At(Clock.GetUtcNow())[0].Crafts;
        }
        Assert.Equal(0, (await Start(weekly[0].Id, Inputs((spare[0], 4)))).Code);
        Clock.Advance(TimeSpan.FromDays(14));
        var ended = (await FindHub()).GetProperty("crafting_hub_instance").GetProperty("crafting_sets")[0];
        Assert.Equal(("ended", weekly[0].Id), (ended.GetProperty("id").GetString(), ended.GetProperty("crafts")[0].GetProperty("id").GetString()));
        Assert.Equal(13000, (await Start(weekly[0].Id, Inputs((spare[0], 4)), "again")).Code);
        var made = (await Client.Post(Hub + "claim", $$"""{"craft_id": "{{weekly[0].Id}}"}""")).Data.GetProperty("redemption_result").GetProperty("pack_instance_ids").EnumerateObject().Single();
        Assert.Equal(weekly[0].Id, made.Value.GetString());
    }
}
