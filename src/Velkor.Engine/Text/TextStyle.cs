using SkiaSharp;

namespace Velkor.Engine.Text;

/// <summary>How letters look where no markup says otherwise. All lengths are canvas units.</summary>
public readonly record struct TextStyle
{
    public TextStyle()
    {
    }

    public float Size { get; init; } = 28;

    /// <summary>400 is regular, 600 semi-bold, 700 bold; the nearest weight of the typeface is taken.</summary>
    public int Weight { get; init; } = 400;

    public bool Italic { get; init; }

    /// <summary>The width of the letters as a share of their natural one: below 1 they are condensed.</summary>
    public float Stretch { get; init; } = 1;

    /// <summary>Fatter than the typeface's boldest weight, for large titles.</summary>
    public bool Heavy { get; init; }

    public SKColor Color { get; init; } = SKColors.Black;

    /// <summary>Added after each letter.</summary>
    public float LetterSpacing { get; init; }

    /// <summary>The distance between baselines, as a multiple of <see cref="Size"/>; 0 takes the typeface's own.</summary>
    public float LineHeight { get; init; }

    /// <summary>Digits of equal width, for counters and clocks that must not tremble.</summary>
    public bool TabularFigures { get; init; }
}

public enum TextAlign
{
    Left,
    Centre,
    Right,
    Justified,
}

public enum TextOverflow
{
    /// <summary>Breaks into lines; lines beyond the allowed number are left out.</summary>
    Wrap,

    /// <summary>Breaks into lines; when something is left out, the last line ends in "…".</summary>
    Ellipsis,

    /// <summary>Breaks only where the text itself does; what is wider than the width is cut off while drawing.</summary>
    Clip,
}
