using System.Numerics;
using SkiaSharp;

namespace Velkor.Engine;

/// <summary>One thing to draw: which, where, cut by what, how transparent.</summary>
struct DrawItem
{
    public Graphic Graphic;
    public Matrix4x4 Matrix;
    public SKRect Area;
    public int Clip;
    public float Alpha;
    /// <summary>Groups above let the pointer hit this.</summary>
    public bool IsOpen;
}

/// <summary>A cut that holds for the items that name it, together with those further up.</summary>
struct DrawClip
{
    public int Above;
    public Mask Mask;
    public Matrix4x4 Matrix;
    public SKRect Area;
}

/// <summary>
/// What is seen, flat and in drawing order. Drawing walks it forwards and the pointer backwards, so what is seen is what is pressed. Areas are
/// in canvas units from the upper left corner of the stage. Each <see cref="Sheet"/> has a list of its own for what lies on it, measured from its
/// own corners.
/// </summary>
public sealed partial class DrawList(Stage stage, Sheet? sheet = null)
{
    readonly int number = stage.NextDrawVersion();
    readonly List<Graphic> looks = [];
    readonly List<(SceneObject Root, int Order, float Alpha, int Clip, bool IsOpen)> ordered = [];
    List<DrawItem> items = [], previous = [];
    bool isStale = true;
    int version, versionBefore, noticed;

    internal List<DrawItem> Items => items;

    /// <summary>The sheets that are seen here. Their own lists are brought up to date with this one.</summary>
    internal List<Sheet> Sheets { get; } = [];

    internal Vector2 Size => sheet?.Transform.Size ?? stage.Size;
    internal SKRect Whole => new(0, 0, Size.X, Size.Y);
    float PixelScale => sheet?.PixelScale ?? stage.PixelScale;
    internal List<DrawClip> Clips { get; } = [];
    internal DamagedArea Damage { get; } = new();

    /// <summary>Goes up whenever things came, went or moved.</summary>
    internal int Version => version;

    /// <summary>Whether anybody sees what is listed here: a sheet beside the window keeps its list as it was.</summary>
    internal bool IsInSight => sheet is null || sheet.IsRead || sheet == stage.Ahead || sheet.IsInSight;

    public bool IsEmpty => items.Count == 0;

    /// <summary>Whether something visible has changed since the last drawing.</summary>
    public bool HasChanged => !Damage.IsEmpty;

    internal void MarkTree() => isStale = true;
    internal void MarkPlaces() => isStale = true;

    internal void MarkLook(Graphic graphic)
    {
        graphic.Drawn.Looks++;
        if (graphic.Drawn.MarkedIn == number) return;
        graphic.Drawn.MarkedIn = number;
        looks.Add(graphic);
    }

    /// <summary>Everything will be drawn anew.</summary>
    public void MarkAll() => Damage.Add(Whole);

    /// <summary>The sheet has turned or moved: what the lamp shines on looks different.</summary>
    internal void MarkLit()
    {
        foreach (var item in items)
            if (item.Graphic.Material?.Shader.HasValue("_Lamp") == true) Damage.Add(item.Area);
        foreach (var lower in Sheets) lower.Content.MarkLit();
    }

    /// <summary>Brings the list up to date and collects the areas that look different now. Returns whether there are any that the last call did not have.</summary>
    internal bool Refresh()
    {
        if (isStale)
        {
            isStale = false;
            Rebuild();
        }
        foreach (var lower in Sheets) lower.RefreshContent();
        foreach (var graphic in looks)
        {
            if (graphic.Drawn.MarkedIn == number) graphic.Drawn.MarkedIn = 0;
            if (graphic.Drawn.List != version) continue;
            ref var item = ref System.Runtime.InteropServices.CollectionsMarshal.AsSpan(items)[graphic.Drawn.Index];
            // what is faded out entirely comes back with all that has changed; only sheets are kept ready meanwhile
            if (item.Alpha <= 0 && graphic is not Sheet) continue;
            var area = AreaOf(item.Matrix, graphic);
            if (area != item.Area)
            {
                Damage.Add(item.Area);
                item.Area = graphic.Drawn.Area = area;
            }
            Damage.Add(area);
        }
        looks.Clear();
        var hasNews = Damage.Additions != noticed;
        noticed = Damage.Additions;
        return hasNews;
    }

