using System.Collections.Concurrent;
using HarfBuzzSharp;
using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Velkor.Engine.Text;

[Flags]
enum ShapingOptions
{
    None = 0,
    RightToLeft = 1,
    TabularFigures = 2,

    /// <summary>Letters that are spaced out stay apart, so nothing is joined to a ligature.</summary>
    NoLigatures = 4,
}

/// <summary>One typeface with its shaper and the words shaped so far. Safe on any thread; lives as long as the process.</summary>
sealed class FontFace
{
    const int LongestKeptWord = 48;
    const int MostKeptWords = 8192;

    [SharedByAllRuns("names a language and never changes")]
    static readonly Language Neutral = new("en");
    static readonly Feature TabularFigures = new(new Tag('t', 'n', 'u', 'm'), 1);
    static readonly Feature[] NoLigatures =
        [new(new Tag('l', 'i', 'g', 'a'), 0), new(new Tag('c', 'l', 'i', 'g'), 0), new(new Tag('c', 'a', 'l', 't'), 0)];

    [ThreadStatic]
    static HarfBuzzSharp.Buffer? threadBuffer;

    readonly Font font;
    readonly float unitsPerEm;
    readonly ConcurrentDictionary<string, ShapedWord>[] words;
    int keptWords;

    public FontFace(SKTypeface typeface)
    {
        Typeface = typeface;
        unitsPerEm = typeface.UnitsPerEm;
        using (var stream = typeface.OpenStream(out int index))
        using (var blob = stream.ToHarfBuzzBlob())
        using (var face = new Face(blob, index) { Index = index, UnitsPerEm = typeface.UnitsPerEm })
        {
            font = new Font(face);
        }

        font.SetScale(typeface.UnitsPerEm, typeface.UnitsPerEm);
        font.SetFunctionsOpenType();
        // The shaper must see the same weight of a variable font as the one that is drawn.
        if (typeface.VariationDesignPosition is { Length: > 0 } position)
            font.SetVariations([.. position.Select(axis => new Variation { Tag = (uint)axis.Axis, Value = axis.Value })]);
        words = new ConcurrentDictionary<string, ShapedWord>[8];
        for (int options = 0; options < words.Length; options++) words[options] = new(StringComparer.Ordinal);

        using var measured = new SKFont(typeface, 1) { Hinting = SKFontHinting.None, LinearMetrics = true };
        var metrics = measured.Metrics;
        Ascent = -metrics.Ascent;
        Descent = metrics.Descent;
        LineThickness = metrics.UnderlineThickness is { } thickness and > 0 ? thickness : 0.06f;
        UnderlinePosition = metrics.UnderlinePosition is { } underline and > 0 ? underline : 0.12f;
        StrikePosition = -metrics.XHeight / 2;
        Missing = ShapeAnew("□", ShapingOptions.None);
    }

    public SKTypeface Typeface { get; }

    // Shares of the font size; positions are measured down from the baseline.
    public float Ascent { get; }
    public float Descent { get; }
    public float LineThickness { get; }
    public float UnderlinePosition { get; }
    public float StrikePosition { get; }

    /// <summary>An empty box: it stands for a letter that no font has.</summary>
    public ShapedWord Missing { get; }

    public bool Contains(int codepoint) => font.TryGetNominalGlyph((uint)codepoint, out uint glyph) && glyph != 0;

    public ShapedWord Shape(ReadOnlySpan<char> text, ShapingOptions options)
    {
        if (text.Length > LongestKeptWord) return ShapeAnew(text, options);
        var known = words[(int)options];
        if (known.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(text, out var word)) return word;
        word = ShapeAnew(text, options);
        if (Interlocked.Increment(ref keptWords) > MostKeptWords)
        {
            foreach (var kept in words) kept.Clear();
            Interlocked.Exchange(ref keptWords, 0);
        }

        known[text.ToString()] = word;
        return word;
    }

    ShapedWord ShapeAnew(ReadOnlySpan<char> text, ShapingOptions options)
    {
        var buffer = threadBuffer ??= new HarfBuzzSharp.Buffer();
        bool rightToLeft = options.HasFlag(ShapingOptions.RightToLeft);
        buffer.ClearContents();
        buffer.AddUtf16(text);
        buffer.Direction = rightToLeft ? Direction.RightToLeft : Direction.LeftToRight;
        // Without a language the machine's own would choose between letter forms.
        buffer.Language = Neutral;
        buffer.GuessSegmentProperties();
        font.Shape(buffer, FeaturesFor(options));
        return ShapedWord.Read(text, buffer, unitsPerEm, rightToLeft);
    }

    static Feature[] FeaturesFor(ShapingOptions options) =>
        (options & ~ShapingOptions.RightToLeft) switch
        {
            ShapingOptions.None => [],
            ShapingOptions.TabularFigures => [TabularFigures],
            ShapingOptions.NoLigatures => NoLigatures,
            _ => [.. NoLigatures, TabularFigures],
        };
}
