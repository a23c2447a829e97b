using SkiaSharp;
using Velkor.Engine;

namespace Velkor.Testing;

/// <summary>What of the drawing list really reaches the eye.</summary>
static class DrawItems
{
    public static bool IsSeen(this in DrawItem item, DrawList list) => item.Alpha > 0 && item.Graphic.IsVisible && !item.SeenArea(list).IsEmpty;

    /// <summary>The area that no clip cuts off, in canvas units from the stage's upper left corner.</summary>
    public static SKRect SeenArea(this in DrawItem item, DrawList list)
    {
        var area = SKRect.Intersect(item.Area, item.Graphic.Stage.Area);
        return item.Clip < 0 ? area : SKRect.Intersect(area, list.Clips[item.Clip].Area);
    }
}
