using System.Runtime.InteropServices;

namespace Velkor.Engine.Text;

enum LetterKind : byte
{
    Visible,
    Space,
    Invisible,
    SoftHyphen,
    HardBreak,
    Sprite,
}

/// <summary>One letter of a text on its way into a line. Lengths are canvas units.</summary>
struct Letter
{
    public int Start;
    public int Length;
    public int Run;
    public float Width;
    public float Spacing;
    public ShapedWord? Word;
    public FontFace? Face;
    public int FirstGlyph;
    public int GlyphCount;
    public LetterKind Kind;
    public byte Level;
    public byte ParagraphLevel;
    public bool BreakAfter;
    public bool ContinuesLigature;
}

/// <summary>
/// A text cut into shaped letters, before it is broken into lines. One instance serves each thread again and again,
/// so that a layout allocates only what it keeps; it is valid until the thread's next <see cref="Of"/>.
/// </summary>
sealed class TextAnalysis
{
    [ThreadStatic]
    static TextAnalysis? ofThread;

    readonly List<Letter> letters = [];
    readonly List<SetRun> runs = [];
    byte[] levels = [];
    string text = "";
    byte paragraphLevel;
    int run;

    TextAnalysis()
    {
    }

    public Span<Letter> Letters => CollectionsMarshal.AsSpan(letters);

    public ReadOnlySpan<SetRun> Runs => CollectionsMarshal.AsSpan(runs);

    public int TextLength => text.Length;

    /// <summary>Whether any letter runs from right to left.</summary>
    public bool IsBidirectional { get; private set; }

    public static TextAnalysis Of(RichText rich, in TextStyle style)
    {
        var analysis = ofThread ??= new TextAnalysis();
        analysis.Analyse(rich, style);
        return analysis;
    }

    void Analyse(RichText rich, in TextStyle style)
    {
        letters.Clear();
        runs.Clear();
        foreach (var source in rich.Runs) runs.Add(new SetRun(source, style));
        text = rich.Text;
        run = 0;
        paragraphLevel = 0;
        IsBidirectional = Bidi.IsNeeded(text);
        if (IsBidirectional && levels.Length < text.Length) levels = new byte[Math.Max(text.Length, 256)];
        int start = 0;
        while (start < text.Length)
        {
            int end = start;
            while (end < text.Length && !LineBreaks.IsHardBreak(text[end])) end++;
            if (IsBidirectional) paragraphLevel = Bidi.Resolve(text.AsSpan(start, end - start), levels.AsSpan(start));
            AddParagraph(start, end);
            start = end == text.Length ? end : AddHardBreak(end);
        }

        MarkBreaks();
    }

    int AddHardBreak(int start)
    {
        int length = text[start] == '\r' && start + 1 < text.Length && text[start + 1] == '\n' ? 2 : 1;
        EnterRunAt(start);
        letters.Add(NewLetter(start, LetterKind.HardBreak) with { Length = length, Level = paragraphLevel });
        return start + length;
    }

    void AddParagraph(int start, int end)
    {
        while (start < end)
        {
            EnterRunAt(start);
            char character = text[start];
            if (character == RichText.SpriteCharacter && runs[run].Style.Sprite != null) start = AddSprite(start);
            else if (character == '\t') start = AddTab(start);
            else if (LineBreaks.IsSpace(character)) start = AddWord(start, start + 1, runs[run].Face, LetterKind.Space);
            else if (LineBreaks.IsInvisible(character)) start = AddInvisible(start);
            else start = AddWord(start, end);
        }
    }

    int AddInvisible(int start)
    {
        letters.Add(NewLetter(start, text[start] == LineBreaks.SoftHyphen ? LetterKind.SoftHyphen : LetterKind.Invisible));
        return start + 1;
    }

    int AddSprite(int start)
    {
        letters.Add(NewLetter(start, LetterKind.Sprite) with { Width = runs[run].Size * SetRun.SpriteWidth });
        return start + 1;
    }

    int AddTab(int start)
    {
        const int spaces = 4;
        float space = runs[run].Face.Shape(" ", ShapingOptions.None).Advances[0];
        letters.Add(NewLetter(start, LetterKind.Space) with { Width = space * spaces * runs[run].Breadth });
        return start + 1;
    }

    /// <summary>Adds the longest stretch that can be shaped at once: one font, one size, one direction, no space.</summary>
    int AddWord(int start, int limit)
    {
        FontFace? face = null;
        int end = start;
        int endRun = run;
        while (end < limit)
        {
            while (endRun + 1 < runs.Count && runs[endRun + 1].Start <= end) endRun++;
            char character = text[end];
            bool goesOn = end == start || (runs[endRun].ShapesLike(runs[run]) && LevelAt(end) == LevelAt(start)
                && !LineBreaks.IsSpace(character) && !LineBreaks.IsInvisible(character) && character != RichText.SpriteCharacter);
            if (!goesOn) break;
            int length = Graphemes.LengthAt(text, end);
            var found = FontLibrary.Shared.FaceFor(text.AsSpan(end, length), runs[run].Face);
            if (end == start && found == null) return AddMissing(start, length);
            if (end > start && found != face) break;
            face = found;
            end += length;
        }

        return AddWord(start, end, face!, LetterKind.Visible);
    }

    int AddMissing(int start, int length)
    {
        var missing = runs[run].Face.Missing;
        letters.Add(NewLetter(start, LetterKind.Visible) with
        {
            Length = length,
            Word = missing,
            Face = runs[run].Face,
            GlyphCount = 1,
            Width = missing.Advances[0] * runs[run].Breadth,
        });
        return start + length;
    }

    int AddWord(int start, int end, FontFace face, LetterKind kind)
    {
        var set = runs[run];
        byte level = LevelAt(start);
        var options = (level & 1) == 1 ? set.Options | ShapingOptions.RightToLeft : set.Options;
        var word = face.Shape(text.AsSpan(start, end - start), options);
        foreach (ref readonly var shaped in word.Letters.AsSpan())
        {
            EnterRunAt(start + shaped.Start);
            letters.Add(new Letter
            {
                Start = start + shaped.Start,
                Length = shaped.Length,
                Run = run,
                Width = (shaped.Width * set.Breadth) + set.Spacing,
                Spacing = set.Spacing,
                Word = word,
                Face = face,
                FirstGlyph = shaped.FirstGlyph,
                GlyphCount = shaped.GlyphCount,
                Kind = kind,
                Level = level,
                ParagraphLevel = paragraphLevel,
                ContinuesLigature = shaped.ContinuesLigature,
            });
        }

        return end;
    }

    Letter NewLetter(int start, LetterKind kind) =>
        new() { Start = start, Length = 1, Run = run, Kind = kind, Level = LevelAt(start), ParagraphLevel = paragraphLevel };

    byte LevelAt(int index) => IsBidirectional ? levels[index] : (byte)0;

    void EnterRunAt(int index)
    {
        while (run + 1 < runs.Count && runs[run + 1].Start <= index) run++;
    }

    void MarkBreaks()
    {
        var all = Letters;
        for (int index = 0; index + 1 < all.Length; index++)
        {
            ref var letter = ref all[index];
            ref readonly var next = ref all[index + 1];
            if (next.ContinuesLigature || (runs[letter.Run].Style.NoBreak && runs[next.Run].Style.NoBreak)) continue;
            char beforeLast = letter.Start + letter.Length >= 2 ? text[letter.Start + letter.Length - 2] : '\0';
            letter.BreakAfter = LineBreaks.IsAllowedBetween(beforeLast, text[letter.Start + letter.Length - 1], text[next.Start]);
        }
    }
}
