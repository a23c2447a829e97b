using System.Numerics;

namespace Velkor.Collectibles;

/// <summary>Tells faces that look or sound otherwise from another side how they are seen. It runs only for a card that has such a face.</summary>
sealed class FaceAngles : Component, IAnimated
{
    /// <summary>How far a card leans in the hand, in degrees.</summary>
    const float Hand = 25;

    static readonly float sineOfHand = MathF.Sin(Hand * MathF.PI / 180);

    readonly List<(CollectibleSubView Face, Vector3 Viewer)> faces = [];

    public void Show(params ReadOnlySpan<CollectibleSubView?> all)
    {
        faces.Clear();
        foreach (var face in all)
            if (face is { UsesCameraAngle: true }) faces.Add((face, new Vector3(float.NaN)));
        Enabled = faces.Count > 0;
    }

    public void Animate(float seconds)
    {
        for (var i = 0; i < faces.Count; i++)
        {
            var (face, before) = faces[i];
            var viewer = ViewerOf(face.Owner);
            if (Vector3.DistanceSquared(viewer, before) < 2e-8f) continue;
            faces[i] = (face, viewer);
            face.Refresh(new Vector2(-viewer.X, -viewer.Y) / sineOfHand);
            if (viewer.Z > 0 != before.Z > 0) face.TurnAway(viewer.Z > 0);
        }
    }

    /// <summary>In which direction the face sees whoever looks straight at the card. Behind it, Z is above zero.</summary>
    Vector3 ViewerOf(SceneObject face)
    {
        var turned = Quaternion.Identity;
        for (var at = face; at != Owner; at = at.Parent!) turned = at.Transform.Rotation * turned;
        return Vector3.Transform(-Vector3.UnitZ, Quaternion.Conjugate(turned));
    }
}
