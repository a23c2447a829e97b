namespace Velkor.Backend.Economy;

/// <summary>What something grants, as it is also sent to clients. What it doesn't grant is absent.</summary>
internal sealed record Bundle
{
    public int Coins { get; init; }
    public int Gems { get; init; }
    public int Xp { get; init; }
    public int Tickets { get; init; }

    /// <summary>How many of each pack, by its id.</summary>
    public IReadOnlyDictionary<string, int>? Packs { get; init; }

    /// <summary>How many copies of each card, by its id.</summary>
    public IReadOnlyDictionary<string, int>? Collectibles { get; init; }

    public IReadOnlyList<string>? ProfileTagsAdded { get; init; }
    public IReadOnlyList<string>? ProfileTagsRemoved { get; init; }

    /// <summary>Ids of avatars and titles, by their kind: "avatar", "user_title1" or "user_title2".</summary>
    public IReadOnlyDictionary<string, IReadOnlyList<string>>? CustomizationUnlocks { get; init; }

    public IReadOnlyList<string>? Trophies { get; init; }
}
