namespace Velkor.DisplayableItems;

/// <summary>One kind of sign or control on an item. It can be switched off and on while the item is shown.</summary>
public class DisplayableItemLayer(Action changed, params IReadOnlyList<Sign> signs)
{
    public bool IsEnabled { get; private set; } = true;

    internal virtual IReadOnlyList<Sign> Signs => signs;
    internal virtual bool IsFramed => false;
    internal virtual bool IsFaded => false;

    public void EnableLayer(bool isVisible)
    {
        IsEnabled = isVisible;
        Refresh();
    }

    protected virtual void Refresh() => changed();

    /// <summary>Puts the layer's controls away for the next item.</summary>
    internal virtual void Cleanup() { }
}

/// <summary>Frames the item.</summary>
sealed class DisplayableItemHighlightLayer(Action changed) : DisplayableItemLayer(changed)
{
    internal override bool IsFramed => true;
}

/// <summary>A button at the corner that takes the item away.</summary>
sealed class DisplayableItemRemoveLayer : DisplayableItemLayer
{
    readonly CornerButton button;

    public DisplayableItemRemoveLayer(Action changed, CornerButton button, Action removed) : base(changed)
    {
        this.button = button;
        button.Pressed = removed;
        Refresh();
    }

    protected override void Refresh()
    {
        base.Refresh();
        button.Show(IsEnabled, Material.Icons.MaterialIconKind.Close, "Cards/TAKE_AWAY");
    }

    internal override void Cleanup() => button.Clear();
}
