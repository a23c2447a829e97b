namespace Velkor.Engine;

/// <summary>The handle of a running routine.</summary>
public sealed class Routine
{
    readonly CancellationTokenSource stop;

    Routine(CancellationTokenSource stop) => this.stop = stop;

    /// <summary>Ends when the routine has ended, in whichever way; it never fails.</summary>
    public Task Ended { get; private set; } = Task.CompletedTask;

    public bool IsRunning => !Ended.IsCompleted;

    public void Stop()
    {
        if (IsRunning) stop.Cancel();
    }

    /// <summary>Starts a routine for a host that is named in the log when the routine fails.</summary>
    public static Routine Start(object host, Func<CancellationToken, Task> routine, CancellationToken token = default)
    {
        var handle = new Routine(CancellationTokenSource.CreateLinkedTokenSource(token));
        handle.Ended = handle.Watch(host, routine);
        return handle;
    }

    async Task Watch(object host, Func<CancellationToken, Task> routine)
    {
        var log = AppRun.Current.Log;
        try
        {
            await routine(stop.Token);
        }
        catch (OperationCanceledException) when (stop.IsCancellationRequested)
        {
            // stopped, or gone with its host: the ordinary end of many routines
        }
        catch (Exception exception)
        {
            log.Exception(exception, $"A routine of {host} failed.");
        }
        finally
        {
            // or the host's token would hold on to it for as long as the host lives
            stop.Dispose();
        }
    }
}
