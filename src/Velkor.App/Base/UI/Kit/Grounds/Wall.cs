using System.Numerics;
using SkiaSharp;

namespace Velkor.UI;

/// <summary>A wall in the two colours of a place, with a lamp on it and the grain of paper.</summary>
public sealed class Wall : Graphic
{
    Color lower = Color.Black, lamp = Color.Clear;
    Vector2 lampAt = new(0.5f, 0.2f);

    public Color Lower { get => lower; set => Set(ref lower, value); }

    /// <summary>The light of the lamp; its transparency is its strength.</summary>
    public Color Lamp { get => lamp; set => Set(ref lamp, value); }

    /// <summary>Where the light falls, as fractions from the upper left.</summary>
    public Vector2 LampAt { get => lampAt; set => Set(ref lampAt, value); }

    protected override void Draw(DrawPen pen)
    {
        var box = pen.Box;
        pen.Pour(box, SKShader.CreateLinearGradient(new(0, 0), new(0, box.Height), [Color.ToSkia(), lower.ToSkia()], SKColorSpace.CreateSrgb(), null, SKShaderTileMode.Clamp));
        if (lamp.A > 0)
            pen.Pour(box, SKShader.CreateRadialGradient(new(box.Width * lampAt.X, box.Height * lampAt.Y), Math.Max(box.Width, box.Height * 0.6f) * 0.9f,
                [lamp.ToSkia(), lamp.ToSkia(0.45f), lamp.ToSkia(0)], SKColorSpace.CreateSrgb(), [0, 0.42f, 1], SKShaderTileMode.Clamp));
        Grain.Draw(pen, 0.1f);
    }
}
