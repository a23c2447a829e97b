using Velkor.Backend.Customization;
using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Testing;

namespace Velkor.Backend.Tests;

public sealed class CustomizationTests : BackendTest
{
    const string Select = "users://customization_instances/select";

    [Fact]
    public async Task What_somebody_chooses_is_seen_by_everybody_and_outlives_a_restart()
    {
        var me = (await Client.BecomeGuest()).Profile!;
        var free = (await Client.Post("users://customization_definitions/find_available")).Data.GetProperty("customization_definitions").EnumerateArray()
            .Where(static look => look.GetProperty("acquisition").GetString() == "immediate").GroupBy(static look => look.GetProperty("customization_type").GetString());
        Assert.Equal([("avatar", 36), ("user_title1", 3), ("user_title2", 3)], free.Select(static kind => (kind.Key, kind.Count())));

        await Client.Post(Select, """{"customization_type": ["avatar", "user_title1", "user_title2"], "customization_selection": ["avatar-pe105", "title-lucky", "title-trader"]}""");
        await Client.Post(Select, """{"customization_type": "user_title1", "customization_selection": ""}""");

        using var other = await AnotherClient().BecomeGuest();
        var seen = (await other.Post("users://profiles/find_one", $$$"""{"filter_fields": {"id": "{{{Client.Profile}}}"}}""")).Data.GetProperty("profile").GetProperty("customization_instance");
        Assert.Equal(("avatar-pe105", "title-trader"), (seen.GetProperty("avatar").GetString(), seen.GetProperty("user_title2").GetString()));
        Assert.False(seen.TryGetProperty("user_title1", out _));
        Assert.False(seen.TryGetProperty("avatar_unlocked", out _));
        await Restart();
        Assert.Equal("avatar-pe105", (await Client.Post("users://customization_instances/find_create")).Data.GetProperty("customization_instance").GetProperty("avatar").GetString());
        using var store = new Store(Path.Combine(Folder, "state.db"), readOnly: true);
        Assert.Equal(2, Track.CountOf(store, me, DeedKind.ChangedLooks));
    }

    [Theory]
    [InlineData("avatar", "avatar-pe212", (int)ErrorCode.Forbidden)]
    [InlineData("user_title2", "title-legend", (int)ErrorCode.Forbidden)]
    [InlineData("user_title1", "title-rookie", (int)ErrorCode.NotFoundInDatabase)]
    [InlineData("avatar", "", (int)ErrorCode.NotFoundInDatabase)]
    public async Task What_is_not_won_yet_cannot_be_shown(string kind, string id, int reason)
    {
        await Client.BecomeGuest();
        Assert.Equal(reason, (await Client.Post(Select, $$"""{"customization_type": "{{kind}}", "customization_selection": "{{id}}"}""")).Code);
    }

    [Fact]
    public async Task A_reward_brings_what_it_showed_and_coins_to_those_who_have_all_faces()
    {
        var me = (await Client.BecomeGuest()).Profile!;
        using var store = new Store(Path.Combine(Folder, "state.db"), readOnly: false);
        Bundle Show(string reward, Giver giver) => new Reward(reward).For(store, me, 2950, giver);
        Payload Pay(string reward, Giver giver) => Grant.Pay(store, me, Show(reward, giver), "test", Clock.GetUtcNow());
        store.Begin();
        const string Reward = "20 gems, 1 avatar, 2 title, 1 sterling card";
        var promised = Show(Reward, Giver.Season);

        // What others give in the meantime changes nothing.
        Pay("1 avatar, 1 title", Giver.SeasonPass);
        Pay("1 avatar, 1 title", Giver.Arcade);
        Assert.Equivalent(promised, Show(Reward, Giver.Season), strict: true);

        Pay(Reward, Giver.Season);
        Assert.Equal((20, 3, 1), (promised.Gems, promised.CustomizationUnlocks!.Values.Sum(static ids => ids.Count), promised.Collectibles!.Count));
        var looks = Accounts.Profile.Find(store, me)!.Looks;
        Assert.Equal(promised.CustomizationUnlocks["avatar"][0], looks.With("avatar", promised.CustomizationUnlocks["avatar"][0]).Avatar);

        // The last one, promised twice and fetched at once, comes once and pays once.
        while (Show("2 avatar", Giver.Gift).Coins == 0) Pay("1 avatar", Giver.Gift);
        var both = Grant.Pay(store, me, Show("1 avatar", Giver.Season) + Show("1 avatar", Giver.SeasonPass), "test", Clock.GetUtcNow());
        Assert.Equal((100, 1), (both.Coins, both.CustomizationUnlocks!["avatar"].Count));
        Assert.Equal((100, null), (Show("1 avatar", Giver.Campaign).Coins, Show("1 avatar", Giver.Campaign).CustomizationUnlocks));
        store.Commit();
        Assert.Empty(Books.FindDifferences(Folder));
    }
}
