/*
 * Paints a night match: a sky with crowd lights, a pitch, weather chosen by the issue, beams from
 * two lamp banks, then the athlete and a slanted name. DrawGround fixes the order of the layers,
 * and each helper only adds to what lies below it. Crowd and weather take separately named dice,
 * so rolls added to one do not shift the other. DrawOrnament repeats the idea in the livery's
 * colours, without an athlete.
 */
using SkiaSharp;
using Velkor.Backend.Pictures.Athletes;
using Velkor.Backend.Pictures.Crests;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Cards.Designs;

/// <summary>A night game: beams from the roof, a crowd of lights, an athlete with a bright edge.</summary>
internal sealed class Floodlight : CardDesign
{
    protected override Livery Livery { get; } = new(new(0xFF0A1230), SKColors.White, new(0xFFFFE27A), new(Inter.Bold, 100, 0.78f, 0.2f, Heavy: true));

    public override void DrawGround(SKCanvas canvas, CardArt art)
    {
        SKColor night = art.Primary.Toned(0.75f, 0.07f), dusk = art.Primary.Toned(0.8f, 0.30f);
        canvas.Fill(CardArt.Area, SKShader.CreateLinearGradient(new(0, 0), new(0, 1024), [night, dusk, dusk.Mix(art.Secondary, 0.25f), night], [0, 0.45f, 0.62f, 1], SKShaderTileMode.Clamp));
        canvas.Glow(368, 560, 520, art.Primary.Toned(0.95f, 0.5f).Fade(0.8f));
        // Comes before the pitch, whose crest at y 810 is also the lowest centre a crowd light can
        // have, so the grass covers whatever hangs over it.
        DrawCrowd(canvas, art);
        Surfaces.Haze(canvas, CardArt.Area, art.Secondary.Lighter(0.4f), 0.35f);
        using SKPath field = Shapes.Svg("M-40 860 Q368 760 776 860 L776 1060 L-40 1060 Z");
        canvas.Fill(field, SKShader.CreateLinearGradient(new(0, 800), new(0, 1024), [art.Primary.Toned(0.7f, 0.26f), night], SKShaderTileMode.Clamp));
        // An open path with the pitch's upper curve alone, so the line does not run round its
        // sides.
        canvas.Stroke(Shapes.Svg("M-40 860 Q368 760 776 860"), SKColors.White.Fade(0.5f), 4);
        DrawWeather(canvas, art);
        Surfaces.Grain(canvas, CardArt.Area, 0.2f);
        Surfaces.Vignette(canvas, CardArt.Area, 0.55f);
        // Last, so that grain and vignette do not dull the beams and lamps.
        DrawBeams(canvas, art);
    }

