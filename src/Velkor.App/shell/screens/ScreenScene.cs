namespace Velkor;

/// <summary>Scenes made of a screen's address: its canvas and the objects below it, the last of which is the screen.</summary>
static class ScreenScene
{
    /// <summary>The scene of an address, in which a builder fills the screen itself.</summary>
    public static Action<SceneObject> Builder(string url, Action<SceneObject> build) => scene =>
    {
        var path = url.Split('/');
        var at = scene.New(path[1]).Fill();
        at.Add<Canvas>();
        foreach (var name in path.Skip(2)) at = at.New(name).Fill();
        build(at);
    };

    /// <summary>The object that an address names in its loaded scene; none, with a line in the log, when the scene has no such object.</summary>
    public static SceneObject? Find(Scene scene, string url)
    {
        var path = url[(url.IndexOf('/') + 1)..];
        var found = scene.Root.Find(path);
        if (found is null) AppRun.Current.Log.Error($"Unable to find destination game object for path: {path}");
        return found;
    }

    /// <summary>Hands a screen what it is opened with. One that fails with it stands all the same, so that it can be left.</summary>
    public static void Initialize(SceneObject screen, object? data)
    {
        try
        {
            screen.Get<IInitializer>()?.Initialize(data);
        }
        catch (Exception exception)
        {
            AppRun.Current.Log.Exception(exception, $"The screen {screen.Path} could not take what it was opened with.");
        }
    }
}

public sealed partial class FeatureBook
{
    /// <summary>
    /// A screen, by the address that <see cref="Navigator"/> has for it. The builder fills the area inside the frame; a component with
    /// <see cref="IInitializer"/> on it gets what the screen is opened with.
    /// </summary>
    public void Screen(string url, Action<SceneObject> build) => Scene(SceneNames.BuildSceneName(url[..url.IndexOf('/')]), ScreenScene.Builder(url, build));
}
