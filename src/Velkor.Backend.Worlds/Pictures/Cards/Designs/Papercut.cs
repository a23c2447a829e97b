/*
 * Paints a card as six stacked paper sheets with holes, through which a portrait looks out.
 * DrawGround lays sheets 0 to 2 over a bright sky, DrawSubject adds the portrait, and DrawFrame
 * lays sheets 3 to 5 over it, so the order of these calls creates the depth. DrawSheet cuts and
 * shades one sheet, and Tone colours it by its place in the stack. DrawOrnament builds layered
 * hills with the same kind of stacked shadows.
 */
using SkiaSharp;
using Velkor.Backend.Pictures.Crests;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Cards.Designs;

/// <summary>Sheets of coloured paper, each with a smaller hole than the one below, and someone looking out of it.</summary>
internal sealed class Papercut : CardDesign
{
    /// <summary>
    /// Tone counts back from this number, and DrawFrame draws up to it; DrawGround's first three
    /// sheets are fixed.
    /// </summary>
    const int sheets = 6;

    protected override Livery Livery { get; } = new(new(0xFF0E4450), SKColors.White, new(0xFFFF9E5E), new(Inter.Bold, 100, 0.95f, 0, -0.01f));

    public override void DrawGround(SKCanvas canvas, CardArt art)
    {
        SKColor sky = art.Secondary.Toned(0.75f, 0.80f);
        canvas.Fill(CardArt.Area, SKShader.CreateRadialGradient(new(368, 380), 420, [sky.Lighter(0.6f), sky], SKShaderTileMode.Clamp));
        canvas.Disc(368, 330, 170, art.Secondary.Toned(0.8f, 0.62f));
        for (int sheet = 0; sheet < 3; sheet++)
            DrawSheet(canvas, art, sheet);
    }

    static void DrawSheet(SKCanvas canvas, CardArt art, int sheet)
    {
        // A dice named after the sheet gives each hole its own draws, whichever method paints it.
        var dice = art.Dice($"hole {sheet}");
        // The radius grows by 33 a sheet, from 212 to 377, so each later sheet leaves a rim of the
        // one beneath in view.
        float size = 212 + (sheet * 33);
        Span<SKPoint> edge = stackalloc SKPoint[13];
        for (int i = 0; i < edge.Length; i++)
        {
            // Each of the 13 points strays up to 7 percent from the radius, and the 0.4 per sheet
            // turns the holes against each other so their bumps do not line up.
            float angle = (i * MathF.Tau / edge.Length) + (sheet * 0.4f), reach = size * dice.Between(0.93, 1.07);
            edge[i] = new(368 + (reach * MathF.Cos(angle)), 400 + (reach * 1.16f * MathF.Sin(angle)));
        }
        using SKPath hole = Shapes.Smooth(edge);
        using var builder = new SKPathBuilder();
        builder.AddRect(new(-60, -60, 796, 1084), SKPathDirection.Clockwise);
        builder.AddPath(hole);
        // Even-odd filling leaves the inner outline empty whichever way it runs. The outer
        // rectangle overshoots the card by 60, which keeps the sheet's outer edge and shadow
        // offsets out of sight.
        builder.FillType = SKPathFillType.EvenOdd;
        using SKPath paper = builder.Detach();
        // Four faint copies, offset from 8, 20 down to 2, 5, overlap most near the paper's edge,
        // so the shadow softens outwards. They must precede the sheet itself.
        for (int depth = 4; depth > 0; depth--)
            canvas.Fill(paper.Moved(depth * 2, depth * 5), SKColors.Black.Fade(0.09f));
        SKColor tone = Tone(art, sheet);
        canvas.Fill(paper, tone);
        canvas.Stroke(hole, tone.Lighter(0.3f), 2);
    }

    /// <summary>Darker from sheet to sheet; in the second issue towards another hue, too.</summary>
    static SKColor Tone(CardArt art, int sheet) =>
        art.Primary.Toned(0.68f, 0.66f - (sheet * 0.095f)).Turned(art.Issue == 1 ? 0 : (sheets - 1 - sheet) * 17);

    public override void DrawSubject(SKCanvas canvas, CardArt art) => Subject.DrawPortrait(canvas, art.Person, 368, 400, 1.18f);

    public override void DrawFrame(SKCanvas canvas, CardArt art)
    {
        // The upper sheets lie over the shoulders.
        canvas.Save();
        canvas.ClipPath(Shapes.Svg("M0 0 H736 V1024 H0 Z"));
        for (int sheet = 3; sheet < sheets; sheet++)
            DrawSheet(canvas, art, sheet);
        canvas.Restore();
        // This equals the tone of sheet 5: 0.66 - 5 * 0.095 = 0.185, and that sheet is not turned
        // in any issue. The name's shadow thus matches the paper it lies on; change it along with
        // Tone.
        SKColor tone = art.Primary.Toned(0.68f, 0.185f);
        Lettering.Draw(canvas, art.Forename, 368, 882, new(Inter.Medium, 34), SKColors.White.Fade(0.85f), Align.Centre, 600);
        using SKPath name = Lettering.Line(art.Surname, new(Inter.Bold, 86, 0.95f, 0, -0.01f), 610).Placed(368, 958, Align.Centre);
        canvas.Fill(name.Moved(2, 6), tone.Darker(0.5f).Fade(0.6f));
        canvas.Fill(name, art.Foil(SKColors.White, name.Bounds));
        Crest.Draw(canvas, art.Club, 92, 96, 104);
    }

    public override void DrawSurface(SKCanvas canvas, CardArt art)
    {
        Surfaces.Grain(canvas, CardArt.Area, 0.22f);
    }

    protected override void DrawOrnament(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(area, Livery.Spark);
        canvas.Save();
        canvas.ClipRect(area);
        // Hills go from back to front, each lower than the last. Their outer points lie 200 beyond
        // the sides, so the rounded corners stay outside the clip.
        for (int layer = 0; layer < 8; layer++)
        {
            var dice = new Worlds.Dice($"hill {layer}");
            float y = area.Top + (area.Height * (0.1f + (layer * 0.115f)));
            using SKPath hill = Shapes.Smooth(new(area.Left - 200, area.Bottom + 300), new(area.Left - 200, y), new(area.Left + (area.Width * 0.25f), y + dice.Between(-60, 60)),
                new(area.Left + (area.Width * 0.6f), y + dice.Between(-70, 70)), new(area.Right + 200, y), new(area.Right + 200, area.Bottom + 300));
            // The shadow copies are moved up, not down, so they fall on the hill behind.
            for (int depth = 3; depth > 0; depth--)
                canvas.Fill(hill.Moved(0, -depth * 5), SKColors.Black.Fade(0.08f));
            // Dividing by 7f avoids whole-number division and takes the last of the eight hills
            // exactly to the livery's ground.
            canvas.Fill(hill, new SKColor(0xFF7FD6D2).Mix(Livery.Ground, layer / 7f));
        }
        canvas.Restore();
    }
}
