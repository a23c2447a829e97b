namespace Velkor.Backend.Worlds;

/// <summary>Cards of one design, released together over one or more waves.</summary>
/// <param name="Design">The name of the design that its cards, backs and packs are drawn in.</param>
public sealed record CardSet(string Id, string Name, int Year, string Design, string Description, Availability Availability)
{
    public IReadOnlyList<Wave> Waves { get; internal set; } = [];

    public IEnumerable<Card> Cards => Waves.SelectMany(wave => wave.Variants).SelectMany(variant => variant.Cards);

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
    public IReadOnlyList<Card> Cards { get; internal set; } = [];
}

public enum Availability
{
    ForSale, SoldOut, ComingSoon,
}
