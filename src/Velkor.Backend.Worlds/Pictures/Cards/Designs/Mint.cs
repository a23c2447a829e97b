/*
 * Paints a card like a banknote: fine rosettes on tinted paper, a portrait engraved in lines
 * inside a window, and lettering with a serial number. DrawSubject renders the portrait into a
 * Plate, and Engrave turns samples of it into one closed outline per line, all gathered in a
 * single path and filled at once. Window gives DrawSubject the opening and DrawFrame its border,
 * so both follow the shape of the issue. The oval rectangle sets the window as well as the reach
 * of the engraving.
 */
using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Cards.Designs;

/// <summary>Legal tender: an engraved portrait among the fine curves of a banknote.</summary>
internal sealed class Mint : CardDesign
{
    /// <summary>
    /// It measures 440 by 560; Engrave relies on the width being a multiple of its step to end
    /// exactly on the right edge.
    /// </summary>
    static readonly SKRect oval = new(148, 180, 588, 740);

    static SKColor Ink(CardArt art) => art.Primary.Toned(0.55f, 0.22f);

    protected override Livery Livery { get; } = new(new(0xFFDFEBDD), new(0xFF1D4633), new(0xFFB3202C), new(Inter.Bold, 100, 0.76f, 0, 0.05f));

    public override void DrawGround(SKCanvas canvas, CardArt art)
    {
        SKColor paper = art.Primary.Toned(0.30f, 0.91f), second = art.Secondary.Toned(0.5f, 0.62f), ink = art.Primary.Toned(0.5f, 0.48f);
        canvas.Fill(CardArt.Area, SKShader.CreateLinearGradient(new(0, 0), new(736, 1024), [paper, art.Secondary.Toned(0.35f, 0.9f), paper], SKShaderTileMode.Clamp));
        canvas.Stroke(Patterns.Rosette(368, 460, 470, 24, 9, 0.22f), second.Mix(paper, 0.35f), 1.3f);
        canvas.Stroke(Patterns.Rosette(368, 460, 390, 36, 7, 0.16f), ink.Mix(paper, 0.3f), 1.3f);
        foreach ((float x, float y) in (ReadOnlySpan<(float, float)>)[(116, 116), (620, 116), (116, 908), (620, 908)])
        {
            // Plain paper first blanks out the large rosettes, so that the small one and the
            // number stay legible. DrawFrame writes its numbers at the same four points, so move
            // both lists together.
            canvas.Disc(x, y, 76, paper);
            canvas.Stroke(Patterns.Rosette(x, y, 80, 12, 8, 0.34f), ink, 1.4f);
        }
    }

    /// <summary>
    /// Issue 1 has an oval, any other an octagon with corners cut by 110. The portrait uses a
    /// growth of 0 and the border 13; with its stroke of 12, that leaves about 7 units of paper
    /// between them along the straight sides. The caller disposes of the path.
    /// </summary>
    static SKPath Window(CardArt art, float grow)
    {
        SKRect area = SKRect.Inflate(oval, grow, grow);
        if (art.Issue == 1)
            return Shapes.Oval(area.MidX, area.MidY, area.Width, area.Height);
        const float cut = 110;
        return Shapes.Polygon(new(area.Left + cut, area.Top), new(area.Right - cut, area.Top), new(area.Right, area.Top + cut), new(area.Right, area.Bottom - cut),
            new(area.Right - cut, area.Bottom), new(area.Left + cut, area.Bottom), new(area.Left, area.Bottom - cut), new(area.Left, area.Top + cut));
    }

    public override void DrawSubject(SKCanvas canvas, CardArt art)
    {
        SKColor ink = Ink(art);
        using SKPath window = Window(art, 0);
        canvas.Fill(window, art.Primary.Toned(0.25f, 0.95f));
        using var plate = new Plate(CardArt.Area, 0.5f, small => Subject.DrawPortrait(small, art.Person, 368, 430, 1.06f));
        // The lines run the full width of the rectangle and bend up to 5 units beyond it, so the
        // window has to trim them.
        canvas.Within(window, () =>
        {
            using var lines = new SKPathBuilder();
            // A line every 5 units from 180 to 735 makes 112 of them.
            for (float y = oval.Top; y < oval.Bottom; y += 5)
                Engrave(lines, plate, y);
            using SKPath engraving = lines.Detach();
            canvas.Fill(engraving, ink);
        });
    }

