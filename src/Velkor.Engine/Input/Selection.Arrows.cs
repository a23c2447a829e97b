using System.Numerics;

namespace Velkor.Engine;

/// <summary>Where the arrow keys lead.</summary>
public sealed partial class Selection
{
    void Go(Vector2 direction)
    {
        if (Current.Live() is not { } current)
        {
            Step(1);
            return;
        }
        if (current.Get<IMoved>()?.OnMoved(direction) == true) return;
        var stops = Stops();
        // first in what scrolls around it: the next row may still be out of sight, behind something that is not meant
        for (var area = StageInput.FindHandler<IRevealer>(current.Parent); ; area = StageInput.FindHandler<IRevealer>(area.Parent))
        {
            if (FindAhead(current, direction, area is null ? stops : stops.FindAll(stop => stop.IsBelow(area))) is { } next) SelectByKey(next);
            else if (area is not null) continue;
            return;
        }
    }

    /// <summary>Where the focus is, or was when the last key came.</summary>
    internal Vector2 Place => place;

    internal void GoNear(Vector2 point, SceneObject area)
    {
        var known = StopsBelow(area).ToHashSet();
        if (known.Where(stop => HolderOf(stop, known) is null).MinBy(stop => Vector2.DistanceSquared(Middle(stop), point)) is { } next) SelectByKey(next);
    }

    internal void GoToEnd(SceneObject area, bool isLast)
    {
        if (StopsBelow(area) is { Count: > 0 } stops) SelectByKey(stops[isLast ? ^1 : 0]);
    }

    SceneObject? FindAhead(SceneObject current, Vector2 direction, List<SceneObject> stops)
    {
        var from = Middle(current);
        var across = new Vector2(MathF.Abs(direction.Y), MathF.Abs(direction.X));
        var (start, end) = AreaOf(current);
        SceneObject? best = null;
        var least = float.MaxValue;
        var known = stops.ToHashSet();
        var isWithin = HolderOf(current, known) is not null;
        foreach (var stop in stops)
        {
            // what lies on another control, such as a face on a comment, is gone to from there
            if (!isWithin && HolderOf(stop, known) is { } holder && holder != current) continue;
            var way = Middle(stop) - from;
            var along = Vector2.Dot(way, direction);
            if (stop == current || along <= 1) continue;
            var aside = MathF.Abs(Vector2.Dot(way, across));
            // straight ahead counts as nearer than aside
            var cost = along + 3 * aside;
            if (!stop.IsBelow(current))
            {
                var (low, high) = SeenFrom(current, stop);
                if (low.X >= high.X || low.Y >= high.Y) continue;
                // what is wide is straight ahead of all that stand above it, though its middle is not
                if (Vector2.Dot(Vector2.Min(high, end) - Vector2.Max(low, start), across) > 1) cost = along + aside / 5;
                // and whoever goes along a row stays in it
                else if (direction.X != 0)
                {
                    if (aside >= along) continue;
                    cost += stage.Size.X;
                }
            }
            if (cost >= least) continue;
            (best, least) = (stop, cost);
        }
        return best;
    }

    /// <summary>The control that another one lies on.</summary>
    static SceneObject? HolderOf(SceneObject item, HashSet<SceneObject> known)
    {
        for (var at = item.Parent; at is not null; at = at.Parent)
            if (known.Contains(at)) return at;
        return null;
    }

    /// <summary>The part of a control that isn't scrolled away. Within what scrolls both, all of it counts.</summary>
    static (Vector2 Low, Vector2 High) SeenFrom(SceneObject current, SceneObject stop)
    {
        var (low, high) = AreaOf(stop);
        for (var at = stop.Parent; at is not null && !current.IsBelow(at); at = at.Parent)
        {
            if (at.Get<ScrollView>() is not { } view) continue;
            var window = AreaOf(view.Viewport);
            (low, high) = (Vector2.Max(low, window.Low), Vector2.Min(high, window.High));
        }
        return (low, high);
    }

    static (Vector2 Low, Vector2 High) AreaOf(SceneObject item)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        item.Transform.GetCorners(corners);
        var (low, high) = (corners[0], corners[0]);
        foreach (var corner in corners) (low, high) = (Vector2.Min(low, corner), Vector2.Max(high, corner));
        return (low, high);
    }
}