    void Rebuild()
    {
        (items, previous) = (previous, items);
        items.Clear();
        Clips.Clear();
        Sheets.Clear();
        // one count for all lists, so that a graphic's own note tells in which of them it was drawn last
        (versionBefore, version) = (version, stage.NextDrawVersion());
        ordered.Clear();
        if (sheet is null) Visit(stage.Root, 1, -1, true);
        else VisitBelow(sheet.Owner, 1, -1, true);
        // canvases with a place of their own come after the rest, and may hold further ones
        for (var done = 0; done < ordered.Count; done++)
        {
            var next = done;
            for (var i = done + 1; i < ordered.Count; i++)
                if (ordered[i].Order < ordered[next].Order) next = i;
            var canvas = ordered[next];
            ordered.RemoveAt(next);
            ordered.Insert(done, canvas);
            VisitInside(canvas.Root, canvas.Alpha, canvas.Clip, canvas.IsOpen);
        }
        Compare();
    }

    void Visit(SceneObject item, float alpha, int clip, bool isOpen)
    {
        if (item.Canvas is { } canvas)
        {
            if (!canvas.Enabled) return;
            if (canvas.Order is { } order)
            {
                ordered.Add((item, order, alpha, clip, isOpen));
                return;
            }
        }
        VisitInside(item, alpha, clip, isOpen);
    }

    void VisitInside(SceneObject item, float alpha, int clip, bool isOpen)
    {
        if (item.Group is { Enabled: true } group)
        {
            alpha = group.IgnoresAbove ? group.Alpha : alpha * group.Alpha;
            isOpen = (isOpen || group.IgnoresAbove) && group.BlocksPointer;
        }
        if (item.Graphic is { IsRunning: true } graphic) Add(graphic, alpha, clip, isOpen);
        if (item.Sheet is null) VisitBelow(item, alpha, clip, isOpen);
    }

    void VisitBelow(SceneObject item, float alpha, int clip, bool isOpen)
    {
        if (item.Mask is { IsRunning: true } mask)
        {
            var matrix = MatrixOf(item.Transform);
            var area = AreaOf(matrix, item.Transform);
            if (clip >= 0) area = SKRect.Intersect(area, Clips[clip].Area);
            if (area.IsEmpty) return;
            Clips.Add(new DrawClip { Above = clip, Mask = mask, Matrix = matrix, Area = area });
            clip = Clips.Count - 1;
        }
        foreach (var child in item.ChildList)
            if (child.IsActive) Visit(child, alpha, clip, isOpen);
    }

    void Add(Graphic graphic, float alpha, int clip, bool isOpen)
    {
        var matrix = MatrixOf(graphic.Transform);
        var area = AreaOf(matrix, graphic);
        var isSeen = area.IntersectsWith(clip >= 0 ? Clips[clip].Area : Whole) && !(graphic.OneSided && graphic.Transform.IsTurnedAway(matrix));
        if (graphic is Sheet lower && (isSeen || lower.IsRead))
        {
            lower.SeeAt(matrix, PixelScale);
            Sheets.Add(lower);
        }
        if (!isSeen) return;
        items.Add(new DrawItem { Graphic = graphic, Matrix = matrix, Area = area, Clip = clip, Alpha = alpha, IsOpen = isOpen });
    }

    Matrix4x4 MatrixOf(Transform transform) =>
        sheet is null ? transform.WorldMatrix : transform.MatrixIn(sheet.Owner) * Matrix4x4.CreateTranslation(new Vector3(-sheet.Transform.LowerLeft, 0));

