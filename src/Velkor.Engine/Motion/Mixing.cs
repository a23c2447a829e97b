using System.Numerics;

namespace Velkor.Engine;

/// <summary>How values of a type are mixed, from the first (0) to the second (1). Those of other types switch over at the end.</summary>
static class Mixing<T>
{
    public static readonly Func<T, T, float, T> Mix = (Func<T, T, float, T>?)Find(typeof(T)) ?? (static (from, to, t) => t < 1 ? from : to);

    static object? Find(Type type)
    {
        if (type == typeof(float)) return (Func<float, float, float, float>)(static (from, to, t) => from + (to - from) * t);
        if (type == typeof(Vector2)) return (Func<Vector2, Vector2, float, Vector2>)Vector2.Lerp;
        if (type == typeof(Vector3)) return (Func<Vector3, Vector3, float, Vector3>)Vector3.Lerp;
        if (type == typeof(Vector4)) return (Func<Vector4, Vector4, float, Vector4>)Vector4.Lerp;
        if (type == typeof(Quaternion)) return (Func<Quaternion, Quaternion, float, Quaternion>)Quaternion.Slerp;
        if (type == typeof(Color)) return (Func<Color, Color, float, Color>)Color.Lerp;
        if (type == typeof(Pose)) return (Func<Pose, Pose, float, Pose>)Pose.Lerp;
        return null;
    }
}
