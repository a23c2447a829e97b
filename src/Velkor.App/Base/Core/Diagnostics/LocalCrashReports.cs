using System.Globalization;

namespace Velkor;

/// <summary>Collects crash reports in a file of the data folder. They leave the device only when somebody sends that file.</summary>
public sealed class LocalCrashReports : ICrashReports
{
    const long LargestSize = 1024 * 1024;

    readonly Lock gate = new();
    readonly AppRun run = AppRun.Current;

    public string FilePath => Path.Combine(run.DataFolder, "crash-reports.log");

    public void SetUserId(string id) => Write($"user id: {id}");
    public void SetCustomKey(string key, string value) => Write($"{key}: {value}");
    public void Log(string message) => Write(message);
    public void LogException(Exception exception) => Write(exception.ToString());

    // Errors come from any thread, and a full disk must not turn one into two.
    void Write(string text)
    {
        var time = run.Clock.GetUtcNow().ToString("yyyy-MM-dd HH:mm:ss.fff", CultureInfo.InvariantCulture);
        lock (gate)
        {
            try
            {
                if (new FileInfo(FilePath) is { Exists: true, Length: > LargestSize }) File.Move(FilePath, FilePath + ".old", overwrite: true);
                File.AppendAllText(FilePath, $"{time} {text}{Environment.NewLine}");
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                run.Log.Warning($"The crash reports cannot be written: {exception.Message}");
            }
        }
    }
}
