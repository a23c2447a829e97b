namespace Velkor.Engine;

/// <summary>
/// How a movement gathers and loses speed: functions from 0…1 to 0…1, some of which swing beyond. "In" begins slowly, "Out" ends slowly.
/// </summary>
public static class Easing
{
    /// <summary>How far the back curves draw back: a tenth of the way.</summary>
    public const float Overshoot = 1.70158f;

    public static float Linear(float t) => t;

    public static float QuadraticIn(float t) => t * t;
    public static float QuadraticOut(float t) => Turned(QuadraticIn, t);
    public static float QuadraticInOut(float t) => Doubled(QuadraticIn, t);

    public static float CubicIn(float t) => t * t * t;
    public static float CubicOut(float t) => Turned(CubicIn, t);
    public static float CubicInOut(float t) => Doubled(CubicIn, t);

    public static float SineIn(float t) => 1 - MathF.Cos(t * MathF.PI / 2);
    public static float SineOut(float t) => MathF.Sin(t * MathF.PI / 2);
    public static float SineInOut(float t) => (1 - MathF.Cos(t * MathF.PI)) / 2;

    public static float CircularIn(float t) => 1 - MathF.Sqrt(Math.Max(0, 1 - t * t));
    public static float CircularOut(float t) => Turned(CircularIn, t);
    public static float CircularInOut(float t) => Doubled(CircularIn, t);

    public static float ExponentialIn(float t) => t <= 0 ? 0 : MathF.Pow(2, 10 * (t - 1));
    public static float ExponentialOut(float t) => Turned(ExponentialIn, t);
    public static float ExponentialInOut(float t) => Doubled(ExponentialIn, t);

    public static float BackIn(float t) => DrawBack(t, Overshoot);
    public static float BackOut(float t) => Turned(BackIn, t);
    public static float BackInOut(float t) => Doubled(static half => DrawBack(half, Overshoot * 1.525f), t);

    /// <summary>Arrives like something on a rubber band.</summary>
    public static float ElasticOut(float t) =>
        t is <= 0 or >= 1 ? Math.Clamp(t, 0, 1) : 1 + MathF.Pow(2, -10 * t) * MathF.Sin((t * 10 - 0.75f) * (2 * MathF.PI / 3));

    /// <summary>Arrives like a dropped ball, which springs up three times.</summary>
    public static float BounceOut(float t)
    {
        const float steepness = 7.5625f;
        var (middle, height) = t switch
        {
            < 1 / 2.75f => (0f, 0f),
            < 2 / 2.75f => (1.5f / 2.75f, 0.75f),
            < 2.5f / 2.75f => (2.25f / 2.75f, 0.9375f),
            _ => (2.625f / 2.75f, 0.984375f),
        };
        return steepness * (t - middle) * (t - middle) + height;
    }

    static float DrawBack(float t, float overshoot) => t * t * ((overshoot + 1) * t - overshoot);

    // The same curve run backwards, and the curve followed by its own turned form.
    static float Turned(Func<float, float> curve, float t) => 1 - curve(1 - t);
    static float Doubled(Func<float, float> curve, float t) => t < 0.5f ? curve(2 * t) / 2 : 1 - curve(2 - 2 * t) / 2;
}
