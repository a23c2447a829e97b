using Velkor.Backend;
using Velkor.Engine;
using Velkor.Engine.Desktop;
using Velkor.Testing;

namespace Velkor.Benchmarks;

/// <summary>The whole app in its real window, with its own server and a guest who has been here before. It needs a display.</summary>
static class AppInWindow
{
    /// <param name="folder">The data folder, which a published app can go on with.</param>
    /// <param name="prepare">What happens on the server before the app starts.</param>
    /// <param name="use">What is done at home; the app quits afterwards.</param>
    public static void Run(string folder, Func<LocalBackend, SignedClient, Task> prepare, Func<Stage, CancellationToken, Task> use)
    {
        var serverFolder = Path.Combine(folder, "server");
        var backend = LocalBackend.StartAsync(new BackendOptions { DataFolder = serverFolder, Clock = TimeProvider.System }, default).GetAwaiter().GetResult();
        using (var window = new DesktopWindow("Velkor"))
        using (var run = new AppRun(new RunOptions { DataFolder = folder, Clock = TimeProvider.System, LogSink = static line => Complain(line) }))
        using (run.Enter())
        {
            AppSetup.Prepare("Pellan");
            WebClient.Current.StandIn = new StandInServer(backend.Address, backend.CertificateFingerprint, static _ => true);
            NetworkUtility.SigningKey = BackendKeys.ReadSigningKey(serverFolder);
            using var guest = SignedClient.For(backend, serverFolder, TimeProvider.System);
            Task.Run(async () =>
            {
                await guest.BecomeGuest();
                await AppDriver.AnswerFirstQuestions(guest);
                await prepare(backend, guest);
            }).GetAwaiter().GetResult();
            AppDriver.Keep(guest);
            AppSetup.Open(SceneNames.Boot);
            run.Stage.Root.New("User").Add(new User { Use = use });
            window.Show(run);
        }
        backend.DisposeAsync().AsTask().GetAwaiter().GetResult();
    }

    static void Complain(LogLine line)
    {
        if (line.Severity >= LogSeverity.Error) Console.Error.WriteLine(line);
    }

    sealed class User : Component
    {
        public required Func<Stage, CancellationToken, Task> Use { get; init; }

        protected internal override void OnStart() => Run(async token =>
        {
            await Wait.Until(static () => StartupManager.Instance is { IsStarted: true }, token);
            await Wait.RealSeconds(2, token);
            await Use(Stage, token);
            Stage.Run.IsQuitting = true;
        });
    }
}
