using Velkor.Backend.Packs;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Tests.Economy;

public sealed class PackOddsTests
{
    static readonly Market Market = Market.Of(WorldCatalogue.Of("pellan"));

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
