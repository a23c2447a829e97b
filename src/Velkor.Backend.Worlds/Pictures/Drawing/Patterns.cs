/*
 * Builds ornaments as single paths, which the caller fills, strokes or clips in its own way. Each
 * method gathers its figures in a path builder and returns the detached path, which the caller
 * then owns. Nothing is kept between calls; only Contours draws random numbers, from dice that are
 * handed in, so its result depends on their state. The area says where figures are placed and does
 * not cut them: they may run past its edges, so a caller that needs a sharp edge clips.
 */
using SkiaSharp;

namespace Velkor.Backend.Pictures.Drawing;

/// <summary>Ornaments that fill an area, as shapes.</summary>
internal static class Patterns
{
    /// <summary>Wedges that run out from a point to all sides.</summary>
    public static SKPath Rays(float x, float y, int count, float reach = 1400, float share = 0.5f, float turn = 0)
    {
        using var builder = new SKPathBuilder();
        for (int i = 0; i < count; i++)
        {
            // The circle is split into equal sectors and the wedge takes the first part of its
            // own. With 20 rays and a share of 0.5, a sector is 18 degrees: 9 of wedge, 9 of gap.
            float from = (i * MathF.Tau / count) + turn, to = from + (MathF.Tau / count * share);
            builder.MoveTo(x, y);
            builder.LineTo(x + (reach * MathF.Cos(from)), y + (reach * MathF.Sin(from)));
            builder.LineTo(x + (reach * MathF.Cos(to)), y + (reach * MathF.Sin(to)));
            builder.Close();
        }
        return builder.Detach();
    }

    /// <summary>A grid of dots; <paramref name="radius"/> says how large each one is, from its place.</summary>
    public static SKPath Dots(SKRect area, float step, Func<float, float, float> radius)
    {
        using var builder = new SKPathBuilder();
        int row = 0;
        // Rows lie half a step apart and odd ones are shifted by half a step, so the dots stand on
        // a diagonal grid. With a step of 10 the first row has dots at 0, 10, 20 and the second, 5
        // lower, at 5, 15, 25. The step must be above zero for the loops to end.
        for (float y = area.Top; y <= area.Bottom; y += step * 0.5f, row++)
        {
            for (float x = area.Left + (row % 2 * step * 0.5f); x <= area.Right; x += step)
            {
                float size = radius(x, y);
                // The radius function can leave a place empty by returning 0.4 or less, even a
                // negative number.
                if (size > 0.4f)
                    builder.AddCircle(x, y, size, SKPathDirection.Clockwise);
            }
        }
        return builder.Detach();
    }

    /// <summary>Parallel stripes that lean to the right.</summary>
    public static SKPath Stripes(SKRect area, float step, float width, float lean)
    {
        using var builder = new SKPathBuilder();
        // Starts and ends a lean's width outside the area, or a corner would stay bare. With a
        // lean of 30 and a left edge of 0, the first stripe stands at -30 and its top reaches 0.
        for (float x = area.Left - Math.Abs(lean); x < area.Right + Math.Abs(lean); x += step)
            builder.AddPoly([new(x, area.Bottom), new(x + width, area.Bottom), new(x + width + lean, area.Top), new(x + lean, area.Top)], true);
        return builder.Detach();
    }

    /// <summary>Overlapping arcs in rows, as waves on old prints and scales on fans.</summary>
    public static SKPath Scales(SKRect area, float radius, int rings)
    {
        using var builder = new SKPathBuilder();
        int row = 0;
        // Arcs rise above their centres, so rows centred up to one radius below the area still
        // reach into it.
        for (float y = area.Top; y < area.Bottom + radius; y += radius * 0.5f, row++)
        {
            for (float x = area.Left + (row % 2 * radius); x < area.Right + radius; x += radius * 2)
            {
                for (int ring = 0; ring < rings; ring++)
                {
                    // The rows in front cover all but the upper part of each arc.
                    float size = radius * (1 - (ring / (float)rings));
                    // Angles run clockwise from the right, so 180 to 360 is the upper half. The
                    // outermost ring loses 30 degrees at either end (from 210, over 120), the next
                    // 24; from the sixth ring on the half circle is whole.
                    float hidden = MathF.Max(0, 60 - (ring * 12));
                    builder.AddArc(new(x - size, y - size, x + size, y + size), 180 + (hidden * 0.5f), 180 - hidden);
                }
            }
        }
        return builder.Detach();
    }

