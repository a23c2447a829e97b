namespace Velkor.Engine;

/// <summary>
/// What all controls share: whether they react, which state they are in, and the one place that turns the state into looks. A control works
/// without any looks; they are given from outside.
/// </summary>
public abstract class Selectable : Component, IControl, IFocusStop, IGroupWatcher,
    IPointerEntered, IPointerExited, IPressed, IReleased, ISelected, IDeselected
{
    bool interactable = true, isHovered, isPressed;
    string? label;

    /// <summary>The control's own switch. Groups above may switch it off as well: see <see cref="IsInteractable"/>.</summary>
    public bool Interactable
    {
        get => interactable;
        set
        {
            if (interactable == value) return;
            interactable = value;
            RefreshState();
        }
    }

    /// <inheritdoc/>
    public bool IsAside { get; set; }

    public bool IsInteractable => interactable && IsRunning && Group.Allows(Owner);

    public ControlState CurrentState { get; private set; }

    /// <summary>Whether keys go to this control.</summary>
    public bool IsSelected { get; private set; }

    /// <summary>What <see cref="Colors"/> tints, usually the control's background.</summary>
    public Graphic? Target
    {
        get;
        set
        {
            field = value;
            RefreshState(instantly: true);
        }
    }

    /// <summary>None leaves the looks to <see cref="StateChanged"/>.</summary>
    public StateColors? Colors
    {
        get;
        set
        {
            field = value;
            RefreshState(instantly: true);
        }
    } = StateColors.Default;

    /// <summary>Told with the new state, and whether it must be seen at once, without a transition.</summary>
    public event Action<ControlState, bool>? StateChanged;

    public abstract Role Role { get; }

    /// <summary>What the control is called; what is written on it, unless it was given a name.</summary>
    public string Label
    {
        get => label ?? OwnLabel;
        set => label = value;
    }

    protected virtual string OwnLabel => string.Join(' ', Owner.GetAllBelow<IWritten>().Select(text => text.PlainText));

    string IControl.Value => SpokenValue;
    protected virtual string SpokenValue => "";
    public virtual bool CanFocus => IsInteractable;

    /// <summary>The pointer's shape over the control.</summary>
    protected virtual CursorShape Cursor => CursorShape.Arrow;

    public abstract void Act();

    /// <summary>Moves the keyboard's focus here.</summary>
    public void Select() => Stage.Input.Selection.Set(Owner);

    protected internal override void OnEnable() => RefreshState(instantly: true);

    protected internal override void OnDisable()
    {
        if (isHovered) OnLeft();
        isPressed = false;
        if (!IsSelected) return;
        // what is switched off is not told of the selection's end any more
        OnDeselected();
        if (Stage.Input.Selection.Current == Owner) Stage.Input.Selection.Set(null);
    }

    public virtual void OnPointerEntered(PointerEvent e)
    {
        if (Cursor != CursorShape.Arrow && IsInteractable) Stage.Host.Cursor = Cursor;
        Note(ref isHovered, true);
    }

    public virtual void OnPointerExited(PointerEvent e) => OnLeft();

    void OnLeft()
    {
        if (Cursor != CursorShape.Arrow) Stage.Host.Cursor = CursorShape.Arrow;
        Note(ref isHovered, false);
    }

    public virtual void OnPressed(PointerEvent e)
    {
        if (e.Button != PointerButton.Primary) return;
        if (CanFocus && !Stage.Input.Pointers.IsSecondClick) Select();
        Note(ref isPressed, true);
    }

    public virtual void OnReleased(PointerEvent e) => Note(ref isPressed, false);

    public virtual void OnSelected()
    {
        IsSelected = true;
        RefreshState();
    }

    public virtual void OnDeselected()
    {
        IsSelected = false;
        RefreshState();
    }

    public void OnGroupChanged() => RefreshState();

    void Note(ref bool field, bool value)
    {
        field = value;
        RefreshState();
    }

    protected void RefreshState(bool instantly = false)
    {
        if (Owner is null || !IsRunning) return;
        var state = FindState();
        if (state == CurrentState && !instantly) return;
        CurrentState = state;
        ShowState(state, instantly);
    }

    ControlState FindState()
    {
        if (!IsInteractable) return ControlState.Disabled;
        if (isPressed && isHovered) return ControlState.Pressed;
        // the focus is shown to those who use the keyboard; others know what they pressed
        if (IsSelected && Stage.Input.Selection.IsByKeyboard) return ControlState.Selected;
        return isHovered ? ControlState.Hovered : ControlState.Normal;
    }

    /// <summary>Turns a state into looks.</summary>
    protected virtual void ShowState(ControlState state, bool instantly)
    {
        if (Colors is { } colors) Target.Live()?.FadeTint(colors.Of(state), instantly ? 0 : colors.FadeSeconds);
        StateChanged?.Invoke(state, instantly);
    }
}
