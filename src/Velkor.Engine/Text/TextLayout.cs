using SkiaSharp;

namespace Velkor.Engine.Text;

/// <summary>A line of a layout; <see cref="End"/> is the index after its last character.</summary>
public readonly record struct TextLine(int Start, int End, SKRect Box, float Baseline);

/// <summary>The place of a picture in the text, which the owner of the layout draws.</summary>
public readonly record struct TextSprite(string Name, SKRect Box, SKColor? Color);

/// <summary>
/// A text shaped and broken for a width; it never changes. Can be made on any thread. The origin is the top left corner,
/// y runs down, and lengths are canvas units: no scale of the window changes a line break.
/// </summary>
public sealed partial class TextLayout : IDisposable
{
    readonly RichText text;
    readonly SKColor color;
    readonly TextLine[] lines;
    readonly SKRect? clip;
    TextLayer[] layers;

    TextLayout(RichText text, in TextStyle style, float width, TextAlign align, int maxLines, TextOverflow overflow, bool isEven = false)
    {
        this.text = text;
        color = style.Color;
        var analysis = TextAnalysis.Of(text, style);
        var breaker = new LineBreaker(analysis, width, maxLines, overflow);
        var broken = breaker.Break();
        if (isEven && !breaker.Truncated && EndsLonely(broken, align))
        {
            var narrower = EvenWidth(text, style, broken, align, maxLines, overflow) ?? width;
            // each break leaves its hyphens in the letters
            analysis = TextAnalysis.Of(text, style);
            breaker = new LineBreaker(analysis, narrower, maxLines, overflow);
            broken = breaker.Break();
        }

        Size = SizeOf(broken);
        bool isTooWide = overflow == TextOverflow.Clip && Size.Width > width;
        Truncated = breaker.Truncated || isTooWide;
        if (isTooWide) clip = new SKRect(0, -Size.Height, width, Size.Height * 2);

        var arranger = new LineArranger(analysis, float.IsFinite(width) ? width : Size.Width, align);
        lines = new TextLine[broken.Count];
        letters = new PlacedLetter[broken[^1].End];
        float top = 0;
        for (int line = 0; line < lines.Length; line++)
        {
            lines[line] = arranger.Arrange(broken[line], top, letters);
            top += broken[line].Height;
        }

        layers = arranger.Finish();
        Sprites = arranger.Sprites;
    }

    /// <summary>The widest line and the height of all; nothing for an empty text, which still has one line for the caret.</summary>
    public SKSize Size { get; }

    public int LineCount => lines.Length;

    public IReadOnlyList<TextLine> Lines => lines;

    /// <summary>Whether something of the text is not shown.</summary>
    public bool Truncated { get; }

    public IReadOnlyList<TextSprite> Sprites { get; }

    /// <param name="text">What is shown.</param>
    /// <param name="style">How it looks where its markup says nothing else.</param>
    /// <param name="width">Where lines end, and what they are aligned in; infinity lets each be as long as it is.</param>
    /// <param name="align">Where lines stand in the width.</param>
    /// <param name="maxLines">0 for any number.</param>
    /// <param name="overflow">What becomes of text that has no room.</param>
    public static TextLayout Create(
        RichText text, in TextStyle style, float width = float.PositiveInfinity, TextAlign align = TextAlign.Left, int maxLines = 0,
        TextOverflow overflow = TextOverflow.Wrap) => new(text, style, width, align, maxLines, overflow);

    /// <summary>The same for a text that only changes as a whole: lines end earlier where a lonely word would stand in the last one.</summary>
    public static TextLayout CreateEven(RichText text, in TextStyle style, float width, TextAlign align, int maxLines, TextOverflow overflow) =>
        new(text, style, width, align, maxLines, overflow, isEven: true);

    public void Dispose()
    {
        // Drawing a disposed native object ends the process, so there must be none left to draw.
        var disposed = layers;
        layers = [];
        foreach (var layer in disposed) layer.Letters?.Dispose();
    }

    static SKSize SizeOf(List<BrokenLine> lines)
    {
        var size = SKSize.Empty;
        if (lines.Count == 1 && lines[0].End == 0) return size;
        foreach (var line in lines)
        {
            size.Width = Math.Max(size.Width, line.Indent + line.Width);
            size.Height += line.Height;
        }

        return size;
    }
}
