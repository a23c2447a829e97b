using System.Numerics;
using Velkor.Engine;

namespace Velkor.App.Tests;

public sealed class InterfaceHelperTests : AppRunTest
{
    enum Kind { Other = -1, Qurel, Guest }

    [Theory]
    [InlineData("GUEST", "guest", 0)]
    [InlineData("1", "guest", 0)]
    [InlineData("xyz", "qurel", 1)]
    [InlineData(null, "qurel", 1)]
    public void Names_of_the_backend_become_values(string? text, string expected, int errors)
    {
        SerializableEnum<Kind> value = text;
        Assert.Equal(expected, value.ToString());
        Assert.Equal(errors, Lines.Count(line => line.Severity == LogSeverity.Error));
    }

    [Fact]
    public void Counting_ends_with_exactly_the_last_number()
    {
        var seen = new List<float>();
        _ = UIUtility.CountOverTime(10, 20, 1, seen.Add, default);
        Step(5, 0.25);
        Assert.Equal([10, 12.5f, 15, 17.5f, 20, 20], seen);
        seen.Clear();
        _ = UIUtility.CountOverTime(0, 100, 0, seen.Add, default);
        Step(3);
        Assert.Equal([100, 100], seen);
    }

    [Fact]
    public void What_floats_snaps_to_its_target_and_stays_inside()
    {
        var tip = Stage.Root.New("tip").At(Point.BottomLeft, 40, 20).Transform;
        tip.Pivot = Point.Centre;
        tip.SnapToLocalRect(new LocalRect(Vector2.Zero, new Vector2(100, 50)), Point.TopLeft, new Vector2(10, 5));
        Assert.Equal(new Vector3(-10, 55, 0), tip.LocalPosition);
        tip.FitInsideLocalRect(new LocalRect(Vector2.Zero, new Vector2(100, 50)));
        Assert.Equal(new Vector3(20, 40, 0), tip.LocalPosition);
        tip.FitInsideLocalRect(new LocalRect(Vector2.Zero, new Vector2(30, 50)));
        Assert.Equal(new Vector3(20, 40, 0), tip.LocalPosition);

        var target = Stage.Root.New("target").At(Point.BottomLeft, 10, 10, x: 100, y: 30).Transform;
        Assert.Equal(new LocalRect(new Vector2(100, 30), new Vector2(110, 40)), target.GetScreenRect());
        Assert.Equal(new LocalRect(new Vector2(80, -10), new Vector2(90, 0)), tip.GetLocalCorners(target));
    }

    [Fact]
    public void Cards_know_which_side_they_turn_to_the_eye()
    {
        var (card, eye) = (Stage.Root.New("card").Transform, Stage.Root.New("eye").Transform);
        eye.Position = card.Position - 10 * card.Forward;
        Assert.True(card.IsFacing(eye));
        Assert.False(card.IsFacing(eye, invert: true));
        Assert.Equal(1, MathF.Abs(card.RotationFrom(eye).W), 0.001f);

        card.EulerDegrees = new Vector3(0, 150, 0);
        Assert.False(card.IsFacing(eye));
        Assert.Equal(210, Angles.ToDegrees(card.RotationFrom(eye)).Y, 0.1f);
        Assert.Equal(285, Angles.ToDegrees(card.Rotation.Multiply(0.5f)).Y, 0.1f);
        Assert.Equal(new Vector3(-1, 1, 6), eye.GetWorldBounds(-Vector3.One, Vector3.One, new Vector3(0, 0, 5) - eye.Position)[3]);
    }

    [Fact]
    public void The_pointer_tilts_and_shakes_what_listens()
    {
        var gyroscope = Stage.Root.New("gyroscope").Add<GyroscopeManager>();
        var (told, turn, isShaking) = (0, Vector3.Zero, false);
        Action<GyroscopeData> listener = data => (told, turn, isShaking) = (told + 1, Angles.ToDegrees(data.calculatedAttitude), isShaking || data.isShaking);
        Assert.True(gyroscope.Register(listener));
        Move(300);
        Assert.Equal((1, Vector3.Zero), (told, turn));
        Step(5);
        Assert.Equal(1, told);

        Move(300 + Stage.Size.X / 4);
        Step(120);
        Assert.Equal(12.5f, turn.Y, 0.01f);
        var atRest = told;
        Step(5);
        Assert.Equal(atRest, told);
        // a card that comes later, or back, lies as the others do
        var late = Stage.Root.New("late").Add<GyroRotation>();
        Assert.Equal(12.5f, Angles.ToDegrees(late.Transform.Rotation).Y, 0.01f);
        Assert.False(isShaking);
        for (var i = 0; i < 6; i++) Move(i % 2 == 0 ? 200 : 400, 6);
        Assert.True(isShaking);

        gyroscope.BeginCalibration();
        Step();
        Assert.Equal(Vector3.Zero, turn);
        gyroscope.Deregister(listener);
        atRest = told;
        Move(100);
        Assert.Equal(atRest, told);

        void Move(float x, int frames = 1)
        {
            Stage.Input.Move(0, new Vector2(x, 300));
            Step(frames);
        }
    }
}
