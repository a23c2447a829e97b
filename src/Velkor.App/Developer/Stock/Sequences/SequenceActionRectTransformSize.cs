namespace Velkor.UI;

/// <summary>Brings an object to another width or height.</summary>
public sealed class SequenceActionRectTransformSize : SequenceActionTransition
{
    (float Start, float Target)? sizeX, sizeY;

    public required SceneObject Target { get; init; }

    public SequenceActionRectTransformSize() => Ease = Easing.QuadraticOut;

    public void SetSizeX(float start, float target) => sizeX = (start, target);
    public void SetSizeY(float start, float target) => sizeY = (start, target);

    protected override Task<bool> ExecuteInternal() => sizeX is null && sizeY is null ? Task.FromResult(true) : base.ExecuteInternal();

    protected override void UpdateProgress(float progress)
    {
        if (sizeX is var (fromX, toX)) Target.Transform.SetWidth(float.Lerp(fromX, toX, progress));
        if (sizeY is var (fromY, toY)) Target.Transform.SetHeight(float.Lerp(fromY, toY, progress));
    }

    /// <summary>Whoever skips the movement does not want to wait after it either.</summary>
    public override bool Iterate()
    {
        if (IsCancelled) return base.Iterate();
        Cancel();
        return true;
    }

    public override void Cleanup()
    {
        sizeX = sizeY = null;
        base.Cleanup();
    }
}
