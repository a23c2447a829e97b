using System.Numerics;

namespace Velkor.Engine;

/// <summary>
/// Follows a goal that may move at any time, like a well-damped spring: without a jerk and without swinging past it. The caller keeps the
/// velocity, in units a second, and may read or push it. The path is the same at every frame rate.
/// </summary>
public static class Smooth
{
    /// <param name="time">About how long a resting value takes to arrive.</param>
    public static float Damp(float current, float goal, ref float velocity, float time, float seconds)
    {
        if (time <= 0)
        {
            velocity = 0;
            return goal;
        }
        var stiffness = 2 / time;
        var away = current - goal;
        var push = (velocity + stiffness * away) * seconds;
        var fading = MathF.Exp(-stiffness * seconds);
        velocity = (velocity - stiffness * push) * fading;
        return goal + (away + push) * fading;
    }

    public static Vector2 Damp(Vector2 current, Vector2 goal, ref Vector2 velocity, float time, float seconds) => new(
        Damp(current.X, goal.X, ref velocity.X, time, seconds),
        Damp(current.Y, goal.Y, ref velocity.Y, time, seconds));
}
