using SkiaSharp;

namespace Velkor.Engine;

public sealed partial class DrawList
{
    /// <summary>Every object that can be seen now, itself or by something below it, in the order of the tree.</summary>
    public List<SceneObject> FindSeen()
    {
        var seen = new HashSet<SceneObject>();
        foreach (var (graphic, _) in Sights(stage.Area))
            for (var at = graphic.Owner; at is not null && seen.Add(at); at = at.Parent) { }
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
        foreach (var (graphic, area) in Sights(stage.Area))
        {
            if (!graphic.Owner.IsBelow(wanted)) continue;
            if (graphic.Owner == wanted) return area;
            all = all.IsEmpty ? area : SKRect.Union(all, area);
        }
        return all;
    }

    // What lies on a sheet is seen where its own matrix leads on the stage, and no further than the sheet.
    IEnumerable<(Graphic Graphic, SKRect Area)> Sights(SKRect within)
    {
        foreach (var item in items)
        {
            if (item.Alpha <= 0 || !item.Graphic.IsVisible) continue;
            var area = SKRect.Intersect(sheet is null ? item.Area : stage.Drawing.AreaOf(item.Graphic.Transform.WorldMatrix, item.Graphic), within);
            for (var clip = item.Clip; clip >= 0; clip = Clips[clip].Above)
            {
                var mask = Clips[clip].Mask.Transform;
                area = SKRect.Intersect(area, sheet is null ? Clips[clip].Area : stage.Drawing.AreaOf(mask.WorldMatrix, mask));
            }
            if (area.IsEmpty) continue;
            yield return (item.Graphic, area);
            if (item.Graphic is not Sheet lower) continue;
            foreach (var deeper in lower.Content.Sights(area)) yield return deeper;
        }
    }
}
