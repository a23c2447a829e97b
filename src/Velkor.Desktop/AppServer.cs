using System.Globalization;
using System.Reflection;
using Velkor.Backend;
using Velkor.Engine;

namespace Velkor.Desktop;

/// <summary>The server behind the app: one of its own in this process, unless another was asked for.</summary>
sealed class AppServer : IDisposable
{
    readonly Uri? other;
    readonly string folder;
    readonly Action<string> log;
    readonly Task<LocalBackend>? starting;

    /// <summary>Begins to start at once, beside whatever else the app has to do before it can be seen.</summary>
    public AppServer(CommandLine line, TimeProvider clock, Action<string> log)
    {
        other = line.Backend;
        folder = FolderOf(line);
        this.log = log;
        if (other is null) starting = LocalBackend.StartAsync(OptionsFor(line, clock, log), CancellationToken.None);
    }

    /// <summary>Leads the hosts of the current run's app to the server. Waits until it can be reached.</summary>
    public void LeadHostsHere()
    {
        if (other is { IsLoopback: true } && !BackendKeys.AreIn(folder))
            throw new CommandLineException($"The keys of the server at {other} are not in this data folder. Start it with the same --data.");
        if (other is { IsLoopback: false } && ConfigManager.Get(ConfigSection.API, "SigningKey", "") == "")
            throw new CommandLineException($"The server at {other} would refuse this app, which was built without its key. Use one on this computer, such as https://localhost:7443.");
        var (address, fingerprint) = other is null
            ? (Own.Address, Own.CertificateFingerprint)
            : (other, other.IsLoopback ? BackendKeys.ReadFingerprint(folder, log) : null);
        var domain = "." + GameConfig.ROOT_DOMAIN;
        AppRun.Current.Log.Info($"Whatever is asked for below {GameConfig.ROOT_DOMAIN} is asked of {address}.");
        // a server somewhere else has told its key to whoever may speak to it: the settings hold it
        if (other is null or { IsLoopback: true }) NetworkUtility.SigningKey = BackendKeys.ReadSigningKey(folder);
        if (other is null) Readmit();
        WebClient.Current.StandIn = new StandInServer(address, fingerprint, host => host.EndsWith(domain, StringComparison.OrdinalIgnoreCase));
    }

    // Somebody whose tokens the server does not know could lose everything: after a copy of its database or of the app's files was put back.
    void Readmit()
    {
        var profile = QurelPlayerPrefs.p_VorsaneProfileId.p_Value;
        if (profile == "") return;
        if (Own.Readmit(profile, QurelPlayerPrefs.p_VorsaneRefreshToken.p_Value).GetAwaiter().GetResult() is not var (access, refresh)) return;
        log("The server did not know the stored sign-in any more and has renewed it.");
        QurelPlayerPrefs.p_VorsaneToken.p_Value = access;
        QurelPlayerPrefs.p_VorsaneRefreshToken.p_Value = refresh;
    }

    LocalBackend Own => starting!.GetAwaiter().GetResult();

    /// <summary>Runs the server alone, until the process is asked to end.</summary>
    public static void RunAlone(CommandLine line, TimeProvider clock)
    {
        using var ended = new ManualResetEventSlim();
        using var signals = new QuitSignals(ended.Set);
        var server = LocalBackend.StartAsync(OptionsFor(line, clock, Console.Error.WriteLine), CancellationToken.None).GetAwaiter().GetResult();
        Console.WriteLine($"The server listens at {server.Address}. Ctrl+C ends it.");
        Console.WriteLine($"Apps on this computer use it with --backend {server.Address} --data \"{line.DataFolder}\"; no other computer can reach it.");
        ended.Wait();
        server.DisposeAsync().AsTask().GetAwaiter().GetResult();
    }

    static DateTimeOffset BuiltAt => DateTimeOffset.ParseExact(
        typeof(AppServer).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().First(data => data.Key == "BuiltAt").Value!,
        "yyyy-MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal);

    static string FolderOf(CommandLine line) => Path.Combine(line.DataFolder, "server");

    static BackendOptions OptionsFor(CommandLine line, TimeProvider clock, Action<string> log) => new()
    {
        DataFolder = FolderOf(line),
        Clock = clock,
        BuiltAt = BuiltAt,
        Port = line.ServedPort ?? 0,
        Edition = line.Edition.ToString().ToLowerInvariant(),
        Log = log,
    };

    public void Dispose()
    {
        if (starting is null) return;
        Task.WaitAny(starting);
        if (starting.IsCompletedSuccessfully) Own.DisposeAsync().AsTask().GetAwaiter().GetResult();
    }
}
