namespace Velkor.Engine;

public partial class ScrollView
{
    /// <summary>The first thing of the column that is in sight, and how far it stands below the column's upper edge.</summary>
    SceneObject? held;
    float heldAt;

    /// <summary>
    /// Places things one below another in the content. When some come, go or grow above what is seen, that stays where it is; only who is at the very
    /// top sees what is new there.
    /// </summary>
    public SceneObject? Column { get; set; }

    static float TopOf(SceneObject item) => -item.Transform.OffsetMax.Y;

    void TakeHold()
    {
        // what has just come has no place yet
        if (Column.Live() is not { } column || content!.Transform.IsLayoutMarked) return;
        held = null;
        var from = DistanceFromTop - (column == content ? 0 : TopOf(column));
        foreach (var item in column.ChildList)
        {
            if (!item.ActiveSelf || TopOf(item) + item.Transform.Height <= from) continue;
            (held, heldAt) = (item, TopOf(item));
            return;
        }
    }

    void KeepHold()
    {
        if (DistanceFromTop < 1 || held.Live() is not { ActiveSelf: true } item || item.Parent != Column) return;
        var way = TopOf(item) - heldAt;
        heldAt += way;
        MoveBy(Axis.Vertical, way);
    }
}
