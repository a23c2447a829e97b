using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Services;

namespace Velkor.Testing;

public sealed partial class AppDriver
{
    readonly Lock linesGate = new();
    readonly List<LogLine> lines = [];
    readonly List<string> announced = [], met = [];
    int examined;

    /// <summary>Everything that the run has logged so far.</summary>
    public IReadOnlyList<LogLine> Lines
    {
        get { lock (linesGate) return [.. lines]; }
    }

    /// <summary>Announces an error that this test provokes, by a part of its text. Any other error line fails the test, and so does one that never comes.</summary>
    public void ExpectError(string part) => announced.Add(part);

    /// <summary>Allows an error that may come or not, as when a test goes its way by chance.</summary>
    public void AllowError(string part)
    {
        announced.Add(part);
        met.Add(part);
    }

    /// <summary>
    /// For tests that open everything with made-up names: what the server refuses, such as a card that does not exist, is no error of theirs.
    /// A route that does not exist is one all the same.
    /// </summary>
    public bool AllowsRefusals { get; set; }

    /// <summary>What the server has refused by its rules, as far as its journal goes back.</summary>
    public IEnumerable<JournalEntry> Refusals => Backend.Controls.Journal.Where(entry => entry is { Code: not 0 and not ErrorCodes.NOT_IMPLEMENTED, Status: < 500 });

    // whoever shows the failure may log its words once more
    bool IsRefusal(LogLine line) => AllowsRefusals && Refusals.Any(refusal => refusal.Message != "" && line.Text.Contains(refusal.Message, StringComparison.Ordinal));

    void Hear(LogLine line)
    {
        lock (linesGate) lines.Add(line);
    }

    /// <summary>The error lines since the last look that nobody has announced.</summary>
    internal List<LogLine> TakeErrors()
    {
        var unexpected = new List<LogLine>();
        lock (linesGate)
        {
            for (; examined < lines.Count; examined++)
            {
                var line = lines[examined];
                if (line.Severity < LogSeverity.Error) continue;
                var part = announced.Find(part => line.ToString().Contains(part, StringComparison.OrdinalIgnoreCase));
                if (part is not null) met.Add(part);
                else if (!IsRefusal(line)) unexpected.Add(line);
            }
        }
        return unexpected;
    }

    void FailOnErrors()
    {
        if (TakeErrors() is { Count: > 0 } errors)
            throw new AppTestException($"The app has logged an error that the test did not announce with App.ExpectError(\"part of the line\"):{Environment.NewLine}{string.Join(Environment.NewLine, errors)}");
    }

    void FailOnMissingErrors()
    {
        if (announced.Except(met).FirstOrDefault() is { } missing)
            throw new AppTestException($"The test announced the error '{missing}', but it never came.");
    }
}
