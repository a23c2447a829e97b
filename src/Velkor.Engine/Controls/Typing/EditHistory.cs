namespace Velkor.Engine;

enum EditKind { None, Typing, Deleting, Other }

readonly record struct EditState(string Text, int Caret, int Anchor);

/// <summary>The states of a text that undo and redo lead to. Letters typed in one go are one step.</summary>
sealed class EditHistory
{
    const int MostSteps = 200;

    readonly List<EditState> past = [], future = [];
    EditKind last;

    /// <summary>Keeps the state before an edit, unless the edit goes on with the one before.</summary>
    public void Note(EditState before, EditKind kind)
    {
        future.Clear();
        if (kind == last && kind != EditKind.Other) return;
        last = kind;
        past.Add(before);
        if (past.Count > MostSteps) past.RemoveAt(0);
    }

    /// <summary>The next edit begins a step of its own.</summary>
    public void Pause() => last = EditKind.None;

    public EditState? Undo(EditState now) => Step(past, future, now);
    public EditState? Redo(EditState now) => Step(future, past, now);

    EditState? Step(List<EditState> from, List<EditState> to, EditState now)
    {
        Pause();
        if (from.Count == 0) return null;
        to.Add(now);
        var state = from[^1];
        from.RemoveAt(from.Count - 1);
        return state;
    }

    public void Clear()
    {
        past.Clear();
        future.Clear();
        Pause();
    }
}
