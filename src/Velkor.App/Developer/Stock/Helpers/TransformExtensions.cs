using System.Numerics;

namespace Velkor;

/// <summary>How cards and their parts stand to whoever looks at them.</summary>
public static partial class TransformExtensions
{
    /// <summary>Whether an object turns its front (or its back) to another one.</summary>
    public static bool IsFacing(this Transform item, Transform other, bool invert = false)
    {
        var forward = invert ? -item.Forward : item.Forward;
        return Vector3.Dot(forward, item.Position - other.Position) >= 0;
    }

    /// <summary>How far an object is turned away from the line on which another one sees it.</summary>
    public static Quaternion RotationFrom(this Transform item, Transform other, bool invert = false)
    {
        var forward = Vector3.Normalize(item.Position - other.Position);
        var right = Vector3.Normalize(Vector3.Cross(item.Up, forward));
        var up = Vector3.Cross(forward, right);
        var look = Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            right.X, right.Y, right.Z, 0,
            up.X, up.Y, up.Z, 0,
            forward.X, forward.Y, forward.Z, 0,
            0, 0, 0, 1));
        Matrix4x4.Decompose(item.WorldMatrix, out _, out var own, out _);
        return look * (invert ? own : Quaternion.Inverse(own));
    }

    /// <summary>The corners on the stage of a box in an object's space; x changes slowest, z fastest.</summary>
    public static Vector3[] GetWorldBounds(this Transform item, Vector3 minSize, Vector3 maxSize, Vector3 offset = default)
    {
        var corners = new Vector3[8];
        for (var i = 0; i < corners.Length; i++)
        {
            var fractions = new Vector3(i >> 2 & 1, i >> 1 & 1, i & 1);
            corners[i] = offset + item.ToWorld(minSize + (maxSize - minSize) * fractions);
        }
        return corners;
    }

    /// <summary>A part of a rotation, or a multiple, the other way round.</summary>
    public static Quaternion Multiply(this Quaternion rotation, float scale) =>
        Quaternion.Inverse(Quaternion.Slerp(Quaternion.Identity, rotation, scale));
}
