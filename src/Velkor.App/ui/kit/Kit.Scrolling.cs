namespace Velkor.UI;

public static partial class Kit
{
    const float BarWidth = 10;

    /// <summary>A page whose content scrolls when it is higher than the window. Returns the column that holds the content.</summary>
    public static SceneObject AddScrollingPage(this SceneObject parent, float spacing = Space.One, float margin = Space.Two)
    {
        var column = parent.New("Scroll").Fill().Scrolls().Content!;
        column.GetOrAdd<ContentFitter>().Vertical = Fit.Preferred;
        var group = column.GetOrAdd<StackGroup>();
        group.Spacing = spacing;
        group.ExpandWidth = true;
        group.Padding = new Margins(margin, margin);
        var limit = column.Add<PaddingLimit>();
        (limit.Group, limit.Margin) = (group, margin);
        return column;
    }

    /// <summary>
    /// A list of any length in the room that the parent has. Only the rows that are seen exist: a row is built once, then filled with one thing
    /// after another, given by its index. Set <see cref="VirtualCells.Count"/> to show it.
    /// </summary>
    /// <param name="emptied">Told before a row shows something else, to give back what it held.</param>
    public static VirtualList AddLongList(this SceneObject parent, float rowHeight, Action<SceneObject> build, Action<SceneObject, int> fill,
        Action<SceneObject, int>? emptied = null)
    {
        var area = parent.New("List").Fill().Asks(0, 0, 1, 1);
        area.Scrolls();
        return area.Add(new VirtualList
        {
            RowHeight = rowHeight, Spacing = Space.Half, BuildCell = build, Fill = fill, Emptied = emptied,
            // the frame of the focus stands out of the row
            Padding = new Margins(Space.One, Space.Half),
        });
    }

    /// <summary>Lets an area scroll upwards and downwards, with a slim bar at its edge.</summary>
    public static ScrollView Scrolls(this SceneObject area)
    {
        var view = ScrollView.Make(area, Axis.Vertical);
        var track = area.New("Bar").At(Point.Right, BarWidth, 0, -2);
        (track.Transform.AnchorMin, track.Transform.AnchorMax) = (new(1, 0), Point.TopRight);
        var ground = track.Add<Panel>();
        (ground.Color, ground.CatchesPointer) = (Color.Clear, true);
        var handle = track.AddPanel("Handle", Theme.Of(area).QuietText.WithAlpha(0.35f), BarWidth / 2).Fill();
        var bar = track.Add<Scrollbar>();
        (bar.Direction, bar.Handle, bar.Target) = (Axis.Vertical, handle, handle.Get<Panel>());
        view.VerticalBar = bar;
        return view;
    }
}
