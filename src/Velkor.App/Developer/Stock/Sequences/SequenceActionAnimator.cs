namespace Velkor.UI;

/// <summary>Plays a state of an animator to its end.</summary>
public sealed class SequenceActionAnimator : SequenceAction
{
    public required Animator Animator { get; init; }
    public required string AnimationName { get; init; }

    bool IsPlaying => Animator.Current?.Name == AnimationName && Animator.NormalisedTime < 1;

    protected override async Task<bool> ExecuteInternal()
    {
        while (!Animator.Owner.IsActive && !IsCancelled) await Wait.NextFrame();
        if (IsCancelled) return true;
        Animator.Play(AnimationName);
        while (IsPlaying && !IsCancelled) await Wait.NextFrame();
        return true;
    }

    public override bool Iterate()
    {
        if (!IsPlaying) return base.Iterate();
        CancelInternal();
        return true;
    }

    protected override void CancelInternal() => Animator.Play(AnimationName, normalisedTime: 1);
}
