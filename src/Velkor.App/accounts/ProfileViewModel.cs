namespace Velkor;

/// <summary>A person at one moment, for headers and lists.</summary>
public sealed record ProfileViewModel
{
    public string Id { get; init; } = "";
    public string Username { get; init; } = "";
    public int Coins { get; init; }
    public int Gems { get; init; }
    public double CollectionScore { get; init; }
    public double TradeScore { get; init; }
    public int TradeRatingCount { get; init; }
    public int XP { get; init; }
    public int FollowingCount { get; init; }
    public int FollowerCount { get; init; }
    public int TotalCollectibleCount { get; init; }
    public string? AvatarId { get; init; }
    public string? Status { get; init; }

    /// <summary>Whether the person who is signed in follows this one.</summary>
    public bool Following { get; set; }
    public bool Ignored { get; set; }
}
