using System.Diagnostics.CodeAnalysis;

namespace Velkor.Engine;

/// <summary>The handle of a running routine.</summary>
public sealed class Routine
{
    readonly CancellationTokenSource stop;
    bool isOver;

    Routine(CancellationTokenSource stop) => this.stop = stop;

    /// <summary>Ends when the routine has ended, in whichever way; it never fails.</summary>
    public Task Ended { get; private set; } = Task.CompletedTask;

    /// <summary>True from the start on, also for what the routine itself calls before its first wait.</summary>
    public bool IsRunning => !isOver;

    public void Stop()
    {
        if (IsRunning) stop.Cancel();
    }

    /// <summary>Starts a routine for a host that is named in the log when the routine fails.</summary>
    public static Routine Start(object host, Func<CancellationToken, Task> routine, CancellationToken token = default)
    {
        Routine? handle = null;
        Restart(ref handle, host, routine, token);
        return handle;
    }

    /// <summary>
    /// Starts a routine in place of the one that a field holds. The field has it before it begins: whatever the routine calls can stop it, or start
    /// it again.
    /// </summary>
    public static void Restart([NotNull] ref Routine? field, object host, Func<CancellationToken, Task> routine, CancellationToken token = default)
    {
        field?.Stop();
        var handle = field = new Routine(CancellationTokenSource.CreateLinkedTokenSource(token));
        handle.Ended = handle.Watch(host, routine);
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
            isOver = true;
            // or the host's token would hold on to it for as long as the host lives
            stop.Dispose();
        }
    }
}
