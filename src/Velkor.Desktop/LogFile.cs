using System.Globalization;
using System.Text.RegularExpressions;
using Velkor.Engine;

namespace Velkor.Desktop;

/// <summary>
/// Writes the log to a file in the data folder, and what went wrong to the console, too. The file before is kept beside it, whether that start is
/// over or its file was full.
/// </summary>
sealed partial class LogFile : IDisposable
{
    const string Name = "velkor.log", PreviousName = "velkor.previous.log", CrashName = "velkorCrash.log";

    readonly Lock gate = new();
    readonly TimeProvider clock;
    readonly long largest;
    StreamWriter file;
    bool isFull;

    /// <param name="largest">In bytes, so that a fault that repeats cannot fill the disk.</param>
    public LogFile(string folder, TimeProvider clock, long largest = 16 << 20)
    {
        this.clock = clock;
        this.largest = largest;
        // What the app keeps is nobody else's business.
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(folder);
        else Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        FilePath = Path.Combine(folder, Name);
        file = Begin();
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
        line = line with { Text = Colours().Replace(line.Text, "") };
        lock (gate)
        {
            if (line.Severity != LogSeverity.Info) Console.Error.WriteLine(line);
            Try(() => Add(string.Create(CultureInfo.InvariantCulture, $"{line.At:yyyy-MM-dd HH:mm:ss.fff} {line}")));
        }
    }

    StreamWriter Begin()
    {
        if (File.Exists(FilePath)) File.Move(FilePath, Path.Combine(Path.GetDirectoryName(FilePath)!, PreviousName), overwrite: true);
        return new StreamWriter(new FileStream(FilePath, FileMode.Create, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete)) { AutoFlush = true };
    }

    void Add(string line)
    {
        if (file.BaseStream.Length > largest)
        {
            file.Dispose();
            file = Begin();
        }
        file.WriteLine(line);
    }

    // Some lines are coloured for the debugger inside the app.
    [GeneratedRegex("</?(color|b)(=[^>]*)?>", RegexOptions.CultureInvariant)]
    private static partial Regex Colours();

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
