namespace Velkor.Engine.Text;

/// <summary>Where a line may end, judged by the characters on both sides.</summary>
static class LineBreaks
{
    public const char SoftHyphen = '\u00AD';
    const char ZeroWidthSpace = '\u200B';
    const string NeverFirst = "!%),.:;?]}¢°·»‐’”…、。々〉》」』】〕〗〙〛〜゛゜ゝゞーァィゥェォッャュョヮヵヶぁぃぅぇぉっゃゅょゎ・！％），．：；？］｝～";
    const string NeverLast = "([{«‘“〈《「『【〔〖〘〚（［｛＄￥";

    public static bool IsHardBreak(char character) => character is '\n' or '\r' or '\u2028' or '\u2029' or '\v' or '\f';

    /// <summary>Spaces at which a line may end; the no-break spaces count as letters.</summary>
    public static bool IsSpace(char character) =>
        character is ' ' or '\t' or '\u1680' or (>= '\u2000' and <= '\u200A' and not '\u2007') or '\u205F' or '\u3000';

    /// <summary>Characters that steer the text and are never seen.</summary>
    public static bool IsInvisible(char character) =>
        character is < ' ' or (>= '\u007F' and <= '\u009F') or SoftHyphen or (>= '\u200B' and <= '\u200F') or (>= '\u202A' and <= '\u202E')
            or (>= '\u2060' and <= '\u206F') or '\uFEFF';

    /// <param name="beforeLast">The character before <paramref name="last"/>; '\0' at the start.</param>
    public static bool IsAllowedBetween(char beforeLast, char last, char next)
    {
        if (char.IsAsciiLetterOrDigit(last) && char.IsAsciiLetterOrDigit(next)) return false;
        if (IsSpace(next) || IsHardBreak(next)) return false;
        if (IsSpace(last) || last is SoftHyphen or ZeroWidthSpace) return true;
        if (NeverFirst.Contains(next) || NeverLast.Contains(last)) return false;
        return last switch
        {
            // A hyphen ends a line only between words, not in "-5", "2024-05" or the German "5-mal".
            '-' or '\u2010' => char.IsLetter(beforeLast) && char.IsLetter(next),
            '/' => char.IsLetterOrDigit(beforeLast) && char.IsLetter(next),
            '\u2013' or '\u2014' => !char.IsDigit(next),
            _ => IsIdeographic(last) || IsIdeographic(next),
        };
    }

    /// <summary>Chinese and Japanese letters, and the pictures among the surrogate pairs.</summary>
    static bool IsIdeographic(char character) =>
        character is (>= '\u2E80' and <= '\u312F') or (>= '\u31A0' and <= '\u4DBF') or (>= '\u4E00' and <= '\u9FFF')
            or (>= '\uF900' and <= '\uFAFF') or (>= '\uFF00' and <= '\uFFEF') or (>= '\uD83C' and <= '\uD887') or (>= '\uDC00' and <= '\uDFFF');
}
