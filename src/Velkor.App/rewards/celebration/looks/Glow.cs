using System.Numerics;
using SkiaSharp;

namespace Velkor.Redemption;

/// <summary>Light that fades out to all sides, with rays if asked for.</summary>
sealed class Glow : Graphic
{
    /// <summary>None for an even light.</summary>
    public int Rays { get; init; }

    public static Glow Make(SceneObject parent, string name, float width, float height, Vector2 at, int rays = 0, Blend blend = Blend.Screen) =>
        parent.New(name).At(Point.Centre, width, height, at.X, at.Y).Add(new Glow { Rays = rays, Blend = blend, Color = Color.Clear });

    protected override void Draw(DrawPen pen)
    {
        var box = pen.Box;
        var paint = pen.Fill(Color.White);
        var own = Color * pen.Tint;
        using var fade = SKShader.CreateRadialGradient(new(0, 0), 1, [own.ToSkia(), own.WithAlpha(own.A * 0.4f).ToSkia(), own.WithAlpha(0).ToSkia()],
            SKColorSpace.CreateSrgb(), [0, 0.4f, 1], SKShaderTileMode.Clamp);
        (paint.Shader, paint.IsDither) = (fade, true);
        pen.Canvas.Save();
        pen.Canvas.Translate(box.MidX, box.MidY);
        pen.Canvas.Scale(box.Width / 2, box.Height / 2);
        if (Rays == 0) pen.Canvas.DrawCircle(0, 0, 1, paint);
        else
        {
            using var wedges = Wedges();
            pen.Canvas.DrawPath(wedges, paint);
        }
        pen.Canvas.Restore();
        paint.Shader = null;
    }

    SKPath Wedges()
    {
        const float Share = 0.42f;
        using var builder = new SKPathBuilder();
        for (var i = 0; i < Rays; i++)
        {
            var (from, to) = (i * MathF.Tau / Rays, (i + Share) * MathF.Tau / Rays);
            builder.MoveTo(0, 0);
            builder.LineTo(MathF.Cos(from), MathF.Sin(from));
            builder.LineTo(MathF.Cos(to), MathF.Sin(to));
            builder.Close();
        }
        return builder.Detach();
    }
}
