namespace Velkor.UI;

/// <summary>Fills a meter from where it was to where it is now.</summary>
public sealed class SequenceActionMeterProgress : SequenceActionTransition
{
    ProgressValue? progress;
    float completion;

    public required ComplexMeter Meter { get; init; }

    protected override bool IsUnscaled => true;

    /// <summary>Takes the progress, and shows where it starts.</summary>
    public void Init(ProgressValue value)
    {
        progress = value;
        UpdateProgress(0);
    }

    /// <summary>A progress is shown once: it needs a new one to run again.</summary>
    protected override Task<bool> ExecuteInternal() => progress is null || completion >= 1 ? Task.FromResult(true) : base.ExecuteInternal();

    protected override void UpdateProgress(float pct)
    {
        completion = pct;
        if (progress is not { } value) return;
        Meter.SetCount(value.Previous + (int)MathF.Floor(pct * value.Change), value.Total);
        Meter.SetPercentComplete(value.Total < 1 ? 0 : (value.Previous + pct * value.Change) / value.Total, "Sets/PERCENT_COMPLETE");
    }
}
