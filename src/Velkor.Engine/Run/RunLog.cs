namespace Velkor.Engine;

public enum LogSeverity { Info, Warning, Error, Exception }

public readonly record struct LogLine(DateTimeOffset At, LogSeverity Severity, string Text, Exception? Exception = null)
{
    public override string ToString() => Exception is null ? $"{Severity}: {Text}" : $"{Severity}: {Text}{Environment.NewLine}{Exception}";
}

/// <summary>The run's console: every line goes to its listeners, from whichever thread it was written.</summary>
public sealed class RunLog(TimeProvider clock, Action<LogLine>? sink)
{
    public event Action<LogLine>? Written = sink;

    public void Info(string text) => Write(LogSeverity.Info, text, null);
    public void Warning(string text) => Write(LogSeverity.Warning, text, null);
    public void Error(string text) => Write(LogSeverity.Error, text, null);
    public void Exception(Exception exception, string text) => Write(LogSeverity.Exception, text, exception);

    void Write(LogSeverity severity, string text, Exception? exception) =>
        Written?.Invoke(new LogLine(clock.GetUtcNow(), severity, text, exception));
}
