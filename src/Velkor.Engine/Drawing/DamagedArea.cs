using SkiaSharp;

namespace Velkor.Engine;

/// <summary>Up to four rectangles that must be drawn anew; those that touch are joined.</summary>
sealed class DamagedArea
{
    readonly SKRect[] rects = new SKRect[4];

    public int Count { get; private set; }

    /// <summary>How often something was added, ever.</summary>
    public int Additions { get; private set; }
    public bool IsEmpty => Count == 0;
    public SKRect this[int index] => rects[index];

    public void Clear() => Count = 0;

    public void Add(SKRect rect)
    {
        if (rect.IsEmpty) return;
        Additions++;
        for (var i = 0; i < Count; i++)
        {
            if (!rects[i].IntersectsWith(rect)) continue;
            if (rects[i].Contains(rect)) return;
            rect.Union(rects[i]);
            rects[i] = rects[--Count];
            i = -1;
        }
        if (Count == rects.Length)
        {
            rect.Union(rects[--Count]);
            Add(rect);
            return;
        }
        rects[Count++] = rect;
    }

    /// <summary>How much of an area is damaged, from 0 to 1.</summary>
    public float Share(SKRect whole)
    {
        var sum = 0f;
        for (var i = 0; i < Count; i++)
        {
            var seen = SKRect.Intersect(rects[i], whole);
            sum += seen.Width * seen.Height;
        }
        return sum / Math.Max(1, whole.Width * whole.Height);
    }
}
