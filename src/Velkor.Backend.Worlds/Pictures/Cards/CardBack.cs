/*
 * Lays out the back of a card from the bottom up: ornament, title, a plain sheet, then the person,
 * the career table and the biography on it, and the edge over everything. The colours come from
 * the set's livery, already turned for its issue, while the window behind the portrait takes the
 * club's. Ground and ink of the sheet are worked out once and handed to the parts that write on
 * it. Positions are fixed in card units, so text is given a width to keep within.
 */
using SkiaSharp;
using Velkor.Backend.Pictures.Crests;
using Velkor.Backend.Pictures.Drawing;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Cards;

/// <summary>The back of a card: who this is, and the numbers, on the ornament of the set.</summary>
internal static class CardBack
{
    /// <summary>
    /// Centred on the card: 52 and 684 lie equally far from the middle at 368. The text positions
    /// below are separate numbers and don't follow a change here.
    /// </summary>
    static readonly SKRect panel = new(52, 196, 684, 884);

    public static void Draw(SKCanvas canvas, CardArt art, World world, bool isGerman)
    {
        Livery livery = art.Design.LiveryOf(art.Card.Set);
        art.Design.DrawOrnament(canvas, CardArt.Area, art.Card.Set);
        DrawTitle(canvas, art, livery);

        using SKPath sheet = Shapes.Rounded(panel, 26);
        canvas.Fill(sheet.Moved(0, 10), SKColors.Black.Fade(0.25f));
        // A light ground is made lighter still, while a dark one stays dark and takes only a hint
        // of the spark. The ink is then chosen against this new colour, not against the livery's
        // ground.
        SKColor ground = livery.Ground.Luminance() > 0.3f ? livery.Ground.Lighter(0.6f) : livery.Ground.Mix(livery.Spark.Darker(0.3f), 0.07f);
        SKColor ink = Colours.Readable(ground, livery.Ink);
        canvas.Fill(sheet, ground);
        canvas.Stroke(sheet, livery.Spark, 4);

        DrawPerson(canvas, art, ink, livery);
        DrawCareer(canvas, world.CareerOf(art.Person), art.Card.Set.Year, ink, livery, isGerman);
        Biography biography = world.BiographyOf(art.Person);
        Lettering.Paragraph(canvas, isGerman ? biography.German : biography.English, new(88, 744, 648, 860), new(Inter.Medium, 25), ink, 1.36f);
        // Plaque is called as an argument, so its strip is painted before the lettering that takes
        // its colour. With a top of 918 the strip covers 910 to 960, around the baseline at 946.
        Lettering.Draw(canvas, PlaceOf(art.Card, isGerman).ToUpperInvariant(), 368, 946, new(Inter.SemiBold, 22, 1, 0, 0.14f), Plaque(canvas, 918, livery), Align.Centre, 560);
        Finishing.DrawEdge(canvas, art);
    }

    /// <summary>Where in its set a card belongs. Awards have no number, and some cards no printing.</summary>
    static string PlaceOf(Card card, bool isGerman) => string.Join("  ·  ", new[]
    {
        card.Variant.Wave.Name, card.IsAward ? isGerman ? "Prämie" : "Award" : $"{card.Number} / {card.Variant.Cards.Count}", card.Parallel.Name,
    }.Where(part => part.Length > 0));

    static void DrawTitle(SKCanvas canvas, CardArt art, Livery livery)
    {
        using SKPath title = Lettering.Line(art.Card.Set.Name, livery.Title, 600).Placed(368, 148, Align.Centre);
        // Half of the stroke, 13 units, shows outside the letters and separates them from the
        // ornament. The fill must follow, or the stroke would eat into them.
        canvas.Stroke(title, livery.Ground, 26);
        canvas.Fill(title, livery.Ink);
    }

