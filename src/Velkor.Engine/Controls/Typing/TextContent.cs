using System.Text;

namespace Velkor.Engine;

/// <summary>What a text field takes. Anything else is left out while it is typed or pasted.</summary>
public enum TextContent
{
    Standard,
    Email,
    /// <summary>Shown as dots, unless it is revealed.</summary>
    Password,
    /// <summary>Letters without accents, and digits.</summary>
    LettersAndDigits,
    WholeNumber,
    /// <summary>With a point or a comma.</summary>
    Number,
}

static class TextContents
{
    /// <summary>What of a text may be put at a place of another one.</summary>
    public static string Filter(this TextContent content, string typed, string before, string after, bool severalLines)
    {
        // whoever copies a whole line has its end with it, and behind the dots of a password nobody sees the space that it would become
        if (!severalLines) typed = typed.TrimEnd('\r', '\n');
        var kept = new StringBuilder(typed.Length);
        foreach (var sign in typed.Replace("\r\n", "\n", StringComparison.Ordinal))
        {
            var taken = sign switch
            {
                '\n' or '\r' or '\u2028' or '\u2029' => severalLines ? '\n' : ' ',
                '\t' => ' ',
                _ => sign,
            };
            if ((taken == '\n' || !char.IsControl(taken)) && Takes(content, taken, before, kept, after)) kept.Append(taken);
        }
        return kept.ToString();
    }

    static bool Takes(TextContent content, char sign, string before, StringBuilder kept, string after) => content switch
    {
        TextContent.Email => !char.IsWhiteSpace(sign),
        TextContent.LettersAndDigits => char.IsAsciiLetterOrDigit(sign),
        TextContent.WholeNumber => char.IsAsciiDigit(sign) || IsSign(sign, before, kept, after),
        TextContent.Number => char.IsAsciiDigit(sign) || IsSign(sign, before, kept, after)
            || (sign is '.' or ',' && !(before + kept + after).AsSpan().ContainsAny('.', ',')),
        _ => true,
    };

    static bool IsSign(char sign, string before, StringBuilder kept, string after) =>
        sign == '-' && before.Length == 0 && kept.Length == 0 && !after.StartsWith('-');
}
