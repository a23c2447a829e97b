using System.Text.Json.Serialization;
using Velkor.Redemption;

namespace Velkor.Awards;

/// <summary>What somebody gets who completes a list, as the backend describes it.</summary>
public sealed class AwardData
{
    public string? Id { get; set; }

    /// <summary>The person's own one, once it is earned.</summary>
    [JsonPropertyName("set_award_instance_id")]
    public string? InstanceId { get; set; }

    /// <summary>Given out at once, and not at a certain time.</summary>
    public bool IsImmediate { get; set; }
    public string? Title { get; set; }
    public string? DetailedText { get; set; }

    [JsonPropertyName("expiration_date")]
    public DateTime? ExpirationTime { get; set; }
    public DateTime? TimedGiveoutTime { get; set; }
    public string? DefinitionStatus { get; set; }
    public string? InstanceStatus { get; set; }
    public DateTime? EarnedAt { get; set; }
    public DateTime? ClaimedAt { get; set; }

    [JsonPropertyName("redeemable_definition")]
    public RedeemableData? Redeemable { get; set; }

    [JsonPropertyName("variant")]
    public AwardVariantData? VariantData { get; set; }
}

public sealed class AwardVariantData
{
    public string? Id { get; set; }
    public string? WaveId { get; set; }

    [JsonPropertyName("max_card_count")]
    public int CollectibleCount { get; set; }
}

/// <summary>An award that somebody has earned.</summary>
public sealed class SetAwardInstance
{
    public string Id { get; set; } = "";
    public DateTime? ClaimedAt { get; set; }
    public DateTime? EarnedAt { get; set; }
    public string? InstanceStatus { get; set; }

    [JsonPropertyName("set_award_definition")]
    public List<AwardData>? AwardsData { get; set; }
}

/// <summary>How far somebody is with the list of an award.</summary>
public sealed class AwardProgressData
{
    public int Progress { get; set; }
    public string? SetId { get; set; }

    [JsonPropertyName("set_name")]
    public string? SetTitle { get; set; }

    [JsonPropertyName("set_award_definition")]
    public List<AwardData>? AwardsData { get; set; }
}

/// <summary>Where an award waits.</summary>
public sealed record GrantedAwardData(string? SetId, string? WaveId, string? VariantId);
