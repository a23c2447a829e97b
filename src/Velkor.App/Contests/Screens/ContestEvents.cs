namespace Velkor.Contests;

/// <summary>What is counted of contests. The contest always stands first.</summary>
static class ContestEvents
{
    /// <param name="pairs">Further keys, each followed by its value.</param>
    public static void Track(string eventKey, string contestId, params string?[] pairs) => AnalyticsManager.Instance?.Track(eventKey, ["contest_id", contestId, .. pairs]);
}

/// <summary>The contests whose end somebody has been told of, so that one screen after the other doesn't tell it again.</summary>
public static class FinishedContests
{
    const int MostKept = 50;

    static readonly RunSlot<Queue<(string Profile, string Contest)>> told = new();

    /// <summary>Answers whether the person doesn't know yet. From now on they do.</summary>
    public static bool TellOnce(string contestId)
    {
        var known = told.Get(static () => new());
        var entry = (ProfileManager.Instance?.ProfileId ?? "", contestId);
        if (known.Contains(entry)) return false;
        known.Enqueue(entry);
        if (known.Count > MostKept) known.Dequeue();
        return true;
    }
}
