/*
 * Stacks discs of shrinking radius into a ringed roundel, clips rays and waves to the innermost
 * one, and sets the outlined letters and three stars on top.
 */
using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Crests;

/// <summary>A roundel with the league's letters. Fits a square of 240.</summary>
internal static class LeagueLogo
{
    static readonly SKColor[] fields = [new(0xFF0F3D6E), new(0xFF7A2431), new(0xFF2B2466), new(0xFF1F5A43)];

    public static void Draw(SKCanvas canvas, League league)
    {
        // The first letter's code and the order choose the field: 'P' (80) with order 2 gives 82 %
        // 4, so the third colour. The short name must not be empty.
        SKColor field = fields[(league.Order + league.ShortName[0]) % fields.Length], gold = new(0xFFF0C56A);
        canvas.Disc(120, 120, 114, field.Darker(0.5f));
        canvas.Disc(120, 120, 108, gold);
        canvas.Disc(120, 120, 101, field);
        canvas.Within(Shapes.Oval(120, 120, 202, 202), () =>
        {
            canvas.Fill(Patterns.Rays(120, 120, 24, 120), SKColors.White.Fade(0.07f));
            canvas.Fill(Shapes.Svg("M0 148 Q60 128 120 148 T240 148 L240 164 Q180 184 120 164 T0 164 Z M0 176 Q60 156 120 176 T240 176 L240 240 L0 240 Z"), gold.Fade(0.9f));
        });
        using SKPath letters = Lettering.Line(league.ShortName, new(Inter.Bold, 78, 0.84f, 0, 0.01f, true), 172).Placed(120, 128, Align.Centre);
        // Stroked first, so that the white fill covers the inner half and leaves a rim of 6.
        canvas.Stroke(letters, field.Darker(0.5f), 12);
        canvas.Fill(letters, SKColors.White);
        canvas.Fill(Shapes.Star(120, 44, 15, 6, 5), gold);
        canvas.Fill(Shapes.Star(84, 50, 10, 4, 5), gold);
        canvas.Fill(Shapes.Star(156, 50, 10, 4, 5), gold);
    }
}