    /// <summary>A plain strip that keeps small lettering off the ornament; gives the colour to write on it.</summary>
    static SKColor Plaque(SKCanvas canvas, float top, Livery livery)
    {
        // The strip is 50 high with corners of 25, which makes its ends half circles.
        canvas.Fill(Shapes.Rounded(new(64, top - 8, 672, top + 42), 25), livery.Ground);
        return livery.Ink;
    }

    /// <summary>
    /// The portrait is clipped to the round window, and the rim is stroked afterwards to cover the
    /// cut. The crest sits across that rim and so has to come last.
    /// </summary>
    static void DrawPerson(SKCanvas canvas, CardArt art, SKColor ink, Livery livery)
    {
        using SKPath window = Shapes.Oval(168, 304, 164, 164);
        canvas.Fill(window, art.Primary.Lighter(0.3f));
        canvas.Within(window, () => Subject.DrawPortrait(canvas, art.Person, 168, 292, 0.42f));
        canvas.Stroke(window, livery.Spark, 5);
        Crest.Draw(canvas, art.Club, 232, 366, 66);

        Lettering.Draw(canvas, art.Forename, 278, 262, new(Inter.Medium, 32), ink, Align.Left, 370);
        Lettering.Draw(canvas, art.Surname, 276, 318, new(Inter.Bold, 58, 0.94f, 0, -0.02f), ink, Align.Left, 376);
        Lettering.Draw(canvas, $"{art.Person.Position.Name}  ·  {art.Person.Number}", 278, 358, new(Inter.SemiBold, 25), ink.Fade(0.8f), Align.Left, 370);
        Lettering.Draw(canvas, art.Club.Name, 278, 390, new(Inter.Medium, 23), ink.Fade(0.7f), Align.Left, 370);
    }

    /// <summary>The last five years before the card was printed.</summary>
    static void DrawCareer(SKCanvas canvas, Career career, int printed, SKColor ink, Livery livery, bool isGerman)
    {
        const float left = 92, right = 644, top = 448, row = 44;
        // Gives the right edge of a column, as the numbers are aligned right. The first 150 units
        // are kept for the year and the rest is shared evenly: three headings end at 376, 510 and
        // 644.
        float Column(int index) => left + 150 + ((right - left - 150) * (index + 1) / career.Headings.Count);
        canvas.Fill(Shapes.Rounded(new(76, top - 32, 660, top + 14), 10), livery.Spark);
        SKColor head = Colours.Readable(livery.Spark, livery.Ground);
        for (int i = 0; i < career.Headings.Count; i++)
            Lettering.Draw(canvas, career.Headings[i], Column(i), top, new(Inter.Bold, 23, 1, 0, 0.06f), head, Align.Right);
        // The year of printing itself is left out. TakeLast counts from the end, so the seasons
        // have to be ordered from oldest to newest. Fewer than five simply leave rows empty, and
        // none at all gives the line for a first season.
        Season[] seasons = [.. career.Seasons.Where(season => season.Year < printed).TakeLast(5)];
        if (seasons.Length == 0)
            Lettering.Draw(canvas, isGerman ? "Erste Saison" : "First season", left, top + 48, new(Inter.SemiBold, 25), ink);
        for (int i = 0; i < seasons.Length; i++)
        {
            // The baselines run from 496 to 672 for five rows, which keeps the table clear of the
            // biography that starts at 744.
            float y = top + 48 + (i * row);
            if (i % 2 == 1)
                canvas.Fill(new SKRect(76, y - 31, 660, y + 13), ink.Fade(0.07f));
            Lettering.Draw(canvas, $"{seasons[i].Year}", left, y, new(Inter.SemiBold, 25), ink);
            // The headings set the count, so every season needs a value for each of them, in the
            // same order.
            for (int value = 0; value < career.Headings.Count; value++)
                Lettering.Draw(canvas, seasons[i].Values[value], Column(value), y, new(Inter.Medium, 25), ink, Align.Right);
        }
    }
}
