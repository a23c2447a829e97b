/*
 * Moves and turns scene objects in small ways, and joins two of these motions into an orbit.
 * SlideInAnimation runs once from its start, while RotationAnimation and AlignRotationToWorld act
 * on every update they get. FollowOrbitDisplay.Make spins a ring with the former and hangs a
 * labelled dot on it, where the latter undoes that spin.
 */
using System.Numerics;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Art;

/// <summary>Lets its object come in from one side, once.</summary>
public sealed class SlideInAnimation : Component
{
    public enum Side { Bottom, Top, Left, Right }

    public Side From { get; init; }
    public float Duration { get; init; } = 1;

    protected override void OnStart()
    {
        var home = Transform.AnchoredPosition;
        // Shifts by the object's own size, after its home was read: one that is 200 wide and comes
        // from the left starts 200 to the left of it.
        Transform.AnchoredPosition += Transform.Size * From switch { Side.Bottom => -Vector2.UnitY, Side.Top => Vector2.UnitY, Side.Left => -Vector2.UnitX, _ => Vector2.UnitX };
        Owner.MoveTo(home, Duration, Easing.Linear);
    }
}

/// <summary>Turns its object steadily.</summary>
public sealed class RotationAnimation : Component, IAnimated
{
    /// <summary>Degrees a second.</summary>
    public float Speed { get; init; } = 45;
    public bool Clockwise { get; init; } = true;

    public void Animate(float seconds) => Transform.EulerDegrees += new Vector3(0, 0, (Clockwise ? -Speed : Speed) * seconds);
}

/// <summary>Keeps its object upright, however all that it belongs to is turned.</summary>
public sealed class AlignRotationToWorld : Component, ILateUpdated
{
    public void OnLateUpdate()
    {
        var turned = Quaternion.Identity;
        // Goes from the nearest parent outwards, as each outer turn applies after the inner ones.
        // The conjugate then undoes them together: below parents turned by 30 and 15 degrees about
        // one axis, the object gets -45.
        for (var above = Owner.Parent; above is not null; above = above.Parent) turned = Quaternion.Concatenate(turned, above.Transform.Rotation);
        Transform.Rotation = Quaternion.Conjugate(turned);
    }
}

/// <summary>Something that circles and is named: it stays upright however its path turns.</summary>
public static class FollowOrbitDisplay
{
    public static void Make(SceneObject parent, float radius, string trackedObjectName, int trackedObjectNumber, Color displayColor, float degreesPerSecond)
    {
        var orbit = parent.New($"Orbit of {trackedObjectName}").At(Point.Centre, radius * 2, radius * 2);
        orbit.Add(new Panel { Color = Color.Clear, Radius = radius, LineWidth = 2, LineColor = displayColor.WithAlpha(0.5f) });
        orbit.Add(new RotationAnimation { Speed = degreesPerSecond });
        var tracked = orbit.New("Tracked").At(Point.Top, 56, 56);
        // With the pivot in its centre, the dot has its middle on the ring and turns in place
        // there.
        tracked.Transform.Pivot = Point.Centre;
        tracked.Add<AlignRotationToWorld>();
        tracked.Add(new Panel { Color = displayColor, Radius = 28 });
        tracked.AddText($"{trackedObjectNumber}", TypeSize.Small, Theme.Current.ReadableOn(displayColor), TextAlign.Centre, Kit.Bold).Owner.Fill();
        tracked.AddText(trackedObjectName, TypeSize.Small, displayColor, TextAlign.Centre).Owner.At(Point.Top, 160, 32, y: 36);
    }
}
