namespace Velkor.UI;

/// <summary>Counts a number up from zero.</summary>
public sealed class SequenceActionIncrementCountTransition : SequenceActionTransition
{
    float targetValue;

    public required Label TextField { get; init; }
    public int DecimalCount { get; init; }

    /// <summary>Says where the count ends, and shows its start.</summary>
    public void Init(float target)
    {
        targetValue = target;
        UpdateProgress(0);
    }

    protected override void UpdateProgress(float progress) =>
        TextField.Text = UIUtility.FormatRoundedNumber((double)targetValue * progress, DecimalCount);
}
