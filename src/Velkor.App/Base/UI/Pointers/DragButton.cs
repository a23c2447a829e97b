namespace Velkor.UI;

/// <summary>A button that can be dragged as well, such as the head of a panel that is pulled up. After a drag it was not clicked.</summary>
public sealed class DragButton : Button, IDragBegun, IDragged, IDragEnded
{
    bool isDragging;

    /// <summary>Where a press counts as a click. Drags may begin anywhere on the button.</summary>
    public Transform? ClickCollider { get; init; }

    public Signal<PointerEvent> Dragging { get; } = new();
    public Signal<PointerEvent> DraggingCompleted { get; } = new();

    /// <summary>Lets go of the button; nobody is told.</summary>
    public void CancelDragging() => isDragging = false;

    public override void OnPressed(PointerEvent e)
    {
        if (IsWithin(e)) base.OnPressed(e);
    }

    public override void OnClicked(PointerEvent e)
    {
        if (IsWithin(e)) base.OnClicked(e);
    }

    bool IsWithin(PointerEvent e) => ClickCollider?.Contains(e.PressPosition) ?? true;

    public void OnDragBegun(PointerEvent e)
    {
        if (!IsInteractable || e.Button != PointerButton.Primary) return;
        isDragging = true;
        Dragging.Invoke(e);
    }

    public void OnDragged(PointerEvent e)
    {
        if (isDragging) Dragging.Invoke(e);
    }

    public void OnDragEnded(PointerEvent e)
    {
        if (!isDragging) return;
        isDragging = false;
        DraggingCompleted.Invoke(e);
    }

    protected override void OnDisable()
    {
        CancelDragging();
        base.OnDisable();
    }
}
