using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Crests;

/// <summary>The short name of a position in a hexagon, white so that it can be tinted. Fits a square of 96.</summary>
internal static class PositionBadge
{
    public static void Draw(SKCanvas canvas, Position position, bool filled)
    {
        using SKPath shape = Shapes.Star(48, 48, 44, 38.1f, 6);
        using SKPath letters = Lettering.Line(position.Abbreviation, new(Inter.Bold, 34, 0.9f), 60).Placed(48, 60, Align.Centre);
        if (filled)
        {
            canvas.Fill(shape.Op(letters, SKPathOp.Difference), SKColors.White);
            return;
        }
        canvas.Stroke(shape, SKColors.White, 5);
        canvas.Fill(letters, SKColors.White);
    }
}
