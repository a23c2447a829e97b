/*
 * Gives the shape of the reply that FanService gets from profile/show, from the person down to
 * profile, level and reward. Parts of it may be missing, so the derived values of FanData read
 * through the nesting and become null as soon as one link is null. FanService keeps a reply for
 * the run when its Fan is there.
 */
using System.Text.Json.Serialization;

namespace Velkor.Services.Fan;

/// <summary>A person as the oldest backend knows them.</summary>
public sealed record FanData(LegacyFan? Fan, string? Error, [property: JsonPropertyName("user_msg")] FanMessage? Message)
{
    /// <summary>The team that they have chosen for themselves, or else that of their group.</summary>
    public string? FavoriteTeam => Fan?.Profile?.FavId ?? Fan?.Profile?.GroupId;

    public int? Level => Fan?.Profile?.Level?.Current;
    /// <summary>
    /// Joined counts seconds from the start of 1970 in UTC, so 86400 gives 2 January 1970. A number
    /// beyond the range of DateTimeOffset throws when this is read, not when the reply is parsed.
    /// </summary>
    public DateTime? JoinedAt => Fan?.Profile?.Joined is { } seconds ? DateTimeOffset.FromUnixTimeSeconds(seconds).UtcDateTime : null;
}

public sealed record LegacyFan(string? FanName, string? AuthType, LegacyProfile? Profile);

public sealed record LegacyProfile
{
    public int Credit { get; init; }
    public int Gems { get; init; }
    public int CountCards { get; init; }
    public int CountFriends { get; init; }
    public double TraderRating { get; init; }
    public int TraderRatingCount { get; init; }
    public double CollectionScore { get; init; }
    public string? FavId { get; init; }
    public string? GroupId { get; init; }
    public long? Joined { get; init; }
    [JsonConverter(typeof(RecordOrNumber<LegacyLevel>))]
    public LegacyLevel? Level { get; init; }
}

public sealed record LegacyLevel([property: JsonPropertyName("cl")] int Current, [property: JsonPropertyName("nl")] int Next, [property: JsonPropertyName("xp")] int Experience);

/// <summary>What somebody got for coming today.</summary>
public sealed record FanMessage(FanReward? Reward, string? RewardMessage, string? StreakMessage);

public sealed record FanReward(int Credits, [property: JsonPropertyName("xp")] int Experience);
