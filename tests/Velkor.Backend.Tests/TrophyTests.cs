using System.Text.Json;
using Velkor.Backend.Requests;
using Velkor.Backend.Trophies;
using Velkor.Backend.Worlds;
using Velkor.Testing;

namespace Velkor.Backend.Tests;

public sealed class TrophyTests : BackendTest
{
    [Fact]
    public async Task Cards_earn_trophies_once_and_each_brings_its_keepsake()
    {
        await Client.BecomeGuest();
        var world = WorldCatalogue.Of("pellan");
        var clubs = world.Cards.Where(static card => !card.IsAward && card.Person.Club.League.ShortName == "HBR").DistinctBy(static card => card.Person.Club.Id).ToList();
        await Give(clubs.Skip(1));
        var before = await FindTrophies();
        var granted = await Give(clubs.Take(1));
        await Give(clubs.Take(1));

        Assert.DoesNotContain("Harbour Shield", before);
        Assert.Equal("Harbour Shield", Assert.Single((await FindTrophies()).Except(before)));
        Assert.Contains("Harbour Shield", granted, StringComparison.Ordinal);
        var keepsake = (await Client.Post("collectibles://collectible_binder/find", """{"mode": "mine", "filter_fields": {"id": "pe0000001"}}""")).Data.GetProperty("collectible_definitions")[0];
        Assert.Equal(1, keepsake.GetProperty("owned_count").GetInt32());
        Assert.All(["affiliation_id", "designation_id", "parallel_id", "set_meta", "scores"], member => Assert.False(keepsake.TryGetProperty(member, out _)));
        Assert.Empty(Books.FindDifferences(Folder));
    }

    [Fact]
    public async Task Who_opens_the_pack_that_earns_a_trophy_is_told_also_when_an_answer_was_lost()
    {
        await Client.BecomeGuest();
        await Give(WorldCatalogue.Of("pellan").Cards.Where(static card => !card.IsAward && card.Set.Year == 2023).Take(490));
        Clock.Advance(TimeSpan.FromSeconds(1));
        var pack = (await Client.Post("packs://pack_instances/find")).Data.GetProperty("pack_instances")[0].GetProperty("id");

        for (var attempt = 0; attempt < 2; attempt++)
        {
            var besides = (await Client.Post("packs://pack_instances/open", $$"""{"pack_instance_ids": ["{{pack}}"]}""")).Data.GetProperty("redemption_response");
            Assert.Equal("Collector's Cup", Assert.Single(besides.GetProperty("trophy_instances").EnumerateArray()).GetProperty("trophy_definition").GetProperty("display_name").GetString());
            Assert.Equal("pe0000003", besides.GetProperty("collectible_instances")[0].GetProperty("collectible_definition_id").GetString());
        }
    }

    [Fact]
    public void Each_trophy_says_what_it_is_won_with_in_every_language()
    {
        foreach (var trophy in WorldCatalogue.Editions.SelectMany(static edition => WorldCatalogue.Of(edition).Trophies).DistinctBy(static trophy => trophy.Name))
            Assert.NotEqual($"{TrophyInstance.RecordOf(trophy, Languages.English)}", $"{TrophyInstance.RecordOf(trophy, Languages.German)}");
    }

    Task<string> Give(IEnumerable<Card> cards) =>
        Backend.Controls.Grant(Client.Profile!, JsonSerializer.Serialize(new { collectibles = cards.ToDictionary(static card => card.Id, static _ => 1) }));

    async Task<string?[]> FindTrophies() => [.. (await Client.Post("dispensary://trophy_instances/find")).Data.GetProperty("trophy_instances").EnumerateArray()
        .Select(static trophy => trophy.GetProperty("trophy_definition").GetProperty("display_name").GetString())];
}
