using Material.Icons;

namespace Velkor.DisplayableItems;

/// <summary>
/// The controls by which copies of an item are chosen. Only what the person presses is told; whoever sets the count knows it already.
/// </summary>
public sealed class DisplayableItemSelectionLayer : DisplayableItemLayer
{
    readonly CornerButton corner;
    readonly StepBar steps;
    readonly Action<int, int> changed;
    readonly SelectionMode mode;
    int count;
    bool isBlocked, lockIncrement;

    /// <param name="maxCount">The most copies that can be chosen of this item.</param>
    /// <param name="changed">Told by how much the person has changed the count, and what it is now.</param>
    internal DisplayableItemSelectionLayer(Action refresh, CornerButton corner, StepBar steps, int maxCount, SelectionMode mode, Action<int, int> changed) : base(refresh)
    {
        (this.corner, this.steps, this.mode, this.changed, MaxCount) = (corner, steps, mode, changed, maxCount);
        corner.Pressed = Toggle;
        steps.Stepped = Step;
        Refresh();
    }

    public int MaxCount { get; }
    bool CanAdd => !lockIncrement && !isBlocked && count < MaxCount;
    bool IsCounted => mode != SelectionMode.Single && count > 0 && !isBlocked;

    internal override bool IsFramed => IsCounted;
    internal override bool IsFaded => isBlocked;
    internal override IReadOnlyList<Sign> Signs => isBlocked ? [new Sign(RimPlace.Middle, I2Loc.Get("Cards/IN_USE"), I2Loc.Get("Cards/IN_USE"))] : [];

    /// <param name="lockIncrement">Whether no more can be chosen, since the selection as a whole is full.</param>
    public void ForceUpdate(int count, bool lockIncrement)
    {
        if ((this.count, this.lockIncrement) == (count, lockIncrement)) return;
        (this.count, this.lockIncrement) = (count, lockIncrement);
        Refresh();
    }

    /// <summary>An item that is in use elsewhere fades and cannot be chosen.</summary>
    public void ForceSetBlocked(bool isBlocked)
    {
        if (this.isBlocked == isBlocked) return;
        this.isBlocked = isBlocked;
        Refresh();
    }

    /// <summary>Whether a press on the item changes what is chosen.</summary>
    public bool CanToggle => IsEnabled && !isBlocked && (count > 0 || CanAdd);

    /// <summary>Told by whoever chooses an item when it is pressed.</summary>
    public void LeaveToItem() => corner.IsDoneByItem = true;

    /// <summary>Chooses one copy, or none any more.</summary>
    public void Toggle() => ChangeCount(count == 0 ? 1 : -count);

    void Step(int by)
    {
        if (by > 0 ? CanAdd : count > 0) ChangeCount(by);
    }

    void ChangeCount(int by)
    {
        if (by > 0 && !CanAdd) return;
        count += by;
        Refresh();
        changed(by, count);
    }

    protected override void Refresh()
    {
        base.Refresh();
        var isChosen = count > 0;
        corner.Show(IsEnabled && !isBlocked, isChosen ? MaterialIconKind.Check : MaterialIconKind.Plus, isChosen ? "Cards/CHOOSE_NOT" : "Cards/CHOOSE", isChosen, isChosen || CanAdd);
        steps.Show(IsEnabled && IsCounted, count, CanAdd);
    }

    internal override void Cleanup()
    {
        corner.Clear();
        steps.Clear();
    }
}
