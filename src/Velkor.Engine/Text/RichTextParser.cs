using System.Globalization;
using System.Text;

namespace Velkor.Engine.Text;

/// <summary>Turns markup into text and runs. Each use of it parses one text.</summary>
sealed class RichTextParser(string markup)
{
    public const string EndOfLiteral = "</noparse>";

    enum LetterCase
    {
        AsWritten,
        Upper,
        Lower,
        SmallCapitals,
    }

    const float SmallCapitalScale = 0.8f;

    readonly StringBuilder text = new(markup.Length);
    readonly List<TextRun> runs = [new(0, RunStyle.Default)];
    readonly List<(string Name, Func<RunStyle, RunStyle> Change)> open = [];
    RunStyle style = RunStyle.Default;
    LetterCase letterCase;

    public RichText Parse()
    {
        int position = 0;
        while (position < markup.Length)
        {
            if (markup[position] == '<' && MarkupTag.Read(markup, position) is { } tag && Apply(tag))
            {
                position = tag.Name == "noparse" && !tag.IsClosing ? AddLiteral(tag.End) : tag.End;
            }
            else if (markup[position] == '\\' && position + 1 < markup.Length && markup[position + 1] == 'n')
            {
                Add('\n');
                position += 2;
            }
            else
            {
                Add(markup[position++]);
            }
        }

        return new RichText(text.ToString(), [.. runs]);
    }

    int AddLiteral(int start)
    {
        int end = markup.IndexOf(EndOfLiteral, start, StringComparison.OrdinalIgnoreCase);
        foreach (char character in markup.AsSpan(start, (end < 0 ? markup.Length : end) - start)) Add(character);
        return end < 0 ? markup.Length : end + EndOfLiteral.Length;
    }

    void Add(char character)
    {
        bool isSmall = letterCase == LetterCase.SmallCapitals && char.IsLower(character);
        SetRun(isSmall ? style with { Scale = style.Scale * SmallCapitalScale } : style);
        text.Append(letterCase switch
        {
            LetterCase.AsWritten => character,
            LetterCase.Lower => char.ToLowerInvariant(character),
            _ => char.ToUpperInvariant(character),
        });
    }

    void SetRun(RunStyle wanted)
    {
        if (runs[^1].Style == wanted) return;
        if (runs[^1].Start == text.Length) runs[^1] = new TextRun(text.Length, wanted);
        else runs.Add(new TextRun(text.Length, wanted));
    }

    /// <summary>False when this is no tag after all, so that it stays visible as text.</summary>
    bool Apply(MarkupTag tag)
    {
        if (tag.IsClosing) return Close(tag.Name);
        if (tag.Name == "br") Add('\n');
        else if (tag.Name == "sprite") AddSprite(tag);
        else if (ChangeFor(tag) is { } change) Open(tag.Name, change);
        else return MarkupNames.WithoutEffect.Contains(tag.Name);
        return true;
    }

    void Open(string name, Func<RunStyle, RunStyle> change)
    {
        open.Add((name, change));
        Restyle();
    }

    /// <summary>Tags may be closed in any order; one that is closed but not open is swallowed.</summary>
    bool Close(string name)
    {
        int index = open.FindLastIndex(tag => tag.Name == name);
        if (index < 0) return MarkupNames.IsKnown(name);
        open.RemoveAt(index);
        Restyle();
        return true;
    }

    void Restyle()
    {
        style = RunStyle.Default;
        letterCase = LetterCase.AsWritten;
        foreach (var (name, change) in open)
        {
            style = change(style);
            letterCase = name switch
            {
                "uppercase" or "allcaps" => LetterCase.Upper,
                "lowercase" => LetterCase.Lower,
                "smallcaps" => LetterCase.SmallCapitals,
                _ => letterCase,
            };
        }
    }

    void AddSprite(MarkupTag tag)
    {
        string name = tag.Attribute("name") ?? tag.Attribute("index") ?? tag.Value;
        var sprite = style with { Sprite = name };
        SetRun(HtmlColor.TryParse(tag.Attribute("color"), out var color) ? sprite with { Color = color } : sprite);
        text.Append(RichText.SpriteCharacter);
    }

    static Func<RunStyle, RunStyle>? ChangeFor(MarkupTag tag)
    {
        if (tag.Value.Length > 0) return ChangeWithValue(tag.Name, tag.Value);
        if (tag.Attributes.Length > 0) return null; // "a <b and c>" is no markup
        return tag.Name switch
        {
            "b" => style => style with { Bold = true },
            "i" => style => style with { Italic = true },
            "u" => style => style with { Underline = true },
            "s" => style => style with { Strikethrough = true },
            "sup" => style => style with { Scale = style.Scale * 0.65f, Raise = new MarkupLength(0.35f, MarkupUnit.Em) },
            "sub" => style => style with { Scale = style.Scale * 0.65f, Raise = new MarkupLength(-0.12f, MarkupUnit.Em) },
            "nobr" => style => style with { NoBreak = true },
            "mark" => style => style with { Mark = MarkupNames.DefaultMark },
            "uppercase" or "allcaps" or "lowercase" or "smallcaps" => style => style,
            _ => null,
        };
    }

    static Func<RunStyle, RunStyle>? ChangeWithValue(string name, string value)
    {
        switch (name)
        {
            case "color" when HtmlColor.TryParse(value, out var color):
                return style => style with { Color = color };
            case "mark" when HtmlColor.TryParse(value, out var mark):
                return style => style with { Mark = mark };
            case "alpha" when byte.TryParse(
                value.AsSpan().TrimStart('#'), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out byte alpha):
                return style => style with { Alpha = alpha };
            case "link":
                return style => style with { Link = value };
            case "align" when MarkupNames.Alignments.TryGetValue(value, out var align):
                return style => style with { Align = align };
        }

        if (!MarkupLength.TryParse(value, out var length)) return null;
        return name switch
        {
            "size" => style => style with { Size = length },
            "voffset" => style => style with { Raise = length },
            "cspace" => style => style with { LetterSpacing = length },
            "line-height" => style => style with { LineHeight = length },
            "indent" => style => style with { Indent = length },
            _ => null,
        };
    }
}
