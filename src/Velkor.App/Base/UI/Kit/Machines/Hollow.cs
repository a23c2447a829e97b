using SkiaSharp;

namespace Velkor.UI;

/// <summary>A place in the steel for one card, with the shadow of its own edge. While it works it glows.</summary>
public sealed class Hollow : Graphic
{
    static readonly Color floor = Color.Parse("#161A27"), ember = Color.Parse("#FF9A3D"), flame = Color.Parse("#FFC04A");
    static readonly MotionProperty<Hollow, float> warmth = new(static hollow => hollow.heat, static (hollow, heat) => hollow.Heat = heat);

    float heat;

    /// <summary>From cold to white hot, 0 to 1.</summary>
    public float Heat { get => heat; set => Set(ref heat, value); }

    public void WarmTo(float to, float seconds = 0.3f) => Owner.GetOrAdd<Motions>().Start(this, warmth, to, seconds);

    protected override void Draw(DrawPen pen)
    {
        var (box, corner) = (pen.Box, pen.Box.Width * 0.06f);
        pen.Canvas.DrawRoundRect(SKRect.Inflate(box, 1.5f, 1.5f), corner, corner, pen.Fill(Color.White.WithAlpha(0.2f)));
        pen.Canvas.DrawRoundRect(box, corner, corner, pen.Fill(floor));
        using var round = new SKRoundRect(box, corner);
        pen.Canvas.ClipRoundRect(round, antialias: true);
        pen.Pour(SKRect.Create(0, 0, box.Width, 16), SKShader.CreateLinearGradient(new(0, 0), new(0, 16), [Color.Black.ToSkia(0.75f), Color.Black.ToSkia(0)],
            SKColorSpace.CreateSrgb(), null, SKShaderTileMode.Clamp));
        if (heat > 0)
            pen.Pour(box, SKShader.CreateRadialGradient(new(box.MidX, box.MidY), box.Height * 0.7f, [Color.Lerp(ember, Color.White, 0.8f).ToSkia(heat), flame.ToSkia(heat), ember.ToSkia(heat * 0.75f)],
                SKColorSpace.CreateSrgb(), [0, 0.45f, 1], SKShaderTileMode.Clamp));
    }
}

public static partial class Kit
{
    /// <summary>In a row on <see cref="AddSteel"/>: a place for one card.</summary>
    public static Hollow AddHollow(this SceneObject parent, float width) =>
        parent.New("Hollow").Sized(width, width * CardPlace.Shape).Asks(width, width * CardPlace.Shape).Add<Hollow>();
}
