namespace Velkor.Engine;

/// <summary>A text that is being edited: what stands there, where the caret is, what is selected, and the way back. It knows nothing of looks.</summary>
sealed class TextEditor
{
    readonly EditHistory history = new();

    public string Text { get; private set; } = "";

    /// <summary>Where typed text goes. The selection lies between it and <see cref="Anchor"/>.</summary>
    public int Caret { get; private set; }
    public int Anchor { get; private set; }

    public int Start => Math.Min(Caret, Anchor);
    public int End => Math.Max(Caret, Anchor);
    public bool HasSelection => Caret != Anchor;
    public string SelectedText => Text[Start..End];

    public TextContent Content { get; set; }
    public bool SeveralLines { get; set; }

    /// <summary>The most letters that it takes; zero is any number.</summary>
    public int Limit { get; set; }

    /// <summary>Replaces everything, as code does. There is no way back to what was there before.</summary>
    public void Reset(string text)
    {
        text = Content.Filter(text, "", "", SeveralLines);
        Text = Limit > 0 ? Letters.Cut(text, Limit) : text;
        Caret = Anchor = Text.Length;
        history.Clear();
    }

    /// <summary>Puts a text in place of the selection, as far as content and limit allow.</summary>
    public void Insert(string typed)
    {
        var (before, after) = (Text[..Start], Text[End..]);
        var taken = Content.Filter(typed, before, after, SeveralLines);
        if (Limit > 0) taken = Letters.Cut(taken, Math.Max(0, Limit - Letters.Count(before) - Letters.Count(after)));
        if (taken.Length == 0 && (typed.Length > 0 || !HasSelection)) return;
        if (HasSelection) history.Pause();
        // a word is taken back as a whole
        Note(taken.Length == 1 && !char.IsWhiteSpace(taken[0]) ? EditKind.Typing : EditKind.Other);
        Text = before + taken + after;
        Caret = Anchor = before.Length + taken.Length;
    }

    /// <summary>Removes the selection, or else what lies between the caret and another place.</summary>
    public void Delete(int upTo)
    {
        var (from, to) = HasSelection ? (Start, End) : (Math.Min(Caret, upTo), Math.Max(Caret, upTo));
        if (from == to) return;
        Note(HasSelection ? EditKind.Other : EditKind.Deleting);
        Text = Text.Remove(from, to - from);
        Caret = Anchor = from;
    }

    /// <summary>Moves the caret, with or without the selection's other end.</summary>
    public void MoveTo(int place, bool extend)
    {
        Caret = Math.Clamp(place, 0, Text.Length);
        if (!extend) Anchor = Caret;
        history.Pause();
    }

    public void Select(int start, int end)
    {
        MoveTo(start, extend: false);
        MoveTo(end, extend: true);
    }

    public void Undo() => Return(history.Undo(Now));
    public void Redo() => Return(history.Redo(Now));

    EditState Now => new(Text, Caret, Anchor);

    void Note(EditKind kind) => history.Note(Now, kind);

    void Return(EditState? state)
    {
        if (state is { } past) (Text, Caret, Anchor) = (past.Text, past.Caret, past.Anchor);
    }
}
