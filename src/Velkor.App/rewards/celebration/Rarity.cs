using Velkor.Collectibles;

namespace Velkor.Redemption;

/// <summary>What a version of a card does to light and time. One table, so that rare feels rare everywhere.</summary>
/// <param name="Step">From 0, the plain version, to 7.</param>
/// <param name="Light">The colour of its light.</param>
/// <param name="Foil">How strongly its face shines; zero has none.</param>
/// <param name="TurnsIn">Seconds that the card takes to turn.</param>
/// <param name="Sparks">How many fly when it has turned.</param>
readonly record struct Rarity(int Step, Color Light, float Foil, float TurnsIn, int Sparks, bool IsPrism = false)
{
    const int Steps = 8;

    /// <summary>It is turned slowly, in a darkened room.</summary>
    public bool IsRare => Foil > 0;

    // versions are numbered from 1, the rarer the higher
    public static Rarity Of(CollectibleModel card) => Of(Math.Clamp((card.Parallel?.SortKey ?? 1) - 1, 0, Steps - 1));

    /// <summary>The best of some cards; the plain version when there are none.</summary>
    public static Rarity BestOf(IEnumerable<CollectibleModel> cards) => cards.Select(Of).DefaultIfEmpty(Of(0)).MaxBy(static rarity => rarity.Step);

    static Rarity Of(int step) => step switch
    {
        0 => new(step, Color.Parse("#FFE9C4"), 0, 0.42f, 0),
        1 => new(step, Color.Parse("#5CC8FF"), 0, 0.46f, 12),
        2 => new(step, Color.Parse("#FF8A5C"), 0, 0.46f, 12),
        3 => new(step, Color.Parse("#DCE6F2"), 0.55f, 0.7f, 50),
        4 => new(step, Color.Parse("#D9B8FF"), 0.8f, 0.9f, 90, true),
        5 => new(step, Color.Parse("#9A8CFF"), 0.5f, 1, 110),
        6 => new(step, Color.Parse("#FFD066"), 0.75f, 1.15f, 170),
        _ => new(step, Color.Parse("#FF7FB2"), 0.9f, 1.4f, 260, true),
    };
}
