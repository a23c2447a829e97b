namespace Velkor.Contests;

/// <summary>Something has just happened in a contest of the person: their cards have scored, or it is over. Whoever shows it asks for it anew.</summary>
public sealed record ContestNewsEvent(string ContestId) : IEvent;
