using Velkor.Backend.Packs;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Tests.Economy;

public sealed class PackOddsTests
{
    /// <summary>Each printing comes as often as the app says, whatever a pack is filled from.</summary>
    [Theory]
    [InlineData(Tier.Standard)]
    [InlineData(Tier.Premium)]
    [InlineData(Tier.Grand)]
    public void A_million_packs_hold_what_is_said(Tier tier)
    {
        var market = Market.Of(WorldCatalogue.Of("pellan"));
        var kind = tier switch { Tier.Standard => PackKind.Standard, Tier.Premium => PackKind.Premium, _ => PackKind.Grand };
        var packs = market.Sets.SelectMany(set => set.Waves).Select(wave => new PackDefinition("", "", kind, [wave])).ToArray();
        var dice = new Dice($"a million {tier}");
        var found = new double[market.World.Parallels.Count];
        for (var number = 0; number < 1_000_000; number++)
        {
            foreach (var card in packs[number % packs.Length].Fill(market, 0, _ => false, card => !PrintRun.IsSoldOut(market, card, 0, 0), ref dice))
                found[card.Parallel.Order - 1]++;
        }
        foreach (var (printing, odds) in kind.Odds.Index())
        {
            var expected = found.Sum() * odds;
            Assert.InRange(found[printing], expected - (4 * Math.Sqrt(expected)), expected + (4 * Math.Sqrt(expected)));
        }
    }
}
