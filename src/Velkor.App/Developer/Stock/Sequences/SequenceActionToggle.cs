namespace Velkor.UI;

/// <summary>Holds a step that can be left out.</summary>
public sealed class SequenceActionToggle : SequenceAction
{
    public required SequenceAction Action { get; init; }
    public bool IsActive { get; set; } = true;

    protected override Task<bool> ExecuteInternal() => IsActive ? Action.Execute() : Task.FromResult(true);

    public override bool Iterate() => IsActive && Action.Iterate();

    protected override void CancelInternal()
    {
        if (IsActive) Action.Cancel();
    }

    public override void Cleanup()
    {
        if (IsActive) Action.Cleanup();
        base.Cleanup();
    }
}
