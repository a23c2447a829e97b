using Velkor.Collectibles;

namespace Velkor.Redemption;

/// <summary>What a version of a card does to light and time. One table, so that rare feels rare everywhere.</summary>
/// <param name="Step">From 0, the plain version, to 7.</param>
/// <param name="Light">The colour of its light.</param>
/// <param name="TurnsIn">Seconds that the card takes to turn.</param>
/// <param name="Sparks">How many fly when it has turned.</param>
readonly record struct Rarity(int Step, Color Light, float TurnsIn, int Sparks)
{
    const int Steps = 8, FirstRare = 3;

    /// <summary>Whether the card is turned slowly, in a darkened room.</summary>
    public bool IsRare => Step >= FirstRare;

    public static Rarity Plain => Of(0);

    // versions are numbered from 1, the rarer the higher
    public static Rarity Of(CollectibleModel card) => Of(Math.Clamp((card.Parallel?.SortKey ?? 1) - 1, 0, Steps - 1));

    /// <summary>That of the best of some cards.</summary>
    public static Rarity BestOf(IEnumerable<CollectibleModel> cards) => cards.Select(Of).DefaultIfEmpty(Plain).MaxBy(static rarity => rarity.Step);

    static Rarity Of(int step) => step switch
    {
        0 => new(step, Color.Parse("#FFE9C4"), 0.42f, 0),
        1 => new(step, Color.Parse("#5CC8FF"), 0.46f, 12),
        2 => new(step, Color.Parse("#FF8A5C"), 0.46f, 12),
        3 => new(step, Color.Parse("#DCE6F2"), 0.7f, 50),
        4 => new(step, Color.Parse("#D9B8FF"), 0.9f, 90),
        5 => new(step, Color.Parse("#9A8CFF"), 1, 110),
        6 => new(step, Color.Parse("#FFD066"), 1.15f, 170),
        _ => new(step, Color.Parse("#FF7FB2"), 1.4f, 260),
    };
}
