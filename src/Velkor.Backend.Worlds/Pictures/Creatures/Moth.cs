/*
 * Paints a moth by drawing the outlines from MothWings twice, once mirrored, and the body last,
 * over the wing roots. Draw rolls the tone, the wing shape and one set of Marks up front and hands
 * them to every DrawWing call, so both sides carry the same pattern. DrawWing clips bands, veins
 * and the eye to its outline, and only its shading depends on the side.
 */
using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Creatures;

/// <summary>A moth with spread wings, seen from above; its family decides their shape. Fits into ±250 around the origin.</summary>
internal static class Moth
{
    public static void Draw(SKCanvas canvas, Person creature)
    {
        var dice = new Dice("moth " + creature.Id);
        SKColor wing = Colours.Of(creature.Club.Primary).Toned(dice.Between(0.35, 0.75), dice.Between(0.34, 0.5)), light = Colours.Of(creature.Club.Secondary), pale = Colours.Of(creature.Club.Accent);
        MothWings wings = MothWings.Of(creature.FamilyName, dice.Between(0.9, 1.08), dice.Between(-26, 34));
        var marks = new Marks(dice.Next(4), dice.Next(3), dice.Between(24, 42) * wings.EyeSize, dice.Between(0, 1));

        // The outlines lie at negative x, so 1 paints the left pair as it stands and -1 the
        // mirrored right pair. Save and Restore keep one side's scale from carrying over to the
        // next.
        foreach (int side in (int[])[-1, 1])
        {
            canvas.Save();
            canvas.Scale(side, 1);
            // The hind wing goes first, so that the front one overlaps it.
            DrawWing(canvas, wings.Hind, wing.Turned(16).Lighter(0.1f), light, pale, marks, wings.HindEye, side);
            DrawWing(canvas, wings.Front, wing, light, pale, marks, wings.FrontEye, side);
            canvas.Restore();
        }
        DrawBody(canvas, wing, pale);
    }

    readonly record struct Marks(int Bands, int Eye, float EyeSize, float Veins);

    static void DrawWing(SKCanvas canvas, SKPoint[] outline, SKColor wing, SKColor light, SKColor pale, Marks marks, SKPoint eye, int side)
    {
        using SKPath shape = Shapes.Smooth(outline);
        SKRect box = shape.Bounds;
        canvas.Fill(shape, SKShader.CreateRadialGradient(new(-20, 0), 270, [wing.Lighter(0.4f), wing, wing.Darker(0.45f)], [0, 0.5f, 1], SKShaderTileMode.Clamp));
        canvas.Within(shape, () =>
        {
            // Bands follow the outer edge, each one further in.
            for (int band = 0; band < 2 + marks.Bands; band++)
            {
                // Scaled about the origin, at the wing root, so bands lie furthest apart at the
                // tips: a point 200 out moves to 186, 161, then 136.
                float shrink = 0.93f - (band * 0.125f);
                using SKPath inner = shape.Moved(SKMatrix.CreateScale(shrink, shrink));
                canvas.Stroke(inner, band % 2 == 0 ? light.Fade(0.85f) : wing.Darker(0.65f), band == 0 ? 9 : 4.5f);
            }
            for (int vein = 0; vein < 9; vein++)
            {
                // From 2.2 to at most about 4.2 radians, which keeps the cosine negative: the
                // veins fan out to the left, as the outlines do.
                float angle = 2.2f + (vein * 0.24f) + (marks.Veins * 0.1f);
                canvas.Line(-6, 0, 280 * MathF.Cos(angle), 280 * MathF.Sin(angle), wing.Darker(0.6f).Fade(0.5f), 2);
            }
            DrawEye(canvas, eye, marks, wing, light, pale);
            if (side > 0)
                canvas.Fill(box, wing.Darker(0.8f).Fade(0.18f));
        });
        canvas.Stroke(shape, wing.Darker(0.6f), 3);
    }

    static void DrawEye(SKCanvas canvas, SKPoint at, Marks marks, SKColor wing, SKColor light, SKColor pale)
    {
        float size = marks.EyeSize;
        canvas.Disc(at.X, at.Y, size, wing.Darker(0.75f));
        canvas.Disc(at.X, at.Y, size * 0.8f, marks.Eye == 0 ? pale : light);
        // Kind 0 has a pale ring and kinds 1 and 2 a light one; kind 2 alone gets a centre of
        // another hue.
        canvas.Disc(at.X, at.Y, size * 0.58f, marks.Eye == 2 ? wing.Turned(140).Toned(0.7f, 0.45f) : wing.Darker(0.4f));
        canvas.Disc(at.X + 2, at.Y, size * 0.34f, Colours.Ink);
        canvas.Disc(at.X - (size * 0.16f), at.Y - (size * 0.2f), size * 0.13f, SKColors.White);
    }

    static void DrawBody(SKCanvas canvas, SKColor wing, SKColor pale)
    {
        SKColor fur = wing.Mix(pale, 0.55f);
        canvas.Stroke(Shapes.Svg("M-8 -84 Q-26 -150 -74 -178 M8 -84 Q26 -150 74 -178"), wing.Darker(0.6f), 6);
        for (int barb = 0; barb < 12; barb++)
        {
            // Follows the right antenna's curve by formula, from (12, -98) to about (64, -170); if
            // the path above changes, this must change with it.
            float share = barb / 12f, x = 12 + (58 * share * share) + (share * 4), y = -98 - (78 * share);
            canvas.Line(x, y, x + 16, y + 8, wing.Darker(0.6f), 2.6f);
            canvas.Line(-x, y, -x - 16, y + 8, wing.Darker(0.6f), 2.6f);
        }
        // Runs from the tail upwards, so that each ring overlaps the narrower one below: widths go
        // from 16.8 to 42.
        for (int ring = 7; ring >= 0; ring--)
            canvas.Fill(Shapes.Oval(0, 24 + (ring * 15), 42 - (ring * 3.6f), 27), ring % 2 == 0 ? fur : wing.Darker(0.35f));
        canvas.Fill(Shapes.Oval(0, -26, 64, 82), fur);
        canvas.Fill(Shapes.Oval(10, -22, 40, 74), fur.Darker(0.25f).Fade(0.5f));
        canvas.Fill(Shapes.Oval(0, -74, 38, 32), fur.Lighter(0.2f));
        canvas.Disc(-12, -78, 7, Colours.Ink);
        canvas.Disc(12, -78, 7, Colours.Ink);
    }
}
