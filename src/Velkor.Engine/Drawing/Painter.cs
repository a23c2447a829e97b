using System.Numerics;
using SkiaSharp;

namespace Velkor.Engine;

/// <summary>
/// Draws the stage. Only what has changed is drawn, into a surface that is kept and then copied to the window; when most of the window has
/// changed it is drawn directly, and the kept surface catches up afterwards.
/// </summary>
public sealed partial class Painter(Stage stage, GRContext? gpu) : IDisposable
{
    const float MostlyChanged = 0.5f;

    readonly DrawPen pen = new();
    readonly SKPaint copy = new() { BlendMode = SKBlendMode.Src };
    readonly List<int> clipPath = [], openClips = [];
    readonly ShadedPictures shaded = new(gpu);
    readonly SheetPictures sheets = new(gpu);
    readonly List<SKRect> coarse = [];
    SKSurface? kept;
    SKSizeI keptSize;
    bool keptIsOld = true;
    float shaderDetail = 1;
    DrawList list = stage.Drawing;

    /// <summary>Draws the stage into a window of a size in pixels. Returns false, having drawn nothing, when nothing visible has changed.</summary>
    public bool Paint(SKCanvas window, SKSizeI pixels)
    {
        if (keptSize != pixels)
        {
            Renew(pixels);
            stage.Drawing.MarkAll();
        }
        var damage = stage.Drawing.Damage;
        if (damage.IsEmpty) return false;
        shaderDetail = stage.ShaderDetail;
        PaintSheets(stage.Drawing, entirely: false);
        var direct = damage.Share(stage.Area) > MostlyChanged;
        if (direct)
        {
            PaintArea(window, stage.Area);
            keptIsOld = true;
        }
        else
        {
            if (keptIsOld) PaintArea(kept!.Canvas, stage.Area);
            else
                for (var i = 0; i < damage.Count; i++) PaintArea(kept!.Canvas, damage[i]);
            keptIsOld = false;
            kept!.Draw(window, 0, 0, copy);
        }
        damage.Clear();
        // whatever has come to rest by the next frame is then drawn fully
        foreach (var area in coarse) damage.Add(area);
        coarse.Clear();
        shaded.Forget(stage.Drawing.Version);
        sheets.ForgetUnseen();
        return true;
    }

    /// <summary>Draws everything, whether it has changed or not, and leaves the marks as they are.</summary>
    public void PaintAll(SKCanvas target)
    {
        // what went at the end of the last frame is not to be seen any more
        stage.Drawing.Refresh();
        PaintSheets(stage.Drawing, entirely: true);
        PaintArea(target, stage.Area);
    }

    void Renew(SKSizeI pixels)
    {
        kept?.Dispose();
        var info = new SKImageInfo(Math.Max(1, pixels.Width), Math.Max(1, pixels.Height), SKColorType.Rgba8888, SKAlphaType.Premul);
        kept = (gpu is null ? null : SKSurface.Create(gpu, true, info)) ?? SKSurface.Create(info);
        keptSize = pixels;
        keptIsOld = true;
    }

    // Sheets upon sheets first: what is drawn next shows their pictures.
    void PaintSheets(DrawList above, bool entirely)
    {
        foreach (var sheet in above.Sheets)
        {
            PaintSheets(sheet.Content, entirely);
            Renew(sheet, entirely);
        }
    }

    void Renew(Sheet sheet, bool entirely)
    {
        var (content, damage) = (sheet.Content, sheet.Content.Damage);
        var picture = sheets.Get(sheet, out var isNew);
        if (isNew || entirely)
        {
            PaintArea(picture.Begin(), content.Whole, content, picture.PixelScale, SKColors.Transparent);
            picture.End();
        }
        else if (!damage.IsEmpty)
        {
            var canvas = picture.Begin();
            for (var i = 0; i < damage.Count; i++) PaintArea(canvas, damage[i], content, picture.PixelScale, SKColors.Transparent);
            picture.End();
        }
        if (entirely) return;
        damage.Clear();
        sheet.Shown = picture;
        if (isNew) sheet.MarkReaders();
    }

    /// <summary>Draws a sheet alone, whether it is seen or not.</summary>
    internal SKImage PaintSheet(Sheet sheet)
    {
        sheet.RefreshContent();
        PaintSheets(sheet.Content, entirely: true);
        using var picture = new SheetPicture(gpu, sheet.Transform.Size, sheet.PixelScale);
        PaintArea(picture.Begin(), sheet.Content.Whole, sheet.Content, sheet.PixelScale, SKColors.Transparent);
        picture.End();
        return picture.Copy();
    }

