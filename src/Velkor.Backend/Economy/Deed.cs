namespace Velkor.Backend.Economy;

/// <summary>Something that a person did.</summary>
/// <param name="Subjects">The ids of what it was done with.</param>
internal sealed record Deed(string Profile, DeedKind Kind, IReadOnlyList<string> Subjects, DateTimeOffset At)
{
    /// <summary>How often it was done: once with each subject, unless it is said here.</summary>
    public int Count { get; init; } = Subjects.Count;
}
