/*
 * Paints a card as an old botanical sheet: stained paper with fern prints, a pinned portrait, a
 * name label and a wax seal. The Draw overrides add layers to one canvas and keep no state between
 * calls, so each covers what is there already; the label and seal lie over the portrait only if
 * DrawFrame runs after DrawSubject. DrawFern serves both the card's ground and DrawOrnament, which
 * fills a given area from the livery alone, without a card.
 */
using SkiaSharp;
using Velkor.Backend.Pictures.Crests;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Cards.Designs;

/// <summary>A sheet from a collector's cabinet: browned paper, a pinned specimen, a label in a careful hand.</summary>
internal sealed class Herbarium : CardDesign
{
    static readonly SKColor paper = new(0xFFF0E4C6), ink = new(0xFF3A2E22), wax = new(0xFFA8322A);

    protected override Livery Livery { get; } = new(new(0xFF29402F), paper, new(0xFFC99A4B), new(Inter.Medium, 100, 0.96f, 0, 0.02f));

    public override void DrawGround(SKCanvas canvas, CardArt art)
    {
        canvas.Fill(CardArt.Area, paper);
        // Each stain takes four values from this dice in argument order: x, y, size and strength.
        // An extra draw in the loop would shift all the stains after it.
        var dice = art.Dice("stains");
        for (int i = 0; i < 26; i++)
            canvas.Glow(dice.Between(0, 736), dice.Between(0, 1024), dice.Between(20, 150), new SKColor(0xFFB98A4A).Fade(dice.Between(0.04, 0.14)), SKBlendMode.Multiply);
        // Ferns that left their print on the paper.
        for (int fern = 0; fern < 2; fern++)
        {
            canvas.Save();
            // Moving before turning puts the root of the stem at this point and swings the fern
            // about it. Save and Restore keep the first fern's placement from carrying over to the
            // second.
            canvas.Translate(fern == 0 ? 90 : 660, fern == 0 ? 860 : 800);
            canvas.RotateDegrees(fern == 0 ? 16 : -18);
            DrawFern(canvas, art.Primary.Mix(paper, 0.78f));
            canvas.Restore();
        }
        canvas.Stroke(Shapes.Rounded(new(34, 34, 702, 990), 0), ink.Fade(0.75f), 3);
        canvas.Stroke(Shapes.Rounded(new(44, 44, 692, 980), 0), ink.Fade(0.6f), 1.2f);
    }

    static void DrawFern(SKCanvas canvas, SKColor colour)
    {
        // The fern grows from the origin towards negative y, which is up on the canvas, so callers
        // place it by its root.
        canvas.Stroke(Shapes.Svg("M0 0 Q-10 -300 30 -640"), colour, 5);
        for (int leaf = 0; leaf < 22; leaf++)
        {
            // Leaf 0 sits at y -30 with a length of about 44, leaves 9 and 10 reach almost 120,
            // and leaf 21 ends at -597 with about 15, short of the stem's tip at -640.
            float y = -30 - (leaf * 27), length = 120 * MathF.Sin((leaf + 3) / 25f * MathF.PI);
            // One path holds a leaf and its mirror image, made by negating the length. Invariant
            // formatting is needed because a decimal comma would break the path's numbers.
            canvas.Fill(Shapes.Svg(FormattableString.Invariant($"M0 {y} Q{length * 0.5f} {y - 34} {length} {y - 40} Q{length * 0.6f} {y - 4} 0 {y} Z M0 {y} Q{-length * 0.5f} {y - 34} {-length} {y - 40} Q{-length * 0.6f} {y - 4} 0 {y} Z")), colour);
        }
    }

