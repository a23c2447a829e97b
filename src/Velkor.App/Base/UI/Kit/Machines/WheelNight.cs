using SkiaSharp;

namespace Velkor.UI;

/// <summary>Darkness around the wheel, with a beam on what is under the tongue.</summary>
sealed class WheelNight : Graphic
{
    float width;

    public required float Reach { get; init; }

    /// <summary>How wide the beam is, in degrees.</summary>
    public float Width { get => width; set => Set(ref width, value); }

    protected override void Draw(DrawPen pen)
    {
        var middle = new SKPoint(pen.Box.MidX, pen.Box.MidY);
        using var builder = new SKPathBuilder();
        builder.MoveTo(middle);
        builder.ArcTo(SKRect.Create(middle.X - Reach, middle.Y - Reach, 2 * Reach, 2 * Reach), -90 - width / 2, width, false);
        builder.Close();
        using var beam = builder.Detach();
        var save = pen.Canvas.Save();
        pen.Canvas.ClipPath(beam, SKClipOperation.Difference, true);
        pen.Canvas.DrawRect(pen.Box, pen.Fill(Color));
        pen.Canvas.RestoreToCount(save);
        using var light = SKShader.CreateRadialGradient(new(middle.X, middle.Y - Reach), Reach, [Kit.LampLight.ToSkia(0.34f), Kit.LampLight.ToSkia(0)], SKColorSpace.CreateSrgb(), null, SKShaderTileMode.Clamp);
        var paint = pen.Fill(Color.White);
        (paint.Shader, paint.BlendMode) = (light, SKBlendMode.Screen);
        pen.Canvas.DrawPath(beam, paint);
        paint.Shader = null;
    }
}
