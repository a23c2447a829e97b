using System.Globalization;
using SkiaSharp;
using Velkor.Backend;
using Velkor.Engine;
using Velkor.Engine.Desktop;

namespace Velkor.Desktop;

static class Program
{
    const int Success = 0, Failure = 1, WrongCommandLine = 2;

#pragma warning disable RS0030 // the one place where the real clock enters
    static readonly TimeProvider clock = TimeProvider.System;
#pragma warning restore RS0030

    /// <summary>The app that has the folder may be about to start, or about to end.</summary>
    static readonly TimeSpan longestChange = TimeSpan.FromSeconds(15);

    static int Main(string[] words)
    {
        try
        {
            var line = CommandLine.Read(words);
            if (line.AsksForHelp) Console.Write(CommandLine.Help);
            else if (line.ServedPort is null) return Open(line);
            else return Serve(line);
            return Success;
        }
        catch (CommandLineException problem)
        {
            Console.Error.WriteLine(problem.Message);
            return WrongCommandLine;
        }
        catch (DesktopException problem)
        {
            Console.Error.WriteLine(problem.Message);
            return Failure;
        }
    }

    static int Serve(CommandLine line)
    {
        try
        {
            SKGraphics.Init();
            AppServer.RunAlone(line, clock);
            return Success;
        }
        catch (Exception problem)
        {
            Console.Error.WriteLine(new StartProblem(line, clock).Explain(problem)?.ReplaceLineEndings(" ") ?? $"The server has stopped because of a fault of its own: {problem}");
            return Failure;
        }
    }

    static double SecondsSinceStart()
    {
        using var process = System.Diagnostics.Process.GetCurrentProcess();
        return (clock.GetLocalNow().DateTime - process.StartTime).TotalSeconds;
    }

    static int Open(CommandLine line)
    {
        var problems = new StartProblem(line, clock);
        try
        {
            using var folder = TakeFolder(line);
            if (folder is not null) return Open(line, problems);
            Console.WriteLine(line.Address is null
                ? "Velkor is running with this folder already, and has come forward. Quit it to open another edition; another --data starts one beside it."
                : $"Velkor is running already, and goes to {line.Address}.");
            return Success;
        }
        catch (Exception problem) when (problems.Explain(problem) is { } sentence)
        {
            return Fail(sentence);
        }
    }

    /// <summary>Only one app runs with a folder. When there is one already, it comes forward in the place of this one.</summary>
    static FolderLock? TakeFolder(CommandLine line)
    {
        var began = clock.GetTimestamp();
        do
        {
            if (FolderLock.TryTake(line.DataFolder) is { } taken) return taken;
            if (AddressDoor.TryHandOver(line.DataFolder, line.Address ?? "")) return null;
        }
        while (clock.GetElapsedTime(began) < longestChange);
        throw new NoAnswerException();
    }

    static int Open(CommandLine line, StartProblem problems)
    {
        using var log = new LogFile(line.DataFolder, clock);
        AppDomain.CurrentDomain.UnhandledException += (_, e) => log.WriteCrash((Exception)e.ExceptionObject);
        while (true)
        {
            try
            {
                Show(line, log);
                return Success;
            }
            catch (StateException problem) when (problem.Copy is { } copy)
            {
                log.WriteWarning($"{problem.Message} There is a copy of {copy.MadeAt:O}.");
                if (MessageBox.Show("Velkor", problems.Explain(problem)!, problems.Say("USE_COPY"), problems.Say("QUIT")) != 0) return Failure;
                copy.PutBack();
            }
            catch (Exception problem) when (problem is not (CommandLineException or DesktopException))
            {
                if (problems.Explain(problem) is { } sentence)
                {
                    log.WriteWarning($"The app could not start: {problem}");
                    return Fail(sentence);
                }
                log.WriteCrash(problem);
                return Fail(problems.Say("FAULT", log.FilePath));
            }
        }
    }

    static int Fail(string sentence)
    {
        Console.Error.WriteLine(sentence.ReplaceLineEndings(" "));
        MessageBox.Show("Velkor", sentence, "OK");
        return Failure;
    }

    static void Show(CommandLine line, LogFile log)
    {
        using var server = new AppServer(line, clock, log.WriteWarning);
        var run = new AppRun(new RunOptions { DataFolder = line.AppFolder, Clock = clock, Culture = CultureInfo.CurrentCulture, LogSink = log.Write });
        using var entered = run.Enter();
        // the server and the app get ready while the system makes the window
        var prepared = run.Outside.Run(() =>
        {
            // before anything is drawn: without it, pictures are made as on the oldest processors, which takes a third longer
            SKGraphics.Init();
            AppSetup.Prepare(line.Edition.ToString());
            _ = (Preferences.Current, ProtectedStore.Current);
        });
        run.Log.Info(string.Create(CultureInfo.InvariantCulture, $"The process is {SecondsSinceStart():F3} s old as the app begins."));
        using var window = new DesktopWindow("Velkor") { ServerIsHere = line.Backend is null or { IsLoopback: true } };
        // the run ends before its window does
        using var ending = run;
        prepared.GetAwaiter().GetResult();
        if (!run.Stage.Scenes.Has(line.Scene))
            throw new CommandLineException($"There is no scene '{line.Scene}', only {string.Join(", ", run.Stage.Scenes.Names.Order(StringComparer.Ordinal))}.");
        SoundMixer.Current.Connect(new SdlSoundOutput(run));
        server.LeadHostsHere();
        if (line.Address is { } address) DeepLinkManager.TakeAddress(address);
        _ = AddressDoor.Open(run, line.DataFolder, taken =>
        {
            run.Stage.Host.ComeForward();
            if (taken != "") DeepLinkManager.TakeAddress(taken);
        });
        AppSetup.Open(line.Scene, bringsGuest: true);
        HotReload.Follow(run, line.Scene);
        using var signals = new QuitSignals(run.Stage.Notices.Quit);
        if (line.ReportFile is { } report) run.Stage.Root.New("Report").Add(new ControlReport(report));
        window.Show(run);
    }
}
