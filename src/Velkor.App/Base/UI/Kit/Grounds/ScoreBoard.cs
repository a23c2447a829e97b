using SkiaSharp;

namespace Velkor.UI;

/// <summary>Green painted planks in a frame, as they stand beside a playing field.</summary>
sealed class ScoreBoard : Graphic
{
    public const float Corner = 16;
    const float Frame = 8;
    static readonly Color green = Color.Parse("#1D4C3A"), frame = Color.Parse("#E9DFC9");

    /// <summary>How high its planks are.</summary>
    public required float Plank { get; init; }

    protected override void Draw(DrawPen pen)
    {
        var box = pen.Box;
        pen.Canvas.DrawRoundRect(box, Corner, Corner, pen.Fill(frame));
        var inner = SKRect.Inflate(box, -Frame, -Frame);
        using var round = new SKRoundRect(inner, Corner - 5);
        pen.Canvas.ClipRoundRect(round, antialias: true);
        pen.Pour(inner, SKShader.CreateLinearGradient(new(0, 0), new(0, box.Height), [Color.Lerp(green, Color.White, 0.06f).ToSkia(), Color.Lerp(green, Color.Black, 0.34f).ToSkia()],
            SKColorSpace.CreateSrgb(), null, SKShaderTileMode.Clamp));
        for (var y = inner.Top + Plank; y < inner.Bottom - Frame; y += Plank)
        {
            pen.Canvas.DrawRect(new SKRect(inner.Left, y, inner.Right, y + 2), pen.Fill(Color.Black.WithAlpha(0.32f)));
            pen.Canvas.DrawRect(new SKRect(inner.Left, y + 2, inner.Right, y + 3), pen.Fill(Color.White.WithAlpha(0.08f)));
        }
    }
}

public static partial class Kit
{
    /// <summary>A painted board that tells how it stands. Numbers hang on it as <see cref="AddPlates"/>.</summary>
    /// <param name="plank">How high its planks are: as high as the rows on it.</param>
    public static SceneObject AddScoreBoard(this SceneObject parent, float plank = 74)
    {
        var item = parent.AddPainted("Score board", ScoreBoard.Corner, 14, out var ground);
        ground.Add(new ScoreBoard { Plank = plank });
        return item;
    }
}
