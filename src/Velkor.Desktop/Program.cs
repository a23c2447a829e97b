#pragma warning disable RS0030 // here the run gets the clock that all others ask

using System.Globalization;
using System.Runtime.InteropServices;
using Velkor.Engine;
using Velkor.Engine.Desktop;

namespace Velkor.Desktop;

static class Program
{
    const int Success = 0, Failure = 1, WrongCommandLine = 2;

    static int Main(string[] words)
    {
        try
        {
            var line = CommandLine.Read(words);
            if (!line.AsksForHelp) return Start(line);
            Console.Write(CommandLine.Help);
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
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"The data folder cannot be used: {problem.Message}");
            return Failure;
        }
    }

    static int Start(CommandLine line)
    {
        // What is kept there is nobody else's business.
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(line.DataFolder);
        else Directory.CreateDirectory(line.DataFolder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        using var window = new DesktopWindow("Velkor") { ServerIsHere = line.Backend is null };
        using var log = new LogFile(line.DataFolder);
        AppDomain.CurrentDomain.UnhandledException += (_, e) => log.Write(Crash((Exception)e.ExceptionObject));
        try
        {
            Show(window, line, log);
            return Success;
        }
        catch (Exception exception) when (exception is not CommandLineException)
        {
            log.Write(Crash(exception));
            Console.Error.WriteLine($"Velkor has stopped because of a fault of its own. {log.FilePath} says more.");
            return Failure;
        }
    }

    static void Show(DesktopWindow window, CommandLine line, LogFile log)
    {
        using var run = new AppRun(new RunOptions
        {
            DataFolder = line.DataFolder,
            Clock = TimeProvider.System,
            Culture = CultureInfo.CurrentCulture,
            LogSink = log.Write,
        });
        using var entered = run.Enter();
        AppSetup.Prepare(line.Edition.ToString());
        if (!run.Stage.Scenes.Has(line.Scene))
            throw new CommandLineException($"There is no scene '{line.Scene}', only {string.Join(", ", run.Stage.Scenes.Names.Order(StringComparer.Ordinal))}.");
        SoundMixer.Current.Connect(new SdlSoundOutput(run.Log));
        run.Stage.Scenes.Load(line.Scene);
        using var ended = PosixSignalRegistration.Create(PosixSignal.SIGTERM, signal => QuitInOrder(run, signal));
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, signal => QuitInOrder(run, signal));
        if (line.ReportFile is { } report) run.Stage.Root.New("Report").Add(new ControlReport(report));
        window.Show(run);
    }

    static void QuitInOrder(AppRun run, PosixSignalContext signal)
    {
        signal.Cancel = true;
        run.Stage.Notices.AskToQuit();
    }

    static LogLine Crash(Exception exception) => new(TimeProvider.System.GetUtcNow(), LogSeverity.Exception, "The app has crashed.", exception);
}
