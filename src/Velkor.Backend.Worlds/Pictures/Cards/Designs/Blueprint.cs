/*
 * Draws the card as a technical sheet with a grid, measured lines, notes and a title block. Two
 * colours carry it all, and the issue decides which of them is the ground and which the line; the
 * drawing steps ask the two helpers instead of using the colours directly. The figure is mapped
 * onto the same pair by a colour filter, so it seems drawn in the same ink. The printing's
 * material shows only in the name field of the title block. The ornament keeps to the first
 * issue's colours, because the base class turns them for later ones.
 */
using SkiaSharp;
using Velkor.Backend.Pictures.Athletes;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Cards.Designs;

/// <summary>The play as an engineer would plan it: white lines on blue, measured and dated.</summary>
internal sealed class Blueprint : CardDesign
{
    static readonly SKColor blue = new(0xFF123F86), white = new(0xFFEAF3FF);

    protected override Livery Livery { get; } = new(blue, white, new(0xFFFFD24A), new(Inter.Bold, 100, 0.86f));

    public override void DrawGround(SKCanvas canvas, CardArt art)
    {
        SKColor ground = Ground(art), line = Line(art);
        canvas.Fill(CardArt.Area, SKShader.CreateRadialGradient(new(368, 440), 760, [ground.Lighter(0.1f), ground, ground.Mix(blue, 0.2f).Darker(art.Issue > 1 ? 0 : 0.3f)], [0, 0.5f, 1], SKShaderTileMode.Clamp));
        // One counter serves both directions with a step of 23, and every fifth line is heavier.
        // It has to go far enough for the height; upright lines past 736 fall off the card.
        for (int i = 1; i < 50; i++)
        {
            float width = i % 5 == 0 ? 1.6f : 0.7f;
            canvas.Line(i * 23, 0, i * 23, 1024, line.Fade(0.16f), width);
            canvas.Line(0, i * 23, 736, i * 23, line.Fade(0.16f), width);
        }
        canvas.Ring(368, 430, 300, line.Fade(0.4f), 2);
        canvas.Ring(368, 430, 214, line.Fade(0.25f), 1.5f);
        canvas.Line(368, 70, 368, 790, line.Fade(0.4f), 1.5f);
        canvas.Line(30, 430, 706, 430, line.Fade(0.4f), 1.5f);
    }

    /// <summary>The second issue is a whiteprint: blue lines on white.</summary>
    static SKColor Ground(CardArt art) => art.Issue > 1 ? white : blue;

    /// <summary>
    /// The reverse of Ground, so the two never give the same colour. Change both together.
    /// </summary>
    static SKColor Line(CardArt art) => art.Issue > 1 ? blue : white;

    public override void DrawSubject(SKCanvas canvas, CardArt art)
    {
        // Black becomes the sheet and white the ink, whatever the colours were.
        SKColor ground = Finishing.Recoloured(art, Ground(art)), line = Line(art);
        // The result is signed. On a whiteprint the line is darker than the ground, so going from
        // 234 to 18 gives about -0.85, and the same matrix then darkens where it would otherwise
        // lighten.
        float Span(byte low, byte high) => (high - low) / 255f;
        // The local named blue hides the colour field of that name for the rest of this method.
        float red = Span(ground.Red, line.Red), green = Span(ground.Green, line.Green), blue = Span(ground.Blue, line.Blue);
        // The three weights add up to 1 and give the brightness, which is scaled by the span and
        // added to the ground. With red going from 18 to 234, a middle grey lands on 126. Alpha
        // passes through unchanged, so the sheet stays visible around the figure.
        SKColorFilter ink = SKColorFilter.CreateColorMatrix([
            red * 0.3f, red * 0.59f, red * 0.11f, 0, ground.Red / 255f, green * 0.3f, green * 0.59f, green * 0.11f, 0, ground.Green / 255f,
            blue * 0.3f, blue * 0.59f, blue * 0.11f, 0, ground.Blue / 255f, 0, 0, 0, 1, 0]);
        canvas.Filtered(ink, () => Subject.DrawAction(canvas, art.Person, art.Card.Set.Id, new(90, 100, 640, 790), new Lighting(default, Line: SKColors.White)));
    }

