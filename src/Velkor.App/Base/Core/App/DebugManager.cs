namespace Velkor;

/// <summary>Switches for developers.</summary>
public static class DebugManager
{
    const string IsDebugModeName = "isDebugMode";

    public static bool TrimLogs => true;
    public static bool LogAllGELevels => false;
    public static bool LogAllGETags => false;
    public static bool LogWebRequestsHeaders => false;
    public static bool LogAnalytics => true;

    public static bool IsDebugBuild =>
#if DEBUG
        true;
#else
        false;
#endif

    /// <summary>True from the moment at which the app is about to quit.</summary>
    public static bool ApplicationQuitting => AppRun.Current.IsQuitting;

    /// <summary>Kept among the preferences: the app takes its connection for one that costs money.</summary>
    public static bool ClaimsMobileLine
    {
        get => ExtendedPlayerPrefs.GetBool("claimsMobileLine", false);
        set => ExtendedPlayerPrefs.SetBool("claimsMobileLine", value);
    }

    /// <summary>Kept among the preferences; services tell more of what they do.</summary>
    public static bool IsDebugMode
    {
        get => ExtendedPlayerPrefs.GetBool(IsDebugModeName, false);
        set
        {
            if (value == IsDebugMode) return;
            ExtendedPlayerPrefs.SetBool(IsDebugModeName, value);
            AppRun.Current.Log.Info($"DebugManager {(value ? "enabled" : "disabled")} debug mode");
        }
    }
}
