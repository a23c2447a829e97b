using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Cards;

/// <summary>The back that all cards of an edition share until they are turned: it tells nothing, and looks the same from above and below.</summary>
internal static class PlainBack
{
    const float seam = 430, depth = -150;

    static readonly SKColor gold = new(0xFFF0BE55);

    public static void Draw(SKCanvas canvas, World world)
    {
        bool isSport = Subject.IsAthlete(world.People[0]);
        SKColor lacquer = isSport ? new(0xFFC23A2B) : Colours.Of(world.Clubs[0].Primary).Toned(0.6f, 0.36f), deep = isSport ? new(0xFF7D1524) : lacquer.Darker(0.62f);
        canvas.ClipRoundRect(new SKRoundRect(CardArt.Area, CardArt.Corner), SKClipOperation.Intersect, true);
        canvas.Fill(CardArt.Area, Colours.Cream);
        using SKPath field = Shapes.Rounded(SKRect.Inflate(CardArt.Area, -34, -34), 20);
        canvas.Fill(field, SKShader.CreateRadialGradient(new(368, 512), 620, [lacquer.Lighter(0.12f), lacquer, deep], [0, 0.45f, 1], SKShaderTileMode.Clamp));
        canvas.Within(field, () =>
        {
            canvas.Stroke(Patterns.Scales(SKRect.Inflate(CardArt.Area, 20, 20), 46, 3), Colours.Cream.Fade(0.17f), 3);
            DrawEnd(canvas, deep, isSport);
            canvas.RotateDegrees(180, 368, 512);
            DrawEnd(canvas, deep, isSport);
            canvas.RotateDegrees(180, 368, 512);
            DrawMiddle(canvas, deep);
        });
        canvas.Stroke(field, gold, 5);
        Surfaces.Grain(canvas, CardArt.Area, 0.16f);
    }

    /// <summary>What comes in from the short sides: the seam of a ball, or a rising moon with stars around it.</summary>
    static void DrawEnd(SKCanvas canvas, SKColor deep, bool isBall)
    {
        canvas.Disc(368, depth, seam, deep.Fade(0.55f));
        canvas.Ring(368, depth, seam, gold, 5);
        canvas.Ring(368, depth, seam - 18, gold.Fade(0.6f), 2);
        for (int stitch = -13; stitch <= 13; stitch++)
        {
            float angle = (MathF.PI / 2) + (stitch * 0.062f);
            canvas.Save();
            canvas.Translate(368 + (seam * MathF.Cos(angle)), depth + (seam * MathF.Sin(angle)));
            canvas.RotateDegrees((angle * 180 / MathF.PI) - 90);
            if (isBall)
                canvas.Stroke(Shapes.Svg("M-8 -17 L0 0 L8 -17 M-8 17 L0 0"), Colours.Cream, 4.5f);
            else if (stitch % 2 == 0)
                canvas.Fill(Shapes.Star(0, 30, stitch % 4 == 0 ? 17 : 10, 4, 4), Colours.Cream);
            canvas.Restore();
        }
    }

    static void DrawMiddle(SKCanvas canvas, SKColor deep)
    {
        canvas.Stroke(Patterns.Rosette(368, 512, 236, 12, 8, 0.24f), gold.Fade(0.75f), 2.2f);
        canvas.Disc(368, 512, 142, deep);
        canvas.Ring(368, 512, 142, gold, 6);
        canvas.Ring(368, 512, 128, gold.Fade(0.6f), 2);
        using SKPath star = Shapes.Star(368, 512, 112, 34, 4);
        canvas.Fill(star, Foil.Metal(star.Bounds, gold));
        canvas.Fill(Shapes.Star(368, 512, 54, 17, 4, MathF.PI / 4), Colours.Cream);
        canvas.Disc(368, 512, 13, deep);
    }
}
