namespace Velkor;

/// <summary>The introduction for new people is over, once for each installation.</summary>
public sealed class FTUECompletedEvent : Event;
