using System.Numerics;

namespace Velkor.Collectibles;

/// <summary>A card that lies flat on a page. It can be turned to its back, and is greyed when the person lacks it and a screen asks for that.</summary>
public class TwoSidedUICollectibleView : MainCollectibleView
{
    TaskCompletionSource<bool>? flipping;

    /// <summary>What turns: both faces lie on it.</summary>
    public required SceneObject Body { get; init; }

    public bool IsFrontShowing { get; private set; } = true;

    /// <summary>Whether there is a back to turn to.</summary>
    protected virtual bool HasBack => Face(BACK_VIEW_TEMPLATE_KEY) is not null;

    public override void Cleanup()
    {
        EndFlip(false);
        base.Cleanup();
    }

    protected override void ResetOrientation() => Rest(front: true);

    protected override bool FlipImmediate(bool rotateToFront)
    {
        if (!HasBack) return false;
        EndFlip(false);
        Rest(rotateToFront);
        return true;
    }

    /// <summary>A flip that another one ends has not turned the card. The next one goes on from where that left it.</summary>
    protected override Task<bool> FlipAsync(bool rotateFront, float time, CancellationToken token)
    {
        EndFlip(false);
        var angle = MathF.IEEERemainder(Body.Transform.EulerDegrees.Y, 360);
        if (!HasBack || (rotateFront == IsFrontShowing && angle == 0)) return Task.FromResult(true);
        var mine = flipping = new TaskCompletionSource<bool>();
        var half = Math.Max(time, 0.01f) / 2;
        if (rotateFront == IsFrontShowing)
        {
            Arrive(mine, half);
            return mine.Task;
        }
        var edge = angle < 0 ? -90 : 90;
        Body.TurnTo(new Vector3(0, edge, 0), half, Easing.QuadraticIn, () =>
        {
            if (flipping != mine) return;
            if (token.IsCancellationRequested)
            {
                Rest(!rotateFront);
                EndFlip(false);
                return;
            }
            ShowSide(rotateFront);
            // what comes is the other side of what went, so it comes from there
            Body.Transform.EulerDegrees = new Vector3(0, -edge, 0);
            Arrive(mine, half);
        });
        return mine.Task;
    }

    void Arrive(TaskCompletionSource<bool> mine, float seconds) => Body.TurnTo(Vector3.Zero, seconds, Easing.QuadraticOut, () =>
    {
        if (flipping == mine) EndFlip(true);
    });

    void Rest(bool front)
    {
        Body.Get<Motions>()?.Finish();
        Body.Transform.EulerDegrees = Vector3.Zero;
        ShowSide(front);
    }

    protected virtual void ShowSide(bool front)
    {
        IsFrontShowing = front;
        PlaceOf(FRONT_VIEW_TEMPLATE_KEY)?.Attach.SetActive(front);
        PlaceOf(BACK_VIEW_TEMPLATE_KEY)?.Attach.SetActive(!front);
    }

    void EndFlip(bool turned)
    {
        var ended = flipping;
        flipping = null;
        ended?.TrySetResult(turned);
    }
}
