using System.Numerics;

namespace Velkor;

public static class VectorTools
{
    /// <summary>Whether two points differ by no more than calculating with them does.</summary>
    public static bool IsAproximately(Vector2 a, Vector2 b) => IsSame(a.X, b.X) && IsSame(a.Y, b.Y);

    public static bool IsAproximately(Vector3 a, Vector3 b) => IsSame(a.X, b.X) && IsSame(a.Y, b.Y) && IsSame(a.Z, b.Z);

    static bool IsSame(float a, float b) => MathF.Abs(a - b) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), 8 * float.Epsilon);
}
