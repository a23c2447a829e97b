namespace Velkor.Backend.Games;

/// <summary>How well somebody has played lately, beside all others.</summary>
/// <param name="From">The share of the players who are below.</param>
internal sealed record HeatTier(string Id, string Name, double From, double Multiplier, uint Colour)
{
    public static readonly HeatTier[] All =
    [
        new("heat-cool", "Cool", 0, 1, 0x4F8FC0), new("heat-warm", "Warm", 0.5, 1.1, 0xE0A72E),
        new("heat-hot", "Hot", 0.8, 1.2, 0xF2542D), new("heat-white-hot", "White-hot", 0.95, 1.35, 0xFFE9C2),
    ];

    public static HeatTier Of(double share) => All.Last(tier => share >= tier.From);
}
