using System.Text.Json.Serialization;

namespace Velkor;

/// <summary>A message of the backend's live channel.</summary>
/// <param name="Activity">The <see cref="UI.ActivityType"/> of which other things wait now.</param>
public sealed record WebSocketEventDTO(WebSocketCampaignEventDTO? CampaignEventData, PushMessageDTO? PushMessage, string? Activity)
{
    public ContestNewsDTO? ContestEventData { get; init; }

    /// <summary>The person has done something on another device.</summary>
    public bool ChangedElsewhere { get; init; }

    /// <summary>Somebody has begun to follow the person, or has stopped.</summary>
    public bool FollowersChanged { get; init; }
}

/// <summary>Something has happened in a contest of the person.</summary>
public sealed record ContestNewsDTO(string? ContestId);

/// <summary>A message to this device, which is shown outside the app.</summary>
public sealed record PushMessageDTO(string? Title, string? Body, Dictionary<string, string>? Data)
{
    public string? DeepLink => Data?.GetValueOrDefault("deeplink");
}

/// <summary>What has happened in the person's campaigns. Each list may be absent.</summary>
public sealed record WebSocketCampaignEventDTO
{
    public List<RequirementNews>? RequirementStarted { get; init; }
    public List<RequirementNews>? RequirementCompleted { get; init; }
    public List<TierNews>? TierCompleted { get; init; }

    [JsonPropertyName("campaign_joined")]
    public List<CampaignNews>? Joined { get; init; }
}

public record CampaignNews
{
    public string CampaignId { get; init; } = "";
    public string CampaignTitle { get; init; } = "";
    public string Deeplink { get; init; } = "";
}

public sealed record RequirementNews : CampaignNews
{
    /// <summary>The kind of action that is counted, such as "pack".</summary>
    public string TrackedType { get; init; } = "";
    public int RequiredCount { get; init; }
    public int CompletedCount { get; init; }
}

public sealed record TierNews : CampaignNews
{
    public string TierId { get; init; } = "";

    [JsonPropertyName("tier_number")]
    public int TierNum { get; init; }
}
