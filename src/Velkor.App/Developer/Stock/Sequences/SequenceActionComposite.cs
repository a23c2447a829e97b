namespace Velkor.UI;

/// <summary>A step that consists of others.</summary>
public abstract class SequenceActionComposite : SequenceAction
{
    protected SequenceAction[] Actions { get; private set; } = [];

    public void SetActions(params IEnumerable<SequenceAction> steps) => Actions = [.. steps];

    /// <summary>Cancels those too that have run or never will, so that all of them show their end.</summary>
    protected override void CancelInternal()
    {
        foreach (var action in Actions) action.Cancel();
    }

    public override void Cleanup()
    {
        foreach (var action in Actions) action.Cleanup();
        base.Cleanup();
    }
}
