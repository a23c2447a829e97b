using SkiaSharp;
using Velkor.Backend.Pictures.Athletes;
using Velkor.Backend.Pictures.Crests;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Cards.Designs;

/// <summary>Building blocks: circles, quarters and stripes on a grid, each card laid out anew.</summary>
internal sealed class Playground : CardDesign
{
    static readonly SKColor paper = new(0xFFF5EFE4), ink = new(0xFF1B1B20);
    const float cell = 184;

    protected override Livery Livery { get; } = new(paper, ink, new(0xFFE8482E), new(Inter.Bold, 100, 0.94f, 0, -0.04f));

    /// <summary>The second issue is built on black.</summary>
    static SKColor Paper(CardArt art) => art.Issue == 1 ? paper : ink;

    static SKColor Ink(CardArt art) => art.Issue == 1 ? ink : paper;

    public override void DrawGround(SKCanvas canvas, CardArt art)
    {
        canvas.Fill(CardArt.Area, Paper(art));
        var dice = art.Dice("blocks");
        SKColor warm = art.Secondary.Luminance() > 0.7f ? new SKColor(0xFFF2B632) : art.Secondary;
        SKColor[] colours = [art.Primary, warm, art.Primary.Lighter(0.45f), Ink(art), warm.Lighter(0.4f), art.Primary];
        int last = -1;
        for (int row = 0; row < 6; row++)
        {
            for (int column = 0; column < 4; column++)
            {
                int shape = dice.Next(8);
                int colour = dice.Next(colours.Length);
                if (colour == last)
                    colour = (colour + 1) % colours.Length;
                last = colour;
                canvas.Save();
                canvas.Translate((column * cell) + (cell / 2), (row * cell) + (cell / 2) - 40);
                canvas.RotateDegrees(90 * dice.Next(4));
                DrawBlock(canvas, shape, colours[colour], colours[(colour + 2) % colours.Length]);
                canvas.Restore();
            }
        }
    }

    static void DrawBlock(SKCanvas canvas, int shape, SKColor colour, SKColor other)
    {
        const float half = cell / 2;
        var square = new SKRect(-half, -half, half, half);
        switch (shape)
        {
            case 0: canvas.Fill(Shapes.Svg("M-92 -92 A184 184 0 0 1 92 92 L-92 92 Z"), colour); break;
            case 1: canvas.Fill(square, colour); canvas.Disc(0, 0, half, other); break;
            case 2: canvas.Fill(Shapes.Svg("M-92 92 L92 92 L92 -92 Z"), colour); break;
            case 3: canvas.Fill(square, colour); for (int i = 0; i < 4; i++) canvas.Fill(new SKRect(-half, -half + (i * 46), half, -half + (i * 46) + 23), paper); break;
            case 4: canvas.Disc(0, 0, half, colour); canvas.Disc(0, 0, 46, paper); break;
            case 5: canvas.Fill(Shapes.Svg("M-92 -92 A92 92 0 0 1 -92 92 Z M0 -92 A92 92 0 0 1 0 92 Z"), colour); break;
            case 6: canvas.Fill(Patterns.Dots(new(-74, -74, 80, 80), 36, (_, _) => 7), colour); break;
        }
    }

    public override void DrawSubject(SKCanvas canvas, CardArt art)
    {
        canvas.Disc(368, 440, 318, Paper(art));
        canvas.Ring(368, 440, 318, Ink(art), 6);
        Subject.DrawAction(canvas, art.Person, art.Card.Set.Id, new(60, 60, 676, 830), new Lighting(new(-12, -9), IsOnBlack: art.Issue > 1));
    }

    public override void DrawFrame(SKCanvas canvas, CardArt art)
    {
        SKColor ink = Ink(art);
        canvas.Fill(new SKRect(0, 842, 736, 1024), Paper(art));
        canvas.Fill(new SKRect(0, 842, 736, 852), art.Foil(ink, new(0, 830, 736, 860)));
        Lettering.Draw(canvas, art.Surname.ToLowerInvariant(), 40, 940, new(Inter.Bold, 96, 0.94f, 0, -0.04f), ink, Align.Left, 530);
        Lettering.Draw(canvas, $"{art.Forename} / {art.Club.Name}".ToLowerInvariant(), 42, 984, new(Inter.Medium, 25), ink, Align.Left, 530);
        Crest.Draw(canvas, art.Club, 648, 934, 122);
    }

    public override void DrawSurface(SKCanvas canvas, CardArt art)
    {
        Surfaces.Grain(canvas, CardArt.Area, 0.25f);
    }

    protected override void DrawOrnament(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(area, paper);
        var dice = new Worlds.Dice("ornament");
        SKColor[] colours = [new(0xFFE8482E), new(0xFF2357D8), new(0xFFF2B632), ink, new(0xFF2C9C78)];
        canvas.Save();
        canvas.ClipRect(area);
        for (float y = area.Top; y < area.Bottom; y += cell)
        {
            for (float x = area.Left; x < area.Right; x += cell)
            {
                int colour = dice.Next(colours.Length);
                canvas.Save();
                canvas.Translate(x + (cell / 2), y + (cell / 2));
                canvas.RotateDegrees(90 * dice.Next(4));
                DrawBlock(canvas, dice.Next(7), colours[colour], colours[(colour + 2) % colours.Length]);
                canvas.Restore();
            }
        }
        canvas.Restore();
    }
}
