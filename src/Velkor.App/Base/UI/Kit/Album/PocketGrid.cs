namespace Velkor.UI;

/// <summary>
/// The pockets of a binder's page: three rows of them are seen at once where there is height for it. Where there is room for two pages they lie on both
/// sides of the fold.
/// </summary>
public sealed class PocketGrid : VirtualCells
{
    /// <summary>From this width on the binder lies open.</summary>
    public const float OpenFrom = 1000;

    /// <summary>What the rings and the shade need between two pages.</summary>
    public const float Fold = 110;

    const int RowsSeen = 3;
    const float Smallest = 160, Largest = 260;

    /// <summary>Cards may be this much smaller than they could be, when the third row is then seen as a whole.</summary>
    const float NearlyFull = 0.92f;

    float cellWidth, left;

    float CellHeight => MathF.Round(cellWidth * CardPlace.Shape);

    /// <summary>Whether two pages are seen.</summary>
    public static bool IsOpen(float width) => width >= OpenFrom;

    protected override void PlanRows()
    {
        var isOpen = IsOpen(View.Viewport.Transform.Width);
        var room = isOpen ? (InnerWidth - Fold) / 2 : InnerWidth;
        var height = View.Viewport.Transform.Height - Padding.Top - Padding.Bottom;
        var wanted = Math.Clamp((height - (RowsSeen - 1) * Spacing) / RowsSeen / CardPlace.Shape, Smallest, Largest);
        // half a column more is made room for; what is left over is shared out, but never at the price of the third row
        var columns = Math.Max(1, (int)((room + Spacing + 1) / (wanted + Spacing) + 0.5f));
        if ((room + Spacing) / columns - Spacing < Smallest) columns = Math.Max(1, columns - 1);
        cellWidth = MathF.Floor(Math.Min((room + Spacing) / columns - Spacing, Math.Max(wanted, Smallest)));
        if (!isOpen)
        {
            // a single page is filled from edge to edge, also while a search or a tray leaves it less height
            var full = MathF.Floor((room + Spacing) / (columns = Math.Max(3, columns)) - Spacing);
            cellWidth = wanted < NearlyFull * full ? full : Math.Min(full, MathF.Floor(wanted));
        }
        Columns = isOpen ? 2 * columns : columns;
        left = Padding.Left + (room - columns * (cellWidth + Spacing) + Spacing) / 2;
    }

    protected override float TopOf(int row) => row * (CellHeight + Spacing);
    protected override int RowAt(float distance) => CellHeight + Spacing <= 0 ? 0 : Math.Clamp((int)(distance / (CellHeight + Spacing)), 0, Rows);

    protected override void Place(SceneObject cell, int index)
    {
        var column = index % Columns;
        var isRight = IsOpen(View.Viewport.Transform.Width) && column >= Columns / 2;
        // the second page begins beyond the fold, at the same distance from it
        var from = isRight ? left + (InnerWidth + Fold) / 2 + (column - Columns / 2) * (cellWidth + Spacing) : left + column * (cellWidth + Spacing);
        cell.Transform.SetInset(Axis.Horizontal, from, cellWidth);
        cell.Transform.SetInset(Axis.Vertical, Padding.Top + TopOf(index / Columns), CellHeight);
    }
}

public static partial class Kit
{
    /// <summary>The pockets of a binder's page for any number of things.</summary>
    public static LongList<T> AddPockets<T>(this SceneObject parent, Margins padding, Action<SceneObject, T> fill, Action<SceneObject> emptied)
    {
        var area = parent.AddScrollingArea("Pockets");
        return new LongList<T>(static _ => { }, fill, emptied, (make, show, empty) =>
            area.Add(new PocketGrid { BuildCell = make, Fill = show, Emptied = empty, Spacing = Space.One, Padding = padding }));
    }
}
