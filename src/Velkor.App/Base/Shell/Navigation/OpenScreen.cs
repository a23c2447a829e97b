using Velkor.UI;

namespace Velkor;

/// <summary>The live side of an entry in the history: a container in the frame, or a scene over the whole window.</summary>
abstract class OpenScreen
{
    /// <summary>The object that the address names.</summary>
    public abstract SceneObject Root { get; }

    /// <summary>What the way back to this screen is called.</summary>
    public virtual string Title => "";

    /// <summary>Whether something can be unsaved on it.</summary>
    public abstract bool IsForm { get; }

    /// <summary>Asks whether the person may leave.</summary>
    public abstract Task<bool> TryHaltAsync();

    /// <summary>Shows the screen, anew or again.</summary>
    public abstract void Show();

    /// <summary>While the person is on the way to another screen, nothing here reacts.</summary>
    public virtual void SetReacts(bool reacts) { }

    /// <summary>Tells the screen that another one takes its place.</summary>
    public abstract void Leave();

    /// <summary>Keeps the screen alive, out of sight.</summary>
    public abstract void Hide();
    public abstract void Destroy();
}

/// <summary>A screen over the whole window, such as the sign-in.</summary>
sealed class PlainScreen(Scene scene, SceneObject root, object? initializerData) : OpenScreen
{
    public override SceneObject Root => root;

    public static async Task<PlainScreen?> LoadAsync(Stage stage, UrlBuilder url)
    {
        if (await stage.Scenes.Load(url.Scene).Task is not { } scene) return null;
        if (ScreenScene.Find(scene, url.Url) is { } root)
        {
            CoverFrame(root.GetAbove<Canvas>()!);
            return new PlainScreen(scene, root, url.InitializerData);
        }
        _ = stage.Scenes.Unload(scene);
        return null;
    }

    // the frame stands behind it and must neither be seen nor pressed
    static void CoverFrame(Canvas canvas)
    {
        canvas.Order ??= Layer.SignIn;
        canvas.Owner.Add<FocusTrap>();
        var ground = canvas.Owner.New("Ground").Fill();
        ground.Add(new Panel { Color = Color.Clear, CatchesPointer = true });
        ground.AddWood();
        ground.MoveToBack();
    }

    public override bool IsForm => root.Get<IEditableInitializer>() is not null;
    public override Task<bool> TryHaltAsync() => root.Get<IEditableInitializer>()?.TryHaltAsync() ?? Task.FromResult(true);

    public override void Show()
    {
        scene.Root.SetActive(true);
        ScreenScene.Initialize(root, initializerData);
    }

    public override void Leave() => root.Get<IInitializer>()?.TransitionOut();
    public override void Hide() => scene.Root.SetActive(false);

    public override void Destroy() => _ = scene.Root.Stage.Scenes.Unload(scene);
}
