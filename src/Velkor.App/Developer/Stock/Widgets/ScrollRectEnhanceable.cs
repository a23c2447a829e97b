namespace Velkor.UI;

/// <summary>Holds a scroll view still while something else has come over it.</summary>
public sealed class ScrollRectEnhanceable : Enhanceable
{
    public required ScrollView ScrollView { get; init; }

    /// <summary>The view scrolls above level 0, and not at it.</summary>
    public bool Invert { get; init; }

    protected override void RefreshLevel()
    {
        var scrolls = Level > 0 == Invert;
        if (ScrollView.Enabled == scrolls) return;
        ScrollView.StopMovement();
        ScrollView.Enabled = scrolls;
        ScrollView.HorizontalBar?.Interactable = scrolls;
        ScrollView.VerticalBar?.Interactable = scrolls;
    }
}
