namespace Velkor.Backend.Worlds;

/// <summary>Cards of one design, released together over one or more waves.</summary>
/// <param name="Design">The name of the design that its cards, backs and packs are drawn in.</param>
/// <param name="Issue">How many sets of this design there have been, this one included: each new one looks a little different.</param>
public sealed record CardSet(string Id, string Name, int Year, string Design, int Issue, string Description, string GermanDescription, Availability Availability)
{
    /// <summary>The name without its year.</summary>
    public string Title => Name.Replace($" {Year}", "", StringComparison.Ordinal);

    public IReadOnlyList<Wave> Waves { get; internal set; } = [];

    public IEnumerable<Variant> Variants => Waves.SelectMany(wave => wave.Variants);

    /// <summary>The base name of its picture.</summary>
    public string Image => Id;
}

/// <summary>The part of a set that was released at one time.</summary>
public sealed record Wave(string Id, string Name, CardSet Set)
{
    public IReadOnlyList<Variant> Variants { get; internal set; } = [];
}

/// <summary>The checklist of a wave in one printing.</summary>
public sealed record Variant(string Id, string Name, Wave Wave, CardParallel Parallel)
{
    /// <summary>The checklist, in its order.</summary>
    public IReadOnlyList<Card> Cards { get; internal set; } = [];

    /// <summary>What those get who own all of <see cref="Cards"/>, if there is anything.</summary>
    public Card? Award { get; internal set; }
}

public enum Availability
{
    ForSale, SoldOut, ComingSoon,
}
