namespace Velkor.Engine.Text;

/// <summary>A stretch of letters that stands on one line, with what it needs of room.</summary>
/// <remarks>The spaces at its end count as <see cref="Trailing"/>, not as <see cref="Width"/>.</remarks>
readonly record struct BrokenLine(
    int First, int End, float Indent, float Width, float Trailing, float Above, float Below, bool EndsParagraph)
{
    public float Height => Above + Below;
}

/// <summary>Fills lines one after the other, each with as many words as it holds.</summary>
ref struct LineBreaker(TextAnalysis analysis, float width, int maxLines, TextOverflow overflow)
{
    /// <summary>A layout that gives a text exactly the width it asked for must not break it for a rounding error.</summary>
    const float Tolerance = 0.01f;

    [ThreadStatic]
    static List<BrokenLine>? ofThread;

    readonly Span<Letter> letters = analysis.Letters;

    public bool Truncated { get; private set; }

    /// <summary>Whether a word was too long for a line of its own.</summary>
    public bool SplitWord { get; private set; }

    /// <summary>The answer is valid until the thread's next call.</summary>
    public List<BrokenLine> Break()
    {
        var lines = ofThread ??= [];
        lines.Clear();
        int start = 0;
        while (start < letters.Length && !Truncated)
        {
            bool isLast = lines.Count + 1 == maxLines;
            float indent = IndentAt(start);
            float room = overflow == TextOverflow.Clip ? float.PositiveInfinity : width - indent + Tolerance;
            int end = FindEnd(start, isLast && overflow == TextOverflow.Ellipsis ? float.PositiveInfinity : room);
            if (isLast)
            {
                Truncated = end < letters.Length || Measure(start, end, indent).Width > room;
                if (Truncated && overflow == TextOverflow.Ellipsis) end = PutEllipsis(start, end, room);
            }

            ShowSoftHyphen(end);
            lines.Add(Measure(start, end, indent));
            start = end;
        }

        bool endsInBreak = letters.IsEmpty || letters[^1].Kind == LetterKind.HardBreak;
        bool hasRoom = lines.Count == 0 || lines.Count != maxLines;
        if (endsInBreak && hasRoom && !Truncated) lines.Add(Measure(letters.Length, letters.Length, 0));
        return lines;
    }

    readonly float IndentAt(int start)
    {
        var run = analysis.Runs[letters[start].Run];
        return run.Style.Indent.Resolve(run.Size, float.IsFinite(width) ? width : 0);
    }

    int FindEnd(int start, float room)
    {
        float used = 0;
        int lastBreak = start;
        for (int index = start; index < letters.Length; index++)
        {
            ref readonly var letter = ref letters[index];
            if (letter.Kind == LetterKind.HardBreak) return index + 1;
            // Spaces at the end hang over the edge.
            if (letter.Kind != LetterKind.Space && index > start && used + letter.Width - letter.Spacing > room)
            {
                if (lastBreak > start) return lastBreak;
                SplitWord = true;
                return BeforeLigature(start, index);
            }

            used += letter.Width;
            bool breaks = letter.BreakAfter && (letter.Kind != LetterKind.SoftHyphen || used + SignFor(letter.Run, "-").Width <= room);
            if (breaks) lastBreak = index + 1;
        }

        return letters.Length;
    }

    readonly int BeforeLigature(int start, int index)
    {
        int whole = index;
        while (whole > start && letters[whole].ContinuesLigature) whole--;
        return whole > start ? whole : index;
    }

    readonly BrokenLine Measure(int start, int end, float indent)
    {
        int visibleEnd = end;
        while (visibleEnd > start && letters[visibleEnd - 1].Kind is LetterKind.Space or LetterKind.HardBreak) visibleEnd--;
        float used = 0;
        float trailing = 0;
        int run = start < letters.Length ? letters[start].Run : analysis.Runs.Length - 1;
        float above = analysis.Runs[run].Above;
        float below = analysis.Runs[run].Below;
        for (int index = start; index < end; index++)
        {
            ref readonly var letter = ref letters[index];
            if (index < visibleEnd) used += letter.Width;
            else trailing += letter.Width;
            if (letter.Run == run) continue;
            run = letter.Run;
            above = Math.Max(above, analysis.Runs[run].Above);
            below = Math.Max(below, analysis.Runs[run].Below);
        }

        if (visibleEnd > start) used -= letters[visibleEnd - 1].Spacing;
        bool endsParagraph = end == letters.Length || (end > start && letters[end - 1].Kind == LetterKind.HardBreak);
        return new BrokenLine(start, end, indent, used, trailing, above, below, endsParagraph);
    }

    /// <summary>Ends the line in "…" behind the last letter that leaves room for it; returns the line's new end.</summary>
    readonly int PutEllipsis(int start, int end, float room)
    {
        float used = 0;
        int cut = start;
        int run = letters[start].Run;
        var ellipsis = SignFor(run, "…");
        while (cut < end - 1 && letters[cut].Kind != LetterKind.HardBreak)
        {
            if (letters[cut].Run != run)
            {
                run = letters[cut].Run;
                ellipsis = SignFor(run, "…");
            }

            if (used + letters[cut].Width + ellipsis.Width > room) break;
            used += letters[cut++].Width;
        }

        cut = BeforeLigature(start, cut);
        while (cut > start && letters[cut - 1].Kind == LetterKind.Space) cut--;
        int textEnd = letters[^1].Start + letters[^1].Length;
        ref var first = ref letters[cut];
        first = ellipsis with
        {
            Start = first.Start,
            Length = textEnd - first.Start,
            ParagraphLevel = first.ParagraphLevel,
            Level = first.ParagraphLevel,
        };
        return cut + 1;
    }

    readonly void ShowSoftHyphen(int end)
    {
        if (end == letters.Length) return;
        ref var letter = ref letters[end - 1];
        if (letter.Kind != LetterKind.SoftHyphen) return;
        letter = SignFor(letter.Run, "-") with
        {
            Start = letter.Start,
            Length = letter.Length,
            Level = letter.Level,
            ParagraphLevel = letter.ParagraphLevel,
        };
    }

    readonly Letter SignFor(int run, string sign)
    {
        var set = analysis.Runs[run];
        var word = set.Face.Shape(sign, ShapingOptions.None);
        return new Letter { Run = run, Word = word, Face = set.Face, GlyphCount = 1, Width = word.Advances[0] * set.Breadth };
    }
}