    /// <summary>One line of the engraving: it swells where the picture is dark, and bends as if it ran over a body.</summary>
    static void Engrave(SKPathBuilder lines, Plate plate, float y)
    {
        const float step = 4;
        // 440 / 4 + 1 gives 111 samples, the extra one for the right edge. Each needs an upper and
        // a lower point, 222 in all.
        int count = (int)(oval.Width / step) + 1;
        Span<SKPoint> outline = stackalloc SKPoint[count * 2];
        for (int i = 0; i < count; i++)
        {
            // The plate is sampled on the bent line, not at y, so the picture itself is not
            // distorted by the wave.
            float x = oval.Left + (i * step), at = y + (5 * MathF.Sin((x - 368) / 70));
            (float light, float cover) = plate.At(x, at);
            float half = cover < 0.5f ? 0.55f : 0.35f + (2.35f * (1 - light));
            outline[i] = new(x, at - half);
            // Lower points fill the span from its end, so the outline runs right along the top and
            // back left below: sample 0 takes places 0 and 221, sample 110 takes 110 and 111.
            // Filling both halves forwards would make the polygon cross itself.
            outline[^(i + 1)] = new(x, at + half);
        }
        lines.AddPoly(outline, true);
    }

    public override void DrawFrame(SKCanvas canvas, CardArt art)
    {
        SKColor ink = Ink(art);
        using SKPath window = Window(art, 13);
        canvas.Stroke(window, art.Foil(ink), 12);
        foreach ((float x, float y) in (ReadOnlySpan<(float, float)>)[(116, 116), (620, 116), (116, 908), (620, 908)])
            Lettering.Draw(canvas, $"{art.Person.Number}", x, y + 24, new(Inter.Bold, 66, 0.8f), ink, Align.Centre);
        using SKPath name = Lettering.Line(art.Surname.ToUpperInvariant(), new(Inter.Bold, 64, 0.74f, 0, 0.05f), 400).Placed(368, 852, Align.Centre);
        canvas.Fill(name, ink);
        Lettering.Draw(canvas, art.Forename.ToUpperInvariant(), 368, 790, new(Inter.SemiBold, 22, 1, 0, 0.3f), ink, Align.Centre, 380);
        // Dropping "The " first avoids a doubled article: "The Northern League" and "Northern
        // League" both print as THE NORTHERN LEAGUE.
        Lettering.Draw(canvas, $"THE {art.Club.League.Name.Replace("The ", "", StringComparison.Ordinal).ToUpperInvariant()}", 368, 88, new(Inter.SemiBold, 22, 0.9f, 0, 0.14f), ink, Align.Centre, 330);
        Lettering.Draw(canvas, $"{art.Club.Location.ToUpperInvariant()} {art.Card.Set.Year}", 368, 118, new(Inter.Medium, 17, 1, 0, 0.14f), ink, Align.Centre, 330);
        var dice = art.Dice("serial");
        // Adding 100 keeps low draws at three digits, so the groups do not shrink to one or two.
        Lettering.Draw(canvas, $"{art.Club.Initials} {dice.Next(900) + 100} {dice.Next(900) + 100}", 368, 908, new(Inter.SemiBold, 26, 1, 0, 0.1f), new SKColor(0xFFB3202C), Align.Centre);
        // The nickname only decides the wording: a club without one gets "of", any other "to the".
        Lettering.Draw(canvas, $"{art.Person.Position.Name} {(art.Club.Nickname.Length == 0 ? "of" : "to the")} {art.Club.ShortName}", 368, 944, new(Inter.Medium, 18, 1, 0.15f), ink, Align.Centre, 330);
        canvas.Stroke(Shapes.Rounded(new(24, 24, 712, 1000), 16), ink, 3);
        canvas.Stroke(Shapes.Rounded(new(34, 34, 702, 990), 10), ink, 1.2f);
    }

    public override void DrawSurface(SKCanvas canvas, CardArt art)
    {
        Surfaces.Grain(canvas, CardArt.Area, 0.2f);
    }

    protected override void DrawOrnament(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(area, Livery.Ground);
        canvas.Save();
        // The outer rosette reaches 0.72 of the width from the middle, past both sides, so it has
        // to be clipped.
        canvas.ClipRect(area);
        canvas.Stroke(Patterns.Rosette(area.MidX, area.MidY, area.Width * 0.72f, 24, 9, 0.24f), new SKColor(0xFF8DB59A), 1.5f);
        canvas.Stroke(Patterns.Rosette(area.MidX, area.MidY, area.Width * 0.46f, 18, 9, 0.3f), new SKColor(0xFF4F8A69), 1.5f);
        canvas.Restore();
    }
}
