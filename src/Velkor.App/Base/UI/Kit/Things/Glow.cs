using SkiaSharp;

namespace Velkor.UI;

/// <summary>Light that fades out to all sides, with rays if asked for.</summary>
public sealed class Glow : Graphic
{
    int rays;
    float rayShare = 0.5f;

    /// <summary>How many rays there are; without any it is a soft disc.</summary>
    public int Rays { get => rays; set => Set(ref rays, value); }

    /// <summary>How much of the way round is light.</summary>
    public float RayShare { get => rayShare; set => Set(ref rayShare, value); }

    protected override bool IsOneStroke => true;

    protected override void Draw(DrawPen pen)
    {
        var own = Color * pen.Tint;
        using var fade = SKShader.CreateRadialGradient(new(0, 0), 1, [own.ToSkia(), own.ToSkia(0.4f), own.ToSkia(0)], SKColorSpace.CreateSrgb(), [0, 0.4f, 1], SKShaderTileMode.Clamp);
        var paint = pen.Fill(Color.White);
        (paint.Shader, paint.IsDither) = (fade, true);
        pen.Canvas.Translate(pen.Box.MidX, pen.Box.MidY);
        pen.Canvas.Scale(pen.Box.Width / 2, pen.Box.Height / 2);
        if (rays == 0) pen.Canvas.DrawCircle(0, 0, 1, paint);
        else
        {
            using var wedges = Wedges();
            pen.Canvas.DrawPath(wedges, paint);
        }
        paint.Shader = null;
    }

    SKPath Wedges()
    {
        using var builder = new SKPathBuilder();
        for (var i = 0; i < rays; i++)
        {
            float from = i * MathF.Tau / rays, to = from + MathF.Tau / rays * rayShare;
            builder.MoveTo(0, 0);
            builder.LineTo(MathF.Cos(from), MathF.Sin(from));
            builder.LineTo(MathF.Cos(to), MathF.Sin(to));
            builder.Close();
        }
        return builder.Detach();
    }
}
