using System.Globalization;
using SkiaSharp;

namespace Velkor.Engine.Text;

/// <summary>What markup changes about a stretch of text. Whatever is null or false stays as the label's style has it.</summary>
sealed record RunStyle
{
    public static readonly RunStyle Default = new();

    public bool Bold { get; init; }
    public bool Italic { get; init; }
    public bool Underline { get; init; }
    public bool Strikethrough { get; init; }
    public bool NoBreak { get; init; }
    public SKColor? Color { get; init; }
    public byte Alpha { get; init; } = byte.MaxValue;
    public SKColor? Mark { get; init; }
    public string? Link { get; init; }

    /// <summary>The name of the picture that stands here in place of a letter.</summary>
    public string? Sprite { get; init; }

    public MarkupLength? Size { get; init; }

    /// <summary>Multiplies the size: raised, lowered and small capital letters are smaller.</summary>
    public float Scale { get; init; } = 1;

    public MarkupLength Raise { get; init; }
    public MarkupLength? LetterSpacing { get; init; }
    public MarkupLength? LineHeight { get; init; }
    public MarkupLength Indent { get; init; }
    public TextAlign? Align { get; init; }
}

readonly record struct TextRun(int Start, RunStyle Style);

enum MarkupUnit
{
    Canvas,
    Em,
    Percent,
}

/// <summary>A length in markup: "12", "12px", "0.5em" or "80%".</summary>
readonly record struct MarkupLength(float Value, MarkupUnit Unit)
{
    public static bool TryParse(ReadOnlySpan<char> text, out MarkupLength length)
    {
        var unit = MarkupUnit.Canvas;
        int suffix = 0;
        if (text.EndsWith("%")) (unit, suffix) = (MarkupUnit.Percent, 1);
        else if (text.EndsWith("em", StringComparison.OrdinalIgnoreCase)) (unit, suffix) = (MarkupUnit.Em, 2);
        else if (text.EndsWith("px", StringComparison.OrdinalIgnoreCase)) suffix = 2;
        bool isNumber = float.TryParse(text[..^suffix], NumberStyles.Float, CultureInfo.InvariantCulture, out float value);
        length = new MarkupLength(value, unit);
        return isNumber && float.IsFinite(value);
    }

    public float Resolve(float em, float whole) =>
        Unit switch
        {
            MarkupUnit.Em => Value * em,
            MarkupUnit.Percent => Value / 100 * whole,
            _ => Value,
        };
}
