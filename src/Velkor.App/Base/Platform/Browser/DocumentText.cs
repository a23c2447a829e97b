using System.Text.RegularExpressions;

namespace Velkor.Browser;

enum DocumentPart { Title, Heading, Paragraph, Item }

/// <summary>Reads the little Markdown that texts about the app are written in: headings, paragraphs, lists, links and emphasis.</summary>
static partial class DocumentText
{
    /// <summary>The parts of a text, with their marks for labels.</summary>
    public static IEnumerable<(DocumentPart Part, string Markup)> Read(string text) =>
        from line in text.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
        select line switch
        {
            ['#', '#', .. var rest] => (DocumentPart.Heading, Mark(rest.TrimStart('#', ' '))),
            ['#', .. var rest] => (DocumentPart.Title, Mark(rest.TrimStart())),
            ['-' or '*', ' ', .. var rest] => (DocumentPart.Item, Mark(rest)),
            _ => (DocumentPart.Paragraph, Mark(line)),
        };

    // What looks like one of our own marks in a text from elsewhere is shown as it stands.
    static string Mark(string line)
    {
        var marked = line.Replace("<", "<noparse><</noparse>", StringComparison.Ordinal);
        marked = Strong().Replace(marked, "<b>$1</b>");
        marked = Emphasis().Replace(marked, "<i>$1</i>");
        return Link().Replace(marked, "<link=\"$2\"><u>$1</u></link>");
    }

    [GeneratedRegex(@"\*\*([^*]+)\*\*")]
    private static partial Regex Strong();

    [GeneratedRegex(@"\*([^*]+)\*")]
    private static partial Regex Emphasis();

    [GeneratedRegex(@"\[([^\]]+)\]\(([^)\s""]+)\)")]
    private static partial Regex Link();
}
