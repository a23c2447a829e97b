using System.Globalization;
using System.Text;

namespace Velkor.Engine.Text;

/// <summary>
/// Finds the reading direction of each character where scripts that run to the right and to the left meet.
/// Follows the Unicode rules for text without explicit embeddings. Odd levels run from right to left.
/// </summary>
static class Bidi
{
    enum Direction : byte
    {
        Left,
        Right,
        Arabic,
        Number,
        ArabicNumber,
        PlusOrMinus,
        NumberSeparator,
        Unit,
        Mark,
        Neutral,
    }

    /// <summary>The first character of any script that runs from right to left.</summary>
    const char FirstRightToLeft = '\u0590';

    /// <summary>Brackets further apart are no pair: a long text of nothing but brackets would hold the app up for half a minute.</summary>
    const int FarthestClosing = 400;
    const string Openings = "([{";
    const string Closings = ")]}";

    public static bool IsNeeded(ReadOnlySpan<char> text) =>
        text.ContainsAnyInRange(FirstRightToLeft, '\u08FF') || text.ContainsAnyInRange('\uFB1D', '\uFDFF')
        || text.ContainsAnyInRange('\uFE70', '\uFEFF') || text.ContainsAnyInRange('\uD802', '\uD803')
        || text.ContainsAnyInRange('\uD83A', '\uD83B') || text.Contains('\u200F');

    /// <summary>Writes a level for each character of one paragraph and returns the level of the paragraph itself.</summary>
    public static byte Resolve(ReadOnlySpan<char> paragraph, Span<byte> levels)
    {
        var kinds = paragraph.Length <= 512 ? stackalloc Direction[paragraph.Length] : new Direction[paragraph.Length];
        Classify(paragraph, kinds);
        int first = kinds.IndexOfAny(Direction.Left, Direction.Right, Direction.Arabic);
        byte paragraphLevel = first >= 0 && kinds[first] != Direction.Left ? (byte)1 : (byte)0;
        var edge = paragraphLevel == 1 ? Direction.Right : Direction.Left;
        ResolveNumbers(kinds, edge);
        ResolveBrackets(paragraph, kinds, edge);
        ResolveNeutrals(kinds, edge);
        for (int index = 0; index < kinds.Length; index++)
        {
            levels[index] = kinds[index] switch
            {
                Direction.Right => 1,
                Direction.Number or Direction.ArabicNumber => 2,
                _ => (byte)(paragraphLevel * 2), // Latin letters: embedded only where the paragraph runs to the left
            };
        }

        return paragraphLevel;
    }

    static void Classify(ReadOnlySpan<char> text, Span<Direction> kinds)
    {
        var previous = Direction.Neutral;
        for (int index = 0; index < text.Length;)
        {
            Rune.DecodeFromUtf16(text[index..], out var rune, out int length);
            var kind = Classify(rune);
            // A mark belongs to the letter that carries it.
            if (kind == Direction.Mark) kind = previous;
            kinds.Slice(index, length).Fill(kind);
            previous = kind;
            index += length;
        }
    }

    static Direction Classify(Rune rune)
    {
        int value = rune.Value;
        if (value is >= '0' and <= '9' or >= 0x06F0 and <= 0x06F9) return Direction.Number;
        if (value is >= 0x0660 and <= 0x0669 or 0x066B or 0x066C) return Direction.ArabicNumber;
        if (value is '.' or ',' or ':' or '/' or 0x00A0 or 0x060C) return Direction.NumberSeparator;
        if (value is '+' or '-' or 0x2212) return Direction.PlusOrMinus;
        if (value is '#' or '%' or 0x00B0 or 0x066A) return Direction.Unit;
        if (value == 0x200F) return Direction.Right;
        if (value == 0x200E) return Direction.Left;
        switch (Rune.GetUnicodeCategory(rune))
        {
            case UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark:
                return Direction.Mark;
            case UnicodeCategory.CurrencySymbol:
                return Direction.Unit;
        }

        if (value is >= 0x0590 and <= 0x05FF or >= 0x07C0 and <= 0x085F or >= 0xFB1D and <= 0xFB4F or >= 0x10800 and <= 0x10FFF
            or >= 0x1E800 and <= 0x1EDFF) return Direction.Right;
        if (value is >= 0x0600 and <= 0x07BF or >= 0x0860 and <= 0x08FF or >= 0xFB50 and <= 0xFDFF or >= 0xFE70 and <= 0xFEFE
            or >= 0x1EE00 and <= 0x1EEFF) return Direction.Arabic;
        return Rune.IsLetterOrDigit(rune) ? Direction.Left : Direction.Neutral;
    }

