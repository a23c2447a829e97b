namespace Velkor.Engine;

/// <summary>Cells of one size in as many columns as the width has room for. The columns share the width.</summary>
public sealed class VirtualGrid : VirtualCells
{
    float cellWidth, cellHeight;

    /// <summary>Cells are never narrower than this, unless not even one fits.</summary>
    public required float SmallestCellWidth { get; init; }

    /// <summary>With more room the cells grow.</summary>
    public int MostColumns { get; init; } = int.MaxValue;

    /// <summary>How high a cell of a given width is.</summary>
    public Func<float, float> HeightFor { get; init; } = static width => width;

    protected override void PlanRows()
    {
        Columns = Math.Clamp((int)((InnerWidth + Spacing) / (SmallestCellWidth + Spacing)), 1, MostColumns);
        cellWidth = (InnerWidth + Spacing) / Columns - Spacing;
        cellHeight = HeightFor(cellWidth);
    }

    protected override float TopOf(int row) => row * (cellHeight + Spacing);
    protected override int RowAt(float distance) => cellHeight + Spacing <= 0 ? 0 : Math.Clamp((int)(distance / (cellHeight + Spacing)), 0, Rows);

    protected override void Place(SceneObject cell, int index)
    {
        cell.Transform.SetInset(Axis.Horizontal, Padding.Left + index % Columns * (cellWidth + Spacing), cellWidth);
        cell.Transform.SetInset(Axis.Vertical, Padding.Top + TopOf(index / Columns), cellHeight);
    }
}
