using System.Numerics;

namespace Velkor.Collectibles;

/// <summary>A card that lies flat on a page. It can be turned to its back, and is greyed when the person lacks it and a screen asks for that.</summary>
public class TwoSidedUICollectibleView : MainCollectibleView
{
    /// <summary>What turns: both faces lie on it.</summary>
    public required SceneObject Body { get; init; }

    protected override void ResetOrientation() => Rest(front: true);

    /// <summary>A flip goes on from where one that it ends has left the card.</summary>
    protected override Task<bool> FlipAsync(bool rotateFront, float time, CancellationToken token)
    {
        EndFlip();
        var angle = MathF.IEEERemainder(Body.Transform.EulerDegrees.Y, 360);
        if (!HasBack || (rotateFront == IsFrontShowing && angle == 0)) return Task.FromResult(true);
        var mine = BeginFlip();
        var half = Math.Max(time, 0.01f) / 2;
        if (rotateFront == IsFrontShowing)
        {
            Arrive(mine, half);
            return mine.Task;
        }
        var edge = angle < 0 ? -90 : 90;
        Body.TurnTo(new Vector3(0, edge, 0), half, Easing.QuadraticIn, () =>
        {
            if (mine.Task.IsCompleted) return;
            if (token.IsCancellationRequested)
            {
                Rest(!rotateFront);
                mine.TrySetResult(false);
                return;
            }
            ShowSide(rotateFront);
            // what comes is the other side of what went, so it comes from there
            Body.Transform.EulerDegrees = new Vector3(0, -edge, 0);
            Arrive(mine, half);
        });
        return mine.Task;
    }

    void Arrive(TaskCompletionSource<bool> mine, float seconds) =>
        Body.TurnTo(Vector3.Zero, seconds, Easing.QuadraticOut, () => mine.TrySetResult(true));

    protected override void Rest(bool front)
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
}
