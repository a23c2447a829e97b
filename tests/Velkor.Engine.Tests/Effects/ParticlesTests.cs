/*
 * Tests Particles by their count and by the pixels they leave. Counts are checked after Step or
 * Simulate has moved time on; the other tests emit single white squares from Still, call Draw and
 * look at chosen places with At. Draw also tells whether there was something to draw, which is how
 * the tests see that particles nobody can see cost nothing.
 */
using System.Numerics;
using SkiaSharp;

namespace Velkor.Engine.Tests;

public sealed class ParticlesTests : DrawnTest
{
    /// <summary>
    /// Neither speed nor turning, and one colour for the whole life, so a particle covers a known
    /// square of 20 and is gone from it only when it ends or is cleared.
    /// </summary>
    static Particles Still(SceneObject at) => at.Add(new Particles
    {
        Picture = Picture.Draw(4, 4, static canvas => canvas.Clear(SKColors.White)), Turn = 0, Speed = 0, Size = 20, Colors = new Curve<Color>(Color.White),
    });

    [Fact]
    public void They_come_at_their_rate_live_out_their_life_and_then_cost_nothing()
    {
        var sparks = Stage.Root.New("sparks").At(Point.Centre, 0, 0).Add(new Particles { Rate = 60, Duration = 0.5f, Life = 0.25f });
        Step(15);
        // 15 frames are a quarter of a second, which gives 15 particles at 60 a second, none yet
        // past its life of 0.25.
        Assert.InRange(sparks.Count, 13, 15);
        sparks.Pause();
        Step(60);
        Assert.InRange(sparks.Count, 13, 15);
        Assert.False(sparks.IsPlaying);
        sparks.Play();
        // The last 0.25 seconds of emitting and the 0.25 seconds of the last life both fit into
        // this second.
        Step(60);
        Assert.Equal((0, false), (sparks.Count, sparks.IsPlaying));
        // The first Draw may still have to remove the old particles; the second must find nothing
        // to do.
        Draw();
        Assert.False(Draw());
        sparks.Play();
        Step(6);
        sparks.Stop();
        Assert.InRange(sparks.Count, 4, 6);
        // Simulated while stopped, none are left. After Play the same 0.2 seconds give 60 * 0.2 =
        // 12.
        sparks.Simulate(0.2f);
        Assert.Equal(0, sparks.Count);
        sparks.Play();
        sparks.Simulate(0.2f);
        Assert.InRange(sparks.Count, 11, 13);
        sparks.Most = 40;
        // The living ones count towards the limit, so only as many are added as bring it to 40.
        sparks.Emit(100);
        Assert.Equal(40, sparks.Count);
        sparks.Clear();
        Assert.Equal(0, sparks.Count);
    }

    [Fact]
    public void They_stay_where_their_emitter_was_and_are_seen_beyond_their_own_object()
    {
        var sparks = Still(Stage.Root.New("sparks").At(Point.TopLeft, 10, 10));
        // The middle of a 40 wide object at (300, -300) is pixel (320, 320), and after the move
        // (520, 920). Both are far outside the 10 by 10 object that owns the particles.
        var comet = Stage.Root.New("comet").At(Point.TopLeft, 40, 40, 300, -300);
        sparks.Emitter = comet;
        sparks.Emit(1);
        comet.Transform.AnchoredPosition = new Vector2(500, -900);
        Draw();
        Assert.Equal((SKColors.White, SKColors.Black), (At(320, 320), At(520, 920)));
        sparks.Emit(1);
        Draw();
        Assert.Equal((SKColors.White, SKColors.White), (At(320, 320), At(520, 920)));
        Step(70);
        Draw();
        Assert.Equal((SKColors.Black, SKColors.Black), (At(320, 320), At(520, 920)));
    }

    [Fact]
    public void They_fade_with_their_group_and_have_nothing_drawn_while_it_is_gone()
    {
        var group = Stage.Root.New("group").Fill().Add<Group>();
        var sparks = Still(group.Owner.New("sparks").At(Point.TopLeft, 40, 40, 300, -300));
        // Long enough that the particle cannot end during the test and make Draw return false for
        // the wrong reason.
        sparks.Life = 100;
        sparks.Emit(1);
        foreach (var alpha in new[] { 1, 0, 0.4f })
        {
            group.Alpha = alpha;
            Draw();
            Assert.InRange(At(320, 320).Red, 255 * alpha - 1, 255 * alpha + 1);
            Assert.Equal(alpha > 0, Draw());
        }
    }

    [Fact]
    public void They_begin_at_points_of_a_tilted_card_and_look_at_the_viewer()
    {
        var room = Stage.Root.New("room").Fill();
        room.Transform.Perspective = 1000;
        var card = room.New("card").At(Point.Centre, 400, 600);
        card.Transform.EulerDegrees = new Vector3(0, 75, 0);
        var corner = card.New("corner").At(Point.TopRight, 0, 0);
        var sparks = Still(card.New("sparks").Fill());
        // Points are measured from the middle: (200, 300) is the top right corner of the 400 by
        // 600 card, where the corner object gives the place to compare with.
        sparks.Points = [new Vector2(200, 300)];
        sparks.Emit(1);
        Draw();
        var seen = corner.Transform.Position;
        // Stage heights go up and pixel rows go down from the top of 1334.
        var (x, y) = ((int)seen.X, (int)(1334 - seen.Y));
        // Facing the viewer, the square reaches about 10 to the left. Turned with the card by 75
        // degrees it reaches only about 10 * cos 75 = 2.6, so 6 to the left is then black.
        Assert.Equal(SKColors.White, At(x - 6, y));
        sparks.FacesViewer = false;
        Draw();
        Assert.Equal((SKColors.White, SKColors.Black), (At(x, y), At(x - 6, y)));
        // nothing is left behind where they were
        sparks.FacesViewer = true;
        Draw();
        sparks.Clear();
        Draw();
        using var pixels = Pixels();
        Assert.All(pixels.Bytes.Chunk(4), pixel => Assert.Equal(0, pixel[0]));
    }

    /// <summary>
    /// The first particle ends after 12 frames, while the box grows in each frame. The second,
    /// begun at frame 6, still lives at frame 16. The picture built up over the frames must match
    /// the one from Fresh, so no trace of the first may remain.
    /// </summary>
    [Fact]
    public void Those_that_have_ended_are_gone_also_when_something_else_moves_just_then()
    {
        var other = Box(Stage.Root, Color.White, 600, 1200, 20);
        var sparks = Still(Stage.Root.New("sparks").At(Point.Centre, 0, 0));
        sparks.Life = 0.2f;
        sparks.Emit(1, new Vector2(-200, 0));
        for (var frame = 0; frame < 16; frame++)
        {
            if (frame == 6) sparks.Emit(1, new Vector2(200, 0));
            other.Transform.Scale = new Vector3(1 + frame * 0.01f, 1, 1);
            Draw();
        }
        Assert.Equal(1, sparks.Count);
        using var seen = Pixels();
        using var right = Fresh();
        Assert.Equal(0, CountDifferent(seen, right));
    }
}
