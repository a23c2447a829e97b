using SkiaSharp;
using Velkor.Backend.Pictures.Athletes;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Cards.Designs;

/// <summary>Cut in wood and printed by hand: a low sun, rolling waves, the name running down a strip of paper.</summary>
internal sealed class Woodblock : CardDesign
{
    static readonly SKColor paper = new(0xFFF3E8D2), ink = new(0xFF1E2433), vermilion = new(0xFFD8412F);

    protected override Livery Livery { get; } = new(paper, ink, vermilion, new(Inter.Bold, 100, 0.8f, 0, 0.04f));

    public override void DrawGround(SKCanvas canvas, CardArt art)
    {
        canvas.Fill(CardArt.Area, paper);
        // The second issue plays by moonlight.
        bool night = art.Issue > 1;
        SKColor sky = night ? new SKColor(0xFF1F2E5C) : art.Primary.Toned(0.5f, 0.45f);
        canvas.Fill(CardArt.Area, SKShader.CreateLinearGradient(new(0, 0), new(0, night ? 900 : 420), [sky, night ? sky.Mix(art.Primary, 0.4f).Lighter(0.25f) : sky.WithAlpha(0)], SKShaderTileMode.Clamp));
        using SKPath sun = Shapes.Oval(330, 400, 500, 500);
        canvas.Fill(sun, art.Foil(night ? new SKColor(0xFFF2D27A) : vermilion, sun.Bounds));
        // Mist in front of the sun.
        foreach ((float x, float y, float width) in (ReadOnlySpan<(float, float, float)>)[(-40, 520, 330), (330, 560, 380), (60, 268, 200)])
            canvas.Fill(Shapes.Rounded(new(x, y, x + width, y + 24), 12), paper);
        DrawWaves(canvas, art);
    }

    static void DrawWaves(SKCanvas canvas, CardArt art)
    {
        SKColor deep = art.Primary.Toned(0.55f, 0.26f), foam = paper;
        for (int row = 0; row < 7; row++)
        {
            float y = 792 + (row * 42);
            for (int column = -1; column < 8; column++)
            {
                float x = (column * 108) + (row % 2 * 54);
                for (int ring = 0; ring < 4; ring++)
                    canvas.Disc(x, y, 60 - (ring * 14), ring % 2 == 0 ? foam : deep.Lighter(row * 0.03f));
                canvas.Ring(x, y, 60, ink, 2.5f);
            }
        }
    }

    public override void DrawSubject(SKCanvas canvas, CardArt art) =>
        Subject.DrawAction(canvas, art.Person, art.Card.Set.Id, new(44, 70, 596, 880), new Lighting(new(-11, -9), paper));

    public override void DrawFrame(SKCanvas canvas, CardArt art)
    {
        var strip = new SKRect(618, 40, 702, 800);
        canvas.Fill(strip, paper);
        canvas.Stroke(Shapes.Rounded(strip, 0), ink, 3);
        canvas.Stroke(Shapes.Rounded(new(625, 47, 695, 793), 0), ink, 1.2f);
        canvas.Save();
        canvas.Translate(637, 66);
        canvas.RotateDegrees(90);
        Lettering.Draw(canvas, art.Surname.ToUpperInvariant(), 0, -2, new(Inter.Bold, 62, 0.8f, 0, 0.05f), ink, Align.Left, 500);
        Lettering.Draw(canvas, art.Forename, 704, 0, new(Inter.Medium, 30), ink, Align.Right, 180);
        canvas.Restore();
        using SKPath seal = Shapes.Rounded(new(618, 820, 702, 904), 10);
        canvas.Fill(seal, art.Foil(vermilion, seal.Bounds));
        Crests.Charges.Draw(canvas, art.Club.Emblem, 660, 862, 60, paper, vermilion);
        canvas.Stroke(Shapes.Rounded(new(16, 16, 720, 1008), 18), ink, 5);
        canvas.Stroke(Shapes.Rounded(new(6, 6, 730, 1018), 28), paper, 14);
    }

    public override void DrawSurface(SKCanvas canvas, CardArt art)
    {
        Surfaces.Grain(canvas, CardArt.Area, 0.45f);
    }

    protected override void DrawOrnament(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(area, paper);
        canvas.Disc(area.MidX, area.MidY - (area.Height * 0.08f), area.Width * 0.32f, vermilion);
        canvas.Save();
        canvas.ClipRect(new(area.Left, area.MidY + (area.Height * 0.12f), area.Right, area.Bottom));
        canvas.Fill(area, new SKColor(0xFFE5D7BA));
        canvas.Stroke(Patterns.Scales(new(area.Left, area.MidY, area.Right, area.Bottom), 54, 4), new SKColor(0xFF2E4A78), 5);
        canvas.Restore();
    }
}
