using System.Globalization;
using System.Net.Sockets;
using Velkor.Backend;
using Velkor.Engine;

namespace Velkor.Desktop;

/// <summary>The app of this folder runs already, but cannot be reached.</summary>
sealed class NoAnswerException() : Exception("The app that runs with this folder does not answer.");

/// <summary>Says in one sentence why the app does not start, in the person's language.</summary>
sealed class StartProblem(CommandLine line, TimeProvider clock)
{
    /// <summary>Nothing when it is a fault of the app's own.</summary>
    public string? Explain(Exception problem) => problem switch
    {
        StateException state => Explain(state),
        NoAnswerException => Say("NO_ANSWER"),
        IOException when problem.GetBaseException() is SocketException => Say("PORT_TAKEN", line.ServedPort ?? 0),
        IOException full when IsFull(full) => Say("DISK_FULL"),
        IOException held when FolderLock.IsHeld(held) => Say("HELD"),
        IOException or UnauthorizedAccessException => Say("NOT_WRITABLE", line.DataFolder),
        _ => null,
    };

    string Explain(StateException problem) => problem.Fault switch
    {
        StateFault.Damaged when problem.Copy is not null && line.ServedPort is not null => Say("DAMAGED_SERVED"),
        StateFault.Damaged when problem.Copy is { } copy => Say("DAMAGED_COPY", TimeZoneInfo.ConvertTime(copy.MadeAt, clock.LocalTimeZone)),
        StateFault.Damaged => Say("DAMAGED", line.DataFolder),
        StateFault.Newer => Say("NEWER"),
        StateFault.InUse => Say("IN_USE"),
        StateFault.DiskIsFull => Say("DISK_FULL"),
        _ => Say("NOT_WRITABLE", line.DataFolder),
    };

    /// <summary>A text of the section "Start". No run of the app is needed for it.</summary>
    public string Say(string term, params object[] args)
    {
        try
        {
            return Say(line.AppFolder, term, args);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            // The chosen language cannot be read; then the system's own one is spoken.
            return Say(Path.Combine(line.DataFolder, "none"), term, args);
        }
    }

    string Say(string folder, string term, object[] args)
    {
        using var run = new AppRun(new RunOptions { DataFolder = folder, Clock = clock, Culture = CultureInfo.CurrentCulture });
        using var entered = run.Enter();
        var text = Localization.Current.Get("Start/" + term);
        return string.Format(run.Culture, text, args);
    }

    static bool IsFull(IOException problem)
    {
        const int OnUnix = 28, OnWindows = unchecked((int)0x80070070), HandleOnWindows = unchecked((int)0x80070027);
        return problem.HResult is OnUnix or OnWindows or HandleOnWindows;
    }
}
