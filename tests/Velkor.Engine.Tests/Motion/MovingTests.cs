/*
 * Tests movement that is not tied to a graph or timeline: the easing curves, Smooth.Damp, tweens
 * awaited in a routine, and the motions started on an object with MoveTo, FadeTo and ScaleTo. The
 * first two are plain calculations and need no frames. The others start something, move the clock
 * with Step and compare the value with the share of time gone by.
 */
using System.Numerics;

namespace Velkor.Engine.Tests;

public sealed class MovingTests : EngineTest
{
    /// <summary>
    /// The number is the value at half time. Cubic out, for example, gives 1 - 0.5 * 0.5 * 0.5 =
    /// 0.875. Back in goes below 0 and back out above 1, so easings must not be held between the
    /// two.
    /// </summary>
    public static TheoryData<string, Func<float, float>, float> Easings => new()
    {
        { "linear", Easing.Linear, 0.5f },
        { "quadratic in", Easing.QuadraticIn, 0.25f },
        { "quadratic out", Easing.QuadraticOut, 0.75f },
        { "quadratic in and out", Easing.QuadraticInOut, 0.5f },
        { "cubic out", Easing.CubicOut, 0.875f },
        { "sine in", Easing.SineIn, 0.2928932f },
        { "circular out", Easing.CircularOut, 0.8660254f },
        { "back in", Easing.BackIn, -0.0876975f },
        { "back out", Easing.BackOut, 1.0876975f },
        { "back in and out", Easing.BackInOut, 0.5f },
        { "exponential out", Easing.ExponentialOut, 0.96875f },
        { "elastic out", Easing.ElasticOut, 1.015625f },
        { "bounce out", Easing.BounceOut, 0.765625f },
    };

    [Theory, MemberData(nameof(Easings))]
    public void Easings_begin_and_end_in_place(string name, Func<float, float> easing, float half)
    {
        Assert.True(MathF.Abs(easing(0)) < 1e-3f, name);
        Assert.Equal(half, easing(0.5f), 5);
        Assert.Equal(1, easing(1), 5);
    }

    [Fact]
    public void Damping_takes_one_path_at_every_frame_rate_and_never_swings_past()
    {
        float slow = 0, slowSpeed = 0, fast = 0, fastSpeed = 0, last = 0;
        for (var frame = 0; frame < 30; frame++)
        {
            slow = Smooth.Damp(slow, 100, ref slowSpeed, 0.2f, 1 / 30f);
            // Two halves of a frame must lead to the same place as the whole one, which a plain
            // step towards the goal would not do.
            fast = Smooth.Damp(fast, 100, ref fastSpeed, 0.2f, 1 / 60f);
            fast = Smooth.Damp(fast, 100, ref fastSpeed, 0.2f, 1 / 60f);
            Assert.Equal(slow, fast, 0.01f);
            // Not below the last value and not above the goal: it neither turns back nor swings
            // past.
            Assert.InRange(slow, last, 100);
            // Only the first 20 frames, two thirds of a second, are held to a speed above zero.
            if (frame < 20) Assert.True(slowSpeed > 0);
            last = slow;
        }
        Assert.Equal(100, slow, 0.1f);
    }

    [Fact]
    public void A_routine_moves_to_the_very_end_and_a_skipped_sequence_jumps_there()
    {
        var steps = new List<float>();
        using var skip = new CancellationTokenSource();
        async Task Sequence()
        {
            await Tween.Run(0.5, Easing.Linear, steps.Add, skip: skip.Token);
            await Tween.Run(10, Easing.Linear, steps.Add, skip: skip.Token);
            await Tween.Run(10, Easing.Linear, steps.Add, skip: skip.Token);
        }
        var sequence = Sequence();
        // A tween gives its first value within the call, before a frame has passed.
        Assert.Equal([0], steps);
        Step(5, 0.1);
        // The last 0 belongs to the second tween: it begins in the same step in which the first
        // arrives, so no frame is lost between them.
        Assert.Equal([0, 0.2f, 0.4f, 0.6f, 0.8f, 1, 0], steps.Select(step => MathF.Round(step, 4)));
        Step();
        skip.Cancel();
        Step();
        Assert.True(sequence.IsCompletedSuccessfully);
        // The running tween jumps to 1. The third, begun with the token already cancelled, gives 1
        // without a 0 before it. Neither throws, so the sequence ends as a success.
        Assert.Equal([1, 1], steps.TakeLast(2));
    }

    [Fact]
    public void A_new_movement_takes_over_from_where_the_old_one_stands()
    {
        var item = Stage.Root.New("item");
        var arrived = "";
        item.MoveTo(new Vector2(100, 0), 1, Easing.Linear, () => arrived += "first");
        Step(5, 0.1);
        Assert.Equal(50, item.Transform.AnchoredPosition.X, 0.01f);
        // Starts from 50, not from 100 or 0, so half a second later it stands at 25. The fade
        // beside it is another property and does not replace the movement.
        var back = item.MoveTo(Vector2.Zero, 1, Easing.Linear, () => arrived += "second");
        item.FadeTo(0.5f, 0.2f);
        Step(5, 0.1);
        Assert.Equal(25, item.Transform.AnchoredPosition.X, 0.01f);
        Assert.Equal(0.5f, item.Get<Group>()!.Alpha);
        var ended = back.Ended().AsTask();
        Step(6, 0.1);
        Assert.Equal(Vector2.Zero, item.Transform.AnchoredPosition);
        // The movement that was replaced does not report an arrival.
        Assert.Equal("second", arrived);
        Assert.True(ended.IsCompleted);
    }

    [Fact]
    public void What_is_put_away_arrives_at_once_and_some_ignore_the_time_scale()
    {
        var item = Stage.Root.New("item");
        item.FadeTo(0, 1, ended: () => item.SetActive(false));
        Stage.Time.Scale = 0;
        // 1.5 seconds would be enough for the fade of one second, but with a scale of 0 it has not
        // begun to move.
        Step(5, 0.3);
        Assert.Equal(1, item.Get<Group>()!.Alpha);
        item.Get<Motions>()!.IgnoresTimeScale = true;
        Step(5, 0.3);
        Assert.False(item.ActiveSelf);
        // On an inactive object no frame would carry the movement, so the value is set at once.
        item.ScaleTo(2, 5);
        Assert.Equal(2, item.Transform.Scale.X);
        item.SetActive(true);
        item.ScaleTo(1, 5);
        // Putting the object away during a movement brings it to its end as well, not back or to a
        // stop halfway.
        item.SetActive(false);
        Assert.Equal(1, item.Transform.Scale.X);
    }
}
