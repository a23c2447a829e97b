using Velkor.Redemption;

namespace Velkor.Awards;

public enum AwardStatus { Available, Expired, Claimable, Claimed }

/// <summary>An award on the screen: one that can be earned, or one that was.</summary>
public sealed class AwardModel
{
    public const string GRANTED_STATUS = "granted", CLAIMED_STATUS = "claimed", AVAILABLE_STATUS = "available", EXPIRED_STATUS = "expired";

    readonly AwardData? definition;

    public AwardModel(AwardData? definition)
    {
        this.definition = definition;
        if (definition?.Redeemable is { } reward) Redeemable = new Redeemable(reward, null);
    }

    public AwardModel(SetAwardInstance instance) : this(instance.AwardsData?.FirstOrDefault())
    {
        AwardInstance = instance;
        if (definition is null) GELog.LogError("Invalid award data!");
    }

    /// <summary>The person's own one; another after a claim.</summary>
    public SetAwardInstance? AwardInstance { get; set; }

    public Redeemable? Redeemable { get; }

    // one whose answer was lost waits until the person has seen it, whatever the backend says
    public AwardStatus Status => RewardClaim.IsLost(Press) ? AwardStatus.Claimable : (AwardInstance?.InstanceStatus ?? definition?.InstanceStatus) switch
    {
        GRANTED_STATUS => RewardClaim.IsTaken(Press) ? AwardStatus.Claimed : AwardStatus.Claimable,
        CLAIMED_STATUS => AwardStatus.Claimed,
        null when definition?.DefinitionStatus == AVAILABLE_STATUS => AwardStatus.Available,
        _ => AwardStatus.Expired,
    };

    // the first of all dates stands for none
    public DateTime ExpirationTime => definition?.ExpirationTime ?? default;
    public DateTime GiveOutTime => definition?.TimedGiveoutTime ?? default;
    public DateTime EarnedAt => (AwardInstance is { } own ? own.EarnedAt : definition?.EarnedAt) ?? default;
    public DateTime ClaimedAt => (AwardInstance is { } own ? own.ClaimedAt : definition?.ClaimedAt) ?? default;

    public string? InstanceId => AwardInstance?.Id ?? definition?.InstanceId;

    /// <summary>What taking it is called: see <see cref="RewardClaim"/>.</summary>
    public string Press => PressOf(InstanceId);

    internal static string PressOf(string? instance) => $"award {instance}";

    public string? DefinitionId => definition?.Id;
    public string? Title => definition?.Title;
    public string? DetailedText => definition?.DetailedText;
    public bool CanClaimImmediately => definition?.IsImmediate == true;
    public int CollectibleCount => definition?.VariantData?.CollectibleCount ?? 0;
    public string? WaveId => definition?.VariantData?.WaveId;
    public string? VariantId => definition?.VariantData?.Id;
}

public sealed class AwardProgressModel(AwardProgressData data)
{
    public AwardModel? Award { get; } = data.AwardsData?.FirstOrDefault() is { } award ? new AwardModel(award) : null;
    public (int Owned, int Total) Count => (data.Progress, Award?.CollectibleCount ?? 0);
    public string? SetId => data.SetId;
    public string? SetTitle => data.SetTitle;
    public string? WaveId => Award?.WaveId;
    public string? VariantId => Award?.VariantId;
}
