using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Athletes;

/// <summary>One piece of a figure, with the side that lies in shadow and the edge that catches the light from behind.</summary>
internal static class Part
{
    public static void Shaded(this SKCanvas canvas, SKPath shape, SKColor colour, Lighting lighting, float depth = 1)
    {
        if (lighting.Line is SKColor line)
        {
            canvas.Fill(shape, SKColors.Black);
            canvas.Stroke(shape, line, 3.4f);
            return;
        }
        canvas.Fill(shape, colour);
        canvas.Save();
        canvas.ClipPath(shape, SKClipOperation.Intersect, true);
        Edge(canvas, shape, new(lighting.Reach.X * depth, lighting.Reach.Y * depth), colour.Darker(0.48f));
        if (lighting.Rim is SKColor rim)
            Edge(canvas, shape, new(-lighting.Reach.X * 0.34f, -lighting.Reach.Y * 0.34f), rim);
        canvas.Restore();
    }

    static void Edge(SKCanvas canvas, SKPath shape, SKPoint shift, SKColor colour)
    {
        using SKPath moved = shape.Moved(shift.X, shift.Y);
        canvas.Save();
        canvas.ClipPath(moved, SKClipOperation.Difference, true);
        canvas.Fill(shape, colour);
        canvas.Restore();
    }

    /// <summary>A limb that swells a little after its upper joint, as muscles and trousers do.</summary>
    public static SKPath Limb(SKPoint from, float fromWidth, SKPoint to, float toWidth, float bulge = 0.12f)
    {
        SKPoint along = new(to.X - from.X, to.Y - from.Y);
        float length = Math.Max(along.Length, 1);
        along = new(along.X / length, along.Y / length);
        SKPoint across = new(-along.Y, along.X);
        SKPoint At(float distance, float side) => new(from.X + (along.X * distance) + (across.X * side), from.Y + (along.Y * distance) + (across.Y * side));
        float middle = (((fromWidth * 0.6f) + (toWidth * 0.4f)) * (1 + bulge));
        return Shapes.Smooth(
            At(-fromWidth * 0.9f, 0), At(-fromWidth * 0.3f, fromWidth * 0.9f), At(length * 0.36f, middle), At(length * 0.96f, toWidth),
            At(length + (toWidth * 0.8f), 0), At(length * 0.96f, -toWidth), At(length * 0.36f, -middle), At(-fromWidth * 0.3f, -fromWidth * 0.9f));
    }
}

/// <param name="Reach">Which way, and how far, light reaches round a shape; the shadow lies on the other side.</param>
/// <param name="Rim">The colour of the light from behind, if there is one.</param>
/// <param name="Line">When given, the figure is only drawn in outline, on black.</param>
/// <param name="IsOnBlack">Whether dark shoes would not be seen before the ground.</param>
internal readonly record struct Lighting(SKPoint Reach, SKColor? Rim = null, SKColor? Line = null, bool IsOnBlack = false);
