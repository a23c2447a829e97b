using Velkor.Backend.Worlds;

namespace Velkor.Backend.Contests;

/// <summary>A place in a lineup: who may play there, and in which printings.</summary>
/// <param name="Takes">The positions, by their abbreviations; all of them when there are none.</param>
/// <param name="IsStar">
/// Takes every printing and counts it in full. The others take those without a limit, and count at most what the best of them is worth: a rare card is
/// worth having, and doesn't decide everything.
/// </param>
internal sealed record Slot(int Number, IReadOnlyList<string> Takes, bool IsStar)
{
    public const double MostFactor = 1.2;

    /// <summary>Reads slots as the table of contests writes them: "P, OF×3, any*".</summary>
    public static Slot[] Read(string text) =>
    [
        .. text.Split(", ").Select(static part => part.Split('×')).SelectMany(static part => Enumerable.Repeat(part[0], part.Length > 1 ? part[1][0] - '0' : 1))
            .Select(static (name, place) => new Slot(place + 1, PositionsOf(name.TrimEnd('*')), name.EndsWith('*'))),
    ];

    public bool Fits(Person person) => Takes.Count == 0 || Takes.Contains(person.Position.Abbreviation);

    public bool Fits(Card card) => card.Person.Club.Id.Length > 0 && Fits(card.Person) && (IsStar || card.Parallel.PrintRun == 0);

    /// <summary>By how much the points of a card are multiplied here.</summary>
    public double FactorOf(double boost, double heat) => IsStar ? boost + heat - 1 : Math.Min(MostFactor, boost + heat - 1);

    static string[] PositionsOf(string name) => name switch
    {
        "any" => [],
        "P" => ["SP", "RP"],
        "OF" => ["LF", "CF", "RF"],
        _ => [name],
    };
}
