using System.Collections.Frozen;
using SkiaSharp;

namespace Velkor.Engine.Text;

static class MarkupNames
{
    public static readonly SKColor DefaultMark = new(0xFF, 0xFF, 0x00, 0x40);

    public static readonly FrozenDictionary<string, TextAlign> Alignments = new Dictionary<string, TextAlign>
    {
        ["left"] = TextAlign.Left,
        ["center"] = TextAlign.Centre,
        ["right"] = TextAlign.Right,
        ["justified"] = TextAlign.Justified,
    }.ToFrozenDictionary(StringComparer.OrdinalIgnoreCase);

    /// <summary>Tags that texts may carry although this engine has one typeface and one column: they are read and not shown.</summary>
    public static readonly FrozenSet<string> WithoutEffect = FrozenSet.Create(
        StringComparer.Ordinal,
        "font", "font-weight", "gradient", "line-indent", "margin", "margin-left", "margin-right", "mspace", "noparse", "page", "pos",
        "rotate", "space", "style", "width");

    static readonly FrozenSet<string> WithEffect = FrozenSet.Create(
        StringComparer.Ordinal,
        "align", "allcaps", "alpha", "b", "color", "cspace", "i", "indent", "line-height", "link", "lowercase", "mark", "nobr", "s",
        "size", "smallcaps", "sprite", "sub", "sup", "u", "uppercase", "voffset");

    public static bool IsKnown(string name) => WithEffect.Contains(name) || WithoutEffect.Contains(name);
}