    /// <summary>A clear night first, then rain, confetti, fireworks.</summary>
    static void DrawWeather(SKCanvas canvas, CardArt art)
    {
        var dice = art.Dice("weather");
        SKColor[] colours = [art.Secondary, SKColors.White, art.Primary.Toned(0.9f, 0.6f), art.Accent];
        // Issue 1 matches no case and stays clear; from issue 4 on it is always fireworks.
        switch (art.Issue)
        {
            case 2:
                for (int i = 0; i < 190; i++)
                {
                    float x = dice.Between(-60, 760), y = dice.Between(-40, 900), length = dice.Between(24, 76);
                    // Each drop leans by 0.26 of its length: one 50 long ends 13 to the right and
                    // 50 lower. Starting as far left as -60 lets slanting drops reach the left
                    // edge too.
                    canvas.Line(x, y, x + (length * 0.26f), y + length, SKColors.White.Fade(dice.Between(0.12, 0.5)), dice.Between(1.2, 2.8));
                }
                break;
            case 3:
                for (int i = 0; i < 150; i++)
                {
                    canvas.Save();
                    canvas.Translate(dice.Between(0, 736), dice.Between(0, 860));
                    canvas.RotateDegrees(dice.Between(0, 360));
                    // Drawn around the origin, so each piece turns about its own place. The rolled
                    // upper edge varies its height from 5.2 to 9.6.
                    canvas.Fill(new SKRect(-9, -4 * dice.Between(0.3, 1.4), 9, 4), dice.Pick(colours).Fade(dice.Between(0.5, 1)));
                    canvas.Restore();
                }
                break;
            case >= 4:
                foreach ((float x, float y, float size) in (ReadOnlySpan<(float, float, float)>)[(190, 230, 170), (560, 300, 210), (350, 110, 120)])
                {
                    // One colour for each burst, picked outside the spark loop.
                    SKColor colour = dice.Pick(colours);
                    canvas.Glow(x, y, size * 1.1f, colour.Fade(0.5f));
                    for (int spark = 0; spark < 34; spark++)
                    {
                        // Sparks are evenly spaced but differ in length; for size 170 they reach
                        // between 102 and 170. Each line begins at 0.3 of its reach, which leaves
                        // the heart of the burst to the glow.
                        float angle = spark * MathF.Tau / 34, reach = size * dice.Between(0.6, 1);
                        canvas.Line(x + (reach * 0.3f * MathF.Cos(angle)), y + (reach * 0.3f * MathF.Sin(angle)), x + (reach * MathF.Cos(angle)), y + (reach * MathF.Sin(angle)), colour.Lighter(0.3f).Fade(0.75f), 3);
                        canvas.Disc(x + (reach * MathF.Cos(angle)), y + (reach * MathF.Sin(angle)), 4.5f, SKColors.White);
                    }
                }
                break;
        }
    }

    static void DrawCrowd(SKCanvas canvas, CardArt art)
    {
        var dice = art.Dice("crowd");
        for (int i = 0; i < 130; i++)
        {
            float depth = (float)dice.Next();
            // Multiplying two rolls gathers the lights towards the top of the stand; y stays
            // between 430 and 810.
            float x = dice.Between(-20, 756), y = 430 + (dice.Between(0, 1) * dice.Between(0.4, 1) * 380);
            // The second chance applies only to what the first leaves: about 30 in 100 take the
            // secondary colour, 35 white and 35 the primary.
            SKColor colour = dice.Chance(0.3) ? art.Secondary : dice.Chance(0.5) ? SKColors.White : art.Primary.Toned(0.9f, 0.65f);
            // Larger lights are fainter, as if out of focus: depth 0 gives radius 3 at 0.28, depth
            // 0.5 gives 8.5 at 0.20, and near 1 it is 25 at 0.12. Screen lets overlaps brighten.
            canvas.Disc(x, y, 3 + (depth * depth * 22), colour.Fade(0.28f - (depth * 0.16f)), SKBlendMode.Screen);
        }
    }

    static void DrawBeams(SKCanvas canvas, CardArt art)
    {
        // Each pair holds the x of the lamp bank and the x where the beam lands. A beam widens
        // from 60 at the lamps to 300 at the foot of the card.
        foreach ((float x, float to) in (ReadOnlySpan<(float, float)>)[(96, 300), (96, 620), (640, 430), (640, 90)])
        {
            using SKPath beam = Shapes.Polygon(new(x - 30, 96), new(x + 30, 96), new(to + 150, 1024), new(to - 150, 1024));
            canvas.Fill(beam, SKShader.CreateLinearGradient(new(x, 90), new(to, 960), [SKColors.White.Fade(0.5f), art.Secondary.Lighter(0.5f).Fade(0.12f), Colours.Clear], [0, 0.45f, 1], SKShaderTileMode.Clamp), SKBlendMode.Screen);
        }
        // After the beams, so that the lamps stay bright on top of them; the x values must match
        // the beams' starts.
        foreach (int x in (int[])[96, 640])
        {
            for (int lamp = 0; lamp < 10; lamp++)
            {
                // Two rows of five, 28 apart and centred on x: lamp 7 is in column 2 of row 1, at
                // (x, 100). The row depends on integer division.
                float at = x - 56 + (lamp % 5 * 28), y = 72 + (lamp / 5 * 28);
                canvas.Glow(at, y, 44, SKColors.White.Fade(0.5f));
                canvas.Disc(at, y, 9, SKColors.White);
            }
        }
    }

