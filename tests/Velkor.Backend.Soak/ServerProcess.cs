using System.Diagnostics;
using System.Globalization;

namespace Velkor.Backend.Soak;

/// <summary>This program as a server in a process of its own, which can be killed.</summary>
internal sealed class ServerProcess : IDisposable
{
    readonly Process process;

    ServerProcess(Process process, string line)
    {
        var parts = line.Split(' ');
        this.process = process;
        Port = int.Parse(parts[0], CultureInfo.InvariantCulture);
        Fingerprint = parts[1];
        StartTime = TimeSpan.FromMilliseconds(double.Parse(parts[2], CultureInfo.InvariantCulture));
    }

    public int Port { get; }

    public string Fingerprint { get; }

    /// <summary>From the call that started the server until it listened.</summary>
    public TimeSpan StartTime { get; }

    /// <summary>The processor time that it has taken so far.</summary>
    public TimeSpan Work
    {
        get
        {
            process.Refresh();
            return process.TotalProcessorTime;
        }
    }

    public static async Task<ServerProcess> Start(string command, string folder)
    {
        var info = new ProcessStartInfo(Environment.ProcessPath!, [command, folder]) { RedirectStandardInput = true, RedirectStandardOutput = true };
        // A killed process would leave its diagnostic sockets behind in the temporary folder.
        info.Environment["DOTNET_EnableDiagnostics"] = "0";
        var process = Process.Start(info)!;
        var line = await process.StandardOutput.ReadLineAsync() ?? throw new InvalidOperationException("The server did not start");
        return new ServerProcess(process, line);
    }

    /// <summary>What the process itself does: runs a backend until it is killed.</summary>
    public static async Task<int> Serve(string folder)
    {
        var watch = Stopwatch.StartNew();
        await using var backend = await LocalBackend.StartAsync(new BackendOptions { DataFolder = folder, Clock = TimeProvider.System }, default);
        return await Report(backend.Port, backend.CertificateFingerprint, watch);
    }

    /// <summary>Tells the parent process where to find the server, and waits to be killed, or for the parent's own end.</summary>
    public static async Task<int> Report(int port, string fingerprint, Stopwatch watch)
    {
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{port} {fingerprint} {watch.Elapsed.TotalMilliseconds}"));
        await Console.In.ReadToEndAsync();
        return 0;
    }

    /// <summary>Ends it at once, wherever it stands.</summary>
    public async Task Kill()
    {
        process.Kill();
        await process.WaitForExitAsync();
    }

    public void Dispose() => process.Dispose();
}
