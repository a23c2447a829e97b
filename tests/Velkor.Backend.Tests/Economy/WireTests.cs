using System.Text.Json;
using Velkor.Backend.Worlds;
using Velkor.Collectibles;
using Velkor.Packs;
using Velkor.Redemption;
using Velkor.Trophies;

namespace Velkor.Backend.Tests.Economy;

/// <summary>Server and app share nothing: what one of them names otherwise than the other, nobody reads.</summary>
public sealed class WireTests : BackendTest
{
    [Fact]
    public async Task The_app_reads_all_that_is_said_about_cards_and_packs()
    {
        await Client.BecomeGuest();
        await Backend.Controls.Grant(Client.Profile!, """{"collectibles": {"pe0111001": 1}}""");
        var grant = await Backend.Controls.Grant(
            Client.Profile!, """{"coins": 1, "packs": {"pack-pe321g": 1}, "collectibles": {"pe0111001": 1}, "trophies": ["trophy-pe01"], "customization_unlocks": {"avatar": ["a"]}}""");

        Check<RedemptionResponseData>(JsonDocument.Parse(grant).RootElement);
        Check<BinderContextData>((await Client.Get("collectibles://collectible_binder/context")).Data);
        Check<CollectibleBinderData>((await Client.Post("collectibles://collectible_binder/find", $$$"""{"filter_fields": {"id": [{{{OneOfEach()}}}]}}""")).Data);
        Check<CollectiblePreferenceData>((await Client.Post("collectibles://collectible_binder/favorite", """{"preferences": {"pe0111001": true}}""")).Data);
        Check<PackDefinitionModel>((await Client.Post("packs://pack_definitions/find", """{"filter_fields": {"id": "pack-pe321g"}}""")).Data.GetProperty("pack_definitions")[0]);
        Check<PackInstanceModel>((await Client.Post("packs://pack_instances/find")).Data.GetProperty("pack_instances")[0]);
        Check<TrophyInstanceData>((await Client.Post("dispensary://trophy_instances/find")).Data.GetProperty("trophy_instances")[0]);
    }

    [Theory]
    [InlineData("pellan", "WelcomeCards =")]
    [InlineData("zenquo", "WelcomeCards.Zenquo =")]
    public async Task The_cards_that_the_app_welcomes_people_with_are_theirs(string edition, string setting)
    {
        using var settings = new StreamReader(typeof(JsonMapper).Assembly.GetManifestResourceStream("VelkorSettings.ini")!);
        var shown = (await settings.ReadToEndAsync()).Split('\n').Single(line => line.StartsWith(setting, StringComparison.Ordinal)).Split('[', ']')[1].Split(", ");
        Client.App = edition;
        await Client.BecomeGuest();
        var owned = (await Client.Post("collectibles://collectible_binder/find", """{"mode": "mine"}""")).Data.GetProperty("collectible_definitions").EnumerateArray();
        Assert.Equal(shown.Order(), owned.Select(card => card.GetProperty("id").GetString()).Order());
    }

    // Each printing has something that the others lack, and so do awards.
    static string OneOfEach() => string.Join(", ", WorldCatalogue.Of("pellan").Cards.DistinctBy(static card => (card.Parallel, card.IsAward)).Select(static card => $"\"{card.Id}\""));

    static void Check<T>(JsonElement sent) =>
        Assert.Equal("", string.Join(", ", FindUnread(sent, JsonDocument.Parse(JsonMapper.Write(JsonMapper.Read<T>(sent)!)).RootElement, typeof(T).Name)));

    static IEnumerable<string> FindUnread(JsonElement sent, JsonElement read, string path) => (sent.ValueKind, read.ValueKind) switch
    {
        (JsonValueKind.Object, JsonValueKind.Object) => sent.EnumerateObject().SelectMany(member =>
            read.TryGetProperty(member.Name, out var own) ? FindUnread(member.Value, own, $"{path}.{member.Name}") : [$"{path}.{member.Name}"]),
        (JsonValueKind.Array, JsonValueKind.Array) => sent.EnumerateArray().Zip(read.EnumerateArray()).SelectMany(pair => FindUnread(pair.First, pair.Second, path)).Distinct(),
        (JsonValueKind.Object or JsonValueKind.Array, _) => [path],
        _ => [],
    };
}
