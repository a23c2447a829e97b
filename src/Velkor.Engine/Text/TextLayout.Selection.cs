using SkiaSharp;

namespace Velkor.Engine.Text;

/// <content>From points to places in the text and back. Places lie between letters as a reader counts them, never inside one.</content>
public sealed partial class TextLayout
{
    /// <summary>In reading order, line after line.</summary>
    readonly PlacedLetter[] letters;

    /// <summary>The place in the text that is nearest to a point.</summary>
    public int IndexAt(SKPoint point)
    {
        var line = lines[LineAtHeight(point.Y)];
        int nearest = line.Start;
        float distance = float.PositiveInfinity;
        foreach (ref readonly var letter in LettersOf(line))
        {
            if (letter.IsHardBreak) continue;
            Consider(letter.Start, letter.IsRightToLeft ? letter.Right : letter.Left);
            // The end of a wrapped line is the start of the next one, where the caret would jump to.
            if (letter.End == line.End && line.End < text.Text.Length) continue;
            Consider(letter.End, letter.IsRightToLeft ? letter.Left : letter.Right);
        }

        return nearest;

        void Consider(int index, float x)
        {
            if (Math.Abs(point.X - x) >= distance) return;
            distance = Math.Abs(point.X - x);
            nearest = index;
        }
    }

    /// <summary>A box without width, as high as the line, where the caret stands before the character at an index.</summary>
    public SKRect CaretAt(int index)
    {
        var line = lines[LineOf(index)];
        float x = line.Box.Left;
        foreach (ref readonly var letter in LettersOf(line))
        {
            if (letter.Start > index) break;
            bool isAfter = letter.End <= index && !letter.IsHardBreak;
            x = isAfter == letter.IsRightToLeft ? letter.Left : letter.Right;
        }

        return new SKRect(x, line.Box.Top, x, line.Box.Bottom);
    }

    /// <summary>The number of the line that holds the character at an index.</summary>
    public int LineOf(int index)
    {
        int line = lines.Length - 1;
        while (line > 0 && lines[line].Start > index) line--;
        return line;
    }

    /// <summary>The boxes that cover a part of the text, for selections and focus frames: one for each line and direction.</summary>
    public IReadOnlyList<SKRect> RangeBoxes(int start, int end)
    {
        var boxes = new List<SKRect>();
        foreach (var line in lines)
        {
            if (line.End <= start || line.Start >= end) continue;
            int first = boxes.Count;
            foreach (ref readonly var letter in LettersOf(line))
            {
                if (letter.End <= start || letter.Start >= end || letter.Left == letter.Right) continue;
                var box = new SKRect(letter.Left, line.Box.Top, letter.Right, line.Box.Bottom);
                bool touches = boxes.Count > first && box.Left <= boxes[^1].Right + 0.01f && box.Right >= boxes[^1].Left - 0.01f;
                if (touches) boxes[^1] = SKRect.Union(boxes[^1], box);
                else boxes.Add(box);
            }
        }

        return boxes;
    }

    /// <summary>The target of the link under a point.</summary>
    public string? LinkAt(SKPoint point)
    {
        var line = lines[LineAtHeight(point.Y)];
        if (point.Y < line.Box.Top || point.Y >= line.Box.Bottom) return null;
        foreach (ref readonly var letter in LettersOf(line))
            if (point.X >= letter.Left && point.X < letter.Right) return text.StyleAt(letter.Start).Link;
        return null;
    }

    int LineAtHeight(float y)
    {
        int line = 0;
        while (line < lines.Length - 1 && y >= lines[line].Box.Bottom) line++;
        return line;
    }

    ReadOnlySpan<PlacedLetter> LettersOf(in TextLine line)
    {
        int first = FirstLetterFrom(line.Start);
        return letters.AsSpan(first, FirstLetterFrom(line.End) - first);
    }

    /// <summary>The number of letters that begin before an index.</summary>
    int FirstLetterFrom(int index)
    {
        int low = 0;
        int high = letters.Length;
        while (low < high)
        {
            int middle = (low + high) / 2;
            if (letters[middle].Start < index) low = middle + 1;
            else high = middle;
        }

        return low;
    }
}
