namespace Velkor.Engine;

/// <summary>A loaded part of the app. Its root objects hang on an object that fills the stage.</summary>
public sealed class Scene
{
    internal Scene(string name, SceneObject root)
    {
        Name = name;
        Root = root;
    }

    public string Name { get; }
    public SceneObject Root { get; }
    public bool IsLoaded { get; internal set; }

}

/// <summary>The loading of a scene, from the request until its objects stand.</summary>
public sealed class SceneLoad
{
    readonly TaskCompletionSource<Scene?> done = new();

    internal SceneLoad(string name) => Name = name;

    public string Name { get; }

    /// <summary>From 0 to 1; it stays at 0.9 while activation is held back.</summary>
    public float Progress { get; internal set; }

    /// <summary>Set to false to keep the scene from appearing until it is set to true.</summary>
    public bool AllowActivation { get; set; } = true;
    public bool IsDone => done.Task.IsCompleted;
    public bool HasFailed => IsDone && done.Task.Result is null;

    /// <summary>The loaded scene, or none when loading failed. It never throws.</summary>
    public Task<Scene?> Task => done.Task;

    internal void Finish(Scene? scene)
    {
        Progress = 1;
        done.TrySetResult(scene);
    }
}

/// <summary>Scenes by name. Loading adds to what is there.</summary>
public sealed class Scenes(Stage stage)
{
    readonly Dictionary<string, Action<SceneObject>> builders = [];
    readonly List<Scene> loaded = [];

    /// <summary>Told when a scene's objects are created and enabled, before any of them is started.</summary>
    public event Action<Scene>? Loaded;

    public IReadOnlyList<Scene> All => loaded;
    public IReadOnlyCollection<string> Names => builders.Keys;

    public void Register(string name, Action<SceneObject> builder)
    {
        if (!builders.TryAdd(name, builder)) throw new InvalidOperationException($"There are two scenes named '{name}'.");
    }

    public bool Has(string name) => builders.ContainsKey(name);

    /// <summary>The first loaded scene with this name.</summary>
    public Scene? Find(string name) => loaded.Find(scene => scene.Name == name);

    /// <summary>Begins to load a scene; it appears in one of the next frames. An unknown name ends as a failure.</summary>
    public SceneLoad Load(string name)
    {
        var load = new SceneLoad(name);
        if (builders.TryGetValue(name, out var builder)) Routine.Start($"scene '{name}'", token => Load(load, builder, token));
        else
        {
            stage.Run.Log.Error($"There is no scene named '{name}'.");
            load.Finish(null);
        }
        return load;
    }

    async Task Load(SceneLoad load, Action<SceneObject> builder, CancellationToken token)
    {
        Scene? scene = null;
        try
        {
            await Wait.NextFrame(token);
            load.Progress = 0.9f;
            await Wait.Until(() => load.AllowActivation, token);
            scene = Build(load.Name, builder);
        }
        finally
        {
            load.Finish(scene);
        }
    }

    Scene Build(string name, Action<SceneObject> builder)
    {
        var scene = Create(name);
        try
        {
            using (stage.Life.Batch()) builder(scene.Root);
        }
        catch
        {
            Remove(scene);
            throw;
        }
        foreach (var told in Loaded?.GetInvocationList().Cast<Action<Scene>>() ?? [])
        {
            try
            {
                told(scene);
            }
            catch (Exception exception)
            {
                stage.Run.Log.Exception(exception, $"A listener failed when scene '{name}' was loaded.");
            }
        }
        return scene;
    }

    /// <summary>An empty scene of any name.</summary>
    public Scene Create(string name)
    {
        var scene = new Scene(name, stage.Root.New(name).Fill()) { IsLoaded = true };
        loaded.Add(scene);
        return scene;
    }

    /// <summary>Moves everything of a scene below an object of another one, without any hook being called. The source is gone at once and its name is free.</summary>
    public void Merge(Scene source, SceneObject target)
    {
        while (source.Root.ChildList.Count > 0) source.Root.ChildList[0].SetParent(target);
        loaded.Remove(source);
        source.IsLoaded = false;
        source.Root.DestroyNow();
    }

    /// <summary>Takes a scene away at the end of the frame.</summary>
    public async Task Unload(Scene scene)
    {
        if (!loaded.Remove(scene)) return;
        scene.IsLoaded = false;
        scene.Root.Destroy();
        await Wait.NextFrame();
    }

    void Remove(Scene scene)
    {
        loaded.Remove(scene);
        scene.IsLoaded = false;
        scene.Root.DestroyNow();
    }
}
