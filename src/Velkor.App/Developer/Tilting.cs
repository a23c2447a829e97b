using System.Numerics;

namespace Velkor.Developer;

// the package of icons has a namespace of this name

/// <summary>
/// Leans its object towards the pointer, the more the nearer that is, and lets the light on the foil follow. The object's parent stays flat:
/// it holds the perspective, and places are measured on it.
/// </summary>
public sealed class Tilting : Component, IAnimated
{
    const float MostDegrees = 24;
    const float ArrivalSeconds = 0.18f;

    Vector2 lean, speed;

    /// <summary>Belongs to this card alone, and goes with it.</summary>
    public required ShaderMaterial Foil { get; init; }

    /// <summary>Otherwise it comes to lie flat.</summary>
    public bool FollowsPointer { get; set; } = true;

    /// <summary>To the right and upwards, from -1 to 1.</summary>
    public Vector2 Lean => lean;

    public void Animate(float seconds)
    {
        var goal = Goal();
        if (lean == goal) return;
        lean = Smooth.Damp(lean, goal, ref speed, ArrivalSeconds, seconds);
        // comes to rest, so that a still page is not drawn for ever
        if (Vector2.Distance(lean, goal) < 0.001f && speed.Length() < 0.01f) lean = goal;
        Transform.EulerDegrees = new Vector3(lean.Y, -lean.X, 0) * MostDegrees;
        Foil.SetVector("_Tilt", lean);
    }

    Vector2 Goal()
    {
        var ground = Owner.Parent!.Transform;
        if (!FollowsPointer || Stage.Input.Pointers.Position is not { } pointer || ground.PlanePoint(pointer) is not { } point) return Vector2.Zero;
        var away = (point - ground.LowerLeft) / ground.Size * 2 - Vector2.One;
        var outside = Math.Max(0, Math.Max(MathF.Abs(away.X), MathF.Abs(away.Y)) - 1);
        return Vector2.Clamp(away, -Vector2.One, Vector2.One) * Math.Max(0, 1 - outside);
    }

    protected override void OnDestroy() => Foil.Dispose();
}
