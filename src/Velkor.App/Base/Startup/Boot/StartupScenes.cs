namespace Velkor;

/// <summary>Scenes that load together beside the starting systems.</summary>
public sealed class StartupScenes
{
    readonly StartupManager manager;
    readonly List<SceneLoad> loads;

    StartupScenes(StartupManager manager, List<SceneLoad> loads) => (this.manager, this.loads) = (manager, loads);

    /// <summary>Begins to load scenes. Deferred ones stay out of sight until <see cref="ActivateAsync"/>.</summary>
    public static StartupScenes Load(StartupManager manager, IEnumerable<string> names, bool isDeferred = false)
    {
        var loads = names.Select(manager.Stage.Scenes.Load).ToList();
        foreach (var load in loads) load.AllowActivation = !isDeferred;
        return new StartupScenes(manager, loads);
    }

    /// <summary>Ends when all scenes stand, or wait for their activation. One that cannot be loaded is logged and holds nobody up.</summary>
    public async Task LoadedAsync(float progressPerScene)
    {
        foreach (var load in loads)
        {
            await Wait.Until(() => load.IsDone || load.Progress >= 0.9f, manager.Alive);
            if (load.HasFailed) manager.LogError($"Failed to load scene <color=cyan>'{load.Name}'</color> at={manager.StartupTime}");
            else manager.IncrementLoadingBar(progressPerScene);
        }
    }

    public async Task ActivateAsync()
    {
        foreach (var load in loads) load.AllowActivation = true;
        foreach (var load in loads) await load.Task;
    }
}
