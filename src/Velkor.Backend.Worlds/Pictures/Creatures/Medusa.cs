/*
 * Paints one creature from back to front: trailing arms, frills, spikes if its family has them,
 * then the bell over their upper ends, with ribs, spots and shading clipped to it. Build gives the
 * family's proportions, the club gives the colours, and one Dice made from the creature's id gives
 * sizes and places. The rolls are taken one after another, also inside DrawArm, so a roll added or
 * moved shifts the values that come after it.
 */
using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Creatures;

/// <summary>A glowing bell with trailing arms; its family decides the shape. Fits into ±250 around the origin.</summary>
internal static class Medusa
{
    /// <param name="Waist">How far the bell reaches to the sides half-way up, and <paramref name="Crown"/> near its top, as parts of its width.</param>
    readonly record struct Build(float Width, float Height, float Waist, float Crown, int Frills, float FrillWidth, bool HasSpikes = false);

    static Build Of(string family) => family switch
    {
        "Bellfish" => new(1.16f, 0.86f, 0.5f, 0.78f, 4, 16),
        "Seaveil" => new(1.32f, 0.5f, 1, 0.5f, 7, 30),
        "Lanternjelly" => new(0.84f, 1.1f, 1.42f, 0.9f, 2, 30),
        "Driftcrown" => new(1.08f, 0.66f, 1.1f, 0.8f, 4, 18, HasSpikes: true),
        _ => new(1, 1, 1.03f, 0.67f, 4, 24),
    };

    public static void Draw(SKCanvas canvas, Person creature)
    {
        var dice = new Dice("medusa " + creature.Id);
        SKColor body = Colours.Of(creature.Club.Primary).Toned(0.65f, 0.48f), light = Colours.Of(creature.Club.Secondary), pale = Colours.Of(creature.Club.Accent);
        Build build = Of(creature.FamilyName);
        float wide = dice.Between(130, 180) * build.Width, high = dice.Between(120, 170) * build.Height;
        int ribs = 5 + dice.Next(5), arms = 9 + dice.Next(6);

        for (int arm = 0; arm < arms; arm++)
        {
            // The half step keeps the arms evenly spread and clear of the rim: with 10 arms and a
            // width of 150 they hang from -116.1 to 116.1.
            float x = ((arm + 0.5f) / arms * 2 * wide * 0.86f) - (wide * 0.86f);
            DrawArm(canvas, ref dice, x, arm % 3 == 1 ? 11 : 4, arm % 2 == 0 ? light : body.Lighter(0.25f));
        }
        // Counted from the middle, so four frills sit at -1.5, -0.5, 0.5 and 1.5 steps; without
        // the 2f an even number would hang off centre.
        for (int frill = 0; frill < build.Frills; frill++)
            DrawArm(canvas, ref dice, (frill - ((build.Frills - 1) / 2f)) * build.FrillWidth * 1.1f, build.FrillWidth, pale.Mix(body, 0.35f).Fade(0.75f));

        if (build.HasSpikes)
            DrawSpikes(canvas, wide, high, light, pale);
        // These are control points: they pull the outline without lying on it. A Waist of 1.42
        // with a Crown of 0.9 swells the bell to about 1.15 of its width. The path needs invariant
        // formatting, since a decimal comma would break its numbers.
        float waist = wide * build.Waist, crown = wide * build.Crown;
        using SKPath bell = Shapes.Svg(FormattableString.Invariant($"M{-wide} -10 C{-waist} {-high * 0.85f} {-crown} {-high - 58} 0 {-high - 62} C{crown} {-high - 58} {waist} {-high * 0.85f} {wide} -10 Q{wide * 0.84f} 16 {wide * 0.66f} -6 Q{wide * 0.5f} 18 {wide * 0.33f} -4 Q{wide * 0.16f} 20 0 -2 Q{-wide * 0.16f} 20 {-wide * 0.33f} -4 Q{-wide * 0.5f} 18 {-wide * 0.66f} -6 Q{-wide * 0.84f} 16 {-wide} -10 Z"));
        canvas.Fill(bell, SKShader.CreateRadialGradient(new(-wide * 0.3f, -high * 0.8f), wide * 1.7f, [pale, light, body, body.Darker(0.4f)], [0, 0.25f, 0.62f, 1], SKShaderTileMode.Clamp));
        canvas.Within(bell, () =>
        {
            // One more line than ribs, all from the top of the bell: 5 ribs end at -1, -0.6, -0.2,
            // 0.2, 0.6 and 1 times the width.
            for (int rib = 0; rib <= ribs; rib++)
            {
                float x = wide * ((2f * rib / ribs) - 1);
                canvas.Stroke(Shapes.Svg(FormattableString.Invariant($"M0 {-high - 62} Q{x * 1.1f} {-high * 0.8f} {x} 10")), pale.Fade(0.5f), 3);
            }
            for (int spot = 0; spot < 14; spot++)
                canvas.Disc(dice.Between(-wide, wide), dice.Between(-high, -20), dice.Between(4, 13), pale.Fade(0.55f));
            canvas.Fill(Shapes.Oval(0, -high * 0.42f, wide * 0.9f, high * 0.62f), light.Lighter(0.3f).Fade(0.4f));
            canvas.Fill(Shapes.Svg(FormattableString.Invariant($"M{wide * 0.2f} {-high - 80} Q{wide * 0.95f} {-high * 0.5f} {wide * 0.7f} 30 L{wide + 30} 30 L{wide + 30} {-high - 80} Z")), body.Darker(0.6f).Fade(0.45f));
        });
        // Stroked after the clip has ended, else the outer half of the line would be cut off.
        canvas.Stroke(bell, pale.Fade(0.9f), 4);
    }

    static void DrawSpikes(SKCanvas canvas, float wide, float high, SKColor light, SKColor pale)
    {
        // The square lowers the outer tips into an arc: the middle one stands 112 above the bell's
        // height, the last ones 31.
        for (int spike = -3; spike <= 3; spike++)
        {
            float x = spike * wide * 0.25f, top = -high - 112 + (spike * spike * 9);
            canvas.Fill(Shapes.Polygon(new(x * 0.8f - 17, -high * 0.7f), new(x * 1.25f, top), new(x * 0.8f + 17, -high * 0.7f)), light);
            canvas.Disc(x * 1.25f, top, 9, pale);
        }
    }

    static void DrawArm(SKCanvas canvas, ref Dice dice, float x, float width, SKColor colour)
    {
        // The two control points swing to opposite sides, which bends the arm into an S. With x
        // 100 and sway 20 they lie at 120 and 68, and the arm ends at 92.
        float length = dice.Between(170, 255), sway = dice.Between(-34, 34);
        using SKPath arm = Shapes.Svg(FormattableString.Invariant($"M{x} -14 C{x + sway} {length * 0.3f} {x - (sway * 1.6f)} {length * 0.6f} {(x * 0.72f) + sway} {length}"));
        canvas.Stroke(arm, colour, width);
        if (width > 8)
            canvas.Stroke(arm, colour.Lighter(0.5f).Fade(0.6f), width * 0.3f);
    }
}
