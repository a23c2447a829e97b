using SkiaSharp;

namespace Velkor.UI;

/// <summary>The paper or foil of a <see cref="Coupon"/>: perforated above and below, and torn at one side where only a stub is left.</summary>
sealed class CouponLook : Graphic
{
    const float Hole = 4.5f, Step = 17, Corner = 10;
    const int Teeth = 13;
    static readonly RunSlot<LookCache<(Color, bool IsFoil, bool IsStub, bool HangsRight)>> looks = new();
    static readonly float[] shine = [0.22f, 0.55f, 0.2f, 0.05f, 0.4f, 0.14f], places = [0, 0.2f, 0.42f, 0.6f, 0.8f, 1];

    float shadow = 5;

    public required bool IsFoil { get; init; }
    public required bool HangsRight { get; init; }
    public bool IsStub { get; init; }

    public float Shadow { get => shadow; set => Set(ref shadow, value); }

    protected override float Bleed => shadow * 2;

    protected override void Draw(DrawPen pen)
    {
        pen.CastShadow(pen.Box, Corner, shadow);
        looks.Get(static () => new()).Draw(pen, pen.Box, (Color, IsFoil, IsStub, HangsRight), Draw);
    }

    void Draw(SKCanvas canvas, SKSize size)
    {
        using var shape = Shape(size);
        using var metal = IsFoil ? Metal.Of(Color, new(size.Width, size.Height * 1.6f), shine, places) : null;
        using var paint = new SKPaint { IsAntialias = true, IsDither = true, ColorF = Color.ToSkia(), Shader = metal };
        canvas.DrawPath(shape, paint);
    }

    SKPath Shape(SKSize size)
    {
        using var builder = new SKPathBuilder();
        var holes = Math.Max(1, (int)((size.Width - 2 * Corner) / Step));
        var first = (size.Width - (holes - 1) * Step) / 2;
        builder.MoveTo(0, 0);
        for (var i = 0; i < holes; i++) Bite(builder, first + i * Step, 0, 1);
        builder.LineTo(size.Width, 0);
        if (IsStub && !HangsRight) Tear(builder, size.Width, 0, size.Height);
        builder.LineTo(size.Width, size.Height);
        for (var i = holes - 1; i >= 0; i--) Bite(builder, first + i * Step, size.Height, -1);
        builder.LineTo(0, size.Height);
        if (IsStub && HangsRight) Tear(builder, 0, size.Height, 0);
        builder.Close();
        return builder.Detach();
    }

    // seen from above or from below, a hole is a half circle that goes into the paper
    static void Bite(SKPathBuilder builder, float x, float y, int way)
    {
        builder.LineTo(x - way * Hole, y);
        builder.ArcTo(Hole, Hole, 0, SKPathArcSize.Small, SKPathDirection.CounterClockwise, x + way * Hole, y);
    }

    // always into the paper, and deeper towards the middle
    static void Tear(SKPathBuilder builder, float x, float from, float to)
    {
        var chance = new Chance((uint)(to + from) * 31 + 5);
        for (var i = 1; i < Teeth; i++)
            builder.LineTo(x + (x > 0 ? -1 : 1) * (2 + chance.Next() * 9 + 5 * MathF.Sin(MathF.PI * i / Teeth)), from + (to - from) * i / Teeth);
    }
}
