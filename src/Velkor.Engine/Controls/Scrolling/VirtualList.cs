namespace Velkor.Engine;

/// <summary>Rows one below the other, all of one height or each as high as what it shows asks for.</summary>
public sealed class VirtualList : VirtualCells
{
    // upper edges of the rows and, at the end, of the one after the last; only for measured rows
    float[] tops = [0];
    float[] heights = [];
    int planned;
    bool isMeasuring, isGrowing;
    float plannedWidth;

    /// <summary>The height of a row; for measured rows, a guess for those that were not seen yet.</summary>
    public required float RowHeight { get; init; }

    /// <summary>Whether rows are measured when they are filled.</summary>
    public bool IsMeasured { get; init; }

    /// <summary>What a measured row shows has grown or shrunk by itself.</summary>
    public void Remeasure()
    {
        if (isMeasuring) return;
        isGrowing = true;
        OnSizeChanged();
        isGrowing = false;
    }

    protected override void PlanRows()
    {
        if (!IsMeasured) return;
        // with another width every text breaks anew
        if (plannedWidth != InnerWidth) planned = 0;
        plannedWidth = InnerWidth;
        if (heights.Length < Count)
        {
            Array.Resize(ref heights, Math.Max(Count, heights.Length * 2));
            Array.Resize(ref tops, heights.Length + 1);
        }
        for (var row = planned; row < Count; row++) heights[row] = RowHeight;
        planned = Count;
        AddUp(0);
    }

    void AddUp(int from)
    {
        for (var row = from; row < Count; row++) tops[row + 1] = tops[row] + heights[row] + Spacing;
    }

    protected override float TopOf(int row) => IsMeasured ? tops[Math.Min(row, planned)] : row * (RowHeight + Spacing);

    protected override int RowAt(float distance)
    {
        if (!IsMeasured) return Math.Clamp((int)(distance / (RowHeight + Spacing)), 0, Rows);
        var found = Array.BinarySearch(tops, 0, planned + 1, distance);
        return Math.Max(0, found >= 0 ? found : ~found - 1);
    }

    protected override void Place(SceneObject cell, int index)
    {
        cell.Transform.SetInset(Axis.Horizontal, Padding.Left, InnerWidth);
        cell.Transform.SetInset(Axis.Vertical, Padding.Top + TopOf(index), IsMeasured ? heights[index] : RowHeight);
    }

    protected override bool LearnHeight(SceneObject cell, int index)
    {
        if (!IsMeasured) return false;
        isMeasuring = true;
        cell.Transform.LayoutNow();
        isMeasuring = false;
        var height = cell.Transform.Measure(Axis.Vertical).Preferred;
        var more = height - heights[index];
        if (MathF.Abs(more) < 0.01f) return false;
        var seenFrom = View.DistanceFromTop - Padding.Top;
        heights[index] = height;
        AddUp(index);
        // a row above the window pushes the rest of the content up, not what is seen down; but what somebody unfolds goes on below
        if (tops[index] < seenFrom && !(isGrowing && more > 0 && tops[index] + height - more > seenFrom)) View.DistanceFromTop += more;
        return true;
    }
}
