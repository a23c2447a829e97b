using Velkor.Backend.Worlds;

namespace Velkor.Backend.Packs;

/// <summary>How many cards a pack holds, and how likely each printing is. These odds hold whatever the pack is filled from.</summary>
/// <param name="Counts">The numbers of cards that it may hold, each with its chance.</param>
/// <param name="Odds">The chance of each printing for each card, in the order of the world's printings.</param>
/// <param name="FillsGaps">Holds cards that its owner lacks, as long as there are any.</param>
internal sealed record PackKind((int Cards, double Chance)[] Counts, double[] Odds, bool FillsGaps = false)
{
    static readonly double[] standard = [0.70, 0.14, 0.08, 0.045, 0.02, 0.01, 0.005, 0];
    static readonly double[] premium = [0.55, 0.18, 0.12, 0.08, 0.04, 0.02, 0.01, 0];
    static readonly double[] grand = [0.42, 0.18, 0.15, 0.134, 0.065, 0.033, 0.017, 0.001];

    public static readonly PackKind Starter = new([(5, 1)], [1], FillsGaps: true);
    public static readonly PackKind Daily = new([(3, 1)], standard);
    public static readonly PackKind Mystery = new([(2, 0.70), (3, 0.25), (5, 0.05)], premium);
    public static readonly PackKind Standard = new([(5, 1)], standard);
    public static readonly PackKind Premium = new([(8, 1)], premium);
    public static readonly PackKind Grand = new([(12, 1)], grand);
    public static readonly PackKind Single = new([(1, 1)], standard);
    public static readonly PackKind Gap = new([(1, 1)], [1], FillsGaps: true);

    /// <summary>One card of one printing.</summary>
    public static PackKind Only(CardParallel printing) => new([(1, 1)], [.. Enumerable.Repeat(0.0, printing.Order - 1), 1], FillsGaps: true);

    public int LeastCards => Counts.Min(static count => count.Cards);

    /// <summary>How many cards it holds; 0 when only opening it tells.</summary>
    public int KnownCards => Counts.Length == 1 ? LeastCards : 0;

    public int DrawCount(ref Dice dice)
    {
        var left = dice.Next();
        foreach (var (cards, chance) in Counts)
            if ((left -= chance) < 0) return cards;
        return Counts[^1].Cards;
    }

    /// <summary>The place of the drawn printing among the world's.</summary>
    public int DrawPrinting(ref Dice dice)
    {
        var left = dice.Next();
        var drawn = 0;
        for (var printing = 0; printing < Odds.Length && left >= 0; printing++)
        {
            // The last one that has a chance also takes what rounding leaves over.
            if (Odds[printing] == 0) continue;
            drawn = printing;
            left -= Odds[printing];
        }
        return drawn;
    }
}
