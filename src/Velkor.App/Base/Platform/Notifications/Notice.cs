namespace Velkor.Notifications;

/// <summary>A short notice that can reach the person outside the app.</summary>
/// <param name="Id">What it is about; a newer notice with the same id takes the place of this one.</param>
/// <param name="DeepLink">Where a press on it leads; empty for nowhere.</param>
public sealed record Notice(string Id, string Title, string Text, string DeepLink);

/// <summary>A notice that waits for its time.</summary>
sealed record PlannedNotice(Notice Notice, DateTimeOffset Time)
{
    /// <summary>The switch that has to be on then; none in what an earlier version has planned.</summary>
    public string? Setting { get; init; }
}
