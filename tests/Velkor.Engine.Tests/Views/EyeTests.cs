using System.Numerics;

namespace Velkor.Engine.Tests;

public sealed class EyeTests : EngineTest
{
    [Fact]
    public void A_card_flies_out_of_its_cell_and_back_without_a_jump()
    {
        var cell = Stage.Root.New("cell").At(Point.TopLeft, 184, 256, 60, -300);
        var eye = Stage.Root.New("view").Fill().Add<Eye>();
        var card = eye.World.New("card").At(Point.Centre, 736, 1024, 40, 20);
        card.Add<Panel>();
        card.Transform.Z = -100;
        Step();

        eye.Pose = eye.PoseOver(card, cell);
        Step();
        Near(new Vector2(60, 300), new Vector2(244, 556), card);

        eye.MoveTo(eye.PoseOf(card, share: 0.8f), 0.5f);
        Step(31);
        Near(new Vector2(75, 667 - 300 * 1024 / 736f), new Vector2(675, 667 + 300 * 1024 / 736f), card);

        eye.MoveTo(eye.PoseOver(card, cell), 0.5f);
        Step(31);
        Near(new Vector2(60, 300), new Vector2(244, 556), card);
    }

    [Fact]
    public void Without_a_pose_the_world_is_as_large_as_everything_else()
    {
        var eye = Stage.Root.New("view").At(Point.TopLeft, 400, 600).Add<Eye>();
        var thing = eye.World.New("thing").At(Point.Centre, 100, 100);
        thing.Add<Panel>();
        Step();
        Near(new Vector2(150, 250), new Vector2(250, 350), thing);
        eye.Transform.SizeDelta = new Vector2(600, 800);
        Step();
        Near(new Vector2(250, 350), new Vector2(350, 450), thing);
        // to the right and turned to the left: the thing stands in the middle again, and its near side is taller
        var distance = -eye.Pose.Position.Z;
        eye.Pose = new Pose(new Vector3(distance, 0, 0), Angles.FromDegrees(new Vector3(0, -90, 0)));
        thing.Transform.EulerDegrees = new Vector3(0, -90, 0);
        Step();
        Near(new Vector2(250, 350), new Vector2(350, 450), thing);
    }

    [Theory]
    [InlineData(0.5f, 0, 0)]
    [InlineData(2, 0, 0)]
    [InlineData(0.6f, 0.2f, 0.1f)]
    public void At_its_distance_a_card_fills_the_view_but_for_the_border(float aspect, float borderX, float borderY)
    {
        var (size, border) = (new Vector2(7, 10), new Vector2(borderX, borderY));
        var rotation = Angles.FromDegrees(new Vector3(20, 130, 5));
        var distance = Pose.DistanceFor(size, aspect, 45, border);
        var pose = new Pose(new Vector3(3, 4, 5), rotation, 45);
        var view = pose.ViewAt(distance, aspect);
        var share = size / new Vector2(view.Width, view.Height);
        var allowed = Vector2.One - border;
        Assert.Equal(1, Math.Max(share.X / allowed.X, share.Y / allowed.Y), 1e-4f);
        Assert.Equal(aspect, view.Width / view.Height, 1e-4f);

        // the card itself, turned with the view, is projected onto its own plane as it is
        var place = Matrix4x4.CreateFromQuaternion(rotation) * Matrix4x4.CreateTranslation(view.Centre);
        var flat = new Box(new Vector3(-size / 2, 0), new Vector3(size / 2, 0));
        var seen = pose.Project(flat.Corners(place), view.Centre);
        Assert.Equal(size.X, seen.Width, 1e-3f);
        Assert.Equal(size.Y, seen.Height, 1e-3f);
        // a thick one has a larger silhouette, since its near side covers more
        var thick = new Box(flat.Min - Vector3.UnitZ, flat.Max + Vector3.UnitZ).Corners(place);
        Assert.True(pose.Project(thick, view.Centre).Width > size.X * 1.01f);
        Assert.True(Matrix4x4.Invert(place, out var back));
        var around = Box.Around([.. thick.Select(corner => Vector3.Transform(corner, back))]);
        Assert.Equal(new Vector3(size, 2), around.Size, (a, b) => Vector3.Distance(a, b) < 1e-3f);
        Assert.Equal(view.Centre, pose.Project([pose.Position - pose.Forward], view.Centre).Centre);
    }

    // the areas of the list reach a unit further than what is seen
    void Near(Vector2 upperLeft, Vector2 lowerRight, SceneObject thing)
    {
        var seen = Stage.Drawing.SeenArea(thing);
        Assert.Equal((upperLeft.X - 1, upperLeft.Y - 1, lowerRight.X + 1, lowerRight.Y + 1), (seen.Left, seen.Top, seen.Right, seen.Bottom),
            (a, b) => Vector4.Distance(new(a.Item1, a.Item2, a.Item3, a.Item4), new(b.Item1, b.Item2, b.Item3, b.Item4)) < 0.2f);
    }
}
