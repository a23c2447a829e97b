using Material.Icons;
using Velkor.UI;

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

    /// <summary>Hands a screen what it is opened with. Answers false, with a line in the log, when it cannot be shown with that.</summary>
    public static bool Initialize(SceneObject screen, object? data)
    {
        try
        {
            foreach (var component in screen.GetAll<IInitializer>().ToList()) component.Initialize(data);
            return true;
        }
        catch (Exception exception)
        {
            AppRun.Current.Log.Exception(exception, $"The screen {screen.Path} could not take what it was opened with.");
            return false;
        }
    }
}

/// <summary>Waits with a screen until it is known what it is opened with.</summary>
sealed class OpenedWith<TOpened>(Action<SceneObject, TOpened> build, Func<TOpened>? usually) : Component, IInitializer
{
    bool isBuilt;

    public void Initialize(object? initializerData)
    {
        if (isBuilt) return;
        var opened = initializerData switch
        {
            TOpened typed => typed,
            null when usually is not null => usually(),
            _ => throw new ArgumentException($"It needs a {typeof(TOpened).Name} and was given {initializerData?.GetType().Name ?? "nothing"}.", nameof(initializerData)),
        };
        isBuilt = true;
        // components are created and enabled when all of them stand
        Owner.SetActive(false);
        build(Owner, opened);
        Owner.SetActive(true);
    }

    /// <summary>Opened alone, a screen shows the usual, or nothing.</summary>
    protected override void OnStart()
    {
        if (isBuilt) return;
        if (usually is not null) Initialize(null);
        else Owner.AddNotice(MaterialIconKind.CardsOutline, I2Loc.Get("Common/NOTHING_HERE"), "");
    }
}

public sealed partial class FeatureBook
{
    /// <summary>A screen, by the address that <see cref="Navigator"/> has for it. The builder fills the area inside the frame.</summary>
    public void Screen(string url, Action<SceneObject> build) => Scene(SceneNames.BuildSceneName(url[..url.IndexOf('/')]), ScreenScene.Builder(url, build));

    /// <summary>A screen that is about something: the builder is given what the screen is opened with. Anything of another type is an error.</summary>
    /// <param name="usually">What it shows when nobody says what. Without it, a screen that is opened with nothing is an error too.</param>
    public void Screen<TOpened>(string url, Action<SceneObject, TOpened> build, Func<TOpened>? usually = null)
    {
        subjects[url] = data => data is TOpened || (data is null && usually is not null);
        Screen(url, screen => screen.Add(new OpenedWith<TOpened>(build, usually)));
    }

    readonly Dictionary<string, Predicate<object?>> subjects = [];

    /// <summary>Whether a screen, by its address, can be about this.</summary>
    internal bool CanOpen(string url, object? data) => !subjects.TryGetValue(url, out var takes) || takes(data);
}
