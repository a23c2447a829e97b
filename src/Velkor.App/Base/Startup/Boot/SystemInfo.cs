namespace Velkor;

/// <summary>A system that is registered to start, and how far it has come.</summary>
public interface ISystemInfo
{
    SystemStartupType StartupType { get; }
    string Name { get; }

    /// <summary>The number of the step that tries it first.</summary>
    int Step { get; }
    bool? Enabled { get; }

    /// <summary>No value before a start has ended.</summary>
    bool? Result { get; }

    /// <summary>What must have ended before it is started.</summary>
    IReadOnlyList<Task> PendingTasks { get; }

    /// <summary>The last attempt. There is none before the first.</summary>
    Task<bool>? Attempt { get; }
    Task<bool> StartupAsync();
}

sealed class SystemInfo<T>(StartupManager manager, T system, SystemStartupType type, float loadingProgress, IReadOnlyList<Task> pendingTasks, int step)
    : ISystemInfo where T : class, IStartupSystemAsync
{
    public SystemStartupType StartupType => type;
    public string Name => typeof(T).Name;
    public int Step => step;
    public bool? Enabled => system.Enabled;
    public bool? Result { get; private set; }
    public IReadOnlyList<Task> PendingTasks => pendingTasks;

    public Task<bool>? Attempt { get; private set; }

    public Task<bool> StartupAsync() => Attempt = TryAsync();

    async Task<bool> TryAsync()
    {
        var again = Result.HasValue ? " AGAIN" : "";
        var from = manager.StartupTime;
        try
        {
            if (pendingTasks.Any(task => !task.IsCompletedSuccessfully)) from = await AwaitPendingTasks(again, from);
            manager.Log($"STARTING{again} system of type={Name} at={from}");
            using (manager.HoldErrorPopups()) Result = await system.StartupAsync();
        }
        catch (OperationCanceledException) when (manager.Alive.IsCancellationRequested)
        {
            // the app ends
            return false;
        }
        catch (Exception exception)
        {
            Result = false;
            AppRun.Current.Log.Exception(exception, $"{Name} failed to start.");
        }
        var elapsed = manager.StartupTime - from;
        if (Result == true)
        {
            manager.Log($"STARTED system of type={Name} at={manager.StartupTime} elapsed=<color=magenta>{elapsed}</color>");
            manager.NoteStarted(Name, elapsed);
            if (loadingProgress > 0) manager.IncrementLoadingBar(loadingProgress * manager.SystemsProgressScale);
        }
        else if (Enabled == false) manager.Log($"NO NEED to start system of type={Name}");
        else manager.LogError($"FAILED{again} to start system of type={Name} elapsed=<color=magenta>{elapsed}</color>");
        return Result == true;
    }

    async Task<float> AwaitPendingTasks(string again, float from)
    {
        manager.Log($"AWAITING pending tasks to START{again} system of type={Name} task at {from}");
        await manager.DelayIfMaintenanceModeAsync();
        await Task.WhenAll(pendingTasks);
        manager.Log($"AWAITED pending tasks to START{again} system of type={Name} task at={manager.StartupTime} elapsed=<color=orange>{manager.StartupTime - from}</color>");
        await manager.DelayIfMaintenanceModeAsync();
        return manager.StartupTime;
    }
}
