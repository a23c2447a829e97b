using SkiaSharp;

namespace Velkor.Engine.Text;

/// <summary>Where a letter ended up; <see cref="Start"/> is the index of its first character.</summary>
readonly record struct PlacedLetter(int Start, int End, float Left, float Right, bool IsRightToLeft, bool IsHardBreak);

/// <summary>Gives each letter of a line its place, in the order in which the eye meets them, and writes what is drawn there.</summary>
sealed class LineArranger(TextAnalysis analysis, float width, TextAlign align)
{
    readonly GlyphWriter writer = GlyphWriter.OfThread;
    List<TextSprite>? sprites;

    public IReadOnlyList<TextSprite> Sprites => sprites ?? (IReadOnlyList<TextSprite>)[];

    public TextLayer[] Finish() => writer.Finish();

    public TextLine Arrange(in BrokenLine line, float top, PlacedLetter[] placed)
    {
        var letters = analysis.Letters[line.First..line.End];
        float baseline = top + line.Above;
        bool isRightToLeft = letters.Length > 0 && (letters[0].ParagraphLevel & 1) == 1;
        float stretch = StretchOf(line, letters, out float left);
        var target = placed.AsSpan(line.First, letters.Length);
        // The spaces at the end of a line hang over its edge: on the left where the line runs to the left.
        float x = isRightToLeft ? left - line.Trailing : left;
        if (analysis.IsBidirectional) PlaceReordered(letters, target, x, stretch);
        else PlaceInOrder(letters, target, x, stretch);

        WriteBars(letters, target, line, baseline, BarKind.Mark);
        WriteBars(letters, target, line, baseline, BarKind.Underline);
        for (int index = 0; index < letters.Length; index++) Write(letters[index], target[index], baseline);
        WriteBars(letters, target, line, baseline, BarKind.Strike);

        float right = left + line.Width + (stretch * CountSpaces(letters));
        int start = letters.Length > 0 ? letters[0].Start : analysis.TextLength;
        int end = letters.Length > 0 ? letters[^1].Start + letters[^1].Length : start;
        return new TextLine(start, end, new SKRect(left, top, right, top + line.Height), baseline);
    }

    /// <summary>How much each space of a justified line grows.</summary>
    float StretchOf(in BrokenLine line, ReadOnlySpan<Letter> letters, out float left)
    {
        var wanted = (letters.Length > 0 ? analysis.Runs[letters[0].Run].Style.Align : null) ?? align;
        float free = width - line.Indent - line.Width;
        bool isRightToLeft = letters.Length > 0 && (letters[0].ParagraphLevel & 1) == 1;
        left = line.Indent + wanted switch
        {
            TextAlign.Centre => free / 2,
            TextAlign.Right => free,
            TextAlign.Justified when isRightToLeft && line.EndsParagraph => free,
            _ => 0,
        };
        int spaces = wanted == TextAlign.Justified && !line.EndsParagraph && free > 0 ? CountSpaces(letters) : 0;
        return spaces > 0 ? free / spaces : 0;
    }

    static int CountSpaces(ReadOnlySpan<Letter> letters)
    {
        int count = 0;
        foreach (ref readonly var letter in letters[..VisibleLength(letters)])
            if (letter.Kind == LetterKind.Space) count++;
        return count;
    }

    static int VisibleLength(ReadOnlySpan<Letter> letters)
    {
        int length = letters.Length;
        while (length > 0 && letters[length - 1].Kind is LetterKind.Space or LetterKind.HardBreak) length--;
        return length;
    }

    static void PlaceInOrder(ReadOnlySpan<Letter> letters, Span<PlacedLetter> target, float x, float stretch)
    {
        int visible = VisibleLength(letters);
        for (int index = 0; index < letters.Length; index++) x = Place(letters[index], ref target[index], x, index < visible ? stretch : 0);
    }

