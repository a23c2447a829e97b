namespace Velkor.Backend.Worlds;

/// <summary>How a card is printed. The rarer the printing, the later it stands in the list.</summary>
/// <param name="Bonus">What a copy adds to the value of a collection.</param>
/// <param name="PrintRun">The number of copies of each card; 0 when it is not limited.</param>
public sealed record CardParallel(
    string Id, string Name, string Abbreviation, Finish Finish, uint Colour, double Bonus, int PrintRun, int Order)
{
    static readonly double[] boosts = [1.0, 1.1, 1.2, 1.3, 1.5, 1.7, 2.0, 2.5];
    static readonly int[] tradeValues = [1, 5, 9, 16, 35, 70, 140, 600];

    /// <summary>By how much it raises what a player scores in a contest.</summary>
    public double Boost => boosts[Order - 1];

    /// <summary>What a copy is worth beside others: as much as it is hard to get.</summary>
    public int TradeValue => tradeValues[Order - 1];
}

/// <summary>The material that a printing shows on the card.</summary>
public enum Finish
{
    Paper, Tint, Metal, Prism, Ink, Gem,
}
