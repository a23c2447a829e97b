using System.Globalization;
using Velkor.Engine;
using Velkor.Engine.Desktop;

namespace Velkor.Desktop;

static class Program
{
    const int Success = 0, Failure = 1, WrongCommandLine = 2;

#pragma warning disable RS0030 // the one place where the real clock enters
    static readonly TimeProvider clock = TimeProvider.System;
#pragma warning restore RS0030

    static int Main(string[] words)
    {
        try
        {
            var line = CommandLine.Read(words);
            if (line.AsksForHelp) Console.Write(CommandLine.Help);
            else if (line.ServedPort is null) return Open(line);
            else AppServer.RunAlone(line, clock);
            return Success;
        }
        catch (CommandLineException problem)
        {
            Console.Error.WriteLine(problem.Message);
            return WrongCommandLine;
        }
        catch (Exception problem) when (problem is DesktopException or IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine(problem.Message);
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
        if (line.Address is { } address && AddressDoor.TryHandOver(line.DataFolder, address)) return Success;
        using var window = new DesktopWindow("Velkor") { ServerIsHere = line.Backend is null or { IsLoopback: true } };
        using var log = new LogFile(line.DataFolder, clock);
        AppDomain.CurrentDomain.UnhandledException += (_, e) => log.WriteCrash((Exception)e.ExceptionObject);
        try
        {
            Show(window, line, log);
            return Success;
        }
        catch (Exception exception) when (exception is not CommandLineException)
        {
            log.WriteCrash(exception);
            Console.Error.WriteLine($"Velkor has stopped because of a fault of its own. {log.FilePath} says more.");
            return Failure;
        }
    }

    static void Show(DesktopWindow window, CommandLine line, LogFile log)
    {
        using var server = new AppServer(line, clock, log.WriteWarning);
        using var run = new AppRun(new RunOptions { DataFolder = line.DataFolder, Clock = clock, Culture = CultureInfo.CurrentCulture, LogSink = log.Write });
        using var entered = run.Enter();
        run.Log.Info(string.Create(CultureInfo.InvariantCulture, $"The process is {SecondsSinceStart():F3} s old as the app begins."));
        AppSetup.Prepare(line.Edition.ToString());
        if (!run.Stage.Scenes.Has(line.Scene))
            throw new CommandLineException($"There is no scene '{line.Scene}', only {string.Join(", ", run.Stage.Scenes.Names.Order(StringComparer.Ordinal))}.");
        server.LeadHostsHere();
        SoundMixer.Current.Connect(new SdlSoundOutput(run.Log));
        if (line.Address is { } address) DeepLinkManager.TakeAddress(address);
        _ = AddressDoor.Open(run, line.DataFolder, taken =>
        {
            run.Stage.Host.ComeForward();
            DeepLinkManager.TakeAddress(taken);
        });
        AppSetup.Open(line.Scene);
        using var signals = new QuitSignals(run.Stage.Notices.AskToQuit);
        if (line.ReportFile is { } report) run.Stage.Root.New("Report").Add(new ControlReport(report));
        window.Show(run);
    }
}