    void PaintArea(SKCanvas canvas, SKRect area) => PaintArea(canvas, area, stage.Drawing, stage.PixelScale, stage.Background.ToBytes());

    void PaintArea(SKCanvas canvas, SKRect area, DrawList of, float scale, SKColor ground)
    {
        list = of;
        var view = Matrix4x4.CreateScale(scale, -scale, 1) * Matrix4x4.CreateTranslation(0, list.Size.Y * scale, 0);
        pen.PixelScale = scale;
        pen.Sheets = sheets;
        var whole = canvas.Save();
        canvas.ResetMatrix();
        // whole pixels, so that an edge is not drawn half over itself again
        canvas.ClipRect(new SKRect(MathF.Floor(area.Left * scale), MathF.Floor(area.Top * scale), MathF.Ceiling(area.Right * scale), MathF.Ceiling(area.Bottom * scale)));
        canvas.Clear(ground);
        foreach (ref readonly var item in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(list.Items))
        {
            if (item.Alpha <= 0 || !item.Area.IntersectsWith(area) || !item.Graphic.IsVisible) continue;
            SwitchClip(canvas, item.Clip, view);
            if (isAhead && list == stage.Ahead!.Content) DrawAhead(canvas, item, view);
            else Draw(canvas, item, view);
        }
        SwitchClip(canvas, -1, view);
        canvas.RestoreToCount(whole);
    }

    void Draw(SKCanvas canvas, in DrawItem item, in Matrix4x4 view)
    {
        var toPixels = ToPixels(item.Graphic.Transform, item.Matrix, view);
        if (item.Graphic is Sheet sheet) toPixels = sheet.Align(toPixels);
        // pictures of shaders are kept for the window alone: a sheet is a picture already
        if (item.Graphic.Material is null || list != stage.Drawing) DrawAnew(canvas, item, toPixels);
        else if (!shaded.IsStill(item, toPixels))
        {
            if (shaderDetail < 1) DrawCoarsely(canvas, item, toPixels);
            else DrawAnew(canvas, item, toPixels);
        }
        else if (shaded.HasRoomFor(item.Graphic)) DrawStill(canvas, item, toPixels);
        else DrawAnew(canvas, item, toPixels);
    }

    void DrawStill(SKCanvas canvas, DrawItem item, Matrix4x4 toPixels)
    {
        var area = PixelsOf(item);
        if (area.IsEmpty) return;
        var picture = shaded.Get(item.Graphic, area, target => DrawAnew(target, item, toPixels * Matrix4x4.CreateTranslation(-area.Left, -area.Top, 0), Blend.Normal));
        DrawPixels(canvas, picture, area, SKSamplingOptions.Default, item.Graphic.BlendDrawn);
    }

    // A shader's cost is that of its pixels: fewer are drawn, and stretched.
    void DrawCoarsely(SKCanvas canvas, DrawItem item, Matrix4x4 toPixels)
    {
        var area = PixelsOf(item);
        if (area.IsEmpty) return;
        var width = (int)MathF.Ceiling(area.Width * shaderDetail);
        var height = (int)MathF.Ceiling(area.Height * shaderDetail);
        var smaller = Matrix4x4.CreateTranslation(-area.Left, -area.Top, 0) * Matrix4x4.CreateScale((float)width / area.Width, (float)height / area.Height, 1);
        using var picture = shaded.Render(width, height, target => DrawAnew(target, item, toPixels * smaller, Blend.Normal));
        DrawPixels(canvas, picture, area, new SKSamplingOptions(SKFilterMode.Linear), item.Graphic.BlendDrawn);
        coarse.Add(item.Area);
    }

    SKRectI PixelsOf(in DrawItem item)
    {
        var scale = stage.PixelScale;
        var area = SKRectI.Ceiling(new SKRect(item.Area.Left * scale, item.Area.Top * scale, item.Area.Right * scale, item.Area.Bottom * scale), outwards: true);
        area.Intersect(new SKRectI(0, 0, stage.PixelSize.Width, stage.PixelSize.Height));
        return area;
    }

    void DrawPixels(SKCanvas canvas, SKImage picture, SKRectI area, SKSamplingOptions sampling, Blend blend)
    {
        canvas.Save();
        canvas.ResetMatrix();
        canvas.DrawImage(picture, area, sampling, pen.Compose(blend));
        canvas.Restore();
    }

    void DrawAnew(SKCanvas canvas, in DrawItem item, in Matrix4x4 toPixels) => DrawAnew(canvas, item, toPixels, item.Graphic.BlendDrawn);

