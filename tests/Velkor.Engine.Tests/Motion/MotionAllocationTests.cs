/*
 * Checks that running motions, animators and timelines allocate no memory per frame once they are
 * going. Fifty objects share the three kinds among them; a first stretch of frames lets one-time
 * work happen, and a second is measured. The animators share one graph, while each timeline has
 * its own track.
 */
using System.Numerics;

namespace Velkor.Engine.Tests;

public sealed class MotionAllocationTests : EngineTest
{
    [Fact]
    public void Fifty_running_animations_allocate_nothing_in_a_frame()
    {
        var sway = new MotionClip()
            .Move("", MotionProperty.Turn, new Curve<Vector3>(Vector3.Zero).To(new Vector3(0, 0, 20), 0.5f, Easing.SineInOut).To(Vector3.Zero, 1))
            .Event(0.1f, "swaying");
        var graph = new AnimatorGraph().Add(new AnimatorState("Sway", sway) { Loops = true });
        for (var i = 0; i < 50; i++)
        {
            var item = Stage.Root.New($"item {i}").At(Point.TopLeft, 50, 50, i * 10);
            var panel = item.Add<Panel>();
            switch (i % 3)
            {
                case 0:
                    // 1000 seconds outlast the 4 seconds of the test, so these movements are under
                    // way in each measured frame.
                    item.MoveTo(new Vector2(500, -500), 1000);
                    item.FadeTo(0.1f, 1000);
                    panel.ColorTo(new Color(1, 0, 0), 1000);
                    break;
                case 1:
                    item.Add(new Animator { Graph = graph });
                    break;
                default:
                    var player = item.Add<TimelinePlayer>();
                    player.Add(new CurveTrack<SceneObject, float>("item", MotionProperty.Scale, new Curve<float>(1).To(2, 0.5f))).Bind("item", item);
                    player.AtEnd = TimelineEnd.Loop;
                    player.Play();
                    break;
            }
        }
        // Two seconds, in which the sway passes its end twice and the half-second timelines
        // several times, so the work at a loop's turn is done once before measuring.
        Step(120);
        // Counts the allocations of this thread only, which is the one that steps the stage.
        var before = GC.GetAllocatedBytesForCurrentThread();
        Step(120);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
