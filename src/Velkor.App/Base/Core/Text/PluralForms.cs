namespace Velkor;

/// <summary>
/// Texts that differ by a number carry all their forms, each behind its mark: "[i2p_One]{VALUE} card[i2p_Plural]{VALUE} cards". "Zero" may stand
/// beside them. What stands before the first mark is the form for one.
/// </summary>
static class PluralForms
{
    const string Mark = "[i2p_";

    /// <summary>The form for a number; a text without marks is the same for all.</summary>
    public static string For(string text, long number) => number switch
    {
        0 => Find(text, "Zero") ?? Find(text, "Plural"),
        1 => Find(text, "One") ?? Unmarked(text) ?? Find(text, "Plural"),
        _ => Find(text, "Plural"),
    } ?? text;

    static string? Find(string text, string form)
    {
        var mark = $"{Mark}{form}]";
        var start = text.IndexOf(mark, StringComparison.OrdinalIgnoreCase);
        if (start < 0) return null;
        start += mark.Length;
        var end = text.IndexOf(Mark, start, StringComparison.OrdinalIgnoreCase);
        return end < 0 ? text[start..] : text[start..end];
    }

    static string? Unmarked(string text) => text.IndexOf(Mark, StringComparison.OrdinalIgnoreCase) is > 0 and var end ? text[..end] : null;
}
