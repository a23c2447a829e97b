namespace Velkor.UI;

/// <summary>A column in a popup: as high as what it holds, and scrolling when the window has no room for all of it.</summary>
public sealed class PopupList : Component, IMeasured
{
    const float Least = 2 * Space.Touch;

    ScrollView view = null!;

    public SceneObject Column => view.Content!;

    public static PopupList Make(SceneObject panel, float spacing = 0)
    {
        var area = panel.New("List");
        var made = area.Add<PopupList>();
        made.view = area.Scrolls();
        // the bar stands in the panel's margin
        made.view.VerticalBar!.Transform.AnchoredPosition = new(Space.OneAndHalf - 4, 0);
        made.Column.Stacked(Axis.Vertical, spacing);
        made.Column.Add<ContentFitter>().Vertical = Fit.Preferred;
        made.Column.Add(new HeightNotice { Area = area });
        return made;
    }

    public LayoutSize Measure(Axis axis) =>
        axis == Axis.Horizontal ? new LayoutSize(0, 0, 1) : new LayoutSize(Math.Min(Least, Column.Transform.Height), Column.Transform.Height);

    public void ShowInMiddle(SceneObject item)
    {
        var middle = -(item.Transform.OffsetMax.Y + item.Transform.OffsetMin.Y) / 2;
        view.DistanceFromTop = Math.Clamp(middle - Transform.Height / 2, 0, Math.Max(0, view.Hidden(Axis.Vertical)));
    }

    /// <summary>What lies behind the scrolling window is laid out by itself: its height must be told to the panel.</summary>
    sealed class HeightNotice : Component, ISizeWatcher
    {
        public required SceneObject Area { get; init; }
        public void OnSizeChanged() => Area.Transform.MarkLayout();
    }
}
