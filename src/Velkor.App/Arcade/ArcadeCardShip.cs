using System.Numerics;
using Velkor.UI;

namespace Velkor.Arcade;

/// <summary>Hovers over its place with a prize on it, each in a way of its own.</summary>
sealed class ArcadeCardShip : Component, IAnimated
{
    const float MovementRange = 9, RotateOffset = 4;

    double time;

    /// <summary>Where it hovers. It may be called back before it has moved at all.</summary>
    public required Vector2 Home { get; init; }

    /// <summary>How lively it is: 1 while it waits, more while something is being drawn.</summary>
    public float Restlessness { get; set; } = 1;

    /// <summary>While it flies somewhere, something else moves it.</summary>
    public bool IsOnItsWay { get; set; }

    protected override void OnCreate() => time = AppRun.Current.NextRandom() * 20;

    // whoever wants it calm has cards that lie still
    public void Animate(float seconds)
    {
        if (IsOnItsWay || Kit.WantsCalm) return;
        time += seconds * Restlessness;
        var (x, y) = (Math.Sin(time * 0.9), Math.Sin(time * 1.3 + 1));
        Transform.AnchoredPosition = Home + new Vector2((float)x, (float)y) * MovementRange * MathF.Sqrt(Restlessness);
        Transform.EulerDegrees = new Vector3(0, 0, (float)Math.Sin(time * 0.7) * RotateOffset);
    }

    public void ComeBack()
    {
        Transform.AnchoredPosition = Home;
        Transform.Scale = Vector3.One;
        (Restlessness, IsOnItsWay) = (1, false);
    }
}
