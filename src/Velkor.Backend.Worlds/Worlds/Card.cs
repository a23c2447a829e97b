namespace Velkor.Backend.Worlds;

/// <param name="Number">The card's place in the checklist of its variant, from 1; 0 for an award.</param>
/// <param name="IsAward">Given for completing the variant, and found in no pack.</param>
public sealed record Card(string Id, int Number, Person Person, Variant Variant, bool IsAward)
{
    public CardSet Set => Variant.Wave.Set;
    public CardParallel Parallel => Variant.Parallel;

    /// <summary>The base name of its picture files.</summary>
    public string Image => Id;

    /// <summary>The name of its film. The only copies of a card have one, and what is given for the plain list of a wave.</summary>
    public string? Film => Parallel.PrintRun == 1 || (IsAward && Parallel.Order == 1) ? Id : null;

    // its variant knows it, too: to compare all that it refers to would never end
    public bool Equals(Card? other) => other?.Id == Id;
    public override int GetHashCode() => Id.GetHashCode(StringComparison.Ordinal);
}
