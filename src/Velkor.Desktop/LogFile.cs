using System.Globalization;
using Velkor.Engine;

namespace Velkor.Desktop;

/// <summary>Writes the log to the console and to a file in the data folder. The file of the start before is kept beside it.</summary>
sealed class LogFile : IDisposable
{
    const string Name = "velkor.log", PreviousName = "velkor.previous.log", CrashName = "velkorCrash.log";

    readonly Lock gate = new();
    readonly TimeProvider clock;
    readonly StreamWriter file;
    bool isFull;

    public LogFile(string folder, TimeProvider clock)
    {
        this.clock = clock;
        // What the app keeps is nobody else's business.
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(folder);
        else Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        FilePath = Path.Combine(folder, Name);
        if (File.Exists(FilePath)) File.Move(FilePath, Path.Combine(folder, PreviousName), overwrite: true);
        file = new StreamWriter(new FileStream(FilePath, FileMode.Create, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete)) { AutoFlush = true };
    }

    public string FilePath { get; }

    public void WriteWarning(string text) => Write(new LogLine(clock.GetUtcNow(), LogSeverity.Warning, text));

    /// <summary>Writes a crash into the log, and its stack trace into a file of its own that later starts only add to.</summary>
    public void WriteCrash(Exception exception)
    {
        Write(new LogLine(clock.GetUtcNow(), LogSeverity.Exception, "The app has crashed.", exception));
        lock (gate) Try(() => File.AppendAllText(Path.Combine(Path.GetDirectoryName(FilePath)!, CrashName), exception.StackTrace + Environment.NewLine));
    }

    /// <summary>Takes lines from any thread.</summary>
    public void Write(LogLine line)
    {
        lock (gate)
        {
            (line.Severity == LogSeverity.Info ? Console.Out : Console.Error).WriteLine(line);
            Try(() => file.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{line.At:yyyy-MM-dd HH:mm:ss.fff} {line}")));
        }
    }

    // A full disk must not stop whoever wanted to say something.
    void Try(Action write)
    {
        try
        {
            write();
            isFull = false;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException or ObjectDisposedException)
        {
            if (!isFull) Console.Error.WriteLine($"The log cannot be written: {problem.Message}");
            isFull = true;
        }
    }

    public void Dispose()
    {
        lock (gate) file.Dispose();
    }
}
