using System.Text;
using System.Text.RegularExpressions;

namespace Velkor.UI;

/// <summary>Work on texts with marks.</summary>
public static partial class RichTextExtensions
{
    /// <summary>
    /// Shows only where a word stands in a text. Such a label lies over the one that shows the text itself.
    /// </summary>
    public static void SetTextWithHighlights(this Label label, string text, string textToHighlight, Color highlightColor) =>
        label.Markup = HighlightText(text, textToHighlight, highlightColor);

    /// <summary>Everything but the word is left transparent; the mark behind the word is faint, so that the word can be read on it.</summary>
    public static string HighlightText(string text, string textToHighlight, Color highlightColor)
    {
        var color = highlightColor.WithAlpha(1).ToHex();
        return "<alpha=#00>" + MarkText(text, textToHighlight, $"<alpha=#FF><color=#{color}><mark=#{color}40>{{0}}</mark></color><alpha=#00>");
    }

    /// <summary>Puts every occurrence of a word into a template, whatever its case, and leaves the marks of the text alone.</summary>
    public static string MarkText(string text, string textToHighlight, string template)
    {
        if (string.IsNullOrEmpty(text) || string.IsNullOrEmpty(textToHighlight)) return text;
        var marked = new StringBuilder();
        var at = 0;
        while (text.IndexOf(textToHighlight, at, StringComparison.OrdinalIgnoreCase) is >= 0 and var found)
        {
            var end = found + textToHighlight.Length;
            var occurrence = text[found..end];
            marked.Append(text, at, found - at).Append(IsInTag(text, found, end) ? occurrence : string.Format(CultureUtility.Invariant, template, occurrence));
            at = end;
        }
        return marked.Append(text, at, text.Length - at).ToString();
    }

    /// <summary>The text without its marks.</summary>
    public static string RemoveHtmlTags(string richText) => string.IsNullOrEmpty(richText) ? richText : Tag().Replace(richText, "");

    // Marks never hold a comma, so that "a < b, c > d" is no mark.
    static bool IsInTag(string text, int start, int end)
    {
        var edge = text.LastIndexOfAny(['<', '>', ','], end - 1);
        if (edge >= start && text[edge] == '>') edge = edge > 0 ? text.LastIndexOfAny(['<', '>', ','], edge - 1) : -1;
        else if (edge >= 0 && text[edge] == '<')
        {
            var next = text.IndexOfAny(['<', '>', ','], edge + 1);
            return next >= 0 && text[next] == '>';
        }
        else return false;
        return edge >= 0 && text[edge] == '<';
    }

    [GeneratedRegex(@"<[^,\\]*?>")]
    private static partial Regex Tag();
}