    /// <summary>Lines of equal height on a map of smooth hills.</summary>
    public static SKPath Contours(SKRect area, Worlds.Dice dice, int levels, float step = 10)
    {
        (float X, float Y, float Size, float Height)[] hills = new (float, float, float, float)[9];
        // A negative height makes a hollow. The order of the draws matters: another order gives
        // another map from the same dice.
        for (int i = 0; i < hills.Length; i++)
            hills[i] = (dice.Between(area.Left, area.Right), dice.Between(area.Top, area.Bottom), dice.Between(90, 280), dice.Between(-1, 1.2));
        // Adds up bell-shaped hills: each gives its full height at its centre and about 37% of it
        // at a distance of its size.
        float Height(float x, float y)
        {
            float height = 0;
            foreach ((float hillX, float hillY, float size, float top) in hills)
                height += top * MathF.Exp(-(((x - hillX) * (x - hillX)) + ((y - hillY) * (y - hillY))) / (size * size));
            return height;
        }

        // One extra column closes the last cell and one covers the rest of a division: a width of
        // 105 with a step of 10 gives 12 columns, which reach to 110.
        int columns = (int)(area.Width / step) + 2, rows = (int)(area.Height / step) + 2;
        var heights = new float[columns, rows];
        for (int column = 0; column < columns; column++)
        {
            for (int row = 0; row < rows; row++)
                heights[column, row] = Height(area.Left + (column * step), area.Top + (row * step));
        }

        using var builder = new SKPathBuilder();
        // Reserved once, outside the loops, since stack memory is only given back when the method
        // returns. Four is enough: one crossing for each side of a cell.
        Span<SKPoint> crossings = stackalloc SKPoint[4];
        for (int level = 0; level < levels; level++)
        {
            // Levels rise evenly from -0.9 and stop short of 1.2; ten of them end at 0.99.
            float height = -0.9f + (level * 2.1f / levels);
            for (int column = 0; column < columns - 1; column++)
            {
                for (int row = 0; row < rows - 1; row++)
                {
                    float x = area.Left + (column * step), y = area.Top + (row * step);
                    // The corners clockwise from the top left, measured from the level. Where two
                    // neighbours differ in sign, the line passes between them.
                    float a = heights[column, row] - height, b = heights[column + 1, row] - height, c = heights[column + 1, row + 1] - height, d = heights[column, row + 1] - height;
                    int found = 0;
                    // The crossing is found by linear interpolation: with a = 1 and b = -3 it lies
                    // a quarter of the way. The strict comparison also keeps the divisor from
                    // being zero.
                    if (a * b < 0) crossings[found++] = new(x + (step * a / (a - b)), y);
                    if (b * c < 0) crossings[found++] = new(x + step, y + (step * b / (b - c)));
                    if (d * c < 0) crossings[found++] = new(x + (step * d / (d - c)), y + step);
                    if (a * d < 0) crossings[found++] = new(x, y + (step * a / (a - d)));
                    // Crossings are joined in pairs in the order top, right, bottom, left. A
                    // corner exactly on the level can leave an odd one, which is dropped.
                    for (int i = 0; i + 1 < found; i += 2)
                    {
                        builder.MoveTo(crossings[i]);
                        builder.LineTo(crossings[i + 1]);
                    }
                }
            }
        }
        return builder.Detach();
    }

    /// <summary>The fine interlaced curves of banknotes: one wheel rolling round another, drawn several times.</summary>
    public static SKPath Rosette(float x, float y, float radius, int petals, int turns, float depth)
    {
        using var builder = new SKPathBuilder();
        const int steps = 360;
        for (int turn = 0; turn < turns; turn++)
        {
            // Runs to 360 inclusive, so that the last point falls on the first and the curve meets
            // itself.
            for (int i = 0; i <= steps; i++)
            {
                float angle = i * MathF.Tau / steps;
                // The reach swings between radius * (1 - 2 * depth) and radius: a depth of 0.2
                // gives 0.6 to 1 of it. Each turn shifts the wave by an equal part of its period,
                // which makes the curves interlace.
                float reach = radius * (1 - depth + (depth * MathF.Sin((angle * petals) + (turn * MathF.Tau / turns))));
                var point = new SKPoint(x + (reach * MathF.Cos(angle)), y + (reach * MathF.Sin(angle)));
                if (i == 0) builder.MoveTo(point);
                else builder.LineTo(point);
            }
        }
        return builder.Detach();
    }
}
