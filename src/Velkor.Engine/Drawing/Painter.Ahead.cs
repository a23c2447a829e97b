using System.Numerics;
using SkiaSharp;

namespace Velkor.Engine;

public sealed partial class Painter
{
    const float Coarse = 0.5f;

    /// <summary>What drawing ahead may take of a frame. One thing is drawn in any case.</summary>
    static readonly TimeSpan patience = TimeSpan.FromMilliseconds(8);

    // another one when all was drawn
    int round = stage.NextDrawVersion();
    long begunAhead;
    bool isAhead, isUnfinished;

    bool IsLate => stage.Run.Clock.GetElapsedTime(begunAhead) > patience;

    /// <summary>
    /// Draws a little of what is ahead as if it were seen, and says whether that was all. The window's next picture covers it, so the window must not be shown
    /// before. It takes a painter of its own, which gives back all that was made for this.
    /// </summary>
    public bool PaintAhead(SKCanvas window, SKSizeI pixels)
    {
        if (stage.Ahead is not { } sheet) return true;
        if (keptSize != pixels) Renew(pixels);
        sheet.RefreshContent();
        begunAhead = stage.Run.Clock.GetTimestamp();
        (isAhead, isUnfinished, shaderDetail) = (true, false, Coarse);
        PaintSheetsAhead(sheet.Content);
        if (!isUnfinished) PaintArea(window, sheet.Content.Whole, sheet.Content, stage.PixelScale, SKColors.Black);
        coarse.Clear();
        if (isUnfinished) return false;
        round = stage.NextDrawVersion();
        shaded.Forget(sheet.Content.Version);
        sheets.ForgetUnseen();
        return true;
    }

    // Each once in a round: what goes on moving would never be finished.
    void PaintSheetsAhead(DrawList above)
    {
        foreach (var sheet in above.Sheets)
        {
            PaintSheetsAhead(sheet.Content);
            if (isUnfinished) return;
            if (sheets.Find(sheet)?.Round == round) continue;
            Renew(sheet, entirely: false);
            sheets.Find(sheet)!.Round = round;
            isUnfinished = IsLate;
        }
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
