namespace Velkor;

/// <summary>
/// A feature of the app. It announces in one place what others must know of it: what starts with the app, its scenes, screens, popups and links,
/// and what it puts on home, on people's pages and on badges.
/// </summary>
public abstract class Feature
{
    public abstract void Announce(FeatureBook book);
}

/// <summary>What all features have announced for this run.</summary>
public sealed partial class FeatureBook
{
    readonly List<StartupRow> startup = [];
    readonly Dictionary<string, Action<SceneObject>> scenes = [];

    public IReadOnlyDictionary<string, Action<SceneObject>> Scenes => scenes;

    static readonly RunSlot<FeatureBook> current = new();

    /// <summary>The book of this run, opened when it is first asked for.</summary>
    public static FeatureBook Current => current.Get(static () => Open(Features.All));

    public static FeatureBook Open(IEnumerable<Feature> features)
    {
        var book = new FeatureBook();
        foreach (var feature in features) feature.Announce(book);
        return book;
    }

    /// <summary>The systems of a step, in the order in which they are registered.</summary>
    public IEnumerable<StartupRow> StartupOf(StartupStep step) => startup.Where(row => row.Step == step).OrderBy(row => row.Place);

    /// <summary>A plain manager that starts with the app, at a place among the others of its step.</summary>
    public void System<T>(StartupStep step, int place, SystemStartupType type = SystemStartupType.SIGNIFICANT, float loadingProgress = 0, StartupStep? waitsFor = null)
        where T : StartupSingleton<T>, IStartupSystemAsync, new() =>
        startup.Add(new StartupRow(step, place, typeof(T).Name, (manager, tasks) => manager.RegisterSingletonSystem<T>(type, loadingProgress, tasks), waitsFor));

    /// <summary>A manager that is a component and starts with the app.</summary>
    public void ComponentSystem<T>(StartupStep step, int place, SystemStartupType type = SystemStartupType.SIGNIFICANT) where T : Component, IStartupSystemAsync, new() =>
        startup.Add(new StartupRow(step, place, typeof(T).Name, (manager, _) => manager.RegisterComponentSystem<T>(type), null));

    /// <summary>A scene that can be loaded by its name.</summary>
    public void Scene(string name, Action<SceneObject> builder)
    {
        if (!scenes.TryAdd(name, builder)) throw new InvalidOperationException($"There are two scenes named '{name}'.");
    }
}
