using Velkor.Backend.Worlds;

namespace Velkor.Backend.Packs;

/// <summary>
/// How far a limited card is sold. Most copies go to people elsewhere: of an old set many had gone before the first day, and the rest follow
/// day by day.
/// </summary>
internal static class PrintRun
{
    /// <summary>Beyond this a card is found in no pack any more.</summary>
    const double Gone = 0.95;

    /// <summary>Part of each run is kept for the collectors, who never hold more.</summary>
    const double KeptForCollectors = 0.4;

    const double DaysToShrink = 700;

    /// <param name="age">How many days the edition's first one is past.</param>
    /// <param name="printed">How many copies came out of packs here.</param>
    public static bool IsSoldOut(Market market, Card card, int age, int printed) =>
        card.Parallel.PrintRun is > 0 and var run && ShareElsewhere(market, card, age) + ((double)printed / run) >= Gone;

    /// <summary>How many copies there are in all.</summary>
    public static int Copies(Market market, Card card, int age, int printed) =>
        card.Parallel.PrintRun is > 0 and var run ? Math.Min(run, (int)(ShareElsewhere(market, card, age) * run) + printed) : printed;

    static double ShareElsewhere(Market market, Card card, int age)
    {
        var atFirst = market.SoldAtFirst(card);
        // The only copy of a card either has an owner from the first day on, or waits to be found.
        if (card.Parallel.PrintRun == 1) return atFirst > 0.5 ? 1 : 0;
        return Math.Max(KeptForCollectors, 1 - ((1 - atFirst) * Math.Exp(-age / DaysToShrink)));
    }
}
