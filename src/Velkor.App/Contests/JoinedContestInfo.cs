using Velkor.Redemption;

namespace Velkor.Contests;

public enum ContestRewardState { UNKNOWN, PENDING, CLAIMABLE, CLAIMED }

/// <summary>The person's part in a contest, as it was when the backend was asked.</summary>
public sealed class JoinedContestInfo
{
    readonly ContestInstanceDTO instance;

    public JoinedContestInfo(ContestInstanceDTO instance)
    {
        this.instance = instance;
        ContestDefinition = new(instance.ContestDefinition ?? new());
        // of two cards for one slot the first stays
        var cards = (instance.CurrentLineup?.Lineup ?? []).Values.SelectMany(static player => player.DefinitionIds ?? [])
            .SelectMany(static card => card.Value.Select(slot => (Slot: slot, Card: card.Key))).DistinctBy(static placed => placed.Slot).ToDictionary(static placed => placed.Slot, static placed => placed.Card);
        LineupSlots = [.. ContestDefinition.LineupSlots.Select(slot => slot with { AssignedCardId = cards.GetValueOrDefault(slot.Id) })];
    }

    public ContestInfo ContestDefinition { get; }

    /// <summary>What claims and lineups are for.</summary>
    public string InstanceId => instance.Id;

    /// <summary>Names the press that fetches the prize: see <see cref="RewardClaim.Take"/>.</summary>
    public string Press => $"contest {InstanceId}";
    public string PressOf(ContestMilestoneInfo milestone) => $"milestone {milestone.Id} of {InstanceId}";

    public IReadOnlyList<ContestSlotInfo> LineupSlots { get; }

    /// <summary>A card of each person who plays at the moment, by their external key.</summary>
    public IReadOnlyDictionary<string, string> CardsByPlayer => (instance.CurrentLineup?.Lineup ?? []).Where(static player => player.Value.DefinitionIds is { Count: > 0 })
        .ToDictionary(static player => player.Key, static player => player.Value.DefinitionIds!.Keys.First());

    /// <summary>As the contest's, but <see cref="ContestState.CLAIMABLE"/> when something is left to be fetched at the end.</summary>
    public ContestState State => instance.IsFinal && (instance.Claimable || instance.ContestMilestoneInstance is { ClaimableCount: > 0 }) ? ContestState.CLAIMABLE : ContestDefinition.State;

    bool HasBegun => ContestDefinition.State > ContestState.ENROLLING;

    public int? Rank => HasBegun && instance.Place > 0 ? instance.Place : null;
    public double? Score => HasBegun ? instance.Total : null;

    /// <summary>Swaps that were made.</summary>
    public int CardSwapCount => instance.SwapCount;

    /// <summary>Whether the prize waits, the end of a lost contest included.</summary>
    public bool Claimable => instance.Claimable;
    public ContestRewardState RewardState => ContestDefinition.State != ContestState.FINAL || !instance.IsFinal ? ContestRewardState.PENDING
        : (instance.Claimed || RewardClaim.IsTaken(Press)) && !RewardClaim.IsLost(Press) ? ContestRewardState.CLAIMED : ContestRewardState.CLAIMABLE;

    /// <summary>What was won; none when there was no prize for the place.</summary>
    public Redeemable? MyReward => instance.Redeemable is { } won ? new(won, null) : null;

    /// <summary>Points that count for milestones.</summary>
    public int AccruedValue => instance.ContestMilestoneInstance?.AccruedValue ?? 0;

    /// <summary>Whether the person has a reward, and has seen it.</summary>
    public bool IsClaimed(ContestMilestoneInfo milestone) =>
        (instance.ContestMilestoneInstance?.ClaimHistory?.ContainsKey(milestone.Id) == true || RewardClaim.IsTaken(PressOf(milestone))) && !RewardClaim.IsLost(PressOf(milestone));
    public bool IsClaimable(ContestMilestoneInfo milestone) => AccruedValue >= milestone.ScoreThreshold && !IsClaimed(milestone);

    /// <summary>What has brought points, the newest first. Lists of contests come without it.</summary>
    public IReadOnlyList<ContestEventDTO> Events => instance.ContestInstanceScores ?? [];

    /// <summary>Whether new cards in the lineup count as swaps by now.</summary>
    public bool IsCharged => ContestDefinition.IsStarted && (instance.Initialized || CardSwapCount > 0 || LineupSlots.Any(static slot => slot.IsAssigned));

    /// <summary>Whether the lineup can still be changed. It follows the clock.</summary>
    public bool IsLineupEditable => ContestDefinition.CardsSwappingType == ContestCardsSwappingType.QUICKPLAY
        ? !ContestDefinition.IsStarted || State <= ContestState.IN_PROGRESS && LineupSlots.Count > 0 && LineupSlots.All(static slot => !slot.IsAssigned)
        : !(CardSwapCount >= ContestDefinition.CardSwapLimit) && State < ContestState.SCORING;

    /// <summary>Whether there is still something to follow: until the prize can be fetched.</summary>
    public bool IsInProgress => ContestDefinition.State <= ContestState.RANKING || RewardState < ContestRewardState.CLAIMABLE && ContestDefinition.State != ContestState.CANCELLED;
}
