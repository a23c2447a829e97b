namespace Velkor;

public static class FloatTools
{
    /// <summary>Near enough for what is seen: less than two hundredths apart.</summary>
    public static bool IsApproximately(float a, float b) => MathF.Abs(a - b) < 0.02f;
}
