using System.Numerics;

namespace Velkor.Engine;

public partial class TextField : ITextReceiver, IKeyWatcher, IDragBegun, IDragged, IScrolled
{
    const float WheelStep = 80;

    public (Vector2 LowerLeft, Vector2 Size) TextArea => face.Live()?.CaretArea ?? (Vector2.Zero, Vector2.Zero);

    bool CanEdit => IsInteractable && !IsReadOnly;

    public virtual void OnText(string text)
    {
        composition = "";
        if (CanEdit) Type(() => editor.Insert(text));
        else ShowText();
    }

    public virtual void OnComposition(string text, int cursor)
    {
        if (!CanEdit) return;
        composition = text;
        compositionCursor = Math.Clamp(cursor, 0, text.Length);
        ShowText();
    }

    void Type(Action change)
    {
        // after Enter the field keeps the focus, and goes on with the next letter
        isEditing = true;
        Edit(change);
    }

    public override void OnPressed(PointerEvent e)
    {
        var extends = IsSelected && e.Modifiers.HasFlag(KeyModifiers.Shift);
        base.OnPressed(e);
        // the caret stays with what an input method is putting together
        if (e.Button != PointerButton.Primary || !IsInteractable || composition.Length > 0 || face.Live() is not { } text) return;
        var place = FromShown(text.IndexAt(e.Position));
        var (start, end) = e.ClickCount switch
        {
            _ when extends => (editor.Anchor, place),
            1 => (place, place),
            2 when !IsMasked => Letters.WordAt(Text, place),
            _ => (0, Text.Length),
        };
        editor.Select(start, end);
        ShowText();
    }

    /// <summary>A finger that scrolls the page and only happens to begin here selects nothing. Several lines are selected downwards, too.</summary>
    public virtual void OnDragBegun(PointerEvent e)
    {
        if (!SeveralLines && e.Way == Axis.Vertical && Owner.Parent?.GetAbove<ScrollView>() is { } page && page.CanMove(e.Way)) page.TakeOver(e);
    }

    public virtual void OnDragged(PointerEvent e)
    {
        if (!IsSelected || composition.Length > 0 || face.Live() is not { } text) return;
        editor.MoveTo(FromShown(text.IndexAt(e.Position)), extend: true);
        ShowText();
    }

    public virtual void OnScrolled(PointerEvent e)
    {
        if (face.Live()?.ScrollBy(-e.Scroll.Y * WheelStep) == true || Owner.Parent is not { } above) return;
        StageInput.Bubble<IScrolled>(above, l => l.OnScrolled(e));
    }

    public virtual bool OnKey(KeyPress key)
    {
        if (!IsSelected || !IsInteractable) return false;
        // while an input method is at work, the keys belong to it
        if (composition.Length > 0) return true;
        if (key.Shortcut && !key.Modifiers.HasFlag(KeyModifiers.Alt) && OnShortcut(key)) return true;
        switch (key.Key)
        {
            case Key.Enter:
                OnEnter(key);
                return true;
            case Key.Backspace:
                Erase(key.ByWord ? Letters.WordStart(Text, editor.Caret) : Letters.Previous(Text, editor.Caret));
                return true;
            case Key.Delete:
                Erase(key.ByWord ? Letters.WordEnd(Text, editor.Caret) : Letters.Next(Text, editor.Caret));
                return true;
            case Key.Tab or Key.Escape or Key.PageUp or Key.PageDown or >= Key.F1 and <= Key.F12:
                return false;
            case Key.Up or Key.Down when !SeveralLines && !key.Shift:
                return false;
        }
        if (PlaceFor(key) is { } place)
        {
            editor.MoveTo(place, key.Shift);
            ShowText();
        }
        // letters come as text; nobody further up should take them for commands
        return true;
    }

    int? PlaceFor(KeyPress key)
    {
        var caret = editor.Caret;
        // an arrow without shift leaves a selection at its side
        var leaves = editor.HasSelection && !key.Shift;
        // words of a password are not given away
        var byWord = key.ByWord && !IsMasked;
        return key.Key switch
        {
            Key.Left when byWord => Letters.WordStart(Text, caret),
            Key.Right when byWord => Letters.WordEnd(Text, caret),
            Key.Left => leaves ? editor.Start : Letters.Previous(Text, caret),
            Key.Right => leaves ? editor.End : Letters.Next(Text, caret),
            Key.Home => key.Shortcut ? 0 : LineAround(caret).Start,
            Key.End => key.Shortcut ? Text.Length : LineAround(caret).End,
            Key.Up => SeveralLines && face is not null ? face.LineAway(caret, -1) : 0,
            Key.Down => SeveralLines && face is not null ? face.LineAway(caret, 1) : Text.Length,
            _ => null,
        };
    }

    (int Start, int End) LineAround(int index) => SeveralLines && face is not null ? face.LineAround(index) : (0, Text.Length);

    void Erase(int upTo)
    {
        if (CanEdit) Type(() => editor.Delete(upTo));
    }

    void OnEnter(KeyPress key)
    {
        if (SeveralLines && !key.Shortcut)
        {
            if (CanEdit) Type(() => editor.Insert("\n"));
            return;
        }
        if (key.IsRepeat) return;
        Submitted.Invoke(Text);
        // whoever was told may have taken the field away
        if (!IsDestroyed) EndEditing();
    }

    bool OnShortcut(KeyPress key)
    {
        switch (key.Key)
        {
            case Key.A: SelectAll(); return true;
            case Key.C: Copy(); return true;
            case Key.X:
                if (Copy()) Erase(editor.Caret);
                return true;
            case Key.V:
                // a picture on the clipboard has no text
                if (CanEdit && Stage.Host.Clipboard is { Length: > 0 } copied) Type(() => editor.Insert(copied));
                return true;
            case Key.Z when !key.Shift:
                if (CanEdit) Type(editor.Undo);
                return true;
            case Key.Z or Key.Y:
                if (CanEdit) Type(editor.Redo);
                return true;
            default: return false;
        }
    }

    bool Copy()
    {
        // a hidden password does not leave the field
        if (!editor.HasSelection || IsMasked) return false;
        Stage.Host.Clipboard = editor.SelectedText;
        return true;
    }
}
