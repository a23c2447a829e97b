using SkiaSharp;

namespace Velkor.UI;

public enum FieldKind
{
    /// <summary>Earth, bases and foul lines.</summary>
    Diamond,
    /// <summary>A meadow under floodlights, with the chalk of a field.</summary>
    Meadow,
}

/// <summary>The grass on which a lineup stands.</summary>
sealed class PlayingField : Graphic
{
    /// <summary>How high the corner nearest to us lies, as a share from above.</summary>
    const float Home = 0.92f;

    const float Stripe = 118;
    static readonly Color day = Color.Parse("#2F7A41"), dusk = Color.Parse("#1B4A40"), earth = Color.Parse("#9A5B36"), chalk = Color.Parse("#FBF7EA"), night = Color.Parse("#04120F"),
        flood = Color.Parse("#DDF6FF");

    public required FieldKind Kind { get; init; }

    protected override void Draw(DrawPen pen)
    {
        var box = pen.Box;
        pen.Canvas.ClipRect(box);
        pen.Canvas.DrawRect(box, pen.Fill(Kind == FieldKind.Diamond ? day : dusk));
        for (var y = 0f; y < box.Height; y += 2 * Stripe) pen.Canvas.DrawRect(SKRect.Create(0, y, box.Width, Stripe), pen.Fill(Color.White.WithAlpha(0.07f)));
        if (Kind == FieldKind.Diamond) DrawDiamond(pen);
        else DrawMeadow(pen);
        pen.Pour(box, SKShader.CreateRadialGradient(new(box.MidX, box.Height * 0.42f), Math.Max(box.Width, box.Height) * 0.72f,
            [night.ToSkia(0), night.ToSkia(0.25f), night.ToSkia(0.86f)], SKColorSpace.CreateSrgb(), [0.2f, 0.6f, 1], SKShaderTileMode.Clamp));
        if (Kind == FieldKind.Meadow) DrawFloodlights(pen);
        Grain.Draw(pen, 0.16f);
    }

    static void DrawDiamond(DrawPen pen)
    {
        var (box, canvas) = (pen.Box, pen.Canvas);
        var (x, home) = (box.MidX, box.Height * Home);
        var side = Math.Min(box.Width, 900) * 0.4f;
        canvas.DrawCircle(x, home - side, side * 1.24f, pen.Fill(earth));
        Turned(SKRect.Create(x - side * 0.707f, home - side * 1.707f, side * 1.414f, side * 1.414f), Color.Lerp(day, Color.White, 0.05f));
        for (var corner = 0; corner < 4; corner++) canvas.DrawCircle(Corner(corner), side * 0.17f, pen.Fill(earth));
        canvas.DrawCircle(x, home - side, side * 0.15f, pen.Fill(earth));
        var line = pen.Stroke(chalk.WithAlpha(0.75f), 5);
        canvas.DrawLine(x, home, x + 4 * side, home - 4 * side, line);
        canvas.DrawLine(x, home, x - 4 * side, home - 4 * side, line);
        canvas.DrawArc(SKRect.Create(x - side * 2.5f, home - side * 3.5f, side * 5, side * 5), 200, 140, false, line);
        for (var corner = 1; corner < 4; corner++) Turned(SKRect.Create(Corner(corner).X - 11, Corner(corner).Y - 11, 22, 22), chalk);

        SKPoint Corner(int index) => index switch { 0 => new(x, home), 1 => new(x + side, home - side), 2 => new(x, home - 2 * side), _ => new(x - side, home - side) };

        void Turned(SKRect square, Color color)
        {
            var save = canvas.Save();
            canvas.RotateDegrees(45, square.MidX, square.MidY);
            canvas.DrawRect(square, pen.Fill(color));
            canvas.RestoreToCount(save);
        }
    }

    static void DrawMeadow(DrawPen pen)
    {
        var (box, canvas) = (pen.Box, pen.Canvas);
        var line = pen.Stroke(chalk.WithAlpha(0.7f), 5);
        var field = SKRect.Inflate(box, -box.Width * 0.035f, -box.Height * 0.03f);
        canvas.DrawRoundRect(field, 12, 12, line);
        canvas.DrawLine(field.Left, field.MidY, field.Right, field.MidY, line);
        canvas.DrawCircle(field.MidX, field.MidY, Math.Min(field.Width, field.Height) * 0.2f, line);
    }

    // two of them, beyond the far corners
    static void DrawFloodlights(DrawPen pen)
    {
        var box = pen.Box;
        foreach (var side in (ReadOnlySpan<float>)[0.12f, 0.88f])
        {
            pen.Pour(box, SKShader.CreateRadialGradient(new(box.Width * side, 0), Math.Max(box.Width, box.Height) * 0.6f,
                [flood.ToSkia(0.55f), flood.ToSkia(0.14f), flood.ToSkia(0)], SKColorSpace.CreateSrgb(), [0, 0.3f, 1], SKShaderTileMode.Clamp), SKBlendMode.Screen);
            for (var lamp = 0; lamp < 8; lamp++) pen.Canvas.DrawCircle(box.Width * side + (lamp % 4 - 1.5f) * 20, 9 + lamp / 4 * 18, 6, pen.Fill(Color.White));
        }
    }
}

public static partial class Kit
{
    /// <summary>The field on which a lineup stands. Lay the cards out with <see cref="AddLineup"/>.</summary>
    /// <param name="kind">That of the edition, unless it is said.</param>
    public static void AddPlayingField(this SceneObject parent, FieldKind? kind = null) =>
        parent.AddDrawnOnce().New("Field").Fill().Add(new PlayingField { Kind = kind ?? (GameConfig.Bundle == GameConfig.BundleName.Pellan ? FieldKind.Diamond : FieldKind.Meadow) });
}
