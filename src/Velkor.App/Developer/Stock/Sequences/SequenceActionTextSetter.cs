namespace Velkor.UI;

/// <summary>Changes a text when its turn comes.</summary>
public sealed class SequenceActionTextSetter : SequenceAction
{
    public required Label TextField { get; init; }

    /// <summary>What the step will write; an empty text changes nothing.</summary>
    public string TargetText { get; set; } = "";

    /// <summary>Writes a text at once.</summary>
    public void Init(string text) => TextField.Text = text;

    protected override Task<bool> ExecuteInternal()
    {
        SetTextToTarget();
        return Task.FromResult(true);
    }

    protected override void CancelInternal() => SetTextToTarget();

    void SetTextToTarget()
    {
        if (TargetText != "") TextField.Text = TargetText;
    }
}