    /// <summary>Separators inside a number and units beside it run with it; numbers after Latin letters run with those.</summary>
    static void ResolveNumbers(Span<Direction> kinds, Direction edge)
    {
        var lastLetter = edge;
        for (int index = 0; index < kinds.Length; index++)
        {
            ref var kind = ref kinds[index];
            if (kind is Direction.Left or Direction.Right or Direction.Arabic) lastLetter = kind;
            else if (kind == Direction.Number && lastLetter == Direction.Arabic) kind = Direction.ArabicNumber;
        }

        for (int index = 1; index + 1 < kinds.Length; index++)
        {
            if (kinds[index - 1] != kinds[index + 1]) continue;
            bool joins = kinds[index - 1] switch
            {
                Direction.Number => kinds[index] is Direction.NumberSeparator or Direction.PlusOrMinus,
                Direction.ArabicNumber => kinds[index] == Direction.NumberSeparator,
                _ => false,
            };
            if (joins) kinds[index] = kinds[index - 1];
        }

        for (int index = 1; index < kinds.Length; index++)
            if (kinds[index] == Direction.Unit && kinds[index - 1] == Direction.Number) kinds[index] = Direction.Number;
        for (int index = kinds.Length - 2; index >= 0; index--)
            if (kinds[index] == Direction.Unit && kinds[index + 1] == Direction.Number) kinds[index] = Direction.Number;

        lastLetter = edge;
        foreach (ref var kind in kinds)
        {
            if (kind == Direction.Arabic) kind = Direction.Right;
            if (kind is Direction.Left or Direction.Right) lastLetter = kind;
            else if (kind == Direction.Number && lastLetter == Direction.Left) kind = Direction.Left;
        }
    }

    /// <summary>Both brackets of a pair run the same way, judged by what stands inside them and, failing that, before them.</summary>
    static void ResolveBrackets(ReadOnlySpan<char> text, Span<Direction> kinds, Direction edge)
    {
        var before = edge;
        for (int opening = 0; opening < text.Length; opening++)
        {
            if (!IsNeutral(kinds[opening]))
            {
                before = Side(kinds[opening]);
                continue;
            }

            int pair = Openings.IndexOf(text[opening]);
            int closing = pair < 0 ? -1 : FindClosing(text, opening, Closings[pair]);
            if (closing < 0 || FindInside(kinds[(opening + 1)..closing], edge) is not { } inside) continue;
            before = inside == edge ? edge : before;
            kinds[opening] = kinds[closing] = before;
        }
    }

    static int FindClosing(ReadOnlySpan<char> text, int opening, char closing)
    {
        int depth = 1;
        int end = Math.Min(text.Length, opening + FarthestClosing);
        for (int index = opening + 1; index < end; index++)
        {
            if (text[index] == text[opening]) depth++;
            else if (text[index] == closing && --depth == 0) return index;
        }

        return -1;
    }

    /// <summary>The paragraph's own direction if anything inside has it, else the other one; null when nothing has any.</summary>
    static Direction? FindInside(ReadOnlySpan<Direction> kinds, Direction edge)
    {
        Direction? found = null;
        foreach (var kind in kinds)
        {
            if (IsNeutral(kind)) continue;
            if (Side(kind) == edge) return edge;
            found = Side(kind);
        }

        return found;
    }

    /// <summary>Spaces and punctuation run with their neighbours when both agree, else with the paragraph.</summary>
    static void ResolveNeutrals(Span<Direction> kinds, Direction edge)
    {
        var before = edge;
        for (int index = 0; index < kinds.Length; index++)
        {
            if (!IsNeutral(kinds[index]))
            {
                before = Side(kinds[index]);
                continue;
            }

            int end = index;
            while (end < kinds.Length && IsNeutral(kinds[end])) end++;
            var after = end < kinds.Length ? Side(kinds[end]) : edge;
            kinds[index..end].Fill(before == after ? before : edge);
            index = end - 1;
        }
    }

    static bool IsNeutral(Direction kind) => kind is >= Direction.PlusOrMinus;

    static Direction Side(Direction kind) => kind == Direction.Left ? Direction.Left : Direction.Right;

    /// <summary>Turns the reading order of a line into the order from left to right.</summary>
    public static void Reorder(ReadOnlySpan<byte> levels, Span<int> order)
    {
        byte highest = 0;
        for (int index = 0; index < levels.Length; index++)
        {
            order[index] = index;
            highest = Math.Max(highest, levels[index]);
        }

        for (int level = highest; level > 0; level--)
        {
            for (int start = 0; start < levels.Length; start++)
            {
                if (levels[start] < level) continue;
                int end = start;
                while (end < levels.Length && levels[end] >= level) end++;
                order[start..end].Reverse();
                start = end;
            }
        }
    }
}
