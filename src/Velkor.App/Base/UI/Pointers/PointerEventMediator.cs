namespace Velkor.UI;

/// <summary>
/// Hands what the pointer does here to another object, as if that lay here: a guide that covers the screen leaves one button to be pressed.
/// Without such an object everything goes to what is around this one.
/// </summary>
public sealed class PointerEventMediator : Component, IPointerEntered, IPointerExited, IPressed, IReleased, IClicked,
    IDragPrepared, IDragBegun, IDragged, IDragEnded
{
    SceneObject? handler;
    bool enableDrag;

    /// <summary>What is pressed when this is.</summary>
    public SceneObject? Target => handler.Live();

    /// <param name="target">Gets the events, or the nearest object above it that listens.</param>
    /// <param name="forwardsDrags">Off, drags go to what is around this object.</param>
    public void Init(SceneObject target, bool forwardsDrags) => (handler, enableDrag) = (target, forwardsDrags);

    public void Reset() => (handler, enableDrag) = (null, false);

    public void OnPointerEntered(PointerEvent e) => Forward<IPointerEntered>(listener => listener.OnPointerEntered(e));
    public void OnPointerExited(PointerEvent e) => Forward<IPointerExited>(listener => listener.OnPointerExited(e));
    public void OnPressed(PointerEvent e) => Forward<IPressed>(listener => listener.OnPressed(e));
    public void OnReleased(PointerEvent e) => Forward<IReleased>(listener => listener.OnReleased(e));
    public void OnClicked(PointerEvent e) => Forward<IClicked>(listener => listener.OnClicked(e));
    public void OnDragPrepared(PointerEvent e) => Forward<IDragPrepared>(listener => listener.OnDragPrepared(e), enableDrag);
    public void OnDragBegun(PointerEvent e) => Forward<IDragBegun>(listener => listener.OnDragBegun(e), enableDrag);
    public void OnDragged(PointerEvent e) => Forward<IDragged>(listener => listener.OnDragged(e), enableDrag);
    public void OnDragEnded(PointerEvent e) => Forward<IDragEnded>(listener => listener.OnDragEnded(e), enableDrag);

    void Forward<T>(Action<T> tell, bool toHandler = true) where T : class =>
        StageInput.Bubble(toHandler && handler.Live() is { } target ? target : Owner.Parent, tell);
}
