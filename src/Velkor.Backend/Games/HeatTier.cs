using Velkor.Backend.Requests;

namespace Velkor.Backend.Games;

/// <summary>How well somebody has played lately, beside all who do the same in the game.</summary>
/// <param name="From">The share of them who are below.</param>
internal sealed record HeatTier(string Id, string Name, string GermanName, double From, double Multiplier, uint Colour)
{
    public static readonly HeatTier[] All =
    [
        new("heat-cool", "Cool", "Kühl", 0, 1, 0x4F8FC0), new("heat-warm", "Warm", "Warm", 0.5, 1.1, 0xE0A72E),
        new("heat-hot", "Hot", "Heiß", 0.8, 1.2, 0xF2542D), new("heat-white-hot", "White-hot", "Weißglühend", 0.95, 1.35, 0xFFE9C2),
    ];

    public static HeatTier Of(double share) => All.Last(tier => share >= tier.From);

    public string NameIn(string language) => language == Languages.German ? GermanName : Name;
}
