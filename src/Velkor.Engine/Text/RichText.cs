namespace Velkor.Engine.Text;

/// <summary>A stretch of text that can be pressed; <see cref="End"/> is the index after its last character.</summary>
public readonly record struct TextLink(string Target, int Start, int End);

/// <summary>
/// A text with its changes of style, parsed once. All indexes count characters of <see cref="Text"/>, which holds no markup.
/// </summary>
/// <remarks>
/// Markup: b, i, u, s, sup, sub, color (also short: &lt;#RRGGBB&gt;), alpha, mark, size, link, sprite, voffset, cspace,
/// line-height, align, indent, nobr, uppercase, lowercase, smallcaps, br, noparse, and "\n" typed as two characters.
/// An unclosed tag holds to the end of the text. What is no tag stays visible.
/// </remarks>
public sealed class RichText
{
    /// <summary>Stands in <see cref="Text"/> where a picture is shown.</summary>
    public const char SpriteCharacter = '\uFFFC';

    static readonly TextRun[] OnePlainRun = [new(0, RunStyle.Default)];

    internal RichText(string text, TextRun[] runs)
    {
        Text = text;
        Runs = runs;
    }

    [field: SharedByAllRuns("remembers only that it has no links")]
    public static RichText Empty { get; } = new("", OnePlainRun);

    public string Text { get; }

    /// <summary>In order of their start; the first begins at 0.</summary>
    internal TextRun[] Runs { get; }

    public IReadOnlyList<TextLink> Links => field ??= FindLinks();

    /// <summary>Shows the text as it is, markup included: for whatever people typed.</summary>
    public static RichText Plain(string? text) => string.IsNullOrEmpty(text) ? Empty : new RichText(text, OnePlainRun);

    public static RichText Parse(string? markup) =>
        markup.AsSpan().ContainsAny('<', '\\') ? new RichTextParser(markup!).Parse() : Plain(markup);

    /// <summary>Makes a text safe to put into markup: it shows as it is.</summary>
    public static string Escape(string? text)
    {
        if (!text.AsSpan().ContainsAny('<', '\\')) return text ?? "";
        // Whatever could end the literal part early is written in two halves.
        string inner = text!.Replace("</", "<" + RichTextParser.EndOfLiteral + "<noparse>/", StringComparison.Ordinal);
        return "<noparse>" + inner + RichTextParser.EndOfLiteral;
    }

    internal RunStyle StyleAt(int index)
    {
        int run = Runs.Length - 1;
        while (run > 0 && Runs[run].Start > index) run--;
        return Runs[run].Style;
    }

    List<TextLink> FindLinks()
    {
        var links = new List<TextLink>();
        for (int run = 0; run < Runs.Length; run++)
        {
            if (Runs[run].Style.Link is not { } target) continue;
            int end = run + 1 < Runs.Length ? Runs[run + 1].Start : Text.Length;
            // A change of colour inside a link does not end it.
            if (links.Count > 0 && links[^1].End == Runs[run].Start && links[^1].Target == target) links[^1] = links[^1] with { End = end };
            else if (end > Runs[run].Start) links.Add(new TextLink(target, Runs[run].Start, end));
        }

        return links;
    }
}
