using System.Numerics;

namespace Velkor.Core.Art;

/// <summary>One step of a transition: where it leads, and how.</summary>
/// <param name="Time">Seconds at the start and the end of a transition; in between a share of what is left.</param>
public readonly record struct TransitionKey<T>(float Time, T Value, Func<float, float>? Easing = null);

/// <summary>
/// Moves something in three parts: a beginning and an end that take their own time, and a middle that fills whatever lies between, so that the same transition
/// fits any length.
/// </summary>
public abstract class TransitionTimeline<T>(T defaultData)
{
    Curve<T> curve = new(defaultData);

    public IReadOnlyList<TransitionKey<T>> StartData { get; init; } = [];
    public IReadOnlyList<TransitionKey<T>> FillData { get; init; } = [];
    public IReadOnlyList<TransitionKey<T>> EndData { get; init; } = [];

    /// <summary>Seconds that the beginning and the end take together.</summary>
    public float FixedTime => StartData.Sum(static key => key.Time) + EndData.Sum(static key => key.Time);

    /// <summary>Lays it out for a length in seconds, and shows its first moment.</summary>
    public void Init(float totalTime)
    {
        curve = new Curve<T>(defaultData);
        var (at, end) = (0f, totalTime - EndData.Sum(static key => key.Time));
        foreach (var key in StartData) Add(key, at += key.Time);
        var room = Math.Max(0, end - at);
        foreach (var key in FillData) Add(key, at += room * key.Time);
        if (EndData.Count > 0 && end > curve.Length) curve.Hold(end);
        at = end;
        foreach (var key in EndData) Add(key, at += key.Time);
        Process(0);
    }

    // nothing swings beyond its goal here
    void Add(TransitionKey<T> key, float at) =>
        curve.To(key.Value, Math.Max(at, curve.Length), key.Easing is { } easing ? share => Math.Clamp(easing(share), 0, 1) : null);

    /// <summary>Shows the moment so many seconds from the beginning.</summary>
    public void Process(float time) => ProcessValue(curve.At(time));

    protected abstract void ProcessValue(T value);
}

public sealed class GraphicAlphaTransition(Graphic graphic, float defaultData = 0) : TransitionTimeline<float>(defaultData)
{
    protected override void ProcessValue(float value) => graphic.Color = graphic.Color.WithAlpha(value);
}

public sealed class RectScaleTransition(SceneObject rect, Vector2 defaultData) : TransitionTimeline<Vector2>(defaultData)
{
    protected override void ProcessValue(Vector2 value) => rect.Transform.Scale = new Vector3(value, 1);
}

/// <summary>Draws something along a chain of points, which it turns with. Its value is the share of the way.</summary>
public sealed class PointTracerTransition(SceneObject rect, params IReadOnlyList<Vector2> points) : TransitionTimeline<float>(0)
{
    Vector2[] ordered = [.. points];

    /// <summary>Units a second.</summary>
    public float Speed { get; init; } = 1;

    /// <summary>How far before and after a corner it begins to turn; none turns at once.</summary>
    public float CornerAngleInfluence { get; init; } = 10;

    /// <summary>The transition jumps in as many equal steps; none for a steady way.</summary>
    public int Steps { get; init; }

    float Distance
    {
        get
        {
            var sum = 0f;
            for (var i = 1; i < ordered.Length; i++) sum += Vector2.Distance(ordered[i - 1], ordered[i]);
            return sum;
        }
    }

    /// <summary>Lays the way out from one end or the other. Returns how long the whole transition takes.</summary>
    public float Lay(bool invert)
    {
        ordered = [.. invert ? points.Reverse() : points];
        var time = Distance / Speed + FixedTime;
        Init(time);
        return time;
    }

    protected override void ProcessValue(float value)
    {
        if (ordered.Length < 2) return;
        var share = Steps < 1 ? value : MathF.Floor(value * Steps + 0.0001f) / Steps;
        var (left, at) = (share * Distance, 1);
        while (at < ordered.Length - 1 && left > Length(at)) left -= Length(at++);
        var way = Vector2.Normalize(ordered[at] - ordered[at - 1]);
        rect.Transform.LocalPosition = new Vector3(ordered[at - 1] + way * left, rect.Transform.LocalPosition.Z);
        rect.Transform.EulerDegrees = new Vector3(0, 0, Angle(at) + Corner(at, at - 1, left) + Corner(at, at + 1, Length(at) - left));
    }

    float Length(int segment) => Vector2.Distance(ordered[segment - 1], ordered[segment]);

    float Angle(int segment)
    {
        var way = ordered[segment] - ordered[segment - 1];
        return MathF.Atan2(-way.X, way.Y) * (180 / MathF.PI);
    }

    // at the corner itself it has turned half of the way from either side
    float Corner(int segment, int neighbour, float away) => neighbour < 1 || neighbour >= ordered.Length || away >= CornerAngleInfluence ? 0
        : MathF.IEEERemainder(Angle(neighbour) - Angle(segment), 360) * 0.5f * (CornerAngleInfluence - away) / CornerAngleInfluence;
}
