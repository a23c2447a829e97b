using Velkor.Engine;

namespace Velkor.Testing;

/// <summary>Begins a run's outside work at once, as the app does. Its results come in a frame of the run, and none that is left behind holds the test up.</summary>
public sealed class PlainWork : IWorkOrder
{
    public void Add(Func<Task<Action>> work, CancellationToken token)
    {
        // xunit puts a context of its own around each test, which waits at its end for whatever was to go on there: forever, since no frame comes any more
        if (SynchronizationContext.Current is not null) SynchronizationContext.SetSynchronizationContext(AppRun.Current.Thread);
        _ = Task.Run(async () => (await work())(), CancellationToken.None);
    }

    public void Heard() { }
}
