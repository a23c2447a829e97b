using SkiaSharp;

namespace Velkor.Backend.Pictures.Drawing;

/// <param name="Stretch">The width of the letters; below 1 they are condensed.</param>
/// <param name="Tracking">Space between the letters, as a share of the size.</param>
/// <param name="Heavy">Fatter than the typeface's boldest weight.</param>
internal readonly record struct Lettertype(SKTypeface Face, float Size, float Stretch = 1, float Slant = 0, float Tracking = 0, bool Heavy = false);

/// <summary>Text as shapes, so that it can be filled with foil, outlined, clipped and turned like anything else.</summary>
internal static class Lettering
{
    const float narrowest = 0.62f;

    /// <summary>A line that starts at the origin and stands on it. Too long a text is first condensed, then made smaller.</summary>
    public static SKPath Line(string text, Lettertype type, float width = float.PositiveInfinity)
    {
        SKPath line = Line(text, type);
        if (line.Bounds.Width <= width)
            return line;
        float needed = width / line.Bounds.Width;
        float stretch = Math.Max(type.Stretch * needed, Math.Min(type.Stretch, narrowest));
        float size = type.Size * Math.Min(1, needed * type.Stretch / stretch);
        line.Dispose();
        return Line(text, type with { Stretch = stretch, Size = size });
    }

    public static void Draw(SKCanvas canvas, string text, float x, float baseline, Lettertype type, SKColor colour, Align align = Align.Left, float width = float.PositiveInfinity)
    {
        using SKPath line = Line(text, type, width);
        using SKPath placed = line.Placed(x, baseline, align);
        canvas.Fill(placed, colour);
    }

    /// <summary>Several lines that fill an area from the top; lines that don't fit are left out.</summary>
    public static void Paragraph(SKCanvas canvas, string text, SKRect area, Lettertype type, SKColor colour, float leading)
    {
        using var font = new SKFont(type.Face, type.Size) { ScaleX = type.Stretch };
        using var paint = new SKPaint { Color = colour, IsAntialias = true };
        float y = area.Top + type.Size;
        string line = "";
        foreach (string word in text.Split(' '))
        {
            string longer = line.Length == 0 ? word : $"{line} {word}";
            if (font.MeasureText(longer, paint) <= area.Width)
            {
                line = longer;
                continue;
            }
            canvas.DrawText(line, area.Left, y, SKTextAlign.Left, font, paint);
            y += type.Size * leading;
            line = word;
            if (y > area.Bottom)
                return;
        }
        canvas.DrawText(line, area.Left, y, SKTextAlign.Left, font, paint);
    }

    public static SKPath Placed(this SKPath line, float x, float baseline, Align align = Align.Left) => line.Moved(align switch
    {
        Align.Left => x - line.Bounds.Left,
        Align.Right => x - line.Bounds.Right,
        _ => x - line.Bounds.MidX,
    }, baseline);

    static SKPath Line(string text, Lettertype type)
    {
        using var font = new SKFont(type.Face, type.Size) { ScaleX = type.Stretch, SkewX = -type.Slant, Embolden = type.Heavy };
        if (type.Tracking == 0)
            return font.GetTextPath(text, new SKPoint(0, 0));
        ushort[] glyphs = font.GetGlyphs(text);
        float[] widths = font.GetGlyphWidths(glyphs);
        using var builder = new SKPathBuilder();
        float x = 0;
        for (int i = 0; i < glyphs.Length; i++)
        {
            using SKPath? glyph = font.GetGlyphPath(glyphs[i]);
            if (glyph != null)
                builder.AddPath(glyph, x, 0);
            x += widths[i] + (type.Tracking * type.Size);
        }
        return builder.Detach();
    }
}

internal enum Align
{
    Left, Centre, Right,
}
