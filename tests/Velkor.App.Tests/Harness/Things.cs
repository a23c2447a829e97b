using System.Numerics;
using Velkor.Engine;

namespace Velkor.App.Tests.Harness;

/// <summary>Small controls to try the harness on.</summary>
static class Things
{
    public static Panel Box(SceneObject parent, string name, float x, float y, float width = 200, float height = 100)
    {
        var panel = parent.New(name).At(Point.TopLeft, width, height, x, -y).Add<Panel>();
        panel.CatchesPointer = true;
        return panel;
    }

    public static T Put<T>(SceneObject parent, string name, float x, float y) where T : Thing, new()
    {
        var thing = Box(parent, name, x, y).Owner.Add<T>();
        thing.Name = name;
        return thing;
    }
}

abstract class Thing : Component, IControl, IWritten
{
    public string Name = "";
    public abstract Role Role { get; }
    public string Label => Name;
    public abstract string Value { get; }
    public bool IsInteractable => true;
    public string PlainText => $"{Name}: {Value}";
    public virtual void Act() { }
}

sealed class Counter : Thing, IClicked
{
    int clicks;
    public Action Clicked = () => { };
    public override Role Role => Role.Button;
    public override string Value => clicks.ToString(Owner.Stage.Run.Culture);
    public override void Act()
    {
        clicks++;
        Clicked();
    }
    public void OnClicked(PointerEvent e) => Act();
}

sealed class Slider : Thing, IDragged, IScrolled
{
    public override Role Role => Role.Slider;
    public override string Value => $"{Transform.AnchoredPosition.X:0} {Transform.AnchoredPosition.Y:0}";
    public void OnDragged(PointerEvent e) => Transform.AnchoredPosition += e.Delta;
    public void OnScrolled(PointerEvent e) => Transform.AnchoredPosition += 10 * e.Scroll;
}

sealed class TextBox : Thing, IClicked, ISelected, ITextReceiver, IKeyWatcher
{
    string text = "";
    public override Role Role => Role.TextField;
    public override string Value => text;
    public void OnClicked(PointerEvent e) => Stage.Input.Selection.Set(Owner);
    public void OnSelected() { }
    public void OnText(string typed) => text += typed;
    public void OnComposition(string composed, int cursor) { }
    public (Vector2, Vector2) TextArea => default;
    public bool OnKey(KeyPress key)
    {
        if (key.Key != Key.Backspace) return false;
        text = text[..^1];
        return true;
    }
}
