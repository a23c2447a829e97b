namespace Velkor.Backend.Worlds;

/// <summary>What someone does in the team. <see cref="Group"/> is the part of the game that their results count for.</summary>
public sealed record Position(string Id, string Name, string Abbreviation, string Group, int Order)
{
    /// <summary>The base name of its picture files.</summary>
    public string Image => $"position-{Abbreviation.ToLowerInvariant()}";
}
