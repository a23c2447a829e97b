using System.Globalization;
using System.Text;

namespace Velkor.Backend.Queries;

/// <summary>
/// What somebody looks for. All of its words must occur, in any order; parts of words are enough, and nobody needs the capitals or the accents of a name.
/// </summary>
internal sealed class SearchWords(string? text)
{
    static readonly CompareInfo letters = CultureInfo.InvariantCulture.CompareInfo;

    readonly string[] words = (text ?? "").Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);

    public bool IsEmpty => words.Length == 0;

    /// <summary>Whether each word occurs in one of some texts.</summary>
    public bool AreIn(params string[] texts) => Array.TrueForAll(words, word => Array.Exists(texts, text => IsIn(text, word)));

    // The rules of languages alone would not find a part of a sign, such as a thumb whose skin has a colour. They take long, and find nothing more among plain letters.
    static bool IsIn(string text, string word) => text.Contains(word, StringComparison.OrdinalIgnoreCase)
        || !(Ascii.IsValid(text) && Ascii.IsValid(word)) && letters.IndexOf(text, word, CompareOptions.IgnoreCase | CompareOptions.IgnoreNonSpace) >= 0;
}
