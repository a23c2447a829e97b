using System.Numerics;
using Velkor.Engine;
using Velkor.UI;

namespace Velkor.Testing;

/// <summary>Something on the screen that a test has found, and what a person can do to it.</summary>
public sealed class Found
{
    /// <summary>Seconds of app time.</summary>
    const double Patience = 3;

    readonly AppDriver app;

    internal Found(AppDriver app, SceneObject item)
    {
        this.app = app;
        Object = item;
    }

    public SceneObject Object { get; }
    public IControl Control => Object.Get<IControl>() ?? throw new AppTestException($"'{Object.Path}' is no control.");
    public string Label => Control.Label;
    public string Value => Control.Value;
    public string Text => Object.Get<IWritten>()?.PlainText ?? throw new AppTestException($"Nothing is written on '{Object.Path}'.");
    public bool IsInteractable => Control.IsInteractable;

    /// <summary>Moves the pointer there, presses and lets go. Only several times at once are a double click.</summary>
    /// <param name="apart">Seconds between two presses, in which something else may come to lie there.</param>
    public void Press(int times = 1, PointerButton button = PointerButton.Primary, double apart = 0)
    {
        app.TryUntil(() => !IsPressedAgain, seconds: Patience);
        var at = Reach("press");
        app.Stage.Input.Move(0, at);
        for (; times > 0; times--)
        {
            app.Stage.Input.Press(0, at, button);
            app.Step(2);
            app.Stage.Input.Release(0, at, button);
            app.Step();
            if (times > 1) app.Wait(apart);
        }
    }

    public void Hover()
    {
        app.Stage.Input.Move(0, Reach("point at"));
        app.Step();
    }

    /// <summary>Turns the wheel over it; up and right are positive.</summary>
    public void Scroll(float up, float right = 0)
    {
        app.Stage.Input.Scroll(Reach("scroll"), new Vector2(right, up));
        app.Step();
    }

    /// <summary>Drags it by canvas units, to the right and upwards, in as many frames as a hand would take.</summary>
    public void Drag(float right, float up, int frames = 12)
    {
        var from = Reach("drag");
        var way = new Vector2(right, -up) * app.Stage.PixelScale;
        app.Stage.Input.Move(0, from);
        app.Stage.Input.Press(0, from);
        app.Step();
        for (var frame = 1; frame <= frames; frame++)
        {
            app.Stage.Input.Move(0, from + way * frame / frames);
            app.Step();
        }
        app.Stage.Input.Release(0, from + way);
        app.Step();
    }

    /// <summary>Drags it onto something else.</summary>
    public void DragTo(Found target)
    {
        var way = ((target.Middle ?? throw target.Gone("drag something to")) - Reach("drag")) / app.Stage.PixelScale;
        Drag(way.X, -way.Y);
    }

    /// <summary>Presses it and types.</summary>
    public void Type(string text)
    {
        Press();
        app.Type(text);
    }

    /// <summary>The middle of what can be seen of it, in pixels from the window's upper left corner.</summary>
    Vector2? Middle
    {
        get
        {
            if (Object.Live() is null) return null;
            var area = app.Stage.Drawing.SeenArea(Object);
            return area.IsEmpty ? null : new Vector2(area.MidX, area.MidY) * app.Stage.PixelScale;
        }
    }

    /// <summary>Where to touch it. What is covered or still on its way, as behind a loading sign, is waited for, as a person would.</summary>
    Vector2 Reach(string act)
    {
        string? obstacle = null;
        app.TryUntil(() => (obstacle = Obstacle()) is null, seconds: Patience);
        return Middle is not { } middle ? throw Gone(act) : obstacle is null ? middle : throw new AppTestException($"A person cannot {act} '{Object.Path}': {obstacle}");
    }

    AppTestException Gone(string act) => new($"A person cannot {act} '{Object.Path}': it cannot be seen any more. {app.Describe()}");

    /// <summary>Whether a press would still belong to the one before.</summary>
    bool IsPressedAgain => app.Stage.Input.Pointers is { Position: { } last } pointers && Middle is { } middle
        && app.Stage.Time.UnscaledNow - pointers.LastPress < Pointers.DoubleClickSeconds && Vector2.Distance(last, OnStage(middle)) * app.Stage.PixelScale < pointers.DragThreshold;

    Vector2 OnStage(Vector2 pixel) => new(pixel.X / app.Stage.PixelScale, app.Stage.Size.Y - pixel.Y / app.Stage.PixelScale);

    string? Obstacle()
    {
        if (Middle is not { } middle) return "it cannot be seen.";
        var hit = app.Stage.Drawing.At(OnStage(middle));
        if (hit is null) return "it does not catch the pointer.";
        // what a tip lights is pressed through the tip
        return hit.Owner.IsBelow(Object) || IsWrittenOn(hit.Owner) || hit.Owner.Get<PointerEventMediator>()?.Target == Object ? null : $"'{hit.Owner.Path}' covers it.";
    }

    // whoever presses a text presses what it stands on
    bool IsWrittenOn(SceneObject ground) => Object.Get<IWritten>() is not null && Object.IsBelow(ground);
}
