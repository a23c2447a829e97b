namespace Velkor.UI;

/// <summary>Tells of presses on the button beside it, also while that is switched off: then somebody may want to know why.</summary>
public sealed class ButtonDepressedDetection : Component, IPressed, IReleased, IPointerExited
{
    bool isCanceled;

    /// <summary>Whether clicks on the switched-off button are told.</summary>
    public bool ShouldInvoke { get; set; } = true;

    /// <summary>The button was pressed; says whether it reacts.</summary>
    public Signal<bool> OnDepressed { get; } = new();

    /// <summary>The pointer has left the button.</summary>
    public Signal OnCancel { get; } = new();
    public Signal OnClickOnDeactivatedButton { get; } = new();

    Button Button => Owner.Get<Button>() ?? throw new InvalidOperationException($"{this} has no button beside it.");

    public void OnPressed(PointerEvent e)
    {
        isCanceled = false;
        OnDepressed.Invoke(Button.Interactable);
    }

    public void OnPointerExited(PointerEvent e)
    {
        isCanceled = true;
        OnCancel.Invoke();
    }

    public void OnReleased(PointerEvent e)
    {
        // a press that turned into a drag scrolls the list around the button
        if (ShouldInvoke && !isCanceled && !e.IsDragging && !Button.Interactable) OnClickOnDeactivatedButton.Invoke();
    }
}
