namespace Velkor.Engine;

/// <summary>
/// Decides when work outside the scene thread begins and when its results come back. The app has none: there everything begins at once. Tests
/// give one, so that the same test is the same run each time.
/// </summary>
public interface IWorkOrder
{
    /// <summary>Takes a piece of work that never fails. It returns the call that hands its result over.</summary>
    void Add(Func<Task<Action>> work, CancellationToken token);

    /// <summary>Something that was listened for has come and is queued for the scene.</summary>
    void Heard();
}
