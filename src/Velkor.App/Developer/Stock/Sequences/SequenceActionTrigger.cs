namespace Velkor.UI;

/// <summary>Tells code that a show has come to this point.</summary>
public sealed class SequenceActionTrigger : SequenceAction
{
    public Action? Callback { get; set; }

    protected override Task<bool> ExecuteInternal()
    {
        Callback?.Invoke();
        return Task.FromResult(true);
    }
}
