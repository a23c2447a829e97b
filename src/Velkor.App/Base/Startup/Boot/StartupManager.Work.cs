namespace Velkor;

/// <summary>Runs and logs what the start-up does beside starting systems. A failure is logged, and the start-up goes on.</summary>
public sealed partial class StartupManager
{
    /// <summary>Runs a short piece of work at once.</summary>
    public void Exec(Action action, string name, float loadingProgress = 0)
    {
        var from = StartupTime;
        Log($"STARTING '{name}' at={from}");
        try
        {
            action();
            IncrementLoadingBar(loadingProgress);
            Log($"STARTED '{name}' at={StartupTime} elapsed=<color=magenta>{StartupTime - from}</color>");
        }
        catch (Exception exception)
        {
            AppRun.Current.Log.Exception(exception, $"FAILED to start '{name}'.");
        }
    }

    /// <summary>Waits for a longer piece of work.</summary>
    public async Task<bool> ExecTaskAsync(Func<Task> work, string name, float loadingProgress = 0)
    {
        var from = StartupTime;
        Log($"STARTING {name} at={from}");
        try
        {
            await work();
            IncrementLoadingBar(loadingProgress);
            Log($"STARTED {name} at={StartupTime} elapsed=<color=magenta>{StartupTime - from}</color>");
            return true;
        }
        catch (Exception exception) when (!Alive.IsCancellationRequested)
        {
            AppRun.Current.Log.Exception(exception, $"FAILED to start {name}.");
            return false;
        }
    }

    /// <summary>Waits for a task that runs already.</summary>
    public async Task AwaitTask(Task task, string name)
    {
        if (task.IsCompletedSuccessfully) return;
        await DelayIfMaintenanceModeAsync();
        var from = StartupTime;
        Log($">> AWAITING '{name}' task at {from}");
        try
        {
            await task;
        }
        catch (Exception exception) when (!Alive.IsCancellationRequested)
        {
            AppRun.Current.Log.Exception(exception, $"'{name}' failed.");
        }
        Log($"<< AWAITED '{name}' task at={StartupTime} elapsed=<color=red>{StartupTime - from}</color>");
    }

    public void Log(string message) => GELog.Log("<color=green>[StartupManager]</color> " + message);
    public void LogWarning(string message) => GELog.LogWarning("<color=green>[StartupManager]</color> " + message);
    public void LogError(string message) => GELog.LogError("<color=green>[StartupManager]</color> " + message);
}
