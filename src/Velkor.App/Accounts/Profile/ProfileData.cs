using System.Text.Json.Serialization;

namespace Velkor.Profile;

/// <summary>A profile as the backend tells it, also inside the answers of other features.</summary>
public sealed record ProfileData
{
    public string? Id { get; init; }

    [JsonPropertyName("created_at")]
    public string? CreatedAtDate { get; init; }
    public int Coins { get; init; }
    public int Gems { get; init; }

    /// <summary>The account behind the profile.</summary>
    public UserData? User { get; init; }
    public float TraderRating { get; init; }
    public int TraderRatingCount { get; init; }

    /// <summary>Whether news may come by e-mail; none while the person has not been asked.</summary>
    public bool? EmailOptIn { get; init; }
    public double CollectionValueTotal { get; init; }
    public int CollectibleInstanceCount { get; init; }

    [JsonPropertyName("tags")]
    public List<string>? ProfileTags { get; init; }

    [JsonPropertyName("customization_instance")]
    public CustomizationData? CustomizationData { get; init; }
    public SocialData? SocialData { get; init; }

    /// <summary>One of "online", "away" and "offline".</summary>
    public string? Status { get; init; }

    [JsonPropertyName("online_status_preference")]
    public string? StatusPreference { get; init; }
    public int XP { get; init; }
}

public sealed record UserData
{
    [JsonPropertyName("id")]
    public string? UserId { get; init; }

    [JsonPropertyName("user_name")]
    public string? Username { get; init; }
    public string? AuthType { get; init; }
    public string? Email { get; init; }
    public bool EmailOn { get; init; }

    /// <summary>The e-mail address is the person's own.</summary>
    public bool Verified { get; init; }
}

/// <summary>Whom somebody follows and ignores, and who follows them. The order of the members is the order of the lists.</summary>
public sealed record SocialData
{
    public string? Id { get; init; }

    [JsonPropertyName("total_followers")]
    public int FollowersCount { get; init; }

    [JsonPropertyName("total_following")]
    public int FollowingCount { get; init; }
    public Dictionary<string, ProfileData?>? Following { get; init; }
    public Dictionary<string, ProfileData?>? Ignored { get; init; }
    public Dictionary<string, ProfileData?>? Followers { get; init; }

    /// <summary>How long the list is that was asked for.</summary>
    [JsonPropertyName("count")]
    public int TotalCount { get; init; }
}

/// <summary>What a person has chosen for others to see.</summary>
public sealed record CustomizationData
{
    public string? Id { get; init; }
    public string? ProfileId { get; init; }

    [JsonPropertyName("avatar")]
    public string? AvatarId { get; init; }

    /// <summary>The club that the face belongs to.</summary>
    public string? AffiliationId { get; init; }

    [JsonPropertyName("user_title1")]
    public string? UserTitle1Id { get; init; }

    [JsonPropertyName("user_title2")]
    public string? UserTitle2Id { get; init; }

    /// <summary>What they have won, told to themselves only.</summary>
    [JsonPropertyName("avatar_unlocked")]
    public List<string>? UnlockedAvatars { get; init; }

    [JsonPropertyName("user_title1_unlocked")]
    public List<string>? UnlockedUserTitle1 { get; init; }

    [JsonPropertyName("user_title2_unlocked")]
    public List<string>? UnlockedUserTitle2 { get; init; }
}

/// <summary>What a person allows to be done with their data.</summary>
public sealed record PrivacyPreferences
{
    public bool DataTracking { get; init; }
    public bool PersonalizedAds { get; init; }
    public string? Version { get; init; }
}

public sealed record ProfilePreferencesDTO
{
    public string? ProfileId { get; init; }

    /// <summary>None while the person has not chosen.</summary>
    [JsonPropertyName("privacy")]
    public PrivacyPreferences? PrivacyPreferences { get; init; }
}