    void DrawAnew(SKCanvas canvas, in DrawItem item, in Matrix4x4 toPixels, Blend blend)
    {
        var size = item.Graphic.Transform.Size;
        var before = canvas.Save();
        canvas.SetMatrix(toPixels);
        pen.Canvas = canvas;
        pen.Box = new SKRect(0, 0, size.X, size.Y);
        pen.Alpha = item.Alpha;
        pen.Tint = item.Graphic.Tint;
        var isOneStroke = blend == Blend.Normal || item.Graphic.Material is not null || item.Graphic.IsOneStroke;
        pen.Blend = isOneStroke ? blend : Blend.Normal;
        if (!isOneStroke) canvas.SaveLayer(SKRect.Inflate(pen.Box, item.Graphic.Bleed, item.Graphic.Bleed), pen.Compose(blend));
        try
        {
            if (item.Graphic.Material is { } material) material.Draw(pen, item.Graphic);
            else item.Graphic.Draw(pen);
        }
        catch (Exception exception)
        {
            stage.Run.Log.Exception(exception, $"{item.Graphic} could not be drawn.");
        }
        // a look that failed half way may have left further states behind
        canvas.RestoreToCount(before);
    }

    static Matrix4x4 ToPixels(Transform transform, in Matrix4x4 world, in Matrix4x4 view)
    {
        var corner = transform.LowerLeft;
        var fromCorner = new Matrix4x4(1, 0, 0, 0, 0, -1, 0, 0, 0, 0, 1, 0, corner.X, corner.Y + transform.Height, 0, 1);
        return Straighten(fromCorner * world * view);
    }

    // What was turned and turned back lies straight but for the last digits. Skia would draw it the long way round, by programs of their own.
    static Matrix4x4 Straighten(Matrix4x4 matrix)
    {
        const float Unseen = 1e-7f;
        if (MathF.Abs(matrix.M14) < Unseen * matrix.M44 && MathF.Abs(matrix.M24) < Unseen * matrix.M44)
        {
            (matrix.M14, matrix.M24) = (0, 0);
            matrix *= 1 / matrix.M44;
        }
        if (MathF.Abs(matrix.M12) < Unseen && MathF.Abs(matrix.M21) < Unseen) (matrix.M12, matrix.M21) = (0, 0);
        return matrix;
    }

    // Cuts form a tree: leave those that no longer hold, enter those that are new.
    void SwitchClip(SKCanvas canvas, int clip, in Matrix4x4 view)
    {
        if (openClips.Count > 0 ? openClips[^1] == clip : clip < 0) return;
        clipPath.Clear();
        for (var at = clip; at >= 0; at = list.Clips[at].Above) clipPath.Add(at);
        clipPath.Reverse();
        var shared = 0;
        while (shared < openClips.Count && shared < clipPath.Count && openClips[shared] == clipPath[shared]) shared++;
        while (openClips.Count > shared) Leave(canvas, view);
        for (var i = shared; i < clipPath.Count; i++) Enter(canvas, clipPath[i], view);
    }

    void Enter(SKCanvas canvas, int clip, in Matrix4x4 view)
    {
        var (mask, matrix) = (list.Clips[clip].Mask, list.Clips[clip].Matrix);
        canvas.Save();
        canvas.SetMatrix(ToPixels(mask.Transform, matrix, view));
        var box = new SKRect(0, 0, mask.Transform.Width, mask.Transform.Height);
        if (mask.Radius > 0)
        {
            using var round = new SKRoundRect(box, mask.Radius);
            canvas.ClipRoundRect(round, antialias: true);
        }
        else canvas.ClipRect(box, antialias: true);
        if (mask.Shape is not null) canvas.SaveLayer(box, null);
        openClips.Add(clip);
    }

    void Leave(SKCanvas canvas, in Matrix4x4 view)
    {
        var (mask, matrix) = (list.Clips[openClips[^1]].Mask, list.Clips[openClips[^1]].Matrix);
        openClips.RemoveAt(openClips.Count - 1);
        if (mask.Shape is not null)
        {
            if (mask.Shape.Image is { } shape)
            {
                canvas.SetMatrix(ToPixels(mask.Transform, matrix, view));
                using var cut = new SKPaint { BlendMode = SKBlendMode.DstIn };
                canvas.DrawImage(shape, new SKRect(0, 0, mask.Transform.Width, mask.Transform.Height), new SKSamplingOptions(SKFilterMode.Linear), cut);
            }
            canvas.Restore();
        }
        canvas.Restore();
    }

    public void Dispose()
    {
        kept?.Dispose();
        shaded.Dispose();
        sheets.Dispose();
        copy.Dispose();
        pen.Dispose();
    }
}
