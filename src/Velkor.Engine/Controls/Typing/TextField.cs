namespace Velkor.Engine;

/// <summary>
/// Takes text from people. What they see is drawn by <see cref="Face"/>. The end of editing is told before the press that caused it.
/// </summary>
public partial class TextField : Selectable
{
    readonly TextEditor editor = new();
    FieldText? face;
    string placeholder = "", composition = "";
    int compositionCursor;
    bool isRevealed, isEditing;

    /// <summary>Told with the text whenever it has become another one, also when code has set it.</summary>
    public Signal<string> Changed { get; } = new();

    /// <summary>Enter was pressed. The end of editing follows.</summary>
    public Signal<string> Submitted { get; } = new();
    public Signal<string> EditingEnded { get; } = new();
    public Signal FocusGained { get; } = new();
    public Signal FocusLost { get; } = new();

    /// <summary>Where the text is drawn.</summary>
    public FieldText? Face
    {
        get => face;
        set
        {
            face = value;
            if (face is not null) face.SeveralLines = editor.SeveralLines;
            ShowText();
        }
    }

    public string Text { get => editor.Text; set => Edit(() => editor.Reset(value ?? "")); }

    /// <summary>Seen while the field is empty; it also names the field to those who cannot see it.</summary>
    public string Placeholder { get => placeholder; set => Change(ref placeholder, value ?? ""); }

    public TextContent Content
    {
        get => editor.Content;
        set
        {
            editor.Content = value;
            ShowText();
        }
    }

    /// <summary>Shows a password as it was typed.</summary>
    public bool IsRevealed { get => isRevealed; set => Change(ref isRevealed, value); }

    /// <summary>The most letters, as people count them; zero is any number.</summary>
    public int CharacterLimit { get => editor.Limit; set => editor.Limit = Math.Max(0, value); }

    /// <summary>Enter begins a new line, and submits together with the modifier of shortcuts.</summary>
    public bool SeveralLines
    {
        get => editor.SeveralLines;
        set
        {
            editor.SeveralLines = value;
            if (face is not null) face.SeveralLines = value;
        }
    }

    /// <summary>The text can be selected and copied, not changed.</summary>
    public bool IsReadOnly { get; set; }


    public override Role Role => Role.TextField;
    protected override string OwnLabel => placeholder;
    protected override string SpokenValue => IsMasked ? new string(Dot, Letters.Count(Text)) : Text;
    protected override CursorShape Cursor => CursorShape.Text;

    /// <summary>Puts the keyboard's focus here.</summary>
    public override void Act()
    {
        if (IsInteractable) Select();
    }

    public void SetWithoutNotify(string text)
    {
        editor.Reset(text);
        ShowText();
    }

    public void SelectAll()
    {
        editor.Select(0, Text.Length);
        ShowText();
    }

    public override void OnSelected()
    {
        isEditing = true;
        // who comes by keys can type over what is there
        if (Stage.Input.Selection is { IsByKeyboard: true, IsReturning: false } && !SeveralLines) editor.Select(0, Text.Length);
        base.OnSelected();
        ShowText();
        FocusGained.Invoke();
    }

    public override void OnDeselected()
    {
        // whoever goes on by the pointer means what they see
        if (composition.Length > 0) OnText(composition);
        composition = "";
        editor.MoveTo(editor.Caret, extend: false);
        base.OnDeselected();
        ShowText();
        EndEditing();
        FocusLost.Invoke();
    }

    void EndEditing()
    {
        if (!isEditing) return;
        isEditing = false;
        EditingEnded.Invoke(Text);
    }

    /// <summary>Changes text or caret, and tells it when the text is another one.</summary>
    void Edit(Action change)
    {
        var before = editor.Text;
        change();
        ShowText();
        if (before != editor.Text) Changed.Invoke(editor.Text);
    }

    void Change<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value)) return;
        field = value;
        ShowText();
    }
}
