using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Cards;

/// <summary>
/// What a rare printing does to a card, whatever its design: the ground turns to metal, glass or ink, the edge shines,
/// and a tab tells how few there are.
/// </summary>
internal static class Finishing
{
    static readonly SKColor award = new(0xFFEDBB45);

    public static void DrawGround(SKCanvas canvas, CardArt art, Action drawGround)
    {
        if (Recolouring(art) is float[] matrix)
            canvas.Filtered(SKColorFilter.CreateColorMatrix(matrix), drawGround);
        else
            drawGround();
        DrawTexture(canvas, art);
    }

    /// <summary>What becomes of a colour of the ground.</summary>
    public static SKColor Recoloured(CardArt art, SKColor colour)
    {
        if (Recolouring(art) is not float[] matrix)
            return colour;
        byte Row(int start) => (byte)Math.Clamp((matrix[start] * colour.Red) + (matrix[start + 1] * colour.Green) + (matrix[start + 2] * colour.Blue) + (matrix[start + 4] * 255), 0, 255);
        return new SKColor(Row(0), Row(5), Row(10), colour.Alpha);
    }

    /// <summary>Takes most of the colour out and puts the printing's own in.</summary>
    static float[]? Recolouring(CardArt art) => art.Parallel.Finish switch
    {
        Finish.Tint => Duotone(art.Colour.Darker(0.72f), art.Colour.Lighter(0.62f), 0.8f),
        Finish.Metal => Duotone(art.Colour.Darker(0.7f), art.Colour.Lighter(0.75f), 0.92f),
        Finish.Ink => Duotone(new(0xFF050507), new(0xFF6E6E7C), 0.96f),
        Finish.Gem => Duotone(art.Colour.Darker(0.75f), new(0xFFFFD3E4), 0.9f),
        _ => null,
    };

    static float[] Duotone(SKColor dark, SKColor light, float strength)
    {
        float Row(byte from, byte to) => (to - from) / 255f;
        float red = Row(dark.Red, light.Red), green = Row(dark.Green, light.Green), blue = Row(dark.Blue, light.Blue), own = 1 - strength;
        return
        [
            own + (strength * red * 0.3f), strength * red * 0.59f, strength * red * 0.11f, 0, strength * dark.Red / 255f,
            strength * green * 0.3f, own + (strength * green * 0.59f), strength * green * 0.11f, 0, strength * dark.Green / 255f,
            strength * blue * 0.3f, strength * blue * 0.59f, own + (strength * blue * 0.11f), 0, strength * dark.Blue / 255f,
            0, 0, 0, 1, 0,
        ];
    }

    static void DrawTexture(SKCanvas canvas, CardArt art)
    {
        switch (art.Parallel.Finish)
        {
            case Finish.Metal:
                canvas.Fill(CardArt.Area, Foil.Metal(CardArt.Area, art.Colour), SKBlendMode.Overlay, 0.55f);
                break;
            case Finish.Prism:
                DrawShards(canvas, art, 0.62f);
                break;
            case Finish.Ink:
                canvas.Fill(Patterns.Stripes(CardArt.Area, 9, 3, 500), SKColors.White.Fade(0.07f));
                break;
            case Finish.Gem:
                DrawShards(canvas, art, 0.35f);
                break;
        }
    }

    /// <summary>Broken rainbow light, as from cut glass.</summary>
    static void DrawShards(SKCanvas canvas, CardArt art, float strength)
    {
        Dice dice = art.Dice("shards");
        canvas.Fill(CardArt.Area, Foil.Rainbow(CardArt.Area), SKBlendMode.Overlay, strength);
        for (int i = 0; i < 46; i++)
        {
            float x = dice.Between(-80, 780), y = dice.Between(-80, 1060), size = dice.Between(70, 260), turn = dice.Between(0, 6.2);
            using SKPath shard = Shapes.Polygon(
                new(x, y), new(x + (size * MathF.Cos(turn)), y + (size * MathF.Sin(turn))), new(x + (size * MathF.Cos(turn + 0.5f)), y + (size * MathF.Sin(turn + 0.5f))));
            canvas.Fill(shard, SKColor.FromHsl(dice.Between(0, 360), 90, 72).Fade(0.30f), i % 2 == 0 ? SKBlendMode.Screen : SKBlendMode.SoftLight);
        }
    }

    public static void DrawEdge(SKCanvas canvas, CardArt art)
    {
        if (art.Card.IsAward)
        {
            DrawBand(canvas, Foil.Metal(CardArt.Area, award));
            DrawTab(canvas, "★ AWARD", Foil.Metal(new(-90, -38, 90, 0), award));
            return;
        }
        if (art.Parallel.Finish == Finish.Paper)
            return;
        DrawBand(canvas, art.Parallel.Finish == Finish.Ink ? SKShader.CreateColor(Colours.Ink) : art.Foil(SKColors.White));
        if (art.Parallel.PrintRun > 0)
            DrawTab(canvas, art.Parallel.PrintRun == 1 ? "1 OF 1" : $"/{art.Parallel.PrintRun}", art.Foil(SKColors.White, new(-90, -38, 90, 0)));
    }

    static void DrawBand(SKCanvas canvas, SKShader foil)
    {
        canvas.Stroke(Shapes.Rounded(CardArt.Area, CardArt.Corner), foil, 24);
        canvas.Stroke(Shapes.Rounded(SKRect.Inflate(CardArt.Area, -12, -12), CardArt.Corner - 10), SKColors.Black.Fade(0.35f), 2);
    }

    /// <summary>A tab at the right edge. Takes over the foil.</summary>
    static void DrawTab(SKCanvas canvas, string text, SKShader foil)
    {
        using SKPath letters = Lettering.Line(text, new(Inter.Bold, 27, 0.9f, 0, 0.04f)).Placed(0, -9, Align.Centre);
        float half = (letters.Bounds.Width / 2) + 24;
        canvas.Save();
        canvas.Translate(CardArt.Width, CardArt.Height / 2);
        canvas.RotateDegrees(-90);
        canvas.Fill(Shapes.Polygon(new(-half - 12, 0), new(-half, -38), new(half, -38), new(half + 12, 0)), foil);
        canvas.Fill(letters, Colours.Ink);
        canvas.Restore();
    }
}
