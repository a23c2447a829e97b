using System.Globalization;

namespace Velkor.Engine;

/// <summary>Steps through a text by letters as people count them: an accent or an emoji of many parts is one.</summary>
static class Letters
{
    public static int Count(ReadOnlySpan<char> text)
    {
        var count = 0;
        for (; text.Length > 0; count++) text = text[StringInfo.GetNextTextElementLength(text)..];
        return count;
    }

    public static int Next(string text, int from) =>
        from >= text.Length ? text.Length : from + StringInfo.GetNextTextElementLength(text.AsSpan(from));

    public static int Previous(string text, int from)
    {
        var at = 0;
        // letters can only be told apart from the beginning
        for (var next = 0; next < from; next = Next(text, next)) at = next;
        return at;
    }

    /// <summary>The beginning of a text with at most so many letters.</summary>
    public static string Cut(string text, int count)
    {
        var end = 0;
        while (count-- > 0 && end < text.Length) end = Next(text, end);
        return text[..end];
    }

    /// <summary>The end of this word, or of the next one.</summary>
    public static int WordEnd(string text, int from)
    {
        while (from < text.Length && !IsOfWord(text[from])) from = Next(text, from);
        while (from < text.Length && IsOfWord(text[from])) from = Next(text, from);
        return from;
    }

    /// <summary>The beginning of this word, or of the one before.</summary>
    public static int WordStart(string text, int from)
    {
        while (from > 0 && !IsOfWord(text[from - 1])) from--;
        while (from > 0 && IsOfWord(text[from - 1])) from--;
        return from;
    }

    /// <summary>What a double click selects: a word, or the signs between two.</summary>
    public static (int Start, int End) WordAt(string text, int index)
    {
        if (text.Length == 0) return (0, 0);
        var inside = Math.Min(index, text.Length - 1);
        if (!IsOfWord(text[inside]) && inside > 0 && IsOfWord(text[inside - 1])) inside--;
        var kind = IsOfWord(text[inside]);
        var (start, end) = (inside, inside + 1);
        while (start > 0 && IsOfWord(text[start - 1]) == kind) start--;
        while (end < text.Length && IsOfWord(text[end]) == kind) end++;
        return (start, end);
    }

    // halves of rarer characters and marks on letters belong to the word around them
    static bool IsOfWord(char sign) => char.IsLetterOrDigit(sign) || sign == '_' || char.IsSurrogate(sign)
        || char.GetUnicodeCategory(sign) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.Format;
}
