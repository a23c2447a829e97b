namespace Velkor.Engine.Text;

/// <summary>A run of markup joined with the label's style: everything needed to set its letters.</summary>
readonly struct SetRun
{
    /// <summary>Width of a picture in the text, as a share of the font size.</summary>
    public const float SpriteWidth = 1.2f;

    const int BoldWeight = 700;

    public SetRun(TextRun source, in TextStyle style)
    {
        Start = source.Start;
        Style = source.Style;
        float whole = Style.Size?.Resolve(style.Size, style.Size) ?? style.Size;
        Size = whole * Style.Scale;
        (Stretch, IsHeavy) = (style.Stretch, style.Heavy);
        Face = FontLibrary.Shared.Face(Style.Bold ? Math.Max(BoldWeight, style.Weight) : style.Weight);
        IsItalic = style.Italic || Style.Italic;
        Spacing = Style.LetterSpacing?.Resolve(whole, whole) ?? style.LetterSpacing;
        Raise = Style.Raise.Resolve(whole, whole);
        Options = (style.TabularFigures ? ShapingOptions.TabularFigures : 0) | (Spacing != 0 ? ShapingOptions.NoLigatures : 0);

        float natural = Face.Ascent + Face.Descent;
        float height = whole * (style.LineHeight > 0 ? style.LineHeight : natural);
        height = Style.LineHeight?.Resolve(whole, height) ?? height;
        // The space that a line has beyond its letters lies half above and half below them.
        Above = (Face.Ascent * whole) + ((height - (natural * whole)) / 2);
        Below = height - Above;
    }

    public int Start { get; }
    public RunStyle Style { get; }
    public float Size { get; }

    /// <summary>What the size is across: less for condensed letters.</summary>
    public float Breadth => Size * Stretch;
    public float Stretch { get; }
    public FontFace Face { get; }
    public bool IsItalic { get; }
    public bool IsHeavy { get; }
    public float Spacing { get; }
    public float Raise { get; }
    public ShapingOptions Options { get; }

    /// <summary>What the run asks of its line, above and below the baseline.</summary>
    public float Above { get; }
    public float Below { get; }

    /// <summary>Whether a word may cross from the other run into this one: a change of colour must not move a letter.</summary>
    public bool ShapesLike(in SetRun other) =>
        Face == other.Face && Size == other.Size && Spacing == other.Spacing && Raise == other.Raise && IsItalic == other.IsItalic
        && Style.Sprite == null && other.Style.Sprite == null;
}
