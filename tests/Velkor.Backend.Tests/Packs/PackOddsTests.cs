using Velkor.Backend.Packs;
using Velkor.Backend.Requests;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Tests.Packs;

public sealed class PackOddsTests
{
    static readonly Market Market = Market.Of(WorldCatalogue.Of("pellan"));

    [Theory]
    [InlineData("pack-pellan-daily", "Pack of the day", "Pack des Tages")]
    [InlineData("pack-pellan-tide", "Tide card", "Tide-Karte")]
    [InlineData("pack-pe33-gap", "Constellation 2026: a card you lack", "Constellation 2026: eine Karte, die dir fehlt")]
    public void Packs_that_are_only_given_are_called_as_people_speak(string id, string english, string german)
    {
        var pack = PackCatalogue.Of(WorldCatalogue.Of("pellan")).Find(id)!;
        Assert.Equal((english, german), (pack.NameIn(Languages.English), pack.NameIn(Languages.German)));
    }

    /// <summary>Each printing comes as often as the app says, whatever a pack is filled from.</summary>
    [Theory]
    [InlineData("standard")]
    [InlineData("premium")]
    [InlineData("grand")]
    [InlineData("mystery")]
    public void A_million_packs_hold_what_is_said(string name)
    {
        var kind = name switch { "standard" => PackKind.Standard, "premium" => PackKind.Premium, "grand" => PackKind.Grand, _ => PackKind.Mystery };
        var packs = Market.Sets.SelectMany(set => set.Waves).Select(wave => new PackDefinition("", "", kind, [wave])).ToArray();
        var dice = new Dice($"a million {name}");
        var (printings, sizes) = (new int[Market.World.Parallels.Count], new int[13]);
        for (var number = 0; number < 1_000_000; number++)
        {
            var cards = packs[number % packs.Length].Fill(Market, 0, _ => false, card => !PrintRun.IsSoldOut(Market, card, 0, 0), ref dice);
            foreach (var card in cards) printings[card.Parallel.Order - 1]++;
            sizes[cards.Count]++;
        }
        foreach (var (printing, odds) in kind.Odds.Index()) Check(printings[printing], printings.Sum() * odds);
        foreach (var (cards, chance) in kind.Counts) Check(sizes[cards], 1_000_000 * chance);
    }

    // One count in sixteen thousand is further off by chance; the seed is fixed.
    static void Check(int found, double expected) => Assert.InRange(found, expected - (4 * Math.Sqrt(expected)), expected + (4 * Math.Sqrt(expected)));
}
