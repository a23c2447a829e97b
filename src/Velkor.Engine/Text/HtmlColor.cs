using System.Globalization;
using SkiaSharp;

namespace Velkor.Engine.Text;

/// <summary>Colours as people write them in markup: "#RGB", "#RGBA", "#RRGGBB", "#RRGGBBAA" or an English name.</summary>
public static class HtmlColor
{
    public static bool TryParse(ReadOnlySpan<char> text, out SKColor color)
    {
        color = default;
        if (text.IsEmpty) return false;
        if (text[0] != '#') return TryParseName(text, out color);
        var digits = text[1..];
        if (digits.Length is not (3 or 4 or 6 or 8)
            || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint value)) return false;

        bool isShort = digits.Length <= 4;
        if (digits.Length is 3 or 6) value = isShort ? (value << 4) | 0xF : (value << 8) | 0xFF;
        color = isShort
            ? new SKColor(Double(value >> 12), Double(value >> 8), Double(value >> 4), Double(value))
            : new SKColor((byte)(value >> 24), (byte)(value >> 16), (byte)(value >> 8), (byte)value);
        return true;
    }

    static byte Double(uint digit) => (byte)((digit & 0xF) * 0x11);

    static bool TryParseName(ReadOnlySpan<char> name, out SKColor color)
    {
        var known = System.Drawing.Color.FromName(name.ToString());
        color = new SKColor(known.R, known.G, known.B, known.A);
        return known is { IsKnownColor: true, IsSystemColor: false };
    }
}
