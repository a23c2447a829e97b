using SkiaSharp;
using Velkor.Backend.Pictures.Athletes;
using Velkor.Backend.Pictures.Crests;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Cards.Designs;

/// <summary>Speed: hard diagonals, and the athlete trailing echoes in the club's colour.</summary>
internal sealed class Velocity : CardDesign
{
    protected override Livery Livery { get; } = new(new(0xFF15151B), SKColors.White, new(0xFFFF4B2B), new(Inter.Bold, 100, 0.84f, 0.2f, Heavy: true));

    public override void DrawGround(SKCanvas canvas, CardArt art)
    {
        SKColor sky = art.Issue == 2 ? Colours.Ink : art.Issue == 3 ? art.Primary.Toned(0.4f, 0.85f) : new SKColor(0xFFF4F4F2);
        canvas.Fill(CardArt.Area, sky);
        if (art.Issue == 3)
            canvas.Fill(Patterns.Dots(new(0, 0, 736, 620), 24, (x, y) => 11 * Math.Clamp(1 - ((y + (x * 0.76f)) / 640), 0, 1)), art.Primary.Toned(0.5f, 0.7f));
        SKColor second = art.Secondary.Luminance() > 0.8f ? art.Accent : art.Secondary;
        canvas.Fill(Shapes.Polygon(new(0, 1024), new(0, 620), new(736, 60), new(736, 1024)), art.Primary);
        canvas.Fill(Shapes.Polygon(new(0, 620), new(736, 60), new(736, 0), new(620, 0), new(0, 470)), second);
        using SKPath stripes = Patterns.Stripes(CardArt.Area, 26, 9, 420);
        canvas.Within(Shapes.Polygon(new(0, 1024), new(0, 860), new(736, 300), new(736, 1024)), () => canvas.Fill(stripes, art.Primary.Darker(0.35f)));
        var dice = art.Dice("lines");
        for (int i = 0; i < 26; i++)
        {
            float x = dice.Between(-200, 700), y = dice.Between(0, 1024), length = dice.Between(120, 420), width = dice.Between(2, 11);
            canvas.Line(x, y, x + length, y - (length * 0.761f), (i % 3 == 0 ? second : SKColors.White).Fade(dice.Between(0.25, 0.8)), width);
        }
        using SKPath number = Lettering.Line($"{art.Person.Number}", new(Inter.Bold, 560, 0.72f, 0.22f)).Placed(20, 440);
        canvas.Stroke(number, art.Issue == 2 ? second : art.Primary, 9);
    }

    public override void DrawSubject(SKCanvas canvas, CardArt art)
    {
        var lighting = new Lighting(new(-12, -9), null);
        for (int echo = 3; echo > 0; echo--)
        {
            SKColor tint = echo % 2 == 0 ? art.Primary.Darker(0.3f) : art.Secondary;
            float shift = echo * 62;
            canvas.Filtered(SKColorFilter.CreateBlendMode(tint.Fade(0.62f - (echo * 0.13f)), SKBlendMode.SrcIn),
                () => Subject.DrawAction(canvas, art.Person, art.Card.Set.Id, SKRect.Create(60 - shift, 50 + (shift * 0.5f), 640, 840), lighting));
        }
        Subject.DrawAction(canvas, art.Person, art.Card.Set.Id, SKRect.Create(60, 50, 640, 840), lighting);
    }

    public override void DrawFrame(SKCanvas canvas, CardArt art)
    {
        using SKPath plate = Shapes.Polygon(new(0, 1024), new(0, 872), new(736, 800), new(736, 1024));
        canvas.Fill(plate, Colours.Ink);
        using SKPath edge = Shapes.Polygon(new(0, 872), new(736, 800), new(736, 814), new(0, 886));
        canvas.Fill(edge, art.Foil(art.Secondary));
        canvas.Save();
        canvas.Skew(0, -0.098f);
        Lettering.Draw(canvas, art.Forename.ToUpperInvariant(), 46, 930, new(Inter.SemiBold, 30, 1, 0.2f, 0.14f), SKColors.White.Fade(0.8f));
        using SKPath name = Lettering.Line(art.Surname.ToUpperInvariant(), new(Inter.Bold, 92, 0.84f, 0.2f, Heavy: true), 520).Placed(42, 1004);
        canvas.Fill(name, art.Foil(SKColors.White, name.Bounds));
        canvas.Restore();
        Crest.Draw(canvas, art.Club, 652, 900, 120);
    }

    public override void DrawSurface(SKCanvas canvas, CardArt art)
    {
        Surfaces.Grain(canvas, CardArt.Area, 0.15f);
    }

    protected override void DrawOrnament(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(area, Livery.Ground);
        canvas.Save();
        canvas.ClipRect(area);
        float lean = area.Height * 0.9f;
        canvas.Fill(Patterns.Stripes(area, 30, 10, lean), SKColors.White.Fade(0.06f));
        canvas.Fill(Patterns.Stripes(area, area.Width * 1.5f, area.Width * 0.34f, lean), Livery.Spark);
        canvas.Fill(Patterns.Stripes(area, area.Width * 1.5f, area.Width * 0.05f, lean).Moved(area.Width * 0.4f, 0), SKColors.White);
        canvas.Restore();
    }
}
