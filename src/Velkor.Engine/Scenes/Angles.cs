using System.Numerics;

namespace Velkor.Engine;

/// <summary>Angles in degrees, turned in the order z, x, y.</summary>
public static class Angles
{
    public static Quaternion FromDegrees(Vector3 degrees)
    {
        var radians = degrees * (MathF.PI / 180);
        return Quaternion.CreateFromYawPitchRoll(radians.Y, radians.X, radians.Z);
    }

    /// <summary>Each angle from 0 up to 360.</summary>
    public static Vector3 ToDegrees(Quaternion q)
    {
        var sine = 2 * (q.W * q.X - q.Y * q.Z);
        float x, y, z;
        if (MathF.Abs(sine) > 0.99999f)
        {
            x = MathF.CopySign(MathF.PI / 2, sine);
            y = 2 * MathF.Atan2(q.Y, q.W);
            z = 0;
        }
        else
        {
            x = MathF.Asin(sine);
            y = MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y));
            z = MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z));
        }
        return new Vector3(Turn(x), Turn(y), Turn(z));
    }

    static float Turn(float radians)
    {
        var degrees = radians * (180 / MathF.PI) % 360;
        return degrees < 0 ? degrees + 360 : degrees;
    }
}
