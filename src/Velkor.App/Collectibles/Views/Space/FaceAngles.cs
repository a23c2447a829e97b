using System.Numerics;

namespace Velkor.Collectibles;

/// <summary>Tells faces that look otherwise from another side how they are seen. It runs only for a card that has such a face.</summary>
sealed class FaceAngles : Component, IAnimated
{
    /// <summary>How far a card leans in the hand, in degrees.</summary>
    const float Hand = 25;

    static readonly float sineOfHand = MathF.Sin(Hand * MathF.PI / 180);

    readonly List<(CollectibleSubView Face, Vector2 Lean)> faces = [];

    public void Show(params ReadOnlySpan<CollectibleSubView?> all)
    {
        faces.Clear();
        foreach (var face in all)
            if (face is { UsesCameraAngle: true }) faces.Add((face, new Vector2(float.NaN)));
        Enabled = faces.Count > 0;
    }

    public void Animate(float seconds)
    {
        for (var i = 0; i < faces.Count; i++)
        {
            var (face, before) = faces[i];
            var lean = LeanOf(face.Owner);
            if (Vector2.DistanceSquared(lean, before) < 1e-7f) continue;
            faces[i] = (face, lean);
            face.Refresh(lean);
        }
    }

    /// <summary>Where whoever looks straight at the card is seen from, by the face itself.</summary>
    Vector2 LeanOf(SceneObject face)
    {
        var turned = Quaternion.Identity;
        for (var at = face; at != Owner; at = at.Parent!) turned = at.Transform.Rotation * turned;
        var viewer = Vector3.Transform(-Vector3.UnitZ, Quaternion.Conjugate(turned));
        return new Vector2(-viewer.X, -viewer.Y) / sineOfHand;
    }
}
