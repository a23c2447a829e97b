using System.Diagnostics;
using System.Globalization;

namespace Velkor.Backend.Soak;

/// <summary>This program as a server in a process of its own, which can be killed.</summary>
internal sealed class ServerProcess : IDisposable
{
    private readonly Process _process;

    private ServerProcess(Process process, int port, string fingerprint)
    {
        _process = process;
        Port = port;
        Fingerprint = fingerprint;
    }

    public int Port { get; }

    public string Fingerprint { get; }

    /// <summary>The processor time that it has taken so far.</summary>
    public TimeSpan Work
    {
        get
        {
            _process.Refresh();
            return _process.TotalProcessorTime;
        }
    }

    public static async Task<ServerProcess> Start(string command, string folder)
    {
        var process = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, [command, folder]) { RedirectStandardOutput = true })!;
        var line = await process.StandardOutput.ReadLineAsync() ?? throw new InvalidOperationException("The server did not start");
        var address = line.Split(' ');
        return new ServerProcess(process, int.Parse(address[0], CultureInfo.InvariantCulture), address[1]);
    }

    /// <summary>Ends it at once, wherever it stands.</summary>
    public async Task Kill()
    {
        _process.Kill();
        await _process.WaitForExitAsync();
    }

    public void Dispose() => _process.Dispose();
}
