/*
 * Covers a panel with a loading sign between Show and Hide, and the sign itself is the state, so a
 * second Show or a Hide without a sign does nothing.
 */
namespace Velkor;

/// <summary>Lets a panel show that it loads, and swaps its content meanwhile.</summary>
public sealed class LoadingScreenController : Component
{
    SceneObject? loadingScreen;

    public List<SceneObject> SceneObjectsToHide { get; } = [];
    public List<SceneObject> SceneObjectsToShow { get; } = [];

    /// <summary>What the sign covers; the panel itself when nothing is set.</summary>
    public SceneObject? LoadScreenArea { get; set; }
    public bool IsLoading => loadingScreen.Live() is not null;

    protected override void OnCreate() => Switch(SceneObjectsToShow, false);

    public void Show(bool hideSceneObjects = true)
    {
        if (IsLoading || LoadingManager.Instance is not { } manager) return;
        // With false the content stays visible beneath the sign, yet Hide switches these objects
        // on in either case.
        if (hideSceneObjects) Switch(SceneObjectsToHide, false);
        Switch(SceneObjectsToShow, true);
        loadingScreen = manager.ShowTargetedLoadingScreen(LoadScreenArea ?? Owner);
    }

    public void Hide()
    {
        if (!IsLoading || LoadingManager.Instance is not { } manager) return;
        Switch(SceneObjectsToHide, true);
        Switch(SceneObjectsToShow, false);
        // The manager's answer replaces the sign, and IsLoading follows from it.
        loadingScreen = manager.HideTargetedLoadingScreen(loadingScreen);
    }

    static void Switch(List<SceneObject> items, bool on)
    {
        // Objects destroyed in the meantime are skipped.
        foreach (var item in items) item.Live()?.SetActive(on);
    }
}
