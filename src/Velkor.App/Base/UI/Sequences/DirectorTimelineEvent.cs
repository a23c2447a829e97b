namespace Velkor.UI;

/// <summary>A moment of a timeline, in seconds from its start. Several may share a key.</summary>
public sealed record DirectorTimelineEvent(string Key, double Time, Action? Event = null);

/// <summary>Calls back once, when a play comes to the first event of a key.</summary>
public readonly record struct DirectorTimelineEventCallback(string Key, Action Callback);
