namespace Velkor;

/// <summary>
/// The address of a screen with everything that belongs to one visit: what the screen is opened with, how it comes and goes. Once the screen
/// is open this is its entry in the history.
/// </summary>
public sealed class UrlBuilder
{
    /// <summary>Scene, canvas and object, the scene by its full name.</summary>
    public string Url { get; private set; } = "";

    /// <summary>The scene's full name. Every container in the frame has a number of its own behind it.</summary>
    public string Scene { get; private set; } = "";

    /// <summary>The scene as the address names it, without the edition.</summary>
    public string SceneName { get; private set; } = "";

    public object? InitializerData { get; private set; }

    /// <summary>Whether it stands inside the frame, rather than over the whole window.</summary>
    public bool IsMiddleLayoutScene => SceneName == MiddleSceneName;

    internal const string MiddleSceneName = "MiddleLayoutContainer";

    internal LayoutTemplateData? Layout => InitializerData as LayoutTemplateData;
    internal Action<SceneObject>? Callback { get; private set; }
    internal bool ClearsStack { get; private set; }
    internal bool RemovesCurrent { get; private set; }

    /// <summary>Whether the person has said already that what is unsaved may go.</summary>
    internal bool IsAgreed { get; init; }
    internal string? TransitionIn { get; private set; }
    internal string? TransitionOut { get; private set; }

    /// <summary>What lives while the screen is in the history.</summary>
    internal OpenScreen? Screen { get; set; }

    public UrlBuilder SetUrl(string url)
    {
        url = url.TrimStart('/');
        var slash = url.IndexOf('/');
        if (slash < 0)
        {
            AppRun.Current.Log.Error($"Invalid URL! You're probably missing a /{url}");
            Url = "";
            return this;
        }
        SceneName = url[..slash];
        SetScene(SceneNames.BuildSceneName(SceneName), url[slash..]);
        return this;
    }

    void SetScene(string scene, string path) => (Scene, Url) = (scene, scene + path);

    internal void SetNumber(int number) => SetScene(Scene + number.ToString(System.Globalization.CultureInfo.InvariantCulture), Url[Scene.Length..]);

    /// <summary>Opens the screen, when its turn has come. One whose tabs are all switched off does not open, and the person is told so.</summary>
    public void NavigateToUrl(string url, object? initializerData = null, Action<SceneObject>? callback = null, bool clearStack = false,
        string? transitionInName = null, string? transitionOutName = null, bool removeCurrentFromStack = false)
    {
        SetUrl(url);
        if (Url == "") return;
        (InitializerData, Callback, ClearsStack) = (initializerData, callback, clearStack);
        RemovesCurrent = removeCurrentFromStack && !clearStack;
        (TransitionIn, TransitionOut) = (transitionInName, transitionOutName);
        NavigationManager.Existing.Open(this);
    }

    /// <summary>Tells the caller, once, that the screen stands.</summary>
    internal void CallBack()
    {
        var told = Callback;
        Callback = null;
        try
        {
            told?.Invoke(Screen!.Root);
        }
        catch (Exception exception)
        {
            AppRun.Current.Log.Exception(exception, $"Whoever opened {Url} failed when it was there.");
        }
    }
}
