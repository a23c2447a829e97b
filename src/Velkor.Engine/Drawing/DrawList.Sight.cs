using SkiaSharp;

namespace Velkor.Engine;

public sealed partial class DrawList
{
    /// <summary>Every object that can be seen now, itself or by something below it, in the order of the tree.</summary>
    public List<SceneObject> FindSeen()
    {
        var seen = new HashSet<SceneObject>();
        foreach (var item in items)
        {
            if (SeenArea(item).IsEmpty) continue;
            for (var at = item.Graphic.Owner; at is not null && seen.Add(at); at = at.Parent) { }
        }
        var ordered = new List<SceneObject>();
        Collect(stage.Root);
        return ordered;

        void Collect(SceneObject at)
        {
            if (!seen.Contains(at)) return;
            ordered.Add(at);
            foreach (var child in at.ChildList) Collect(child);
        }
    }

    /// <summary>
    /// Where an object can be seen, from the stage's upper left corner: its own look, or what lies below it when it has none. Empty when nothing
    /// of it is seen. Other things may cover it.
    /// </summary>
    public SKRect SeenArea(SceneObject wanted)
    {
        var all = SKRect.Empty;
        foreach (var item in items)
        {
            if (!item.Graphic.Owner.IsBelow(wanted)) continue;
            var area = SeenArea(item);
            if (item.Graphic.Owner == wanted && !area.IsEmpty) return area;
            if (!area.IsEmpty) all = all.IsEmpty ? area : SKRect.Union(all, area);
        }
        return all;
    }

    SKRect SeenArea(in DrawItem item) => item.Alpha > 0 && item.Graphic.IsVisible
        ? SKRect.Intersect(item.Area, item.Clip < 0 ? stage.Area : Clips[item.Clip].Area)
        : SKRect.Empty;
}
