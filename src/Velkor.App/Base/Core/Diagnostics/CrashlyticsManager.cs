namespace Velkor;

/// <summary>Where errors that the app has survived are collected for those who build it.</summary>
public interface ICrashReports
{
    void SetUserId(string id);
    void SetCustomKey(string key, string value);
    void Log(string message);
    void LogException(Exception exception);
}

/// <summary>Hands errors that were dealt with, and what led to them, to the crash reports. Before it knows who uses the app it takes none.</summary>
public sealed class CrashlyticsManager : StartupSingleton<CrashlyticsManager>, IStartupSystemAsync
{
    ICrashReports? reports;

    /// <summary>The profile is known by now.</summary>
    public Task<bool> StartupAsync()
    {
        InitializeCrashlytics();
        return Task.FromResult(true);
    }

    /// <summary>Begins to collect; later calls do nothing.</summary>
    public void InitializeCrashlytics()
    {
        if (reports is not null) return;
        reports = new LocalCrashReports();
        reports.SetUserId(QurelPlayerPrefs.p_Name);
        reports.SetCustomKey("profile id", ProfileManager.Instance?.ProfileId ?? "");
    }

    public void Log(string message) => reports?.Log(message);
    public void LogException(Exception exception) => reports?.LogException(exception);
}