    // What came, went, moved, faded or changed its place in the order is damaged where it was and where it is.
    void Compare()
    {
        var highest = -1;
        foreach (var item in previous)
            if (item.Graphic.Drawn.List != versionBefore) Damage.Add(item.Area);
        for (var index = 0; index < items.Count; index++)
        {
            var item = items[index];
            ref var drawn = ref item.Graphic.Drawn;
            var size = item.Graphic.Transform.Size;
            var clip = ClipKey(item.Clip);
            var wasThere = drawn.List == versionBefore && versionBefore > 0;
            if (wasThere)
            {
                var overtaken = drawn.Index < highest;
                highest = Math.Max(highest, drawn.Index);
                if (overtaken || drawn.Alpha != item.Alpha || drawn.Clip != clip || drawn.Size != size || drawn.Area != item.Area || drawn.Matrix != item.Matrix)
                {
                    Damage.Add(drawn.Area);
                    Damage.Add(item.Area);
                }
            }
            else Damage.Add(item.Area);
            drawn.List = version;
            drawn.Index = index;
            drawn.Matrix = item.Matrix;
            drawn.Size = size;
            drawn.Area = item.Area;
            drawn.Alpha = item.Alpha;
            drawn.Clip = clip;
        }
        foreach (var item in previous)
            if (item.Graphic.Drawn.List != version) Damage.Add(item.Area);
        previous.Clear();
    }

    int ClipKey(int clip)
    {
        var key = new HashCode();
        for (; clip >= 0; clip = Clips[clip].Above)
        {
            key.Add(Clips[clip].Area);
            key.Add(Clips[clip].Mask.Radius);
            key.Add(Clips[clip].Mask.Shape?.GetHashCode() ?? 0);
        }
        return key.ToHashCode();
    }

    SKRect AreaOf(in Matrix4x4 matrix, Transform transform) => AreaOf(matrix, transform.LowerLeft, transform.LowerLeft + transform.Size);

    SKRect AreaOf(in Matrix4x4 matrix, Graphic graphic)
    {
        var (from, to) = graphic.Extent;
        return AreaOf(matrix, from, to, graphic.Margin);
    }

    SKRect AreaOf(in Matrix4x4 matrix, Vector2 from, Vector2 to, float margin = 0)
    {
        var nearest = float.MaxValue;
        var least = new Vector2(float.MaxValue);
        var most = new Vector2(float.MinValue);
        for (var corner = 0; corner < 4; corner++)
        {
            var point = Vector4.Transform(new Vector4((corner & 1) == 0 ? from.X : to.X, (corner & 2) == 0 ? from.Y : to.Y, 0, 1), matrix);
            // partly behind the eye: it may be seen anywhere
            if (point.W <= 0.001f) return Whole;
            nearest = Math.Min(nearest, point.W);
            var flat = new Vector2(point.X, point.Y) / point.W;
            least = Vector2.Min(least, flat);
            most = Vector2.Max(most, flat);
        }
        var room = 1 + margin * new Vector3(matrix.M11, matrix.M12, matrix.M13).Length() / nearest;
        var height = Size.Y;
        return new SKRect(least.X - room, height - most.Y - room, most.X + room, height - least.Y + room);
    }

    /// <summary>What the pointer hits at a point, seen from the lower left corner: the uppermost graphic that catches it, also on a sheet.</summary>
    public Graphic? At(Vector2 point)
    {
        var flat = new SKPoint(point.X, Size.Y - point.Y);
        for (var index = items.Count - 1; index >= 0; index--)
        {
            var item = items[index];
            var lower = item.Graphic as Sheet;
            if (!item.IsOpen || !(item.Graphic.CatchesPointer || lower is not null) || !item.Graphic.IsRunning || !item.Area.Contains(flat)) continue;
            if (Transform.PlanePoint(item.Matrix, point) is not { } local || !item.Graphic.Transform.HoldsLocal(local)) continue;
            if (!IsSeen(item.Clip, point)) continue;
            var corner = local - item.Graphic.Transform.LowerLeft;
            if (lower?.Content.At(corner) is { } deeper) return deeper;
            if (item.Graphic.CatchesPointer && item.Graphic.Holds(new SKPoint(corner.X, item.Graphic.Transform.Height - corner.Y))) return item.Graphic;
        }
        return null;
    }

    bool IsSeen(int clip, Vector2 point)
    {
        for (; clip >= 0; clip = Clips[clip].Above)
        {
            if (Transform.PlanePoint(Clips[clip].Matrix, point) is not { } local || !Clips[clip].Mask.Holds(local)) return false;
        }
        return true;
    }
}
