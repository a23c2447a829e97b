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

    /// <summary>Both together, to be paid at once.</summary>
    public static Bundle operator +(Bundle one, Bundle other) => new()
    {
        Coins = one.Coins + other.Coins,
        Gems = one.Gems + other.Gems,
        Xp = one.Xp + other.Xp,
        Tickets = one.Tickets + other.Tickets,
        Packs = Join(one.Packs, other.Packs, static (count, more) => count + more),
        Collectibles = Join(one.Collectibles, other.Collectibles, static (count, more) => count + more),
        ProfileTagsAdded = Join(one.ProfileTagsAdded, other.ProfileTagsAdded),
        ProfileTagsRemoved = Join(one.ProfileTagsRemoved, other.ProfileTagsRemoved),
        CustomizationUnlocks = Join(one.CustomizationUnlocks, other.CustomizationUnlocks, static (ids, more) => [.. ids, .. more]),
        Trophies = Join(one.Trophies, other.Trophies),
    };

    static IReadOnlyDictionary<string, T>? Join<T>(IReadOnlyDictionary<string, T>? one, IReadOnlyDictionary<string, T>? other, Func<T, T, T> add) => one is null || other is null
        ? one ?? other
        : one.Concat(other).GroupBy(static entry => entry.Key, static entry => entry.Value).ToDictionary(static entry => entry.Key, entry => entry.Aggregate(add));

    static IReadOnlyList<string>? Join(IReadOnlyList<string>? one, IReadOnlyList<string>? other) => one is null || other is null ? one ?? other : [.. one.Union(other)];
}
