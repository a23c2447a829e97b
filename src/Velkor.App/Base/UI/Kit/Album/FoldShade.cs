using SkiaSharp;

namespace Velkor.UI;

/// <summary>The shade where two pages meet.</summary>
sealed class FoldShade : Graphic
{
    const float Reach = 70;

    protected override void Draw(DrawPen pen)
    {
        var middle = pen.Box.MidX - 5;
        var shade = new SKRect(middle - Reach, 0, middle + Reach, pen.Box.Height);
        pen.Pour(shade, SKShader.CreateLinearGradient(new(shade.Left, 0), new(shade.Right, 0),
            [Color.Black.ToSkia(0), Color.Black.ToSkia(0.06f), Color.Black.ToSkia(0.28f), Color.Black.ToSkia(0.06f), Color.Black.ToSkia(0)],
            SKColorSpace.CreateSrgb(), [0, 0.3f, 0.5f, 0.7f, 1], SKShaderTileMode.Clamp));
    }
}
