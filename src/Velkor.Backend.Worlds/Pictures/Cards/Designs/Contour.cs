/*
 * Draws a card as a quiet map with a round window for the portrait. The window is a circle of
 * radius 280 around (368, 430), and its numbers recur in the clip, both ring paths and the foil
 * bounds, so they must change together. DrawSubject draws the full ring behind the portrait and
 * DrawFrame repeats its lower half in front, which makes the head rise out of the window while the
 * body stays inside.
 */
using SkiaSharp;
using Velkor.Backend.Pictures.Crests;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Cards.Designs;

/// <summary>A quiet map: lines of equal height, a round window, small lettering with much air.</summary>
internal sealed class Contour : CardDesign
{
    protected override Livery Livery { get; } = new(new(0xFFDCE7DD), new(0xFF1E4038), new(0xFFE0785A), new(Inter.SemiBold, 100, 0.96f, 0, -0.02f));

    public override void DrawGround(SKCanvas canvas, CardArt art)
    {
        // Later issues turn the map dark. DrawFrame makes the same test for its ink, and the two
        // must agree or the lettering loses its contrast.
        bool night = art.Issue > 1;
        // Land and line swap ends: by day 0.86 against 0.46, by night 0.15 against 0.62.
        SKColor land = art.Primary.Toned(0.28f, night ? 0.15f : 0.86f), line = art.Primary.Toned(0.45f, night ? 0.62f : 0.46f);
        canvas.Fill(CardArt.Area, SKShader.CreateLinearGradient(new(0, 0), new(500, 1024), [land.Lighter(night ? 0.06f : 0.35f), land, art.Secondary.Toned(0.35f, night ? 0.16f : 0.80f)], SKShaderTileMode.Clamp));
        using SKPath contours = Patterns.Contours(CardArt.Area, art.Dice("map"), 26);
        canvas.Stroke(contours, line.Mix(land, 0.5f), 1.8f);
        using SKPath grid = Shapes.Svg("M0 176 H736 M0 512 H736 M0 848 H736 M184 0 V1024 M552 0 V1024");
        canvas.Stroke(grid, line.Fade(0.35f), 1);
    }

    public override void DrawSubject(SKCanvas canvas, CardArt art)
    {
        using SKPath window = Shapes.Oval(368, 430, 560, 560);
        canvas.Fill(window.Moved(0, 16), SKColors.Black.Fade(0.12f));
        canvas.Fill(window, SKShader.CreateLinearGradient(new(100, 150), new(640, 710), [art.Primary.Lighter(0.25f), art.Primary, art.Primary.Darker(0.4f)], SKShaderTileMode.Clamp));
        // Clipped, because the contours fill the square around the window and would show in its
        // corners.
        canvas.Within(window, () =>
        {
            using SKPath hills = Patterns.Contours(new(88, 150, 648, 710), art.Dice("window"), 18);
            canvas.Stroke(hills, art.Primary.Mix(art.Secondary, 0.4f), 2.2f);
        });
        // Two half arcs, since an arc that ends where it starts draws nothing.
        TraceRing(canvas, art, "M88 430 A280 280 0 1 1 648 430 A280 280 0 1 1 88 430");
        // The head may leave the window at the top, the body not at the bottom.
        using SKPath room = Shapes.Svg("M0 0 H736 V430 H648 A280 280 0 0 1 88 430 H0 Z");
        canvas.Within(room, () => Subject.DrawPortrait(canvas, art.Person, 368, 372, 1.1f));
    }

    static void TraceRing(SKCanvas canvas, CardArt art, string data)
    {
        using SKPath ring = Shapes.Svg(data);
        // The bounds are those of the whole ring even when only half is drawn, so both passes get
        // the same foil and no seam shows.
        canvas.Stroke(ring, art.Foil(SKColors.White, new(88, 150, 648, 710)), 12);
    }

    public override void DrawFrame(SKCanvas canvas, CardArt art)
    {
        SKColor ink = art.Issue > 1 ? SKColors.White : art.Primary.Toned(0.5f, 0.16f);
        // Goes from left to right through the bottom, over the portrait's lower edge.
        TraceRing(canvas, art, "M88 430 A280 280 0 0 0 648 430");
        Lettering.Draw(canvas, art.Forename, 368, 796, new(Inter.Light, 46, 1, 0, 0.02f), ink, Align.Centre, 600);
        Lettering.Draw(canvas, art.Surname, 368, 866, new(Inter.SemiBold, 74, 0.96f, 0, -0.02f), ink, Align.Centre, 620);
        var dice = art.Dice("place");
        // A made-up place, rolled from 31 to 64 north and 2 to 49 east.
        Lettering.Draw(canvas, $"{dice.Between(31, 64):0.000}° N    {dice.Between(2, 49):0.000}° E", 368, 914, new(Inter.Medium, 20, 1, 0, 0.14f), ink.Fade(0.7f), Align.Centre);
        Lettering.Draw(canvas, art.Person.Position.Name.ToUpperInvariant(), 52, 76, new(Inter.SemiBold, 19, 1, 0, 0.2f), ink);
        // Pads to two digits: 7 becomes 07.
        Lettering.Draw(canvas, $"{art.Person.Number:00}", 684, 82, new(Inter.Light, 46), ink, Align.Right);
        Crest.Draw(canvas, art.Club, 368, 968, 64);
    }

    public override void DrawSurface(SKCanvas canvas, CardArt art)
    {
        Surfaces.Grain(canvas, CardArt.Area, 0.18f);
    }

    protected override void DrawOrnament(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(area, Livery.Ground);
        using SKPath contours = Patterns.Contours(area, new Worlds.Dice("ornament"), 26);
        // Ink mixed well towards the ground colour keeps the lines faint.
        canvas.Stroke(contours, Livery.Ink.Mix(Livery.Ground, 0.6f), 2);
    }
}
