/*
 * Draws a card as a leaded window: coloured panes clipped to an arch, a gold halo, a portrait
 * inside the same arch, and a stone panel with the name. The issue picks the arch, and DrawGround,
 * DrawSubject and DrawFrame each repeat that test, so a change to one must be made in all three or
 * glass, figure and lead no longer fit. Panes, light and halo share one centre. DrawOrnament
 * builds a separate rose window from wedges.
 */
using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Cards.Designs;

/// <summary>Stained glass: panes in the club's colours held by lead, and a halo behind the head.</summary>
internal sealed class Cathedral : CardDesign
{
    static readonly SKColor stone = new(0xFF191720);
    const string pointed = "M60 1000 L60 420 Q72 150 368 40 Q664 150 676 420 L676 1000 Z";
    /// <summary>
    /// The arc spans 616, twice its radius of 308, so it is an exact half circle with its top at y
    /// 52.
    /// </summary>
    const string round = "M60 1000 L60 360 A308 308 0 0 1 676 360 L676 1000 Z";
    static readonly SKPoint centre = new(368, 400);

    protected override Livery Livery { get; } = new(stone, new(0xFFF3DFA8), new(0xFF7B45C4), new(Inter.SemiBold, 100, 0.94f, 0, 0.1f));

    public override void DrawGround(SKCanvas canvas, CardArt art)
    {
        canvas.Fill(CardArt.Area, stone);
        using SKPath arch = Shapes.Svg(art.Issue == 1 ? pointed : round);
        canvas.Within(arch, () => DrawPanes(canvas, art));
        // Under soft light the white brightens the glass near the centre and the black dims it
        // further out; the effect is weakest at 0.55 * 620 = 341 from the centre.
        using (SKShader light = SKShader.CreateRadialGradient(centre, 620, [SKColors.White.Fade(0.55f), SKColors.White.Fade(0.05f), SKColors.Black.Fade(0.4f)], [0, 0.55f, 1], SKShaderTileMode.Clamp))
        using (var paint = new SKPaint { Shader = light, BlendMode = SKBlendMode.SoftLight })
            canvas.DrawPath(arch, paint);
    }

    static void DrawPanes(SKCanvas canvas, CardArt art)
    {
        var dice = art.Dice("panes");
        SKColor[] glass = [art.Primary, art.Primary.Lighter(0.2f), art.Primary.Darker(0.25f), art.Secondary, art.Primary.Turned(24), art.Primary.Turned(-24).Lighter(0.15f), art.Accent.Mix(art.Primary, 0.4f)];
        int[] panes = [12, 18, 24, 30, 36, 40];
        // One radius more than there are pane counts, because ring i lies between rings[i] and
        // rings[i + 1]. The last, 900, reaches past the arch's lower corners, about 674 away.
        // Inside 150 no glass is drawn; the disc in DrawSubject covers that place.
        float[] rings = [150, 232, 326, 432, 560, 720, 900];
        for (int ring = 0; ring < panes.Length; ring++)
        {
            // One turn for the whole ring, as a fraction of a pane, so neighbours still share an
            // edge. In the first ring of 12, a turn of 0.5 puts pane 0 between 15 and 45 degrees.
            float turn = dice.Between(0, 1);
            for (int pane = 0; pane < panes[ring]; pane++)
            {
                float from = (pane + turn) * MathF.Tau / panes[ring], to = (pane + 1 + turn) * MathF.Tau / panes[ring];
                using SKPath shape = Shapes.Polygon(On(rings[ring], from), On(rings[ring], to), On(rings[ring + 1], to), On(rings[ring + 1], (from + to) / 2), On(rings[ring + 1], from));
                canvas.Fill(shape, dice.Pick(glass));
                // Neighbours stroke their common edge too, which makes the lead lines.
                canvas.Stroke(shape, stone, 7);
            }
        }
        static SKPoint On(float radius, float angle) => new(centre.X + (radius * MathF.Cos(angle)), centre.Y + (radius * MathF.Sin(angle)));
    }

    public override void DrawSubject(SKCanvas canvas, CardArt art)
    {
        // Radius 216 against the halo's 207 leaves a stone rim 9 wide.
        canvas.Disc(centre.X, centre.Y, 216, stone);
        using SKPath halo = Shapes.Oval(centre.X, centre.Y, 414, 414);
        canvas.Fill(halo, art.Foil(new SKColor(0xFFF3C75A), halo.Bounds));
        canvas.Within(halo, () => canvas.Fill(Patterns.Rays(centre.X, centre.Y, 36, 300), SKColors.White.Fade(0.3f)));
        canvas.Ring(centre.X, centre.Y, 172, stone, 5);
        using SKPath arch = Shapes.Svg(art.Issue == 1 ? pointed : round);
        // The clip keeps the shoulders from spilling over the stone beside the window.
        canvas.Within(arch, () => Subject.DrawPortrait(canvas, art.Person, centre.X, 420, 1.22f));
    }

    public override void DrawFrame(SKCanvas canvas, CardArt art)
    {
        using SKPath arch = Shapes.Svg(art.Issue == 1 ? pointed : round);
        canvas.Stroke(arch, stone, 22);
        canvas.Stroke(arch, art.Foil(new SKColor(0xFFD9B45C)), 5);
        // Must follow the arch strokes: the arch runs down to y 1000, and this panel hides its
        // foot and the lower part of the portrait.
        canvas.Fill(new SKRect(0, 842, 736, 1024), stone);
        canvas.Fill(new SKRect(60, 842, 676, 847), art.Foil(new SKColor(0xFFD9B45C)));
        using SKPath name = Lettering.Line(art.Surname.ToUpperInvariant(), new(Inter.SemiBold, 70, 0.94f, 0, 0.1f), 610).Placed(368, 938, Align.Centre);
        canvas.Fill(name, art.Foil(new SKColor(0xFFF3DFA8), name.Bounds));
        Lettering.Draw(canvas, $"{art.Forename}  ·  {art.Club.Name}".ToUpperInvariant(), 368, 980, new(Inter.Medium, 19, 1, 0, 0.2f), SKColors.White.Fade(0.7f), Align.Centre, 610);
    }

    protected override void DrawOrnament(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(area, stone);
        var dice = new Worlds.Dice("rose window");
        SKColor[] glass = [new(0xFF7B45C4), new(0xFF2F6FD0), new(0xFFC23B5E), new(0xFFE0A63A), new(0xFF2C9C8A), new(0xFF4B2B8C)];
        canvas.Save();
        canvas.ClipRect(area);
        // Goes from the outside in, because each wedge reaches to the centre and the smaller rings
        // must cover the larger ones.
        for (int ring = 9; ring > 0; ring--)
        {
            float radius = ring * area.Width * 0.1f;
            for (int pane = 0; pane < 8 + (ring * 3); pane++)
            {
                // Ring 9 has 35 panes of about 10.3 degrees, ring 1 has 11.
                float sweep = 360f / (8 + (ring * 3));
                using var wedge = new SKPathBuilder();
                wedge.MoveTo(area.MidX, area.MidY);
                // Without a forced move, the arc is joined by a line from the centre, which gives
                // the wedge its first side.
                wedge.ArcTo(SKRect.Create(area.MidX - radius, area.MidY - radius, radius * 2, radius * 2), pane * sweep, sweep, false);
                wedge.Close();
                using SKPath shape = wedge.Detach();
                // Outer rings are darker: 0.36 for ring 9, 0.04 for ring 1.
                canvas.Fill(shape, dice.Pick(glass).Darker(0.12f * ring / 3));
                canvas.Stroke(shape, stone, 6);
            }
        }
        canvas.Restore();
    }
}
