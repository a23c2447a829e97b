using System.Text.Json;
using Velkor.Backend.Requests;
using Velkor.Testing;

namespace Velkor.Backend.Tests.Economy;

public sealed class GrantTests : BackendTest
{
    [Fact]
    public async Task A_new_guest_has_what_the_welcome_promises()
    {
        await Client.BecomeGuest();

        var profile = (await Client.Post("users://profiles/find_one", $$$"""{"filter_fields": {"id": "{{{Client.Profile}}}"}}""")).Data.GetProperty("profile");
        Assert.Equal((1000, 50, 5), (Number(profile, "coins"), Number(profile, "gems"), Number(profile, "collectible_instance_count")));
        var waiting = (await Client.Post("packs://pack_instances/find")).Data.GetProperty("pack_instances");
        Assert.Equal(Enumerable.Repeat("pack-pellan-starter", 3), waiting.EnumerateArray().Select(static pack => pack.GetProperty("pack_id").GetString()));
        Assert.Equal(3, Number((await Client.Get("packs://pack_instances/unopened_count")).Data, "count"));
        Assert.Empty(Books.FindDifferences(Folder));
    }

    [Fact]
    public async Task A_reward_pays_all_that_it_names()
    {
        await Client.BecomeGuest();

        var payload = JsonDocument.Parse(await Backend.Controls.Grant(Client.Profile!, """
            {
                "coins": 300, "gems": 5, "xp": 40, "tickets": 2, "packs": {"pack-pellan-daily": 2}, "collectibles": {"pe0111001": 2},
                "profile_tags_added": ["early"], "customization_unlocks": {"avatar": ["avatar-pe200"]}, "trophies": ["trophy-pe01"]
            }
            """)).RootElement;

        Assert.Equal((300, 5, 40, 2), (Number(payload, "coins"), Number(payload, "gems"), Number(payload, "xp"), Number(payload, "tickets")));
        Assert.Equal(["pack-pellan-daily", "pack-pellan-daily"], payload.GetProperty("pack_instance_ids").EnumerateObject().Select(pack => pack.Value.GetString()));
        Assert.Equal(3, Number(payload.GetProperty("pack_definitions").GetProperty("pack-pellan-daily"), "card_count"));
        // A trophy brings a card of its own.
        var copies = payload.GetProperty("collectible_instances").EnumerateArray().Select(static copy => copy.GetProperty("collectible_definition"));
        Assert.Equal([("pe0111001", 2), ("pe0111001", 2), ("pe0000001", 1)], copies.Select(static card => (card.GetProperty("id").GetString(), Number(card, "owned_count"))));
        Assert.Equal("avatar-pe200", payload.GetProperty("customization_unlocks").GetProperty("avatar")[0].GetString());
        Assert.Equal("Harbour Shield", payload.GetProperty("trophy_instances")[0].GetProperty("trophy_definition").GetProperty("display_name").GetString());
        var profile = payload.GetProperty("user_profile");
        Assert.Equal((1300, 55, 40, 8), (Number(profile, "coins"), Number(profile, "gems"), Number(profile, "xp"), Number(profile, "collectible_instance_count")));
        Assert.Equal("early", profile.GetProperty("tags")[0].GetString());
        Assert.Equal(5, Number((await Client.Get("packs://pack_instances/unopened_count")).Data, "count"));
        Assert.Equal(1, Number((await Client.Post("dispensary://trophy_instances/owned_count")).Data, "count"));
        Assert.Empty(Books.FindDifferences(Folder));
    }

    [Theory]
    [InlineData("""{"coins": -1001}""")]
    [InlineData("""{"coins": 10, "collectibles": {"nothing": 1}}""")]
    [InlineData("""{"coins": 10, "packs": {"nothing": 1}}""")]
    public async Task What_cannot_be_granted_changes_nothing(string bundle)
    {
        await Client.BecomeGuest();
        await Assert.ThrowsAsync<Refusal>(() => Backend.Controls.Grant(Client.Profile!, bundle));
        var profile = (await Client.Post("users://profiles/find_one", $$$"""{"filter_fields": {"id": "{{{Client.Profile}}}"}}""")).Data.GetProperty("profile");
        Assert.Equal(1000, Number(profile, "coins"));
        Assert.Empty(Books.FindDifferences(Folder));
    }

    static int Number(JsonElement record, string name) => record.GetProperty(name).GetInt32();
}