    public override void DrawSubject(SKCanvas canvas, CardArt art)
    {
        // The shadow on the grass has to be there before the athlete stands on it.
        canvas.Fill(Shapes.Oval(368, 900, 560, 60), SKColors.Black.Fade(0.4f));
        Subject.DrawAction(canvas, art.Person, art.Card.Set.Id, new(40, 50, 696, 900), new Lighting(new(-13, 11), SKColors.White));
    }

    public override void DrawFrame(SKCanvas canvas, CardArt art)
    {
        canvas.Fill(new SKRect(0, 700, 736, 1024), SKShader.CreateLinearGradient(new(0, 700), new(0, 940), [Colours.Clear, art.Primary.Toned(0.8f, 0.05f).Fade(0.94f)], SKShaderTileMode.Clamp));
        using SKPath name = Lettering.Line(art.Surname.ToUpperInvariant(), new(Inter.Bold, 124, 0.74f, 0.2f, Heavy: true), 624).Placed(54, 930);
        // Everything up to Restore shares one tilt about the name's starting point; crest and club
        // line come after it and stay level.
        canvas.Save();
        canvas.RotateDegrees(-4, 54, 930);
        canvas.Fill(name.Moved(5, 6), SKColors.Black.Fade(0.55f));
        canvas.Fill(name, art.Foil(SKColors.White, name.Bounds));
        // Taken from the finished name, so the forename keeps its distance whatever height the
        // letters have. The bounds are untilted and fit only inside this rotation.
        float top = name.Bounds.Top - 20;
        // A very dark secondary colour would be lost on the darkened foot of the card, so the
        // accent takes its place below 0.12.
        Lettering.Draw(canvas, art.Forename.ToUpperInvariant(), 62, top, new(Inter.SemiBold, 34, 1, 0.2f, 0.16f), art.Secondary.Luminance() < 0.12f ? art.Accent : art.Secondary);
        // The foil is spread over a box 30 high, not just the bar's own 6.
        canvas.Fill(new SKRect(56, 952, 680, 958), art.Foil(art.Secondary, new(56, 940, 680, 970)));
        canvas.Restore();
        Crest.Draw(canvas, art.Club, 648, 940, 108);
        Lettering.Draw(canvas, $"{art.Person.Position.Abbreviation}  ·  {art.Club.Name.ToUpperInvariant()}", 56, 988, new(Inter.SemiBold, 21, 1, 0, 0.1f), SKColors.White.Fade(0.85f));
    }

    protected override void DrawOrnament(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(area, SKShader.CreateLinearGradient(new(area.MidX, area.Top), new(area.MidX, area.Bottom), [Livery.Ground, new(0xFF1E3C96), Livery.Ground], SKShaderTileMode.Clamp));
        // Two light sources, each 12 per cent of the width in from its side: on an area 400 wide,
        // 48 from either edge.
        foreach (float x in (ReadOnlySpan<float>)[area.Left + (area.Width * 0.12f), area.Right - (area.Width * 0.12f)])
        {
            canvas.Fill(Patterns.Rays(x, area.Top - 20, 26, area.Height * 1.3f, 0.4f), SKColors.White.Fade(0.10f));
            canvas.Glow(x, area.Top, area.Width * 0.5f, Livery.Spark.Fade(0.7f));
        }
        // Dots grow from nothing at the top to 6 at the bottom, measured from the area's own top,
        // so it works wherever the area lies.
        canvas.Fill(Patterns.Dots(area, 30, (_, y) => 6 * (y - area.Top) / area.Height), SKColors.White.Fade(0.12f));
    }
}
