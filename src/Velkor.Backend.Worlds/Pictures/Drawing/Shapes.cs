/*
 * Builds outlines as paths and moves them, for other drawing code to fill, stroke or clip with.
 * The methods hold no state and return a new path, which the caller owns and disposes. Star
 * computes its corners and leaves the outline to Polygon, and a shift by two distances goes
 * through the matrix version of Moved. Angles are in radians and, as y points down, grow
 * clockwise.
 */
using SkiaSharp;

namespace Velkor.Backend.Pictures.Drawing;

internal static class Shapes
{
    public static SKPath Svg(string data) => SKPath.ParseSvgPathData(data);

    public static SKPath Polygon(params ReadOnlySpan<SKPoint> points)
    {
        using var builder = new SKPathBuilder();
        builder.AddPoly(points, true);
        return builder.Detach();
    }

    /// <summary>A closed shape whose outline runs smoothly through all points.</summary>
    public static SKPath Smooth(params ReadOnlySpan<SKPoint> points)
    {
        using var builder = new SKPathBuilder();
        int count = points.Length;
        // Needs at least one point, since the first is read before the loop.
        builder.MoveTo(points[0]);
        for (int i = 0; i < count; i++)
        {
            // The indices wrap round, so the last point and the first are neighbours. Adding count
            // keeps the first index from being negative: with four points and i = 0, before is
            // point 3.
            SKPoint before = points[(i + count - 1) % count], from = points[i], to = points[(i + 1) % count], after = points[(i + 2) % count];
            // A Catmull-Rom spline written as Bézier curves: the handle at a point follows the
            // line between its two neighbours, at a sixth of its length. Both curves that meet
            // there share that direction, so no corner shows.
            builder.CubicTo(
                new(from.X + ((to.X - before.X) / 6), from.Y + ((to.Y - before.Y) / 6)),
                new(to.X - ((after.X - from.X) / 6), to.Y - ((after.Y - from.Y) / 6)),
                to);
        }
        builder.Close();
        return builder.Detach();
    }

    /// <summary>A limb: two discs of different size and all that lies between them.</summary>
    public static SKPath Taper(SKPoint from, float fromRadius, SKPoint to, float toRadius)
    {
        float angle = MathF.Atan2(to.Y - from.Y, to.X - from.X);
        float distance = SKPoint.Distance(from, to);
        // The angle from the axis at which a straight edge touches both discs. Equal radii give 90
        // degrees, so the edges run parallel. The limits keep the division and Acos valid when the
        // discs coincide or one lies inside the other.
        float lean = MathF.Acos(Math.Clamp((fromRadius - toRadius) / Math.Max(distance, 0.01f), -1, 1));
        SKPoint On(SKPoint centre, float radius, float at) => new(centre.X + (radius * MathF.Cos(at)), centre.Y + (radius * MathF.Sin(at)));

        using var builder = new SKPathBuilder();
        builder.MoveTo(On(from, fromRadius, angle + lean));
        // Goes round the back of the first disc. The sizes Large and Small expect that disc to be
        // at least as big as the other: its arc then spans 180 degrees or more, the second 180 or
        // less.
        builder.ArcTo(fromRadius, fromRadius, 0, SKPathArcSize.Large, SKPathDirection.Clockwise, On(from, fromRadius, angle - lean).X, On(from, fromRadius, angle - lean).Y);
        builder.LineTo(On(to, toRadius, angle - lean));
        builder.ArcTo(toRadius, toRadius, 0, SKPathArcSize.Small, SKPathDirection.Clockwise, On(to, toRadius, angle + lean).X, On(to, toRadius, angle + lean).Y);
        builder.Close();
        return builder.Detach();
    }

    /// <summary>
    /// The position is the centre, and width and height are whole extents, not radii.
    /// </summary>
    public static SKPath Oval(float x, float y, float width, float height)
    {
        using var builder = new SKPathBuilder();
        builder.AddOval(new(x - (width / 2), y - (height / 2), x + (width / 2), y + (height / 2)), SKPathDirection.Clockwise);
        return builder.Detach();
    }

    public static SKPath Rounded(SKRect area, float radius)
    {
        using var builder = new SKPathBuilder();
        builder.AddRoundRect(area, radius, radius, SKPathDirection.Clockwise);
        return builder.Detach();
    }

    /// <summary>A star, or a regular polygon when both radii lie on one line.</summary>
    public static SKPath Star(float x, float y, float outer, float inner, int points, float turn = 0)
    {
        var corners = new SKPoint[points * 2];
        for (int i = 0; i < corners.Length; i++)
        {
            float radius = i % 2 == 0 ? outer : inner;
            // A quarter turn is taken off so that the first outer corner points up. Five points
            // make ten corners, 36 degrees apart.
            float angle = turn - (MathF.PI / 2) + (i * MathF.PI / points);
            corners[i] = new(x + (radius * MathF.Cos(angle)), y + (radius * MathF.Sin(angle)));
        }
        return Polygon(corners);
    }

    /// <summary>
    /// The given path stays as it was, so both it and the result need disposing.
    /// </summary>
    public static SKPath Moved(this SKPath path, SKMatrix matrix)
    {
        var moved = new SKPath();
        path.Transform(in matrix, moved);
        return moved;
    }

    public static SKPath Moved(this SKPath path, float x, float y) => path.Moved(SKMatrix.CreateTranslation(x, y));
}
