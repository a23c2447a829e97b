using Velkor.Engine;

namespace Velkor.App.Tests;

/// <summary>A run with the popups' scene, in which one acts as a person does.</summary>
public abstract class PopupTest : AppRunTest
{
    protected readonly PopupManager Popups;

    protected PopupTest()
    {
        _ = GlobalEventDispatcher.Create().StartupAsync();
        Stage.Root.New("Back").Add<BackButtonManager>();
        Stage.Root.Add<RoutineManager>();
        Popups = Stage.Root.Build("Popups", scene => PopupManager.BuildScene(scene.Fill())).Get<PopupManager>()!;
    }

    protected IEnumerable<Popup> Open => Popups.Owner.GetAllBelow<Popup>();

    protected void Press(string button)
    {
        var found = Popups.Owner.GetAllBelow<Button>().FindLast(one => one.Label == button);
        Assert.True(found is not null, $"No popup has a button '{button}'.");
        found.Act();
        Step(2);
    }

    protected void PressKey(Key key)
    {
        Stage.Input.KeyDown(new KeyPress(key));
        Stage.Input.KeyUp(new KeyPress(key));
        Step(2);
    }

    /// <summary>Presses a place of the window, given as fractions from its upper left corner.</summary>
    protected void PressAt(float right, float down)
    {
        var pixels = new System.Numerics.Vector2(Stage.PixelSize.Width * right, Stage.PixelSize.Height * down);
        Stage.Input.Press(0, pixels);
        Stage.Input.Release(0, pixels);
        Step(2);
    }

    protected static PopupEnd? EndOf(Popup? popup) => popup!.Ended.IsCompleted ? popup.Ended.Result : null;
}