    static void PlaceReordered(ReadOnlySpan<Letter> letters, Span<PlacedLetter> target, float x, float stretch)
    {
        var levels = letters.Length <= 256 ? stackalloc byte[letters.Length] : new byte[letters.Length];
        var order = letters.Length <= 256 ? stackalloc int[letters.Length] : new int[letters.Length];
        int visible = VisibleLength(letters);
        for (int index = 0; index < letters.Length; index++)
            levels[index] = index < visible ? letters[index].Level : letters[index].ParagraphLevel;
        Bidi.Reorder(levels, order);
        foreach (int index in order) x = Place(letters[index], ref target[index], x, index < visible ? stretch : 0);
    }

    static float Place(in Letter letter, ref PlacedLetter target, float x, float stretch)
    {
        float right = x + letter.Width + (letter.Kind == LetterKind.Space ? stretch : 0);
        bool isRightToLeft = (letter.Level & 1) == 1;
        target = new PlacedLetter(letter.Start, letter.Start + letter.Length, x, right, isRightToLeft, letter.Kind == LetterKind.HardBreak);
        return right;
    }

    void Write(in Letter letter, in PlacedLetter place, float baseline)
    {
        ref readonly var run = ref analysis.Runs[letter.Run];
        if (letter.Kind != LetterKind.Sprite)
        {
            writer.AddLetter(letter, run, place.Left, baseline);
            return;
        }

        // A picture stands as high as a capital letter, around its middle.
        float middle = baseline - run.Raise + (run.Face.StrikePosition * run.Size);
        float half = run.Size / 2;
        float centre = (place.Left + place.Right) / 2;
        var box = new SKRect(centre - half, middle - half, centre + half, middle + half);
        (sprites ??= []).Add(new TextSprite(run.Style.Sprite!, box, run.Style.Color));
    }

    enum BarKind
    {
        Mark,
        Underline,
        Strike,
    }

    /// <summary>Joins the letters that share a bar, so that it has no seams.</summary>
    void WriteBars(
        ReadOnlySpan<Letter> letters, ReadOnlySpan<PlacedLetter> placed, in BrokenLine line, float baseline, BarKind kind)
    {
        if (analysis.Runs.Length == 1 && analysis.Runs[0].Style == RunStyle.Default) return;
        int visible = VisibleLength(letters);
        for (int index = 0; index < visible;)
        {
            int run = letters[index].Run;
            var bar = new SKRect(placed[index].Left, 0, placed[index].Right, 0);
            for (index++; index < visible && letters[index].Run == run; index++)
            {
                bool touches = placed[index].Left <= bar.Right + 0.01f && placed[index].Right >= bar.Left - 0.01f;
                if (!touches) break;
                bar.Left = Math.Min(bar.Left, placed[index].Left);
                bar.Right = Math.Max(bar.Right, placed[index].Right);
            }

            if (InkOf(analysis.Runs[run].Style, kind) is not { } ink) continue;
            (bar.Top, bar.Bottom) = HeightOf(analysis.Runs[run], line, baseline, kind);
            writer.AddBar(ink, bar);
        }
    }

    static TextInk? InkOf(RunStyle style, BarKind kind) =>
        kind switch
        {
            BarKind.Mark => style.Mark is { } mark ? new TextInk(mark, byte.MaxValue) : null,
            BarKind.Underline => style.Underline ? new TextInk(style.Color, style.Alpha) : null,
            _ => style.Strikethrough ? new TextInk(style.Color, style.Alpha) : null,
        };

    static (float Top, float Bottom) HeightOf(in SetRun run, in BrokenLine line, float baseline, BarKind kind)
    {
        if (kind == BarKind.Mark) return (baseline - line.Above, baseline + line.Below);
        float position = kind == BarKind.Underline ? run.Face.UnderlinePosition : run.Face.StrikePosition;
        float middle = baseline - run.Raise + (run.Size * position);
        float half = run.Size * run.Face.LineThickness / 2;
        return (middle - half, middle + half);
    }
}
