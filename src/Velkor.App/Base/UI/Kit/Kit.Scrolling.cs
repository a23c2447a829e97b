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
    /// A list of any length in the room that the parent has. A row is built once, then filled with one thing after another. Give it its things
    /// with <c>Show</c>.
    /// </summary>
    /// <param name="rowHeight">For measured rows, a guess for those that nobody has seen yet.</param>
    /// <param name="isMeasured">Whether each row is as high as what it shows asks for.</param>
    /// <param name="emptied">Told when a row leaves the window, so that it can give back what it holds.</param>
    public static LongList<T> AddLongList<T>(this SceneObject parent, float rowHeight, Action<SceneObject> build, Action<SceneObject, T> fill,
        Action<SceneObject>? emptied = null, bool isMeasured = false)
    {
        var area = parent.AddScrollingArea("List");
        return new LongList<T>(build, fill, emptied, (make, show, empty) => area.Add(new VirtualList
        {
            // the frame of the focus stands out of the row
            RowHeight = rowHeight, IsMeasured = isMeasured, BuildCell = make, Fill = show, Emptied = empty, Spacing = Space.Half, Padding = new Margins(Space.One, Space.Half),
        }));
    }

    /// <summary>The same in as many columns as there is room for, which share the width.</summary>
    /// <param name="smallestWidth">Cells are never narrower, unless not even one fits.</param>
    /// <param name="heightFor">How high a cell of some width is.</param>
    /// <param name="mostColumns">With more room the cells grow.</param>
    public static LongList<T> AddLongGrid<T>(this SceneObject parent, float smallestWidth, Func<float, float> heightFor, Action<SceneObject> build,
        Action<SceneObject, T> fill, Action<SceneObject>? emptied = null, float spacing = Space.Half, Margins? padding = null, int mostColumns = int.MaxValue)
    {
        var area = parent.AddScrollingArea("Grid");
        return new LongList<T>(build, fill, emptied, (make, show, empty) => area.Add(new VirtualGrid
        {
            SmallestCellWidth = smallestWidth, MostColumns = mostColumns, HeightFor = heightFor, BuildCell = make, Fill = show, Emptied = empty,
            Spacing = spacing, Padding = padding ?? new Margins(Space.One),
        }));
    }

    static SceneObject AddScrollingArea(this SceneObject parent, string name)
    {
        var area = parent.New(name).Fill().Asks(0, 0, 1, 1);
        area.Scrolls();
        return area;
    }

    /// <summary>Lets an area scroll upwards and downwards, with a slim bar at its edge.</summary>
    public static ScrollView Scrolls(this SceneObject area)
    {
        var view = ScrollView.Make(area, Axis.Vertical);
        area.Add(new FocusRing { Inset = Space.Half });
        var track = area.New("Bar").At(Point.Right, BarWidth, 0, -2);
        (track.Transform.AnchorMin, track.Transform.AnchorMax) = (new(1, 0), Point.TopRight);
        var ground = track.Add<Panel>();
        (ground.Color, ground.CatchesPointer) = (Color.Clear, true);
        var handle = track.AddPanel("Handle", Theme.Of(area).QuietText.WithAlpha(0.35f), BarWidth / 2).Fill();
        var bar = track.Add(new Scrollbar { ShortestHandle = Space.Three });
        (bar.Direction, bar.Handle, bar.Target) = (Axis.Vertical, handle, handle.Get<Panel>());
        view.VerticalBar = bar;
        area.Add<Pullable>();
        return view;
    }
}
