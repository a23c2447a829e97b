using System.Globalization;
using Velkor.Engine.Text;

namespace Velkor;

public static class ColorUtil
{
    /// <summary>Reads a colour and how far it shines beyond itself: "#FF8000:1.5". What is no colour gives white.</summary>
    public static Color TryParseHtmlStringHDR(string? hex)
    {
        var parts = (hex ?? "").Split(':');
        if (!HtmlColor.TryParse(parts[0], out var parsed)) return Color.White;
        var intensity = parts.Length > 1 && float.TryParse(parts[1], NumberStyles.Float, CultureInfo.InvariantCulture, out var given) ? given : 0;
        return Color.FromVector(new Color(parsed.Red / 255f, parsed.Green / 255f, parsed.Blue / 255f, parsed.Alpha / 255f).ToVector() * (1 + intensity));
    }
}
