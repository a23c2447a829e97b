namespace Velkor.Engine.Text;

/// <content>Lines that end well.</content>
public sealed partial class TextLayout
{
    /// <summary>Centred lines should be about as long as each other; others only must not leave a word alone.</summary>
    const float LeastCentred = 0.6f, Least = 0.3f;

    /// <summary>Each of them brings a word or two down.</summary>
    const int Tries = 6;

    static bool EndsLonely(List<BrokenLine> lines, TextAlign align) => EndOf(lines) < LongestAbove(lines) * (align == TextAlign.Centre ? LeastCentred : Least);

    static float EndOf(List<BrokenLine> lines) => lines[^1].Indent + lines[^1].Width;

    /// <summary>The longest line of the last paragraph, but for its last one.</summary>
    static float LongestAbove(List<BrokenLine> lines)
    {
        float longest = 0;
        for (var line = lines.Count - 2; line >= 0 && !lines[line].EndsParagraph; line--) longest = Math.Max(longest, lines[line].Indent + lines[line].Width);
        return longest;
    }

    /// <summary>The width at which the last line is longer, if that takes no more lines and tears no word apart.</summary>
    static float? EvenWidth(RichText text, in TextStyle style, List<BrokenLine> lines, TextAlign align, int maxLines, TextOverflow overflow)
    {
        float? best = null;
        var count = lines.Count;
        for (var tries = Tries; tries > 0 && EndsLonely(lines, align); tries--)
        {
            // the longest line gives a word to the next one
            var narrower = LongestAbove(lines) - 1;
            var breaker = new LineBreaker(TextAnalysis.Of(text, style), narrower, maxLines, overflow);
            lines = breaker.Break();
            if (breaker.Truncated || breaker.SplitWord || lines.Count != count) break;
            best = narrower;
        }
        return best;
    }
}
