using Velkor.Engine.Text;

namespace Velkor.UI;

/// <summary>The message of a popup: as high as its text, and scrolling when the window has no room for all of it.</summary>
public sealed class PopupText : Component, IMeasured
{
    const float Least = 120;

    public Label Label { get; private set; } = null!;

    public static PopupText Make(SceneObject panel, string name = "Message")
    {
        var area = panel.New(name);
        var content = ScrollView.Make(area, Axis.Vertical).Content!;
        content.Add<ContentFitter>().Vertical = Fit.Preferred;
        area.Add(new FocusRing { Corner = Space.SmallCorner });
        var made = area.Add<PopupText>();
        var label = made.Label = content.Add<Label>();
        label.Style = new TextStyle { Size = TypeSize.Body, Weight = Kit.Regular, LineHeight = 1.35f };
        (label.Color, label.Align) = (Theme.Of(panel).Text, TextAlign.Centre);
        label.Changed.Add(_ => area.Transform.MarkLayout());
        return made;
    }

    public LayoutSize Measure(Axis axis)
    {
        if (axis == Axis.Horizontal) return new LayoutSize(0, 0, 1);
        var height = Label.Measure(axis).Preferred;
        return new LayoutSize(Math.Min(Least, height), height);
    }
}
