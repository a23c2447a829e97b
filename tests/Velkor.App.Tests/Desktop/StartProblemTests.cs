/*
 * Provokes starts that fail and checks what the user is told. Three tests go through Fail, which
 * runs the app as a process of its own and hands back its only line on standard error, after
 * checking that it ended with code 1. The last one asks StartProblem directly, because it needs
 * exceptions of its own choice.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Velkor.Backend;
using Velkor.Desktop;

namespace Velkor.App.Tests.Desktop;

/// <summary>A start that fails says why, in one sentence.</summary>
public sealed class StartProblemTests : AppRunTest
{
    [Fact]
    public void Without_a_display_the_app_says_so_and_fails()
    {
        // On other systems the test passes without checking anything.
        if (!OperatingSystem.IsLinux()) return;
        Assert.StartsWith("Velkor needs a display", Fail());
    }

    [Fact]
    public void A_second_server_for_the_same_files_says_so_and_fails()
    {
        // This process holds the lock until the test ends, so the started server finds it taken.
        using var taken = FolderLock.TryTake(Path.Combine(Run.DataFolder, "server"));
        Assert.StartsWith("The server of this folder is running already.", Fail("--serve", "0"));
    }

    [Fact]
    public void A_port_that_somebody_else_has_is_named()
    {
        // Port 0 lets the system choose a free port, which the listener then occupies while the
        // app tries to use it.
        using var other = new TcpListener(IPAddress.Loopback, 0);
        other.Start();
        var port = ((IPEndPoint)other.LocalEndpoint).Port;
        Assert.StartsWith($"Port {port} cannot be used", Fail("--serve", $"{port}"));
    }

    [Fact]
    public void The_reason_is_told_in_the_chosen_language()
    {
        // The language comes from this file in the data folder, so it is written before
        // StartProblem is made.
        File.WriteAllText(Path.Combine(Run.DataFolder, "preferences.json"), """{"Ints": {}, "Floats": {}, "Texts": {"CHOSEN_LANGUAGE": "German"}}""");
        var problems = new StartProblem(CommandLine.Read(["--data", Run.DataFolder]), Clock);
        Assert.Equal("Die Festplatte ist voll.", problems.Explain(new IOException("", 28))!.Split('\n')[0]);
        Assert.Null(problems.Explain(new InvalidOperationException()));
    }

    /// <summary>Starts the app without a display and gives the one line that it says before it fails.</summary>
    string Fail(params string[] words)
    {
        var start = new ProcessStartInfo("dotnet", [typeof(CommandLine).Assembly.Location, "--data", Run.DataFolder, .. words]) { RedirectStandardError = true, RedirectStandardOutput = true };
        foreach (var name in new[] { "DISPLAY", "WAYLAND_DISPLAY", "SDL_VIDEO_DRIVER", "SDL_VIDEODRIVER" }) start.Environment.Remove(name);
        // Wayland's library complains when there is no such folder
        start.Environment["XDG_RUNTIME_DIR"] = Run.DataFolder;
        start.Environment["LC_ALL"] = "C.UTF-8";
        using var process = Process.Start(start)!;
        // Reading to the end comes before waiting: a process whose error pipe is full would block
        // and never exit.
        var said = process.StandardError.ReadToEnd();
        process.WaitForExit();
        Assert.Equal(1, process.ExitCode);
        return Assert.Single(said.Trim().Split('\n'));
    }
}
