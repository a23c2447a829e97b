namespace Velkor.UI;

/// <summary>A meter that is split into equal steps.</summary>
public sealed class SteppedMeter : Component
{
    readonly List<ProgressBar> pips = [];

    /// <summary>A step is either empty or full.</summary>
    public bool FullStep { get; set; }

    public static SteppedMeter Make(SceneObject parent, int stepCount, float height = 12) =>
        parent.AddRow(Space.Half, name: "Steps").Asks(height: height).Add<SteppedMeter>().WithSteps(stepCount, height);

    SteppedMeter WithSteps(int count, float height)
    {
        for (var i = 0; i < count; i++)
        {
            var pip = Owner.AddProgress(height: height);
            pip.Owner.Asks(0, flexibleWidth: 1);
            pips.Add(pip);
        }
        return this;
    }

    /// <param name="pct">From 0 to 1.</param>
    public void SetValue(float pct)
    {
        for (var i = 0; i < pips.Count; i++)
        {
            // compared as a whole first, so that the last step is full at exactly 1
            var value = pct >= (i + 1f) / pips.Count ? 1 : Math.Clamp(pct * pips.Count - i, 0, 1);
            pips[i].Done = FullStep && value < 1 ? 0 : value;
        }
    }
}
