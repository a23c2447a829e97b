using System.Collections.Concurrent;
using System.Text;
using SkiaSharp;

namespace Velkor.Engine.Text;

/// <summary>
/// The fonts of the process. Everything is set in Inter, which the engine brings along, so that texts look alike on
/// every machine; the system's fonts serve only for letters that Inter lacks. Safe on any thread.
/// </summary>
public sealed class FontLibrary
{
    const char VariationSelectorEmoji = '\uFE0F';

    /// <summary>Inter has every letter below this one.</summary>
    const char FirstUncertain = '\u0180';

    static readonly string[] EmojiLanguage = ["und-Zsye"];

    readonly Lazy<FontFace[]> inter = new(() => [.. InterFontFile.ReadTypefaces().Select(typeface => new FontFace(typeface))]);
    readonly ConcurrentDictionary<(int Codepoint, bool Bold, bool Emoji), FontFace?> fallbacks = new();
    readonly ConcurrentDictionary<(string Family, int Weight, SKFontStyleSlant Slant), Lazy<FontFace>> systemFaces = new();

    FontLibrary()
    {
    }

    [field: SharedByAllRuns("the same fonts for everybody, safe on any thread")]
    public static FontLibrary Shared { get; } = new();

    /// <summary>Reads Inter beside other work, since the first text would wait for it.</summary>
    public void Preload() => _ = inter.Value;

    internal FontFace Face(int weight)
    {
        var faces = inter.Value;
        var nearest = faces[0];
        foreach (var face in faces)
            if (Math.Abs(face.Typeface.FontWeight - weight) < Math.Abs(nearest.Typeface.FontWeight - weight)) nearest = face;
        return nearest;
    }

    /// <summary>The face that can show a letter: the wanted one if it can, else one of the system's; null if none has it.</summary>
    internal FontFace? FaceFor(ReadOnlySpan<char> letter, FontFace wanted)
    {
        if (letter.Length == 1 && letter[0] < FirstUncertain) return wanted;
        if (Rune.DecodeFromUtf16(letter, out var first, out int length) != System.Buffers.OperationStatus.Done) return null;
        bool emoji = letter[length..].Contains(VariationSelectorEmoji);
        if (!emoji && wanted.Contains(first.Value)) return wanted;
        bool bold = wanted.Typeface.FontWeight >= 600;
        // The state is passed in, so that a letter seen before costs no allocation.
        return fallbacks.GetOrAdd((first.Value, bold, emoji), static (key, library) => library.FindSystemFace(key), this)
            ?? (wanted.Contains(first.Value) ? wanted : null);
    }

    FontFace? FindSystemFace((int Codepoint, bool Bold, bool Emoji) letter)
    {
        var weight = letter.Bold ? SKFontStyleWeight.Bold : SKFontStyleWeight.Normal;
        var typeface = SKFontManager.Default.MatchCharacter(
            null, weight, SKFontStyleWidth.Normal, SKFontStyleSlant.Upright, letter.Emoji ? EmojiLanguage : null, letter.Codepoint);
        if (typeface == null) return null;
        // The system answers each question with a new object; letters of one font must meet in one face to be shaped together.
        var key = (typeface.FamilyName, typeface.FontWeight, typeface.FontSlant);
        var face = systemFaces.GetOrAdd(key, static (_, found) => new(() => new FontFace(found)), typeface).Value;
        return face.Contains(letter.Codepoint) ? face : null;
    }
}
