namespace Velkor.Engine;

/// <summary>
/// A value over time. It is authored once, in order: <c>new Curve&lt;float&gt;(0).To(1, at: 0.2f, Easing.CubicOut).To(0, at: 1)</c>. Before the
/// first and after the last point it stands still.
/// </summary>
public sealed class Curve<T>(T first)
{
    readonly List<(float Time, T Value, Func<float, float> Easing)> points = [(0, first, Easing.Linear)];

    /// <summary>When the last point is reached, in seconds.</summary>
    public float Length => points[^1].Time;

    /// <summary>Adds a point. A second one at the same time makes the value jump there.</summary>
    public Curve<T> To(T value, float at, Func<float, float>? easing = null)
    {
        if (at < Length) throw new ArgumentOutOfRangeException(nameof(at), at, $"The curve has reached {Length} s already: give its points in order.");
        points.Add((at, value, easing ?? Easing.Linear));
        return this;
    }

    /// <summary>Keeps the last value up to a time.</summary>
    public Curve<T> Hold(float until) => To(points[^1].Value, until);

    public T At(float time)
    {
        var next = points.Count;
        while (next > 0 && points[next - 1].Time > time) next--;
        if (next == 0) return points[0].Value;
        if (next == points.Count) return points[^1].Value;
        var from = points[next - 1];
        var to = points[next];
        return Mixing<T>.Mix(from.Value, to.Value, to.Easing((time - from.Time) / (to.Time - from.Time)));
    }
}
