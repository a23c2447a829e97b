using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor;

/// <summary>Reads, in their order, the things that all other code may ask for: settings, log filters, edition.</summary>
public static class AppSetup
{
    /// <summary>Makes the current run one of the app, in an edition. Scenes can be loaded afterwards.</summary>
    public static void Prepare(string edition)
    {
        _ = Icons.Preload();
        _ = AppRun.Current.Outside.Run(FontLibrary.Shared.Preload);
        _ = AppRun.Current.Outside.Run(Wood.Preload);
        IniSettings.LoadData(edition);
        GELog.Initialize();
        GameConfig.Initialize();
        var stage = AppRun.Current.Stage;
        stage.Background = Theme.Current.Background;
        foreach (var (name, build) in FeatureBook.Current.Scenes) stage.Scenes.Register(name, build);
    }

    /// <summary>Opens a scene: the whole boot, or any other one alone.</summary>
    /// <param name="bringsGuest">Whether a scene alone finds a guest when nobody has been here yet.</param>
    public static void Open(string scene, bool bringsGuest = false)
    {
        var stage = AppRun.Current.Stage;
        if (scene == SceneNames.Boot) stage.Scenes.Load(scene);
        else stage.Root.New("Startup").Add(new StartupSequence { SceneAlone = scene, BringsGuest = bringsGuest });
    }

    /// <summary>Builds what <see cref="Open"/> has opened once more, after its code has changed. In the whole app this is the present screen.</summary>
    public static void Rebuild(string scene)
    {
        var scenes = AppRun.Current.Stage.Scenes;
        if (scene == SceneNames.Boot) NavigationManager.Instance?.RebuildCurrent();
        else if (scenes.Find(scene) is { } open)
        {
            _ = scenes.Unload(open);
            scenes.Load(scene);
        }
    }
}
