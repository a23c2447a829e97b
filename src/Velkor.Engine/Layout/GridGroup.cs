/*
 * Lays children out in equal cells, filling each row before the next. Measure and Arrange both
 * take their columns and rows from Cells, which uses the fixed number of columns or else derives
 * one from the object's present width. Without a fixed number the height therefore depends on the
 * width, which has to be arranged first.
 */
using System.Numerics;

namespace Velkor.Engine;

/// <summary>Places children in cells of one size, row by row.</summary>
public sealed class GridGroup : LayoutGroup
{
    Vector2 cell = new(100), spacing;
    int columns;
    bool centersLastRow;

    public Vector2 Cell { get => cell; set => Set(ref cell, value); }
    public Vector2 Spacing { get => spacing; set => Set(ref spacing, value); }

    /// <summary>A fixed number of columns; zero takes as many as fit.</summary>
    public int Columns { get => columns; set => Set(ref columns, value); }

    /// <summary>Whether a last row that is not full stands in the middle.</summary>
    public bool CentersLastRow { get => centersLastRow; set => Set(ref centersLastRow, value); }

    public override LayoutSize Measure(Axis axis)
    {
        var count = Count();
        var (across, down) = Cells(count);
        if (axis == Axis.Vertical) return Exactly(Room(down, cell.Y, spacing.Y) + Padding.Sum(axis));
        if (columns > 0) return Exactly(Room(across, cell.X, spacing.X) + Padding.Sum(axis));
        // without a fixed number one column is enough, a square is preferred
        var square = (int)MathF.Ceiling(MathF.Sqrt(count));
        // Ten children prefer four columns, since the root of ten is rounded up.
        return new LayoutSize(Room(Math.Min(1, count), cell.X, spacing.X) + Padding.Sum(axis), Room(square, cell.X, spacing.X) + Padding.Sum(axis));
    }

    static LayoutSize Exactly(float length) => new(length, length);
    /// <summary>
    /// There is one gap fewer than cells: three cells of 100 with gaps of 10 take 320. No cells
    /// take 0, not a negative gap.
    /// </summary>
    static float Room(int cells, float length, float gap) => cells == 0 ? 0 : cells * (length + gap) - gap;

    int Count()
    {
        var count = 0;
        foreach (var child in Owner.ChildList)
            if (child.Transform.IsArranged) count++;
        return count;
    }

    (int Across, int Down) Cells(int count)
    {
        // Adding columns - 1 rounds the division up: seven children in three columns need three
        // rows.
        if (columns > 0) return (Math.Min(columns, count), (count + columns - 1) / columns);
        var room = Transform.Width - Padding.Sum(Axis.Horizontal);
        // One spacing is added to the room because the last cell has no gap behind it: a room of
        // 320 gives 330 / 110, so three columns. The tolerance absorbs rounding, and at least one
        // column remains however narrow the room.
        var fitting = Math.Max(1, (int)((room + spacing.X + 0.01f) / (cell.X + spacing.X)));
        return (Math.Min(fitting, count), (count + fitting - 1) / fitting);
    }

    public override void Arrange(Axis axis)
    {
        var count = Count();
        var (across, down) = Cells(count);
        var horizontal = axis == Axis.Horizontal;
        var (lines, length, gap) = horizontal ? (across, cell.X, spacing.X) : (down, cell.Y, spacing.Y);
        var start = StartOf(axis, Room(lines, length, gap));
        var (index, lastRow) = (0, across * (down - 1));
        // Half the width of the empty cells. Seven children in three columns leave two cells
        // empty, so with a step of 110 the last row, from index 6 on, moves right by 110.
        var free = horizontal && centersLastRow ? (across * down - count) * (length + gap) / 2 : 0;
        foreach (var child in Owner.ChildList)
        {
            if (!child.Transform.IsArranged) continue;
            var line = horizontal ? index % across : index / across;
            child.Transform.SetInset(axis, start + line * (length + gap) + (index >= lastRow ? free : 0), length);
            index++;
        }
    }
}
