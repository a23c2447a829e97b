namespace Velkor;

/// <summary>Stopwatches by name, for finding out what takes long. Each line tells the time since the line before, since the start, and since the app began.</summary>
public static class LoadTimeProfiler
{
    static readonly RunSlot<Dictionary<string, LoadTimer>> timers = new();

    sealed record LoadTimer(double Start)
    {
        public double Last { get; set; } = Start;
    }

    static Dictionary<string, LoadTimer> Timers => timers.Get(static () => []);

    public static void Start(string section)
    {
        var timer = new LoadTimer(ExtendedTime.realtimeSinceStartup);
        if (Timers.TryAdd(section, timer)) Write(section, timer, "START");
        else GELog.LogWarning("[LoadTime] Trying to start timer more than once : " + section);
    }

    public static void Stop(string section)
    {
        if (Timers.Remove(section, out var timer)) Write(section, timer, "STOP");
        else GELog.LogWarning("[LoadTime] Trying to stop timer that isn't started : " + section);
    }

    /// <summary>Writes a line for every running stopwatch.</summary>
    public static void Mark(string label)
    {
        foreach (var (section, timer) in Timers) Write(section, timer, label);
    }

    static void Write(string section, LoadTimer timer, string label)
    {
        var now = ExtendedTime.realtimeSinceStartup;
        GELog.Log(FormattableString.Invariant($"[LoadTime],{section},{label},{now - timer.Last:F3},{now - timer.Start:F3},{now:F3}"));
        timer.Last = now;
    }
}
