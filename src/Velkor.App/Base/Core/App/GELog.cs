using System.Globalization;

namespace Velkor;

public static class GETag
{
    public const string GETAG_ENDPOINT = "endpoint";
    public const string GETAG_IAP = "InAppPurchase";
    public const string GETAG_SWRVE = "Swrve";
}

/// <summary>
/// The app's logger. A line passes when its tag and its level are configured; it goes to the run's log, or to a file named after the edition.
/// What must be told whatever is configured goes straight to the run's log.
/// </summary>
public static class GELog
{
    public enum LogLevels { None, All, Debug, Warning, Error, Exception }

    const string c_AllTag = "all";
    const string c_UnknownLog = "Unknown";

    static readonly RunSlot<Filters> filters = new();

    sealed record Filters(List<LogLevels> Levels, List<string> Tags)
    {
        public List<LogLevels> Levels { get; set; } = Levels;
    }

    static Filters Current => filters.Get(static () => new Filters([], [c_AllTag]));

    /// <summary>Reads which tags and levels are wanted. Until then everything under "all" is logged.</summary>
    public static void Initialize() => filters.Value = new Filters(
        ConfigManager.GetArray<LogLevels>(ConfigSection.Config, "LogLevels") ?? [],
        ConfigManager.GetArray<string>(ConfigSection.Config, "LogTags") ?? []);

    /// <summary>The levels that pass; an empty list lets all of them through.</summary>
    public static List<LogLevels> p_Level
    {
        get => Current.Levels;
        set => Current.Levels = value;
    }

    public static void AddTag(string? tag)
    {
        if (string.IsNullOrEmpty(tag)) AppRun.Current.Log.Warning("Failed to add GELog tag, because it was null or empty.");
        else Current.Tags.Add(tag);
    }

    public static void Log(string? message, string tag = c_AllTag, bool isFileLog = false) => Write(LogLevels.Debug, message, null, tag, isFileLog);
    public static void LogWarning(string? message, string tag = c_AllTag, bool isFileLog = false) => Write(LogLevels.Warning, message, null, tag, isFileLog);
    public static void LogError(string? message, string tag = c_AllTag, bool isFileLog = false) => Write(LogLevels.Error, message, null, tag, isFileLog);

    public static void LogException(Exception? exception, string tag = c_AllTag, bool isFileLog = false)
    {
        if (exception is null) LogError(null, tag, isFileLog);
        else Write(LogLevels.Exception, exception.Message, exception, tag, isFileLog);
    }

    static void Write(LogLevels level, string? message, Exception? exception, string tag, bool isFileLog)
    {
        var (levels, tags) = (Current.Levels, Current.Tags);
        if (!DebugManager.LogAllGETags && !tags.Contains(c_AllTag) && !tags.Contains(tag)) return;
        if (!DebugManager.LogAllGELevels && levels.Count > 0 && !levels.Contains(LogLevels.All) && !levels.Contains(level)) return;
        var run = AppRun.Current;
        var text = string.IsNullOrEmpty(message) ? c_UnknownLog : message;
        if (tag != c_AllTag) text = $"[{tag}] {text}";
        var line = run.Clock.GetLocalNow().ToString("HH:mm:ss.fff", CultureInfo.InvariantCulture) + " [Velkor] " + text;
        if (isFileLog) AppendToFile(run, exception is null ? line + Environment.NewLine : $"{line} {exception.StackTrace} {Environment.NewLine}");
        else if (exception is not null) run.Log.Exception(exception, line);
        else if (level == LogLevels.Debug) run.Log.Info(line);
        else if (level == LogLevels.Warning) run.Log.Warning(line);
        else run.Log.Error(line);
    }

    // A full disk must not stop whoever wanted to say something.
    static void AppendToFile(AppRun run, string text)
    {
        try
        {
            File.AppendAllText(Path.Combine(run.DataFolder, GameConfig.BundleString + ".log"), text);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            run.Log.Warning($"The log file cannot be written: {exception.Message}");
        }
    }
}
