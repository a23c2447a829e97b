using Velkor.Backend;
using Velkor.Backend.Pictures;
using Velkor.Engine;

namespace Velkor.Testing;

public sealed partial class AppDriver
{
    /// <summary>Kept from run to run, since drawing takes longer than most tests.</summary>
    static readonly PictureLibrary pictures = new(Path.Combine(Path.GetTempPath(), "velkor-test-pictures"));

    LocalBackend? backend;

    /// <summary>
    /// The real backend of this run, started at the first call. It shares the clock and the seed, and its faults are errors of the run.
    /// </summary>
    public LocalBackend Backend => backend ??= StartBackend();

    string BackendFolder => Path.Combine(Run.DataFolder, "backend");

    LocalBackend StartBackend()
    {
        var started = OnOtherThread(() => LocalBackend.StartAsync(new BackendOptions
        {
            DataFolder = BackendFolder,
            Clock = Clock,
            Seed = seed,
            Pictures = static _ => pictures,
            SendsEvent = Work.Expect,
            Log = line => Run.Log.Error($"Backend: {line}"),
        }, CancellationToken.None));
        using (Run.Enter())
        {
            WebClient.Current.StandIn = new StandInServer(started.Address, started.CertificateFingerprint, _ => true);
            NetworkUtility.SigningKey = BackendKeys.ReadSigningKey(BackendFolder);
        }
        return started;
    }

    /// <summary>A second person, who talks to the same backend without an app.</summary>
    public SignedClient NewClient() => SignedClient.For(Backend, BackendFolder, Clock);

    /// <summary>Lets another person or the backend do something meanwhile. It ends before the next frame.</summary>
    public T Meanwhile<T>(Func<Task<T>> call) => Await(() => Run.Outside.Run(_ => call()));

    public void Push(string json, string? profile = null) => OnOtherThread(() => Backend.Controls.Push(json, profile));

    // Without the scene's queue, which this thread cannot run while it waits.
    static T OnOtherThread<T>(Func<Task<T>> call) => Task.Run(call).GetAwaiter().GetResult();
    static void OnOtherThread(Func<Task> call) => Task.Run(call).GetAwaiter().GetResult();
}
