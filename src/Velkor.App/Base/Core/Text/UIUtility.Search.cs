using System.Globalization;

namespace Velkor;

public static partial class UIUtility
{
    /// <summary>
    /// Whether each word that somebody looks for occurs in one of some texts, with any capitals and accents: what the server answers for its own lists.
    /// </summary>
    public static bool Finds(string search, params string[] texts) => Array.TrueForAll(search.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries),
        word => Array.Exists(texts, text => IsIn(text, word)));

    // the rules of languages alone would not find a part of a sign, such as a thumb whose skin has a colour
    static bool IsIn(string text, string word) => text.Contains(word, StringComparison.OrdinalIgnoreCase)
        || CultureUtility.Invariant.CompareInfo.IndexOf(text, word, CompareOptions.IgnoreCase | CompareOptions.IgnoreNonSpace) >= 0;
}
