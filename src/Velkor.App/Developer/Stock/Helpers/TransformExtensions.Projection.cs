using System.Numerics;

namespace Velkor;

public static partial class TransformExtensions
{
    /// <summary>The box in an object's space that holds all the given points of the stage; empty without any.</summary>
    public static (Vector3 Min, Vector3 Max) GetOffset(this Transform item, IReadOnlyList<Vector3> worldCoordinates) =>
        Around([.. worldCoordinates.Select(item.ToLocal)]);

    /// <summary>
    /// The rectangle that points cover on a plane, as seen from a place in front of it: where the lines from there through the points meet it. The
    /// plane lies across the object's forward direction. Points beside or behind the eye count for nothing.
    /// </summary>
    /// <param name="eye">Where the lines begin.</param>
    /// <param name="planePoint">Any point of the plane; the corners are given around it.</param>
    /// <returns>The middle, and the corners lower left, upper left, upper right, lower right.</returns>
    public static (Vector3 Centre, Vector3[] Corners) GetProjectedBounds(this Transform item, Vector3 eye, Vector3 planePoint, IReadOnlyList<Vector3> worldCoordinates)
    {
        var origin = item.ToLocal(eye);
        var distance = Vector3.Dot(planePoint - eye, item.Forward);
        var seen = new List<Vector3>();
        foreach (var point in worldCoordinates)
        {
            var depth = Vector3.Dot(point - eye, item.Forward);
            if (depth > float.Epsilon) seen.Add(item.ToLocal(eye + (point - eye) * (distance / depth)) - origin);
            else AppRun.Current.Log.Info("No intersection");
        }
        var (min, max) = Around(seen);
        Vector3[] corners = [At(min.X, min.Y), At(min.X, max.Y), At(max.X, max.Y), At(max.X, min.Y)];
        return ((corners[0] + corners[2]) / 2, corners);

        Vector3 At(float x, float y) => planePoint + x * item.Right + y * item.Up;
    }

    static (Vector3 Min, Vector3 Max) Around(IReadOnlyList<Vector3> points) =>
        points.Count == 0 ? default : (points.Aggregate(Vector3.Min), points.Aggregate(Vector3.Max));
}
