using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Athletes;

/// <summary>
/// Turns what is drawn from the front a little to one side, as if it lay on a cylinder: its middle moves there, the far half grows narrow and
/// the near one wide, and its edges stay where they are.
/// </summary>
/// <param name="Shift">How far the middle moves, to the right when positive; less than half of <paramref name="Reach"/>.</param>
/// <param name="Reach">How far the edges are from the middle.</param>
internal readonly record struct Turn(float Shift, float Reach)
{
    public float At(float x) => Math.Abs(x) < Reach ? x + (Shift * (1 - (x * x / (Reach * Reach)))) : x;

    /// <param name="side">-1 mirrors the shape before it is turned.</param>
    public SKPath Svg(string data, int side = 1)
    {
        using SKPath flat = Shapes.Svg(data);
        return On(flat, side);
    }

    public SKPath On(SKPath flat, int side = 1)
    {
        using var turned = new SKPathBuilder();
        using SKPath.RawIterator steps = flat.CreateRawIterator();
        Span<SKPoint> points = stackalloc SKPoint[4];
        while (steps.Next(points) is var step && step != SKPathVerb.Done)
        {
            foreach (ref SKPoint point in points)
                point.X = At(point.X * side);
            switch (step)
            {
                case SKPathVerb.Move: turned.MoveTo(points[0]); break;
                case SKPathVerb.Line: turned.LineTo(points[1]); break;
                case SKPathVerb.Quad: turned.QuadTo(points[1], points[2]); break;
                case SKPathVerb.Conic: turned.ConicTo(points[1], points[2], steps.ConicWeight()); break;
                case SKPathVerb.Cubic: turned.CubicTo(points[1], points[2], points[3]); break;
                case SKPathVerb.Close: turned.Close(); break;
            }
        }
        return turned.Detach();
    }
}
