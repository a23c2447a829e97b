using SkiaSharp;

namespace Velkor.Engine;

public abstract partial class Graphic
{
    SKShader? plainLook;
    (SKRect Box, float PixelScale) recordedFor;

    /// <summary>
    /// The look without the material, as a texture for its shader: recorded rather than rasterised, so that it stays sharp, and once for as long as
    /// it does not change, since Skia keeps what it makes of it.
    /// </summary>
    internal virtual SKShader GetPlainLook(DrawPen pen)
    {
        if (plainLook is not null && recordedFor == (pen.Box, pen.PixelScale)) return plainLook;
        plainLook?.Dispose();
        recordedFor = (pen.Box, pen.PixelScale);
        var (canvas, alpha, whole, blend) = (pen.Canvas, pen.Alpha, pen.Tint, pen.Blend);
        using var recorder = new SKPictureRecorder();
        pen.Canvas = recorder.BeginRecording(pen.Box);
        (pen.Alpha, pen.Tint, pen.Blend) = (1, whole.WithAlpha(1), Blend.Normal);
        Draw(pen);
        (pen.Canvas, pen.Alpha, pen.Tint, pen.Blend) = (canvas, alpha, whole, blend);
        using var recorded = recorder.EndRecording();
        return plainLook = recorded.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, SKFilterMode.Linear, SKMatrix.Identity, pen.Box);
    }

    /// <summary>The plain look holds on to the pictures in it, so it goes with them.</summary>
    void ForgetPlainLook()
    {
        plainLook?.Dispose();
        plainLook = null;
    }
}
