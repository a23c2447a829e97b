using System.Globalization;
using HarfBuzzSharp;
using SkiaSharp;

namespace Velkor.Engine.Text;

/// <summary>
/// One letter as a reader counts them (a grapheme cluster) within a <see cref="ShapedWord"/>.
/// The letters of a ligature share its width; one of them holds its glyphs.
/// </summary>
struct ShapedLetter
{
    public int Start;
    public int Length;
    public float Width;
    public int FirstGlyph;
    public int GlyphCount;
    public bool ContinuesLigature;
}

/// <summary>
/// A word turned into glyphs. All lengths are shares of the font size: letters are never hinted,
/// so one shaping serves every size.
/// </summary>
sealed class ShapedWord
{
    public required ushort[] Glyphs { get; init; }
    public required float[] Advances { get; init; }

    /// <summary>Where each glyph stands relative to the pen, y down; null when none is moved.</summary>
    public required SKPoint[]? Offsets { get; init; }

    /// <summary>In reading order.</summary>
    public required ShapedLetter[] Letters { get; init; }

    public static ShapedWord Read(ReadOnlySpan<char> text, HarfBuzzSharp.Buffer shaped, float unitsPerEm, bool rightToLeft)
    {
        var infos = shaped.GetGlyphInfoSpan();
        var positions = shaped.GetGlyphPositionSpan();
        var glyphs = new ushort[infos.Length];
        var advances = new float[infos.Length];
        SKPoint[]? offsets = null;
        for (int glyph = 0; glyph < infos.Length; glyph++)
        {
            glyphs[glyph] = (ushort)infos[glyph].Codepoint;
            advances[glyph] = positions[glyph].XAdvance / unitsPerEm;
            if (positions[glyph].XOffset == 0 && positions[glyph].YOffset == 0) continue;
            offsets ??= new SKPoint[infos.Length];
            offsets[glyph] = new SKPoint(positions[glyph].XOffset / unitsPerEm, -positions[glyph].YOffset / unitsPerEm);
        }

        return new ShapedWord
        {
            Glyphs = glyphs,
            Advances = advances,
            Offsets = offsets,
            Letters = ReadLetters(text, infos, advances, rightToLeft),
        };
    }

    /// <summary>Glyphs that belong together carry the same cluster number, the index of their first character.</summary>
    static ShapedLetter[] ReadLetters(ReadOnlySpan<char> text, ReadOnlySpan<GlyphInfo> infos, float[] advances, bool rightToLeft)
    {
        var letters = new List<ShapedLetter>(text.Length);
        int position = 0;
        int step = rightToLeft ? -1 : 1;
        int glyph = rightToLeft ? infos.Length - 1 : 0;
        while (glyph >= 0 && glyph < infos.Length)
        {
            uint cluster = infos[glyph].Cluster;
            int from = glyph;
            float width = 0;
            for (; glyph >= 0 && glyph < infos.Length && infos[glyph].Cluster == cluster; glyph += step) width += advances[glyph];
            int first = Math.Min(from, glyph - step);
            int count = Math.Abs(glyph - from);
            int end = glyph >= 0 && glyph < infos.Length ? (int)infos[glyph].Cluster : text.Length;
            int before = letters.Count;
            while (position < end)
            {
                int length = Graphemes.LengthAt(text, position);
                letters.Add(new ShapedLetter { Start = position, Length = length, ContinuesLigature = letters.Count > before });
                position += length;
            }

            AssignGlyphs(letters, before, new ShapedLetter { Width = width, FirstGlyph = first, GlyphCount = count }, rightToLeft);
        }

        return [.. letters];
    }

    static void AssignGlyphs(List<ShapedLetter> letters, int from, ShapedLetter group, bool rightToLeft)
    {
        int count = letters.Count - from;
        if (count == 0)
        {
            // The shaper saw two clusters where a reader sees one letter: both belong to it.
            var whole = letters[^1];
            whole.Width += group.Width;
            whole.FirstGlyph = Math.Min(whole.FirstGlyph, group.FirstGlyph);
            whole.GlyphCount += group.GlyphCount;
            letters[^1] = whole;
            return;
        }

        // Glyphs are drawn from the left edge of the letter that holds them, so the leftmost one takes them.
        int holder = rightToLeft ? letters.Count - 1 : from;
        for (int index = from; index < letters.Count; index++)
        {
            var letter = letters[index];
            letter.Width = group.Width / count;
            if (index == holder)
            {
                letter.FirstGlyph = group.FirstGlyph;
                letter.GlyphCount = group.GlyphCount;
            }

            letters[index] = letter;
        }
    }
}

static class Graphemes
{
    /// <summary>The first character that can join the one before it to a single letter.</summary>
    const char FirstCombining = '\u0300';

    public static int LengthAt(ReadOnlySpan<char> text, int index)
    {
        bool simple = text[index] < FirstCombining && (index + 1 == text.Length || text[index + 1] < FirstCombining);
        return simple ? 1 : StringInfo.GetNextTextElementLength(text[index..]);
    }
}
