using SkiaSharp;

namespace Velkor.Engine.Text;

/// <content>What a text needs of room, without anything that could be drawn.</content>
public sealed partial class TextLayout
{
    /// <summary>The <see cref="Size"/> of a layout made with the same arguments.</summary>
    public static SKSize Measure(
        RichText text, in TextStyle style, float width = float.PositiveInfinity, int maxLines = 0, TextOverflow overflow = TextOverflow.Wrap) =>
        SizeOf(new LineBreaker(TextAnalysis.Of(text, style), width, maxLines, overflow).Break());

    /// <summary>The width of the longest part that cannot be broken: with less, words are torn apart.</summary>
    public static float MinimumWidth(RichText text, in TextStyle style)
    {
        float longest = 0;
        float current = 0;
        foreach (ref readonly var letter in TextAnalysis.Of(text, style).Letters)
        {
            if (letter.Kind != LetterKind.Space)
            {
                current += letter.Width;
                longest = Math.Max(longest, current - letter.Spacing);
            }

            if (letter.BreakAfter || letter.Kind is LetterKind.Space or LetterKind.HardBreak) current = 0;
        }

        return longest;
    }

    /// <summary>The width at which the text breaks only where it says so itself.</summary>
    public static float MaximumWidth(RichText text, in TextStyle style) => Measure(text, style).Width;

    /// <summary>The largest size of type, in steps of half a unit, at which the text fits a box without tearing a word apart.</summary>
    /// <returns>At least <paramref name="smallest"/>, even if the text does not fit then.</returns>
    public static float FitSize(RichText text, in TextStyle style, SKSize box, float smallest, float largest, int maxLines = 0)
    {
        const float step = 0.5f;
        int fitting = 0;
        int tooLarge = (int)((largest - smallest) / step) + 1;
        while (tooLarge - fitting > 1)
        {
            int middle = (fitting + tooLarge) / 2;
            if (Fits(text, style with { Size = smallest + (middle * step) }, box, maxLines)) fitting = middle;
            else tooLarge = middle;
        }

        return smallest + (fitting * step);
    }

    static bool Fits(RichText text, in TextStyle style, SKSize box, int maxLines)
    {
        var breaker = new LineBreaker(TextAnalysis.Of(text, style), box.Width, maxLines, TextOverflow.Wrap);
        var size = SizeOf(breaker.Break());
        return !breaker.Truncated && !breaker.SplitWord && size.Width <= box.Width + 0.01f && size.Height <= box.Height + 0.01f;
    }
}
