using SkiaSharp;

namespace Velkor.Engine;

/// <summary>A shape given as an SVG path on a square grid, drawn at any size in one colour.</summary>
public sealed class VectorIcon : Graphic
{
    /// <summary>The side of the square that paths are drawn on.</summary>
    const float Grid = 24;
    string path = "";
    SKPath? shape;

    public string Path
    {
        get => path;
        set
        {
            if (path == value) return;
            shape?.Dispose();
            shape = null;
            Set(ref path, value);
        }
    }


    protected internal override void Draw(DrawPen pen)
    {
        if (path.Length == 0) return;
        shape ??= SKPath.ParseSvgPathData(path) ?? throw new FormatException($"'{path}' is no SVG path.");
        var side = Math.Min(pen.Box.Width, pen.Box.Height);
        pen.Canvas.Translate(pen.Box.MidX - side / 2, pen.Box.MidY - side / 2);
        pen.Canvas.Scale(side / Grid);
        pen.Canvas.DrawPath(shape, pen.Fill(Color));
    }

    protected internal override void OnDestroy()
    {
        base.OnDestroy();
        shape?.Dispose();
    }
}
