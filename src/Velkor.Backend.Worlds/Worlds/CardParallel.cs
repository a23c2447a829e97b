namespace Velkor.Backend.Worlds;

/// <summary>How a card is printed. The rarer the printing, the later it stands in the list.</summary>
/// <param name="Bonus">What a copy adds to the value of a collection.</param>
/// <param name="PrintRun">The number of copies of each card; 0 when it is not limited.</param>
public sealed record CardParallel(
    string Id, string Name, string Abbreviation, Finish Finish, uint Colour, double Bonus, int PrintRun, int Order);

/// <summary>The material that a printing shows on the card.</summary>
public enum Finish
{
    Paper, Tint, Metal, Prism, Ink, Gem,
}
