/*
 * Draws a card in gold on a night sky: a ring of rays around the portrait, a double border, a
 * Roman number above and a row of moons over the name. Nearly all gold on the front comes from one
 * helper, which swaps it for the foil of the printing. The ring, the portrait's glow and the dots
 * share the centre (368, 430), so they have to move together. The ornament has no card to take a
 * foil from and uses the flat colour.
 */
using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Cards.Designs;

/// <summary>A card for telling fortunes: gold lines on a night sky, the phases of the moon, a Roman number.</summary>
internal sealed class Arcana : CardDesign
{
    static readonly SKColor sky = new(0xFF14123A), gold = new(0xFFE2BE74);

    protected override Livery Livery { get; } = new(sky, new(0xFFF6E3B4), gold, new(Inter.Medium, 100, 0.94f, 0, 0.12f));

    /// <summary>
    /// Both shaders span the whole card instead of the shape being filled, so the sheen runs on
    /// from one line to the next.
    /// </summary>
    static SKShader Gold(CardArt art) => art.Parallel.Finish == Worlds.Finish.Paper ? Foil.Metal(CardArt.Area, gold) : art.Foil(gold);

    static void Trace(SKCanvas canvas, CardArt art, SKPath path, float width)
    {
        canvas.Stroke(path, Gold(art), width);
    }

    public override void DrawGround(SKCanvas canvas, CardArt art)
    {
        SKColor night = sky.Mix(art.Primary, 0.28f);
        canvas.Fill(CardArt.Area, SKShader.CreateRadialGradient(new(368, 430), 640, [night.Lighter(0.16f), night, sky.Darker(0.4f)], [0, 0.5f, 1], SKShaderTileMode.Clamp));
        var dice = art.Dice("stars");
        // Thrown from dice that belong to this set and person, so the sky is the same at every
        // drawing; the order of the throws matters.
        for (int i = 0; i < 110; i++)
            canvas.Disc(dice.Between(40, 696), dice.Between(40, 984), dice.Between(0.8, 2.8), gold.Fade(dice.Between(0.3, 0.9)));
        using SKPath rays = Patterns.Rays(368, 430, 32, 330, 0.16f);
        canvas.Fill(rays, Gold(art), alpha: 0.75f);
        // Painted after the rays to cover their inner part, which leaves calm ground behind the
        // portrait.
        canvas.Disc(368, 430, 246, night);
        foreach (int radius in (int[])[246, 258, 330])
            Trace(canvas, art, Shapes.Oval(368, 430, radius * 2, radius * 2), radius == 258 ? 1.6f : 4);
        // Dots every 11.25 degrees, as many as there are rays, with the first at about 6.5
        // degrees. Their radius of 294 is the middle between the rings at 258 and 330.
        for (int hour = 0; hour < 32; hour++)
        {
            float angle = (hour + 0.58f) * MathF.Tau / 32;
            canvas.Disc(368 + (294 * MathF.Cos(angle)), 430 + (294 * MathF.Sin(angle)), 4, gold);
        }
    }

    public override void DrawSubject(SKCanvas canvas, CardArt art)
    {
        canvas.Glow(368, 430, 260, art.Secondary.Fade(0.5f));
        Subject.DrawPortrait(canvas, art.Person, 368, 396, 0.96f);
    }

    public override void DrawFrame(SKCanvas canvas, CardArt art)
    {
        Trace(canvas, art, Shapes.Rounded(new(22, 22, 714, 1002), 22), 5);
        // The arcs bend inwards, with their centres on the corners of the frame, and so leave room
        // for the stars at 62 from the edges.
        Trace(canvas, art, Shapes.Svg("M96 38 H640 A58 58 0 0 0 698 96 V928 A58 58 0 0 0 640 986 H96 A58 58 0 0 0 38 928 V96 A58 58 0 0 0 96 38 Z"), 2.5f);
        foreach ((float x, float y) in (ReadOnlySpan<(float, float)>)[(62, 62), (674, 62), (62, 962), (674, 962)])
            canvas.Fill(Shapes.Star(x, y, 22, 8, 8), Gold(art));

        using SKPath number = Lettering.Line(Roman(art.Person.Number), new(Inter.Medium, 42, 0.9f, 0, 0.12f)).Placed(368, 92, Align.Centre);
        canvas.Fill(number, Gold(art));
        DrawMoons(canvas, art);
        using SKPath name = Lettering.Line(art.Surname.ToUpperInvariant(), new(Inter.Medium, 58, 0.92f, 0, 0.14f), 560).Placed(368, 928, Align.Centre);
        canvas.Fill(name, Gold(art));
        Lettering.Draw(canvas, $"THE {art.Forename.ToUpperInvariant()}", 368, 866, new(Inter.Light, 27, 1, 0, 0.4f), new(0xFFF6E3B4), Align.Centre, 560);
        Lettering.Draw(canvas, art.Club.Name.ToUpperInvariant(), 368, 964, new(Inter.Medium, 17, 1, 0, 0.3f), gold.Fade(0.85f), Align.Centre, 500);
    }

    /// <summary>From new to new, with the full moon in the middle.</summary>
    static void DrawMoons(SKCanvas canvas, CardArt art)
    {
        // Seven moons from x 182 to 554, with a radius of 21 in the middle that falls to 15 at the
        // ends.
        for (int phase = -3; phase <= 3; phase++)
        {
            float x = 368 + (phase * 62), size = 21 - (MathF.Abs(phase) * 2);
            using SKPath moon = Shapes.Oval(x, 802, size * 2, size * 2);
            canvas.Fill(moon, sky.Darker(0.4f));
            // A light disc of the same size is shifted over the dark one and clipped to it. In the
            // middle the shift is 0 and the moon is full; at phase -3 it is 22.5 to the left,
            // which leaves a sliver 7.5 wide on that side.
            canvas.Within(moon, () => canvas.Fill(Shapes.Oval(x + (phase * size * 0.5f), 802, size * 2, size * 2), Gold(art)));
            Trace(canvas, art, moon, 2);
        }
    }

    /// <summary>
    /// Takes the largest step that still fits, again and again, and relies on the steps being in
    /// falling order. The pairs such as IX are steps of their own: 94 gives XC, then IV. Zero gives
    /// an empty text, and from 400 on the C is repeated.
    /// </summary>
    static string Roman(int number)
    {
        (int Value, string Letters)[] steps = [(100, "C"), (90, "XC"), (50, "L"), (40, "XL"), (10, "X"), (9, "IX"), (5, "V"), (4, "IV"), (1, "I")];
        string text = "";
        foreach ((int value, string letters) in steps)
        {
            for (; number >= value; number -= value)
                text += letters;
        }
        return text;
    }

    protected override void DrawOrnament(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(area, sky);
        canvas.Save();
        canvas.ClipRect(area);
        // The rings grow by a tenth of the width, so the outer ones pass the sides and need the
        // clip. The stars between them gain four points each time, from 16 to 40.
        for (int ring = 1; ring < 8; ring++)
        {
            canvas.Ring(area.MidX, area.MidY, ring * area.Width * 0.1f, gold.Fade(0.7f), ring % 2 == 0 ? 3 : 1.4f);
            canvas.Fill(Shapes.Star(area.MidX, area.MidY, (ring + 0.9f) * area.Width * 0.1f, ring * area.Width * 0.1f, 12 + (ring * 4)), gold.Fade(0.09f));
        }
        canvas.Fill(Patterns.Dots(area, 58, (_, _) => 2.2f), gold);
        canvas.Restore();
    }
}
