namespace Velkor.Contests;

/// <summary>The lists of contests.</summary>
/// <param name="ContestId">The one that is scrolled to.</param>
public sealed record ContestListData(string? ContestId = null);

/// <summary>Details, prizes, games and fitting cards of a contest.</summary>
public sealed record ContestDetailsData(string ContestId, LayoutDefinitions.ContestDetailsScreenType ScreenType)
{
    /// <summary>What is known of it already, to be seen at once.</summary>
    public ContestInfo? Contest { get; init; }
}

/// <summary>The lineup, the points and the standings of a contest that the person is in.</summary>
public sealed record JoinedContestData(string ContestId);

/// <param name="SlotIndex">The place of the slot that is filled first.</param>
/// <param name="NavigateToLineupOnConfirm">Whether the person sees their lineup afterwards, and not where they came from.</param>
public sealed record LineupEditorData(string ContestId, int? SlotIndex, bool NavigateToLineupOnConfirm);
