using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Athletes;

/// <summary>
/// A face, drawn from the front and then turned a little, lit from the upper left, in a few flat planes. The point between the eyes is the
/// origin; the face is about 190 wide and 270 high.
/// </summary>
internal sealed class Face(Look look)
{
    readonly SKColor light = look.Skin.Mix(new SKColor(0xFF, 0xD2, 0xA6), 0.34f);
    readonly SKColor shade = look.Skin.Mix(new SKColor(0x6A, 0x1F, 0x2E), 0.30f).Darker(0.16f);
    readonly SKColor depth = look.Skin.Mix(new SKColor(0x3A, 0x10, 0x28), 0.55f).Darker(0.35f);

    readonly Turn turn = look.Turned(98);

    /// <summary>The nose stands out, so it goes further to the side.</summary>
    readonly Turn ahead = look.Turned(98, 1.3f);

    public SKPath Outline { get; } = Shapes.Smooth(
        new(0, -138), new(58, -124), new(90, -70), new(93 * look.Cheeks, -6), new(88 * look.Cheeks, 44), Low(look, 72 * look.Jaw, 92, 0.3f), Low(look, 33 * look.Chin, 128, 0.6f), Low(look, 0, 134, 0.6f),
        Low(look, -33 * look.Chin, 128, 0.6f), Low(look, -72 * look.Jaw, 92, 0.3f), new(-88 * look.Cheeks, 44), new(-93 * look.Cheeks, -6), new(-90, -70), new(-58, -124));

    // The chin lies before the axis that the head turns on, the skull above it does not.
    static SKPoint Low(Look look, float x, float y, float part) => new(x + (look.Turned(98).Shift * part), y);

    public void Draw(SKCanvas canvas)
    {
        DrawEars(canvas);
        canvas.Fill(Outline, look.Skin);
        canvas.Within(Outline, () =>
        {
            DrawPlanes(canvas);
            DrawBeard(canvas);
            DrawNose(canvas);
            DrawMouth(canvas);
            DrawEye(canvas, -1);
            DrawEye(canvas, 1);
            if (look.WarPaint)
                DrawWarPaint(canvas);
        });
    }

    void DrawEars(SKCanvas canvas)
    {
        using SKPath left = Shapes.Smooth(new(-86, -18), new(-104, -26), new(-108, -4), new(-100, 26), new(-86, 34));
        using SKPath right = Shapes.Smooth(new(86, -18), new(104, -26), new(108, -4), new(100, 26), new(86, 34));
        // The far ear disappears behind the cheek.
        canvas.Fill(left.Moved(Math.Max(0, -turn.Shift) * 0.6f, 0), look.Skin);
        canvas.Fill(right.Moved(Math.Min(0, -turn.Shift) * 0.6f, 0), shade);
        if (turn.Shift >= 0)
            canvas.Stroke(Shapes.Svg("M-98 -12 Q-104 2 -96 18"), shade, 4);
    }

    void DrawPlanes(SKCanvas canvas)
    {
        // The side away from the light, with the triangle of light that is left on the far cheek.
        using SKPath far = turn.Svg(
            "M40 -150 L46 -92 L58 -48 L34 -30 L14 -24 L11 10 L16 40 L4 56 L10 62 L34 56 L60 8 L70 20 L58 66 L40 92 L18 104 L20 140 L120 140 L120 -150 Z");
        canvas.Fill(far, shade);
        // Forehead and near cheek catch the light.
        canvas.Fill(turn.Svg("M-74 -96 L-20 -112 L8 -60 L-12 -40 L-70 -44 Z"), light.Fade(0.55f));
        canvas.Fill(turn.Svg("M-78 18 L-34 22 L-26 40 L-52 62 L-76 46 Z"), light.Fade(0.6f));
        // Below the cheekbone and along the jaw.
        canvas.Fill(turn.Svg("M-96 40 L-62 64 L-48 96 L-30 140 L-100 140 Z"), shade.Fade(0.55f));
        canvas.Fill(turn.Svg("M96 -20 L78 20 L70 80 L40 140 L110 140 Z"), depth.Fade(0.35f));
    }

    void DrawNose(SKCanvas canvas)
    {
        float width = 17 * look.Nose;
        canvas.Fill(ahead.Svg($"M-5 -18 L3 -18 L6 34 L-4 40 Z"), light.Fade(0.75f));
        canvas.Fill(ahead.Svg(FormattableString.Invariant($"M{-width} 46 Q{-width - 3} 36 {-width + 5} 34 L0 42 L{width - 4} 34 Q{width + 3} 38 {width} 46 L6 52 L-6 52 Z")), depth.Fade(0.8f));
    }

