using System.Numerics;

namespace Velkor.Art;

/// <summary>
/// A smooth way through some points: it begins at the first and ends at the last, and bends towards those in between. Equal shares of it are equally long.
/// </summary>
public sealed class Spline
{
    readonly List<Vector2> points = [];
    readonly List<float> distances = [];

    /// <param name="numberOfPoints">Into how many pieces each bend is divided.</param>
    public Spline(IReadOnlyList<Vector2> controlPoints, int numberOfPoints = 16)
    {
        if (controlPoints.Count < 3) throw new ArgumentException("A bend takes three points.", nameof(controlPoints));
        numberOfPoints = Math.Max(2, numberOfPoints);
        Add(controlPoints[0]);
        for (var i = 0; i < controlPoints.Count - 2; i++)
        {
            var (from, bend, to) = ((controlPoints[i] + controlPoints[i + 1]) / 2, controlPoints[i + 1], (controlPoints[i + 1] + controlPoints[i + 2]) / 2);
            // each piece ends where the next begins; the last one has its own end
            float divisor = i == controlPoints.Count - 3 ? numberOfPoints - 1 : numberOfPoints;
            for (var j = 0; j < numberOfPoints; j++) Add(Vector2.Lerp(Vector2.Lerp(from, bend, j / divisor), Vector2.Lerp(bend, to, j / divisor), j / divisor));
        }
        Add(controlPoints[^1]);
    }

    public IReadOnlyList<Vector2> Points => points;

    void Add(Vector2 point)
    {
        distances.Add(points.Count == 0 ? 0 : distances[^1] + Vector2.Distance(points[^1], point));
        points.Add(point);
    }

    /// <summary>The point at a share of the way.</summary>
    public Vector2 GetPoint(float share)
    {
        var wanted = Math.Clamp(share, 0, 1) * distances[^1];
        var next = distances.FindIndex(distance => distance > wanted);
        return next < 1 ? points[^1] : Vector2.Lerp(points[next - 1], points[next], (wanted - distances[next - 1]) / (distances[next] - distances[next - 1]));
    }
}

/// <summary>Carries something along a way whenever it is switched on. Sparks that it emits stay behind.</summary>
public sealed class ParticleSplineFollower : Component
{
    Routine? journey;

    public required Spline Spline { get; init; }
    public required SceneObject FollowObject { get; init; }
    public float Duration { get; init; } = 3;
    public Func<float, float> Easing { get; init; } = Velkor.Engine.Easing.Linear;

    /// <summary>Seen at the beginning from the start on, and at the end from the arrival on.</summary>
    public SceneObject? StartObject { get; init; }
    public SceneObject? EndObject { get; init; }

    public Action? OnStartJourney { get; init; }
    public Action? OnEndJourney { get; init; }

    protected override void OnEnable() => StartJourney();

    public void StartJourney() => RestartWhileActive(ref journey, async token =>
    {
        EndObject?.SetActive(false);
        Place(FollowObject, 0);
        Place(StartObject, 0);
        OnStartJourney?.Invoke();
        for (var timer = 0f; timer < Duration; timer += Stage.Time.Delta)
        {
            Place(FollowObject, Easing(timer / Duration));
            await Wait.NextFrame(token);
        }
        Place(FollowObject, 1);
        Place(EndObject, 1);
        OnEndJourney?.Invoke();
    });

    void Place(SceneObject? item, float share)
    {
        if (item is null) return;
        item.Transform.AnchoredPosition = Spline.GetPoint(share);
        item.SetActive(true);
    }
}
