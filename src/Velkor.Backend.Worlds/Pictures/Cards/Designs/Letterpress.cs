/*
 * Paints a card as a two-colour poster: a large shape, the surname across the top, a dotted
 * portrait and a solid bar with the details. Ink and Second share out the club's colours, and the
 * overprinted parts use Multiply, so overlaps darken as printing inks do. DrawSubject first
 * renders the portrait into a Plate and then samples it to size the dots. DrawOrnament does a
 * similar two-ink print with the livery's colours.
 */
using SkiaSharp;
using Velkor.Backend.Pictures.Crests;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Cards.Designs;

/// <summary>A poster from the printing shop: cream paper, two inks, and a portrait made of dots.</summary>
internal sealed class Letterpress : CardDesign
{
    static readonly SKRect sheet = new(44, 44, 692, 980);

    protected override Livery Livery { get; } = new(Colours.Cream, new(0xFF1F2A5C), new(0xFFE2492F), new(Inter.Bold, 100, 0.6f, Heavy: true));

    public override void DrawGround(SKCanvas canvas, CardArt art)
    {
        canvas.Fill(CardArt.Area, art.Foil(Colours.Cream));
        canvas.Fill(sheet, Colours.Cream.Darker(0.03f));
        SKColor ink = Ink(art);
        canvas.Within(Shapes.Rounded(sheet, 4), () =>
        {
            using SKPath shape = art.Issue switch
            {
                1 => Shapes.Oval(368, 500, 584, 584),
                2 => Shapes.Star(368, 510, 400, 283, 2),
                _ => Patterns.Rays(368, 560, 18, 800),
            };
            canvas.Fill(shape, Second(art), SKBlendMode.Multiply);
            using SKPath name = Lettering.Line(art.Surname.ToUpperInvariant(), new(Inter.Bold, 330, 0.5f, Heavy: true));
            // The name runs over the whole width, however long it is.
            using SKPath wide = name.Moved(SKMatrix.CreateScale(604 / name.Bounds.Width, 212 / name.Bounds.Height));
            // The name has been stretched to 604 by 212, so a name 302 wide is doubled. It is now
            // moved by its own bounds, as glyphs need not start at the origin, and fills x 66 to
            // 670, leaving 22 on each side of the sheet.
            canvas.Fill(wide.Moved(66 - wide.Bounds.Left, 66 - wide.Bounds.Top), ink, SKBlendMode.Multiply);
        });
    }

    /// <summary>The darker one of the club's colours; the other one is printed behind.</summary>
    static SKColor Ink(CardArt art) => !IsPale(art) ? art.Primary : art.Secondary.Luminance() < 0.2f ? art.Secondary : art.Primary.Darker(0.5f);

    /// <summary>
    /// Ink and Second must both ask this, since a pale primary becomes the second colour and a
    /// darker one the ink.
    /// </summary>
    static bool IsPale(CardArt art) => art.Primary.Luminance() > 0.3f;

    static SKColor Second(CardArt art)
    {
        if (IsPale(art))
            return art.Primary;
        // A nearly white or nearly black secondary makes a poor second ink, so the primary's hue
        // is turned by 150 instead. With luminances of 0.1 for the primary and 0.9 for the
        // secondary, the ink is the primary and this turned hue prints behind.
        SKColor colour = art.Secondary.Luminance() is > 0.75f or < 0.03f ? art.Primary.Turned(150).Toned(0.75f, 0.62f) : art.Secondary;
        return colour.Lighter(0.12f);
    }

    public override void DrawSubject(SKCanvas canvas, CardArt art)
    {
        // The dots need light and coverage at single points, so the portrait is rendered here
        // first. Both patterns sample it in card coordinates, and it must live until they are
        // built.
        using var plate = new Plate(CardArt.Area, 0.5f, small => Subject.DrawPortrait(small, art.Person, 368, 468, 1.22f));
        const float step = 8;
        using SKPath solid = Patterns.Dots(new(44, 200, 692, 880), step, (x, y) => plate.At(x, y).Cover > 0.5f ? step * 0.5f : 0);
        // Cream dots under the figure lift it off the shape and name; without them the multiplied
        // ink would mix with those colours.
        canvas.Fill(solid, Colours.Cream);
        using SKPath dots = Patterns.Dots(new(44, 200, 692, 880), step, (x, y) =>
        {
            (float light, float cover) = plate.At(x, y);
            // Dark spots get large dots: light 0 gives 4.48, more than half the step of 8, so
            // neighbours merge, while light 1 still leaves about 0.4. Points outside the figure
            // get none.
            return cover < 0.5f ? 0 : step * 0.56f * MathF.Pow(Math.Clamp(1.04f - light, 0, 1), 0.75f);
        });
        canvas.Fill(dots, Ink(art), SKBlendMode.Multiply);
    }

    public override void DrawFrame(SKCanvas canvas, CardArt art)
    {
        SKColor ink = Ink(art);
        canvas.Fill(new SKRect(44, 862, 692, 980), ink);
        Lettering.Draw(canvas, art.Forename.ToUpperInvariant(), 70, 934, new(Inter.Bold, 58, 0.7f, Heavy: true), Colours.Cream, Align.Left, 360);
        Lettering.Draw(canvas, art.Club.Name.ToUpperInvariant(), 70, 962, new(Inter.SemiBold, 17, 1, 0, 0.16f), Colours.Cream.Fade(0.8f), Align.Left, 420);
        Crest.Draw(canvas, art.Club, 624, 862, 120);
        Lettering.Draw(canvas, $"No. {art.Person.Number}", 556, 946, new(Inter.Bold, 34, 0.8f), Colours.Cream, Align.Right);
        using SKPath border = Shapes.Rounded(sheet, 4);
        // The border comes last so that its line stays whole over the bar.
        canvas.Stroke(border, ink, 3);
    }

    public override void DrawSurface(SKCanvas canvas, CardArt art)
    {
        Surfaces.Grain(canvas, CardArt.Area, 0.3f);
    }

    protected override void DrawOrnament(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(area, Livery.Ground);
        canvas.Disc(area.MidX, area.MidY, area.Width * 0.42f, Livery.Spark, SKBlendMode.Multiply);
        using SKPath dots = Patterns.Dots(area, 20, (x, y) => 11 * Math.Clamp(((x - area.Left) / area.Width * 0.5f) + ((y - area.Top) / area.Height) - 0.4f, 0, 1));
        // The dots grow to the lower right: the factor is clamped to 0 in the top left corner, is
        // 0.35 in the middle and reaches 1 before the bottom right.
        canvas.Fill(dots, Livery.Ink, SKBlendMode.Multiply);
    }
}