    void DrawMouth(SKCanvas canvas)
    {
        float thick = 8 * look.Lips, smile = look.Smile;
        float wide = 31 + (8 * smile), corner = 81 - (8 * smile), middle = 3 * smile;
        SKColor lips = look.Skin.Mix(new SKColor(0x8E, 0x24, 0x34), 0.42f);
        canvas.Fill(turn.Svg(FormattableString.Invariant(
            $"M{-wide} {corner} Q-14 {80 - thick + middle} 0 {81 - (thick * 0.6f) + middle} Q14 {80 - thick + middle} {wide} {corner} Q16 {84 + thick + (2 * middle)} 0 {84 + thick + (2 * middle)} Q-16 {84 + thick + (2 * middle)} {-wide} {corner} Z")), lips);
        canvas.Fill(turn.Svg(FormattableString.Invariant(
            $"M{-wide - 2} {corner - 1} Q-14 {79 + middle} 0 {82 + middle} Q14 {79 + middle} {wide + 2} {corner - 1} Q16 {86 + (3 * middle)} 0 {86 + (3 * middle)} Q-16 {86 + (3 * middle)} {-wide - 2} {corner - 1} Z")), depth);
        if (smile >= 1)
            canvas.Fill(turn.Svg("M-32 76 Q-14 82 0 85 Q14 82 32 76 Q16 92 0 92 Q-16 92 -32 76 Z"), new SKColor(0xFFF4EEE6));
        if (smile > 0)
            canvas.Stroke(turn.Svg("M-36 50 Q-50 62 -47 78 M36 50 Q50 62 47 78"), shade.Fade(smile), 3.5f);
        canvas.Fill(turn.Svg("M-18 100 Q0 94 18 100 L12 107 L-12 107 Z"), shade);
    }

    void DrawEye(SKCanvas canvas, int side)
    {
        // The socket lies in the shadow of the brow.
        canvas.Fill(turn.Svg("M12 -22 L40 -30 L72 -18 L70 2 L46 13 L22 8 Z", side), side < 0 ? shade.Fade(0.75f) : depth.Fade(0.45f));
        using SKPath white = turn.Svg("M21 1 Q40 -15 65 -3 Q46 11 21 1 Z", side);
        canvas.Fill(white, side < 0 ? new SKColor(0xFFE9E2DC) : new SKColor(0xFFB9ACAE));
        // Whoever turns the head still looks at us.
        float pupil = turn.At(43 * side) - (turn.Shift * 0.1f);
        canvas.Disc(pupil, -3, 9, look.Hair.Darker(0.3f));
        canvas.Disc(pupil - 3, -6, 2.4f, SKColors.White);
        canvas.Fill(turn.Svg("M17 3 Q40 -22 70 -6 L66 -1 Q44 -12 17 3 Z", side), depth.Darker(0.4f));
        float lift = look.Brow * 3;
        canvas.Fill(turn.Svg(FormattableString.Invariant($"M11 {-21 + lift} L16 {-33 + lift} L50 {-42 - lift} L78 -27 L50 {-33 - lift} Z"), side), look.Hair.Darker(0.2f));
    }

    void DrawWarPaint(SKCanvas canvas)
    {
        SKColor paint = new(0xE0141418);
        canvas.Fill(turn.Svg("M-70 16 L-28 20 L-30 31 L-70 27 Z"), paint);
        canvas.Fill(turn.Svg("M70 16 L28 20 L30 31 L70 27 Z"), paint);
    }

    void DrawBeard(SKCanvas canvas)
    {
        SKColor hair = look.Hair;
        const string full = "M-100 8 L-84 34 L-62 58 L-36 62 L0 66 L36 62 L62 58 L84 34 L100 8 L100 150 L-100 150 Z";
        const string goatee = "M-38 64 Q0 54 38 64 L40 100 L26 150 L-26 150 L-40 100 Z";
        switch (look.Beard)
        {
            case Beard.Full: canvas.Fill(turn.Svg(full), hair); canvas.Fill(turn.Svg("M20 66 L84 34 L100 8 L100 150 L10 150 Z"), hair.Darker(0.45f)); break;
            case Beard.Goatee: canvas.Fill(turn.Svg(goatee), hair); break;
            case Beard.Stubble: canvas.Fill(turn.Svg(full), hair.Fade(0.28f)); break;
        }
    }
}
