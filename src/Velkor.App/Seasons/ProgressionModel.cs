using Velkor.Redemption;
using Velkor.Stores;

namespace Velkor.Seasons;

/// <summary>A season as somebody is in it, with all that its screens say about levels.</summary>
public sealed class ProgressionModel
{
    readonly ProgressionData data;
    readonly int moment = RewardClaim.Moment;

    public ProgressionModel(ProgressionData data)
    {
        this.data = data;
        NextFreeRedeemable = new(data.NextRewards?.Redeemable, null);
        NextBonusRedeemable = new(data.NextRewards?.BonusRedeemable, null);
        var levels = (Definition?.LevelDefinitions ?? []).OrderBy(static level => level.SortKey).ToList();
        if (levels.Count == 0) return;
        var last = HasBonusLevel ? Definition?.BonusLevelDefinitions?.FirstOrDefault() : null;
        Levels = [.. levels.Select((level, place) => new ProgressionLevelModel(this, level, place, false)), .. last is null ? [] : new[] { new ProgressionLevelModel(this, last, levels.Count, true) }];
    }

    ProgressionDefinitionData? Definition => data.ProgressionDefinition;

    public string ProgressionInstanceId => data.Id;
    public string ProgressionDefinitionId => Definition?.Id ?? "";
    public string ProgressionTitle => Definition?.Title ?? "";
    public string ProgressionDescription => Definition?.Description ?? "";

    /// <summary>The address of its picture.</summary>
    public string Picture => (Definition?.Image is { Length: > 0 } image ? URLs.GetProgressionsImageUrl(image) : URLs.GetPropImageUrl("pass"))!;

    public CurrencyCostData PassCost => Definition?.BonusPassCost ?? new CurrencyCostData();

    /// <summary>How many levels are done.</summary>
    public int CurrentLevel => data.CurrentLevel;
    public int MaxLevel => data.MaxLevel;

    /// <summary>The number of the level that the person is in, as they know it.</summary>
    public int DisplayLevel => Math.Min(CurrentLevel + 1, MaxLevel);
    public int ClaimableCount => data.ClaimableCount;
    public int BonusLevelCompletedCount => data.BonusCompletedCount;
    public int BonusLevelClaimedCount => data.BonusClaimedCount;

    /// <summary>Whether the person has the pass.</summary>
    public bool BonusPurchased => data.BonusPurchased || SeasonPass.IsBought(this);
    public bool IsCurrent => data.IsCurrent;
    public bool IsBonusActive => data.IsBonusActive;
    public bool HasBonusLevel => Definition?.HasBonusLoop == true;
    public bool IsEndedSeason => Definition?.Status == "ended";
    public bool IsSeasonComplete => CurrentLevel == MaxLevel;

    /// <summary>All levels are done, and the person goes on for a bonus.</summary>
    public bool IsInBonusLevel => IsSeasonComplete && BonusPurchased && IsBonusActive;

    /// <summary>The experience gained in the level that the person is in, and how much that takes.</summary>
    public int AccruedValue => data.AccruedValue;
    public int Gained => Math.Max(0, data.AccruedValue - data.LastRequiredValue);
    public int Needed => Math.Max(0, data.NextRequiredValue - data.LastRequiredValue);

    /// <summary>All levels are done, and nothing comes after them.</summary>
    public bool IsAtEnd => IsSeasonComplete && !IsInBonusLevel;

    /// <summary>As much of the level as is done; all of it once there is no other.</summary>
    public float Share => IsAtEnd ? 1 : Needed == 0 ? 0 : Math.Clamp((float)Gained / Needed, 0, 1);

    /// <summary>Whether something of it was taken since the backend has told of it.</summary>
    internal bool IsTaken(ProgressionLevelModel level) => RewardClaim.IsTaken(level.Press, moment);

    /// <summary>When it ends; for one that is over, when its rewards are gone.</summary>
    public DateTime? Ends => IsEndedSeason ? Definition?.ClaimBy : Definition?.EndAt;

    /// <summary>What stands before the time that is left until then.</summary>
    public string EndsIn => I2Loc.Get(IsEndedSeason ? "Progressions/CLAIM_IN" : "Progressions/ENDS_IN");

    public Redeemable NextFreeRedeemable { get; }
    public Redeemable NextBonusRedeemable { get; }

    /// <summary>In their order; the one that can be reached over and over is the last. Only the season's own screen has them.</summary>
    public IReadOnlyList<ProgressionLevelModel> Levels { get; } = [];
}

public enum ClaimStatus { Claimed, Claimable, Pending, InProgress, Empty }

/// <summary>A level of a season, with a reward for everybody and one for those with the pass.</summary>
public sealed class ProgressionLevelModel(ProgressionModel season, ProgressionLevelData data, int place, bool isBonusLevel)
{
    static readonly IReadOnlyDictionary<string, ClaimStatus> states = new Dictionary<string, ClaimStatus>
    {
        ["claimed"] = ClaimStatus.Claimed, ["claimable"] = ClaimStatus.Claimable, ["pending"] = ClaimStatus.Pending, ["in_progress"] = ClaimStatus.InProgress, ["empty"] = ClaimStatus.Empty,
    };

    public string LevelId => data.Id;

    /// <summary>Its place in the season, from 0.</summary>
    public int SortKey => place;

    /// <summary>The number that people know.</summary>
    public int DisplayLevel => place + 1;

    /// <summary>The last one, which can be reached over and over.</summary>
    public bool IsBonusLevel => isBonusLevel;

    public bool IsReached => place < season.CurrentLevel;
    public bool IsInProgress => place == season.CurrentLevel;

    /// <summary>As much of it as its mark shows: a trace of the one that the person is in is always seen.</summary>
    public float Share => IsInProgress ? Math.Max(0.01f, season.IsAtEnd ? 0 : season.Share) : 0;

    /// <summary>The experience that it takes: of the last one each time, of all others from the beginning of the season.</summary>
    public int LevelRequirement => data.LevelRequirement;

    /// <summary>The experience that is still lacking.</summary>
    public int XPNeeded => Math.Max(0, data.LevelRequirement - season.AccruedValue);

    public Redeemable FreeRedeemable { get; } = new(data.Redeemable, null);
    public Redeemable BonusRedeemable { get; } = new(data.BonusRedeemable, null);
    public string FreeRewardsDescription => data.Data?.Redeemable?.Description ?? "";
    public string BonusRewardsDescription => data.Data?.BonusRedeemable?.Description ?? "";

    public ClaimStatus FreeRedeemableClaimStatus => Read(data.ClaimState?.Redeemable);
    public ClaimStatus BonusRedeemableClaimStatus => Read(data.ClaimState?.BonusRedeemable);

    /// <summary>What a claim of it is called. Until its answer has come, nobody knows whether it was paid.</summary>
    public string Press => isBonusLevel ? $"bonus of {season.ProgressionInstanceId}" : $"level {LevelId}";

    public bool IsClaimable => FreeRedeemableClaimStatus == ClaimStatus.Claimable || BonusRedeemableClaimStatus == ClaimStatus.Claimable;

    ClaimStatus Read(string? state) => states.GetValueOrDefault(state ?? "", ClaimStatus.Claimed) is var read && read == ClaimStatus.Claimable && season.IsTaken(this) ? ClaimStatus.Claimed : read;
}
