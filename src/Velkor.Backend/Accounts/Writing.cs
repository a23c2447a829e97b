using System.Globalization;
using System.Text;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Accounts;

/// <summary>What people write for others, and who may. User names have rules of their own in <see cref="Names"/>.</summary>
internal static class Writing
{
    const int MostLines = 8;

    /// <summary>What the longest emoji take. Signs could be heaped onto a letter without end.</summary>
    const int MostSignsToLetter = 12;

    /// <summary>Refuses guests, and whoever hasn't confirmed their address.</summary>
    public static void CheckAuthor(Store store, string profile)
    {
        if (Profile.Find(store, profile) is not { Verified: true }) throw new Refusal(ErrorCode.CannotWrite, "Only people who have confirmed their address write to others");
    }

    /// <summary>Gives the text as it is kept. The codes are those that clients know from the caller.</summary>
    public static string Check(string text, int most, ErrorCode tooLong = ErrorCode.TextTooLong, ErrorCode inappropriate = ErrorCode.InappropriateText)
    {
        var kept = Readable(text);
        // letters as people count them, and as their field does
        if (new StringInfo(kept).LengthInTextElements > most || kept.Length > MostSignsToLetter * most) throw new Refusal(tooLong, $"There is room for {most} characters");
        // only at the beginning of a word: inside others they are harmless
        var words = string.Concat(kept.ToUpperInvariant().Select(static letter => char.IsLetter(letter) ? letter : ' ')).Split(' ');
        if (words.Any(static word => Names.Rude.Any(rude => word.StartsWith(rude, StringComparison.Ordinal)))) throw new Refusal(inappropriate, "This is not said here");
        return kept;
    }

    // Signs that nobody sees say nothing, and lines without end would push away what others say.
    static string Readable(string text)
    {
        var lines = text.ReplaceLineEndings("\n").Split('\n').Select(static line => string.Concat(line.Select(static sign => char.IsControl(sign) ? ' ' : sign)).Trim()).Where(static line => line.EnumerateRunes().Any(IsSeen)).ToList();
        return string.Join('\n', lines.Count <= MostLines ? lines : [.. lines.Take(MostLines - 1), string.Join(' ', lines.Skip(MostLines - 1))]);
    }

    /// <summary>Whether a sign has ink of its own. Emoji and some scripts need others between, so these stay where anything is seen; the numbers are letters without ink.</summary>
    public static bool IsSeen(Rune sign) => !Rune.IsWhiteSpace(sign) && Rune.GetUnicodeCategory(sign) is not (UnicodeCategory.Control or UnicodeCategory.Format)
        && sign.Value is not (0x34F or 0x115F or 0x1160 or 0x17B4 or 0x17B5 or (>= 0x180B and <= 0x180F) or 0x2065 or 0x2800 or 0x3164 or (>= 0xFE00 and <= 0xFE0F)
            or 0xFFA0 or (>= 0xFFF0 and <= 0xFFF8) or 0x1D159 or (>= 0xE0000 and <= 0xE0FFF));
}
