using System.Runtime.InteropServices;

namespace Velkor.Desktop;

/// <summary>Turns the system's signals to end into an orderly way out.</summary>
sealed class QuitSignals(Action quit) : IDisposable
{
    readonly PosixSignalRegistration[] registrations =
        [.. new[] { PosixSignal.SIGINT, PosixSignal.SIGTERM }.Select(signal => PosixSignalRegistration.Create(signal, context =>
        {
            context.Cancel = true;
            quit();
        }))];

    public void Dispose()
    {
        foreach (var registration in registrations) registration.Dispose();
    }
}
