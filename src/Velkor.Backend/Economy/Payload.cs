namespace Velkor.Backend.Economy;

/// <summary>What was granted, as every client reads it. Packs are sealed: opening them is the next request.</summary>
internal sealed record Payload
{
    public int Xp { get; init; }
    public int Gems { get; init; }
    public int Coins { get; init; }
    public int Tickets { get; init; }
    public IReadOnlyList<string>? ProfileTagsAdded { get; init; }
    public IReadOnlyList<string>? ProfileTagsRemoved { get; init; }

    /// <summary>From each pack to the id of its definition.</summary>
    public required IReadOnlyDictionary<string, string> PackInstanceIds { get; init; }

    public required IReadOnlyDictionary<string, object> PackDefinitions { get; init; }

    /// <summary>Cards that were given without a pack, one for each copy.</summary>
    public required IReadOnlyList<object> CollectibleInstances { get; init; }

    public IReadOnlyDictionary<string, IReadOnlyList<string>>? CustomizationUnlocks { get; init; }

    /// <summary>The face and the titles that somebody shows, with all that they have won.</summary>
    public required object CustomizationInstance { get; init; }

    public required IReadOnlyList<object> TrophyInstances { get; init; }

    /// <summary>The profile as it is now.</summary>
    public required object UserProfile { get; init; }
}
