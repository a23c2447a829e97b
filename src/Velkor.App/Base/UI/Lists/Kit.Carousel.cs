using System.Numerics;
using Velkor.Engine.Text;

namespace Velkor.UI;

public static partial class Kit
{
    const float WheelRow = 72;

    /// <summary>
    /// A carousel in the room that the parent has. A cell is built once, then filled with one thing after another, given by its index. Say with
    /// <c>Init</c> how many there are.
    /// </summary>
    /// <param name="cellWidth">How wide a cell is in a window of some size; narrower ones let their neighbours look in.</param>
    /// <param name="bar">Shows where one is: <see cref="NotchedScrollbar"/> or <see cref="PreviewScrollbar"/>.</param>
    public static SnapScrollView AddCarousel(this SceneObject parent, Action<SceneObject> build, Action<SceneObject, int> fill, Action<SceneObject>? emptied = null,
        Func<Vector2, float>? cellWidth = null, float spacing = 0, SectionBar? bar = null, Action<SceneObject, float>? placed = null)
    {
        var area = parent.New("Carousel").Fill().Asks(0, 0, 1, 1);
        area.Add(new FocusRing { Inset = Space.Half });
        return ScrollView.Make(area, Axis.Horizontal, new SnapScrollView
        {
            BuildCell = build, Fill = fill, Emptied = emptied, CellLength = cellWidth, Spacing = spacing, Bar = bar, Placed = placed,
        });
    }

    /// <summary>A drum of words to be turned until the wanted one stands in the middle.</summary>
    /// <param name="textOf">The word of a place.</param>
    /// <param name="isEnabled">What cannot be chosen is greyed, but can be turned to.</param>
    public static SnapScrollView AddWheelPicker(this SceneObject parent, Func<int, string> textOf, Func<int, bool>? isEnabled = null, int rows = 5)
    {
        var theme = Theme.Of(parent);
        var area = parent.New("Wheel").Asks(height: rows * WheelRow);
        var band = area.AddPanel("Band", theme.Raised, Space.SmallCorner).At(Point.Left, 0, WheelRow);
        (band.Transform.AnchorMin, band.Transform.AnchorMax, band.Transform.SizeDelta) = (new(0, 0.5f), new(1, 0.5f), new(0, WheelRow));
        var wheel = ScrollView.Make(area, Axis.Vertical, new SnapScrollView
        {
            Direction = Axis.Vertical, CellLength = static _ => WheelRow, Coasts = true, SnapTime = 0.16f,
            BuildCell = static cell => cell.AddText("", TypeSize.Title, align: TextAlign.Centre).OneLine().Owner.Fill(Space.Two, 0, Space.Two),
            Fill = (cell, index) =>
            {
                var label = cell.GetBelow<Label>()!;
                label.Text = textOf(index);
                label.Color = isEnabled?.Invoke(index) == false ? theme.Line : theme.Text;
            },
            Placed = (cell, from) =>
            {
                // as on a drum, words grow flatter and fainter towards its edges and move closer together
                var away = Math.Min(1, MathF.Abs(from) / (rows / 2f));
                var label = cell.GetBelow<Label>()!;
                label.Color = label.Color.WithAlpha(1 - 0.85f * away);
                label.Transform.Scale = new Vector3(1, 1 - 0.4f * away, 1);
                label.Transform.AnchoredPosition = new Vector2(0, 0.12f * away * from * WheelRow);
            },
        });
        wheel.Owner.Add(new WheelFocus { Band = band.Get<Panel>()! });
        return wheel;
    }
}

/// <summary>Frames the word in the middle while keys have chosen the drum.</summary>
sealed class WheelFocus : Component, ISelected, IDeselected
{
    public required Panel Band { get; init; }

    public void OnSelected()
    {
        if (Stage.Input.Selection.IsByKeyboard) (Band.LineColor, Band.LineWidth) = (Theme.Of(Owner).Text, 4);
    }

    public void OnDeselected() => Band.LineWidth = 0;
}
