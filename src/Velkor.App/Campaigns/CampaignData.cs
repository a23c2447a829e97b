using System.Text.Json.Serialization;
using Velkor.Redemption;

namespace Velkor.Campaigns;

/// <summary>A journey that people can join for a while.</summary>
/// <param name="Status">"live", "expired", "coming_soon" or "completed".</param>
/// <param name="JoinedJourney">How far the person is; none while they take no part.</param>
/// <param name="Journeys">What can be joined, where the whole campaign was asked for.</param>
public sealed record CampaignData(
    string Id, string? Title, string? Description, string? Image, DateTime StartAt, DateTime EndAt, DateTime ExpireAt, string? Status, bool Preview,
    JourneyData? JoinedJourney, List<JourneyOffer>? Journeys, List<TierData>? Tiers)
{
    [JsonIgnore]
    public bool IsComing => Preview || Status == "coming_soon";

    [JsonIgnore]
    public bool IsOver => Status == "expired";
}

public sealed record JourneyOffer(string Id, string? Description, RedeemableData? AggregateRewards);

/// <summary>Somebody's way through a campaign.</summary>
/// <param name="Status">"in_progress", "complete", "incomplete" or "failed".</param>
public sealed record JourneyData(
    string Id, string? JourneyId, string? Status, int TotalTierCount, int CompletedTierCount, bool AllowRepeat, bool HasFeed, bool IsClaimable, JourneyDefinition? Journey)
{
    readonly int moment = RewardClaim.Moment;

    /// <summary>Whether it can only be begun anew, and was not since this was told.</summary>
    [JsonIgnore]
    public bool HasFailed => Status == "failed" && !RewardClaim.IsTaken(CampaignClaim.RestartOf(Id), moment);

    /// <summary>Where the person is; the last one at the end.</summary>
    [JsonIgnore]
    public int CurrentTier => Math.Clamp(CompletedTierCount, 0, Math.Max(0, TotalTierCount - 1));
}

public sealed record JourneyDefinition(string? Title, string? Description, string? Image, bool HasFeed, CampaignData? Campaign, List<TierData>? Tiers);

/// <param name="RewardDescription">What has to be known of its tasks together.</param>
/// <param name="IsThreshold">Its task has several steps.</param>
/// <param name="TierInstance">How far the person is; none before they have joined.</param>
public sealed record TierData(
    string Id, string? Title, string? Description, string? RewardDescription, string? Image, RedeemableData? OverallReward, bool IsThreshold, string? CompletionType,
    bool DisableCompletedProducts, List<ObjectiveData>? Objectives, TierInstanceData? TierInstance)
{
    readonly int moment = RewardClaim.Moment;

    /// <summary>Its reward was taken after this was told.</summary>
    [JsonIgnore]
    public bool IsTaken => Tasks.Any(task => RewardClaim.IsTaken(CampaignClaim.PressOf(this, task), moment));

    /// <summary>What can be done for the tier: one of these tasks is enough.</summary>
    [JsonIgnore]
    public IEnumerable<ObjectiveData> Tasks => (Objectives ?? []).Where(static objective => !objective.IsNegative);

    /// <summary>What ends the run when it is done.</summary>
    [JsonIgnore]
    public ObjectiveData? NegativeCriteriaObjective => Objectives?.Find(static objective => objective.IsNegative);
}

/// <param name="Status">"claimed", "in_progress", "locked", "incomplete" or "failed".</param>
/// <param name="PaidBefore">Its reward came in an earlier run. What is done now only leads on.</param>
public sealed record TierInstanceData(string Id, string? Status, DateTime? ExpireAt, bool PaidBefore, List<ObjectiveInstanceData>? ObjectiveInstances);
public sealed record ObjectiveInstanceData(string Id, string? ObjectiveId, bool Claimable, List<RequirementInstanceData>? RequirementInstances);
public sealed record RequirementInstanceData(string? RequirementId, int CompletedCount, bool Claimable);

public sealed record ObjectiveData(string Id, string? Title, string? Description, RedeemableData? Reward, int SortKey, bool IsNegative, ObjectiveLinks? Links, List<RequirementData>? Requirements);
public sealed record ObjectiveLinks(List<string>? Products);
public sealed record RequirementData(string Id, string? SubType, int RequiredCount, string? TrackedType, List<string>? TrackedIds, RedeemableData? Reward);
