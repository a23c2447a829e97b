using System.Globalization;

namespace Velkor;

/// <summary>What the start-up says of itself: to the log, and to whoever counts such things.</summary>
public sealed partial class StartupManager
{
    readonly List<StartupEvent> kept = [];
    Action<StartupEvent>? listener;
    int lastReportedPercent;

    /// <summary>Gets every event, those included that happened before there was anybody to tell.</summary>
    public void ReportTo(Action<StartupEvent> told)
    {
        listener = told;
        foreach (var happened in kept) told(happened);
        kept.Clear();
    }

    /// <summary>Tells when the start began, which was before there was anything to tell it with.</summary>
    internal void ReportStart() => Report("startup.start", [], createdTime);

    internal void Report(string name, Dictionary<string, string> details) => Report(name, details, Stage.Run.Clock.GetUtcNow());

    void Report(string name, Dictionary<string, string> details, DateTimeOffset at)
    {
        var local = TimeZoneInfo.ConvertTime(at, Stage.Run.Clock.LocalTimeZone);
        var happened = new StartupEvent(name, at.UtcDateTime, local.DateTime, details);
        if (listener is null) kept.Add(happened);
        else listener(happened);
    }

    void ReportProgress()
    {
        var percent = (int)MathF.Round(LoadingProgress, MidpointRounding.ToEven);
        if (percent == lastReportedPercent) return;
        lastReportedPercent = percent;
        Report("startup.increment", new()
        {
            ["duration"] = ExtendedTime.realtimeSinceStartup.ToString("F3", CultureInfo.InvariantCulture),
            ["progress"] = percent.ToString(CultureInfo.InvariantCulture),
        });
    }

    internal void CompletePreAuthStartup() => PreAuthStartupCompleted = true;

    internal void Finish()
    {
        IsStarted = true;
        SetLoadingBar(100);
    }

    /// <summary>Shows that something important did not start.</summary>
    public Action? ShowFailure { get; set; }

    internal void ReportFailedSystems()
    {
        var failed = registeredSystems.FindAll(static system => system is { Result: false, Enabled: not false });
        // a system that is being tried again may still come
        foreach (var late in failed.FindAll(static system => system.Attempt is { IsCompleted: false }))
        {
            failed.Remove(late);
            Run(async _ =>
            {
                if (!await late.Attempt!) ReportFailed([late]);
            });
        }
        ReportFailed(failed);
    }

    void ReportFailed(List<ISystemInfo> failed)
    {
        if (failed.Count == 0) return;
        LogError("Failed to startup following systems: " + string.Join(", ", failed.Select(system => system.Name)));
        if (failed.Exists(system => system.StartupType >= SystemStartupType.MAJOR)) ShowFailure?.Invoke();
    }

    /// <summary>Writes where the time went.</summary>
    internal void LogTimes()
    {
        var slowest = startTimes.OrderByDescending(pair => pair.Value).Take(8).Where(pair => pair.Value >= 0.01f);
        Log($"====== STARTUP MANAGER ====== FINISH at time={StartupTime:F3} elapsed=<b><color=red>{createdAt:F3}</color></b>"
            + $" + <color=magenta>{StartupTime:F3}</color> = {ExtendedTime.realtimeSinceStartup:F3}; longest: " + string.Join(", ", slowest.Select(pair => $"{pair.Key} {pair.Value:F3}")));
    }
}
