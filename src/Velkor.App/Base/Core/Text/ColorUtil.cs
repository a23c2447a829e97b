using System.Globalization;
using Velkor.Engine.Text;

namespace Velkor;

public static class ColorUtil
{
    /// <summary>Reads a colour and how far it shines beyond itself: "#FF8000:1.5". What is no colour gives white.</summary>
    public static Color TryParseHtmlStringHDR(string? hex)
    {
        var parts = (hex ?? "").Split(':');
        if (!TryParseHtmlString(parts[0], out var color)) return Color.White;
        var intensity = parts.Length > 1 && float.TryParse(parts[1], NumberStyles.Float, CultureInfo.InvariantCulture, out var given) ? given : 0;
        return Color.FromVector(color.ToVector() * (1 + intensity));
    }

    /// <summary>Reads a colour as the data of cards and marks in texts name it; see <see cref="HtmlColor"/>.</summary>
    public static bool TryParseHtmlString(string? text, out Color color)
    {
        var isColor = HtmlColor.TryParse(text, out var bytes);
        color = Color.FromBytes(bytes);
        return isColor;
    }
}
