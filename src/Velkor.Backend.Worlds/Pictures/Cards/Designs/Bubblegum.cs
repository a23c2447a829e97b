/*
 * Builds a card like a sheet of stickers: a patterned ground with a burst, a tilted portrait, a
 * tilted name and two round badges. Depth comes from drawing one shape several times, from shadow
 * to white border to the shape itself, and that order must be kept. Candy ties the steps together,
 * since ground, burst and name each ask it again for their colour instead of passing it on.
 */
using SkiaSharp;
using Velkor.Backend.Pictures.Crests;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Cards.Designs;

/// <summary>Stickers on a lunch box: candy colours, fat white borders, everything a little askew.</summary>
internal sealed class Bubblegum : CardDesign
{
    static readonly SKColor[] candies = [new(0xFFFF8FC7), new(0xFF7FD8F7), new(0xFFFFD84D), new(0xFF9BE38B), new(0xFFC9A2FF), new(0xFFFFA36B)];

    /// <summary>
    /// Rolls anew at each call, so colours agree across methods only while the same dice name gives
    /// the same first roll. The remainder keeps the sum in range: a roll of 4 with next 2 gives (4
    /// + 2) % 6 = 0.
    /// </summary>
    static SKColor Candy(CardArt art, int next = 0) => candies[(art.Dice("candy").Next(candies.Length) + next) % candies.Length];

    protected override Livery Livery { get; } = new(new(0xFFFF7FC0), new(0xFF2B2145), new(0xFFFFD84D), new(Inter.Bold, 100, 0.92f, 0, -0.02f, true));

    public override void DrawGround(SKCanvas canvas, CardArt art)
    {
        SKColor ground = Candy(art), second = Candy(art, 2);
        canvas.Fill(CardArt.Area, art.Foil(ground));
        canvas.Fill(Patterns.Rays(368, 460, 14, turn: 0.1f), SKColors.White.Fade(0.28f));
        // Dots grow down the card, from 3 at the top to 16 at the bottom.
        canvas.Fill(Patterns.Dots(CardArt.Area, 44, (_, y) => 3 + (13 * y / 1024)), second.Fade(0.75f));
        using SKPath burst = Burst(art, 0);
        canvas.Fill(burst.Moved(6, 10), SKColors.Black.Fade(0.15f));
        canvas.Fill(burst, SKColors.White);
        // The same burst 25 smaller, which leaves the white one showing as a border.
        canvas.Fill(Burst(art, 25), second);
    }

    /// <summary>A bang, or in the second issue a flower.</summary>
    static SKPath Burst(CardArt art, float shrink)
    {
        // Any issue other than 1 gets the flower.
        if (art.Issue == 1)
            return Shapes.Star(368, 440, 370 - shrink, 300 - (shrink * 0.8f), 16, 0.1f);
        using var petals = new SKPathBuilder();
        for (int petal = 0; petal < 9; petal++)
        {
            float angle = petal * MathF.Tau / 9;
            // Nine petals stand 40 degrees apart. All circles run the same way, so their windings
            // add up and overlaps stay filled.
            petals.AddCircle(368 + (228 * MathF.Cos(angle)), 440 + (228 * MathF.Sin(angle)), 126 - shrink, SKPathDirection.Clockwise);
        }
        // Closes the hole between the petals. It need not shrink: even in the smaller flower the
        // notches between petals lie about 278 from the centre, beyond its 240.
        petals.AddCircle(368, 440, 240, SKPathDirection.Clockwise);
        // Detach hands the path over, so it outlives the builder and belongs to the caller.
        return petals.Detach();
    }

    public override void DrawSubject(SKCanvas canvas, CardArt art)
    {
        void Portrait(SKCanvas target) => Subject.DrawPortrait(target, art.Person, 368, 400, 1.2f);
        canvas.Save();
        canvas.RotateDegrees(-4, 368, 500);
        canvas.Translate(7, 10);
        Cutout.Draw(canvas, CardArt.Area, 13, SKColors.Black.Fade(0.22f), Portrait);
        // Takes back the shadow's offset but keeps the tilt, so border and portrait line up.
        canvas.Translate(-7, -10);
        Cutout.Draw(canvas, CardArt.Area, 13, SKColors.White, Portrait);
        Portrait(canvas);
        canvas.Restore();
    }

    public override void DrawFrame(SKCanvas canvas, CardArt art)
    {
        SKColor ink = new(0xFF2B2145);
        canvas.Save();
        canvas.RotateDegrees(-4, 368, 880);
        using SKPath name = Lettering.Line(art.Surname, new(Inter.Bold, 116, 0.92f, 0, -0.02f, true), 600).Placed(368, 900, Align.Centre);
        canvas.Stroke(name.Moved(6, 10), SKColors.Black.Fade(0.22f), 44);
        // A stroke is centred on the outline, so white reaches 22 out and ink 9, leaving a white
        // band of 13, as wide as the portrait's. The fill comes last to cover the inner halves.
        canvas.Stroke(name, SKColors.White, 44);
        canvas.Stroke(name, ink, 18);
        canvas.Fill(name, art.Foil(Candy(art, 2), name.Bounds));
        using SKPath given = Lettering.Line(art.Forename, new(Inter.Bold, 42), 400).Placed(368, 972, Align.Centre);
        canvas.Stroke(given, SKColors.White, 24);
        canvas.Fill(given, ink);
        canvas.Restore();
        Sticker(canvas, 104, 112, 12, () => Crest.Draw(canvas, art.Club, 0, 0, 128));
        Sticker(canvas, 634, 112, -10, () => Lettering.Draw(canvas, $"{art.Person.Number}", 0, 27, new(Inter.Bold, 76, 0.85f, Heavy: true), ink, Align.Centre));
    }

    /// <summary>
    /// Moves the origin to the badge's centre before calling draw, so callers give positions
    /// relative to that point. The shadow's offset turns with the badge.
    /// </summary>
    static void Sticker(SKCanvas canvas, float x, float y, float turn, Action draw)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(turn);
        canvas.Disc(4, 7, 78, SKColors.Black.Fade(0.2f));
        canvas.Disc(0, 0, 78, SKColors.White);
        draw();
        canvas.Restore();
    }

    protected override void DrawOrnament(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(area, Livery.Ground);
        canvas.Save();
        // The rays reach a full area height from the middle, well past the edges.
        canvas.ClipRect(area);
        canvas.Fill(Patterns.Rays(area.MidX, area.MidY, 16, area.Height), SKColors.White.Fade(0.3f));
        canvas.Fill(Patterns.Dots(area, 44, (_, y) => 4 + (12 * (y - area.Top) / area.Height)), Livery.Spark);
        canvas.Restore();
    }
}