    public override void DrawFrame(SKCanvas canvas, CardArt art)
    {
        // All measures come from these dice in the order of the calls below, so they stay the same
        // for this set and person. Moving a call changes the printed numbers.
        var dice = art.Dice("measures");
        SKColor line = Line(art);
        // a moth is not thrown
        (string size, string angle, string strength, string unit) = Subject.IsAthlete(art.Person) ? ("m", "ANGLE OF RELEASE", "EXIT SPEED", "km/h") : ("cm", "ANGLE TO THE LAMP", "GLOW", "lm");
        Measure(canvas, line, 60, 110, 60, 750, $"{dice.Between(1.7, 2.1):0.00} {size}");
        Measure(canvas, line, 120, 806, 616, 806, $"{dice.Between(1.9, 3.2):0.00} {size}");
        Note(canvas, line, 536, 168, 470, 250, $"{dice.Next(30) + 28}°", angle);
        Note(canvas, line, 536, 660, 440, 600, $"{dice.Next(40) + 120} {unit}", strength);

        using SKPath border = Shapes.Rounded(new(24, 24, 712, 1000), 0);
        canvas.Stroke(border, line, 3);
        canvas.Stroke(Shapes.Svg("M24 840 H712 M500 840 V1000 M500 920 H712"), line, 3);
        // Ends 2 units short of the lines around it, which reach 1.5 to each side, so the foil
        // doesn't cover them.
        canvas.Fill(new SKRect(26, 842, 498, 998), art.Foil(line, new(26, 842, 498, 998)));
        // The field is filled with the line colour on plain paper, which is blue on a whiteprint
        // and needs white lettering. In the other cases dark ink is used.
        SKColor ink = art.Issue > 1 && art.Parallel.Finish == Worlds.Finish.Paper ? white : Colours.Ink.Mix(blue, 0.3f);
        Lettering.Draw(canvas, art.Surname, 46, 928, new(Inter.Bold, 66, 0.86f), ink, Align.Left, 430);
        Lettering.Draw(canvas, $"{art.Forename}, {art.Person.Position.Name}", 48, 970, new(Inter.Medium, 25), ink, Align.Left, 430);
        Lettering.Draw(canvas, "SHEET", 516, 866, new(Inter.Medium, 14, 1, 0, 0.12f), line);
        Lettering.Draw(canvas, $"{art.Club.Initials}-{art.Person.Number:00}", 516, 906, new(Inter.SemiBold, 38), line, Align.Left, 180);
        Lettering.Draw(canvas, "DRAWN", 516, 946, new(Inter.Medium, 14, 1, 0, 0.12f), line);
        Lettering.Draw(canvas, $"{art.Card.Set.Year}", 516, 986, new(Inter.SemiBold, 38), line);
    }

    /// <summary>
    /// Expects an upright or a level line. Any line whose two x values differ is treated as level,
    /// for the marks at its ends as well as for the text.
    /// </summary>
    static void Measure(SKCanvas canvas, SKColor line, float x0, float y0, float x1, float y1, string text)
    {
        canvas.Line(x0, y0, x1, y1, line, 2);
        bool upright = x0 == x1;
        foreach ((float x, float y) in (ReadOnlySpan<(float, float)>)[(x0, y0), (x1, y1)])
            canvas.Line(x - (upright ? 10 : 0), y - (upright ? 0 : 10), x + (upright ? 10 : 0), y + (upright ? 0 : 10), line, 2);
        canvas.Save();
        // Moves the origin to the middle of the line before turning, so the text turns in place.
        // For the line from (60, 110) to (60, 750) that is (60, 430); the offset of -8 then puts
        // the text to its left, reading upwards.
        canvas.Translate((x0 + x1) / 2, (y0 + y1) / 2);
        if (upright)
            canvas.RotateDegrees(-90);
        Lettering.Draw(canvas, text, 0, -8, new(Inter.Medium, 20), line, Align.Centre);
        canvas.Restore();
    }

    static void Note(SKCanvas canvas, SKColor line, float x, float y, float toX, float toY, string value, string label)
    {
        // The pointer starts just below and left of the value and ends in a dot on the spot it
        // refers to.
        canvas.Line(x - 6, y + 8, toX, toY, line, 1.8f);
        canvas.Disc(toX, toY, 5, line);
        Lettering.Draw(canvas, value, x, y, new(Inter.SemiBold, 32), line);
        Lettering.Draw(canvas, label, x, y + 20, new(Inter.Medium, 12, 1, 0, 0.08f), line);
    }

    protected override void DrawOrnament(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(area, blue);
        // One counter places both sets of lines, and the check below stops the upright ones at the
        // right edge: on an area 736 wide the last is at 713.
        for (float at = 0; at < area.Height; at += 23)
        {
            canvas.Line(area.Left, area.Top + at, area.Right, area.Top + at, white.Fade(0.2f), 1);
            if (at < area.Width)
                canvas.Line(area.Left + at, area.Top, area.Left + at, area.Bottom, white.Fade(0.2f), 1);
        }
        // The largest ring has a radius of 0.42 widths, less than half, so the rings stay within
        // the sides without a clip.
        foreach (float share in (ReadOnlySpan<float>)[0.2f, 0.31f, 0.42f])
            canvas.Ring(area.MidX, area.MidY, area.Width * share, white.Fade(0.6f), 2);
    }
}
