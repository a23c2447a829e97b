using SkiaSharp;
using Velkor.Engine.Text;

namespace Velkor.Engine;

/// <summary>
/// The icons that texts of the app's own can hold: <c>&lt;sprite=gem&gt;</c> shows the one that was added under this name, as high as the type and
/// in its colour. A name without an icon leaves its place empty.
/// </summary>
public sealed class TextIcons : IDisposable
{
    static readonly RunSlot<TextIcons> slot = new();

    readonly Dictionary<string, (SKPath Shape, float Grid)> icons = [];

    public static TextIcons Current => slot.Get(static () => new TextIcons());

    /// <summary>Adds an SVG path on a square grid. Texts that are shown already get it when they are next drawn.</summary>
    public void Add(string name, string path, float grid = 24)
    {
        var shape = SKPath.ParseSvgPathData(path) ?? throw new FormatException($"'{path}' is no SVG path.");
        if (icons.Remove(name, out var former)) former.Shape.Dispose();
        icons[name] = (shape, grid);
    }

    internal void Draw(DrawPen pen, in TextSprite place, float top, Color color)
    {
        if (!icons.TryGetValue(place.Name, out var icon)) return;
        pen.Canvas.Save();
        pen.Canvas.Translate(place.Box.Left, top + place.Box.Top);
        pen.Canvas.Scale(place.Box.Width / icon.Grid);
        pen.Canvas.DrawPath(icon.Shape, pen.Fill(color));
        pen.Canvas.Restore();
    }

    public void Dispose()
    {
        foreach (var (shape, _) in icons.Values) shape.Dispose();
        icons.Clear();
    }
}
