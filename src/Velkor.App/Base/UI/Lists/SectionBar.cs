using System.Numerics;

namespace Velkor.UI;

/// <summary>A control along which one of many things is chosen by its place: by a press, a drag, or the arrow keys.</summary>
public abstract class SectionBar : Selectable, IDragged, IMoved, ISizeWatcher
{
    bool isHeld;

    /// <summary>Told with the newly selected thing, when the finger is lifted.</summary>
    public Signal<int> ValueChanged { get; } = new();

    /// <summary>−1 while there is nothing.</summary>
    public int SelectedIndex { get; private set; } = -1;

    public override Role Role => Role.Slider;

    protected abstract int Count { get; }

    /// <summary>What the things share the width of.</summary>
    protected abstract Transform Line { get; }

    /// <summary>Shows a thing as chosen, or as the one that would be.</summary>
    protected abstract void Show(int index);

    /// <summary>Told where the finger is while it holds the bar, as a fraction of the width, and with none when it lets go.</summary>
    protected virtual void OnHeld(int index, float? at) { }

    protected void Begin(int index)
    {
        SelectedIndex = Count == 0 ? -1 : Math.Clamp(index, 0, Count - 1);
        // a finger has nothing to hold any more
        if (isHeld && Count == 0) LetGo();
        Show(SelectedIndex);
    }

    public void SetValue(int index, bool silent = false)
    {
        var isNew = index != SelectedIndex;
        SelectedIndex = index;
        // somebody else may move on, but not take the bar out of a finger
        if (!isHeld) Show(index);
        if (isNew && !silent) ValueChanged.Invoke(index);
    }

    public void OnSizeChanged()
    {
        if (SelectedIndex >= 0) Show(SelectedIndex);
    }

    public override void OnPressed(PointerEvent e)
    {
        base.OnPressed(e);
        // a second press means what the first has meant, which may be something else that was here
        if (e.Button != PointerButton.Primary || !IsInteractable || Count == 0 || e.ClickCount == 2) return;
        isHeld = true;
        Follow(e.Position);
    }

    public void OnDragged(PointerEvent e)
    {
        // whoever moves on from a second press means this
        isHeld |= e is { ClickCount: 2, Button: PointerButton.Primary } && IsInteractable && Count > 0;
        if (isHeld) Follow(e.Position);
    }

    public override void OnReleased(PointerEvent e)
    {
        base.OnReleased(e);
        if (!isHeld) return;
        var chosen = Follow(e.Position);
        LetGo();
        if (!e.IsCancelled) SetValue(chosen);
    }

    protected override void OnDisable()
    {
        if (isHeld) LetGo();
        base.OnDisable();
    }

    void LetGo()
    {
        isHeld = false;
        OnHeld(SelectedIndex, null);
        Show(SelectedIndex);
    }

    int Follow(Vector2 point)
    {
        if (Line.PlanePoint(point) is not { } place) return SelectedIndex;
        var at = Math.Clamp((place.X - Line.LowerLeft.X) / Math.Max(1, Line.Width), 0, 1);
        var index = Math.Min((int)(at * Count), Count - 1);
        Show(index);
        OnHeld(index, at);
        return index;
    }

    public bool OnMoved(Vector2 direction)
    {
        var index = SelectedIndex + Math.Sign(direction.X);
        if (direction.X == 0 || index < 0 || index >= Count) return false;
        SetValue(index);
        return true;
    }

    public override void Act() => Select();
}
