using System.Numerics;
using SkiaSharp;

namespace Velkor.Engine;

public sealed partial class Painter
{
    const float Coarse = 0.5f;

    /// <summary>What drawing ahead may take of a frame. One thing is drawn in any case.</summary>
    static readonly TimeSpan patience = TimeSpan.FromMilliseconds(8);

    // goes up when all was drawn
    int round = 1;
    long begunAhead;
    bool isAhead, isUnfinished;

    bool IsLate => stage.Run.Clock.GetElapsedTime(begunAhead) > patience;

    /// <summary>
    /// Draws a little of what is ahead as if it were seen, and says whether that was all. The window's next picture covers it, so the window must not be shown
    /// before.
    /// </summary>
    public bool PaintAhead(SKCanvas window)
    {
        if (stage.Ahead is not { } sheet || kept is null) return true;
        sheet.RefreshContent();
        begunAhead = stage.Run.Clock.GetTimestamp();
        (isAhead, isUnfinished, keptIsOld, shaderDetail) = (true, false, true, Coarse);
        PaintSheets(sheet.Content, entirely: false);
        if (!isUnfinished) PaintArea(window, sheet.Content.Whole, sheet.Content, stage.PixelScale, SKColors.Black);
        isAhead = false;
        coarse.Clear();
        if (!isUnfinished) round++;
        return !isUnfinished;
    }

    void DrawAhead(SKCanvas canvas, in DrawItem item, in Matrix4x4 view)
    {
        if (isUnfinished || item.Graphic.Drawn.Round == round) return;
        item.Graphic.Drawn.Round = round;
        var toPixels = ToPixels(item.Graphic.Transform, item.Matrix, view);
        // the pixels of the two are of different kinds, for which a driver has programs of their own
        foreach (var target in new[] { canvas, kept!.Canvas }) DrawAnew(target, item, toPixels);
        if (item.Graphic.Material is not null)
        {
            DrawCoarsely(canvas, item, toPixels);
            shaded.IsStill(item, toPixels);
            DrawStill(canvas, item, toPixels);
        }
        gpu?.Flush(submit: true, synchronous: false);
        isUnfinished = IsLate;
    }
}
