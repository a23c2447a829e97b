namespace Velkor.Backend.Worlds.Pellan;

internal static class PellanSets
{
    public static readonly SetRecipe[] All =
    [
        new("01", "Floodlight 2025", 2025, "Floodlight", "First Half|Second Half", 24, 5, "Night games, when the roof hums and every shadow has an edge."),
    ];
}
