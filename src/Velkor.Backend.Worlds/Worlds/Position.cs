namespace Velkor.Backend.Worlds;

/// <summary>What someone does in the team. <see cref="Group"/> is the part of the game that their results count for.</summary>
public sealed record Position(string Id, string Name, string Abbreviation, string Group, int Order)
{
    /// <summary>The base name of its filled badge.</summary>
    public string Image => $"position-{Abbreviation.ToLowerInvariant()}";

    /// <summary>
    /// The base name of its badge in outline. It has a name of its own because the app keeps pictures by the last part of their addresses.
    /// </summary>
    public string SecondaryImage => Image + "-line";
}
