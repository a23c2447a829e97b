using Velkor.Redemption;

namespace Velkor.Contests;

/// <summary>How far a contest is. Later ones are larger.</summary>
public enum ContestState { UNKNOWN, DRAFT, PENDING, ENROLLING, IN_PROGRESS, SCORING, RANKING, FINAL, CLAIMABLE, CANCELLED }

public enum ContestCardsSwappingType
{
    UNLIMITED,
    LIMITED,
    /// <summary>What stands on the field when it begins stays there.</summary>
    QUICKPLAY,
}

/// <summary>A contest, as it was when the backend was asked.</summary>
public sealed class ContestInfo(ContestDefinitionDTO definition)
{
    static readonly IReadOnlyDictionary<string, ContestState> states = new Dictionary<string, ContestState>
    {
        ["draft"] = ContestState.DRAFT, ["pending"] = ContestState.PENDING, ["enrolling"] = ContestState.ENROLLING, ["in_progress"] = ContestState.IN_PROGRESS,
        ["scoring"] = ContestState.SCORING, ["ranking"] = ContestState.RANKING, ["final"] = ContestState.FINAL, ["claimable"] = ContestState.CLAIMABLE, ["cancelled"] = ContestState.CANCELLED,
    };

    public string Id => definition.Id;
    public string Title => definition.DisplayName ?? "";
    public string Description => definition.Description ?? "";
    public ContestState State { get; } = states.GetValueOrDefault(definition.Status ?? "");
    public string SeasonType => definition.SeasonType ?? "";
    public int Season => definition.Season;

    /// <summary>When it begins, in UTC. One that doesn't say it never does.</summary>
    public DateTime Time => definition.ContestStart ?? DateTime.MaxValue;
    public DateTime GamesStartTime => definition.GamesStart ?? DateTime.MaxValue;

    /// <summary>When places and prizes are settled.</summary>
    public DateTime? FinishTime => definition.ContestEnd;

    public int PlayerCount => definition.NumParticipants;
    public int? MaxPlayerCount => definition.MaxParticipants is >= 0 and var most ? most : null;
    public bool IsFull => PlayerCount >= MaxPlayerCount;

    public int? CardSwapLimit => definition.MaxSwapCount is >= 0 and var most ? most : null;
    public ContestCardsSwappingType CardsSwappingType => CardSwapLimit switch
    {
        null => ContestCardsSwappingType.UNLIMITED,
        0 => ContestCardsSwappingType.QUICKPLAY,
        _ => ContestCardsSwappingType.LIMITED,
    };

    /// <summary>Follows the clock, not only what the backend has said.</summary>
    public bool IsStarted => State > ContestState.ENROLLING || Time - AppRun.Current.Clock.GetUtcNow().UtcDateTime <= TimeSpan.FromSeconds(0.1);

    /// <summary>Whether it can still be entered, if there is a place left.</summary>
    public bool IsEntering => State is ContestState.ENROLLING or ContestState.IN_PROGRESS;

    /// <summary>Too late to enter, and not cancelled.</summary>
    public bool IsFinished => State is >= ContestState.SCORING and <= ContestState.FINAL;

    /// <summary>What it costs to enter; none when it is free.</summary>
    public IReadOnlyDictionary<CurrencyType, int>? Cost { get; } = definition.EntryCost is not { Free: false } cost || cost.Gems <= 0 && cost.Coins <= 0
        ? null
        : new[] { (Type: CurrencyType.Gems, Amount: cost.Gems), (Type: CurrencyType.Coins, Amount: cost.Coins) }.Where(static part => part.Amount > 0).ToDictionary(static part => part.Type, static part => part.Amount);

    public IReadOnlyList<ContestSlotInfo> LineupSlots { get; } = [.. (definition.ContestEntrySlots ?? []).Select(static slot => new ContestSlotInfo(slot.Number, slot.Filters ?? new(), slot.MaxFactor, null))];

    /// <summary>In how many slots the same card may stand.</summary>
    public int? CardInstanceLimit => definition.CardInstanceLimit is > 0 and var most ? most : null;
    public float? MaxCardBoost => definition.MaxBoost;

    public IReadOnlyList<string> GameIds => definition.GameIds ?? [];

    /// <summary>For the first place.</summary>
    public Redeemable? Prize { get; } = (definition.TopPrize ?? definition.PrizeBuckets?.FirstOrDefault()?.Redeemable) is { } first ? new(first, null) : null;

    /// <summary>The best first.</summary>
    public IReadOnlyList<ContestPrizeInfo> Prizes { get; } = [.. (definition.PrizeBuckets ?? []).Select(static band => new ContestPrizeInfo(band.LowPlace, band.HighPlace, new(band.Redeemable, null)))];

    /// <summary>Points that are rewarded whatever place one takes, the fewest first; none in most contests.</summary>
    public IReadOnlyList<ContestMilestoneInfo> ContestMilestones { get; } = !definition.MilestoneEnabled ? [] :
        [.. (definition.ContestMilestones ?? []).OrderBy(static milestone => milestone.SortKey).Select(static milestone => new ContestMilestoneInfo(milestone.Id, milestone.Name ?? "", milestone.SortKey, milestone.ScoreThreshold, new(milestone.Redeemable, null)))];

    /// <summary>Where people write about it; none when they can't.</summary>
    public string? FeedSourceId => definition.EnableFeed ? Id : null;

    /// <summary>The rules that say what each event is worth.</summary>
    public string EventsScoringId => definition.ScoringRubricId ?? "";
}

/// <summary>What all places from one to another win.</summary>
public sealed record ContestPrizeInfo(int FirstPlace, int LastPlace, Redeemable Reward);

public sealed record ContestMilestoneInfo(string Id, string Name, int SortKey, int ScoreThreshold, Redeemable Reward);