    public override void DrawSubject(SKCanvas canvas, CardArt art)
    {
        // SrcIn keeps only the portrait's coverage and replaces its colours with a translucent
        // brown. Set 8 right and 16 down from the real portrait at the same scale, it becomes its
        // shadow.
        canvas.Filtered(SKColorFilter.CreateBlendMode(new SKColor(0x553A2A1A), SKBlendMode.SrcIn), () => Subject.DrawPortrait(canvas, art.Person, 376, 386, 1.16f));
        Subject.DrawPortrait(canvas, art.Person, 368, 370, 1.16f);
        canvas.Disc(372, 408, 9, SKColors.Black.Fade(0.3f));
        canvas.Disc(368, 402, 9, new SKColor(0xFFC9CED6));
        canvas.Disc(365, 399, 3, SKColors.White);
    }

    public override void DrawFrame(SKCanvas canvas, CardArt art)
    {
        var label = new SKRect(92, 772, 644, 942);
        // Only top and bottom change, so the shadow shows as a strip 8 high below the label.
        canvas.Fill(label with { Top = 778, Bottom = 950 }, SKColors.Black.Fade(0.18f));
        canvas.Fill(label, new SKColor(0xFFFBF4E2));
        canvas.Stroke(Shapes.Rounded(SKRect.Inflate(label, -9, -9), 0), art.Foil(ink, label), 5);
        Lettering.Draw(canvas, $"{art.Forename} {art.Surname}", 368, 846, new(Inter.Medium, 54, 0.94f, 0.2f), ink, Align.Centre, 500);
        canvas.Line(130, 868, 606, 868, ink.Fade(0.5f), 1.5f);
        Lettering.Draw(canvas, $"{art.Club.Name}, {art.Person.BirthYear}", 126, 898, new(Inter.Medium, 25, 1, 0.14f), ink);
        Lettering.Draw(canvas, art.Person.Position.Name, 126, 920, new(Inter.Medium, 18, 1, 0, 0.06f), ink.Fade(0.7f));
        Lettering.Draw(canvas, $"Fig. {art.Card.Number}", 72, 92, new(Inter.Medium, 28, 1, 0.16f), ink);
        Lettering.Draw(canvas, $"Plate {art.Person.Number:000}", 664, 92, new(Inter.Medium, 28, 1, 0.16f), ink, Align.Right);

        using SKPath seal = Shapes.Smooth(new(602, 872), new(640, 862), new(676, 884), new(688, 926), new(668, 962), new(626, 974), new(590, 956), new(578, 912));
        // The shadow goes down first, then the wax, the ring and the emblem, each on top of the
        // last.
        canvas.Fill(seal.Moved(3, 6), SKColors.Black.Fade(0.3f));
        canvas.Fill(seal, art.Foil(wax, seal.Bounds));
        canvas.Ring(633, 918, 38, SKColors.Black.Fade(0.25f), 4);
        Charges.Draw(canvas, art.Club.Emblem, 633, 918, 48, wax.Lighter(0.45f), wax.Darker(0.3f));
    }

    public override void DrawSurface(SKCanvas canvas, CardArt art)
    {
        Surfaces.Grain(canvas, CardArt.Area, 0.4f);
        Surfaces.Vignette(canvas, CardArt.Area, 0.22f);
    }

    protected override void DrawOrnament(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(area, Livery.Ground);
        canvas.Save();
        canvas.ClipRect(area);
        for (int fern = 0; fern < 7; fern++)
        {
            canvas.Save();
            // Dividing by 6 puts the first and last of the seven ferns on the left and right
            // edges. Odd ones are raised by 240, and since roots and tips fall outside the area,
            // the clip is needed.
            canvas.Translate(area.Left + (area.Width * fern / 6), area.Bottom + 40 - (fern % 2 * 240));
            canvas.RotateDegrees((fern * 9) - 27);
            DrawFern(canvas, Livery.Ground.Lighter(0.05f + (fern % 3 * 0.04f)));
            canvas.Restore();
        }
        canvas.Restore();
        canvas.Stroke(Shapes.Rounded(SKRect.Inflate(area, -24, -24), 0), Livery.Spark, 3);
    }
}
