using System.Numerics;

namespace Velkor.Collectibles;

/// <summary>
/// Shows how thick a card is while somebody turns it, and how narrow its shadow gets. One that only leans after the pointer looks the same without an
/// edge, and is drawn in a third of the time.
/// </summary>
sealed class CardEdge : Component, IAnimated
{
    // the cosine of half an angle of some 4 degrees
    const float Straight = 0.9994f;

    public required SceneObject Spun { get; init; }
    public required SceneObject Edge { get; init; }

    /// <summary>Holds the shadow.</summary>
    public required SceneObject Cast { get; init; }

    public void Animate(float seconds)
    {
        var turned = Transform.Rotation * Spun.Transform.Rotation;
        // straight from the front: W is 1; straight from behind: Y is
        Edge.SetActive(Math.Max(MathF.Abs(turned.W), MathF.Abs(turned.Y)) < Straight);
        Cast.Transform.Scale = new Vector3(MathF.Abs(1 - 2 * turned.Y * turned.Y), MathF.Abs(1 - 2 * turned.X * turned.X), 1);
    }
}
