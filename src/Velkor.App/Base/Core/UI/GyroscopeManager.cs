using System.Numerics;

namespace Velkor;

/// <summary>
/// Lets cards tilt, shine and shake. A window is not held in the hand, so the pointer stands for the motion: the further it goes from where
/// it was at the last calibration, the more everything tilts after it, and wiping it to and fro shakes. While it rests, nothing is told.
/// </summary>
public sealed class GyroscopeManager : ComponentSingleton<GyroscopeManager>, IStartupSystemAsync, IUpdated
{
    const float GreatestTilt = 25;

    /// <summary>The time in which the tilt covers most of the way to the pointer, in seconds.</summary>
    const float FollowTime = 0.12f;

    readonly List<Action<GyroscopeData>> listeners = [];
    readonly GyroscopeData current = new() { isSupported = true };
    readonly ShakeDetector shakes = new();
    Vector2 neutral, tilt;
    bool isEnabled = true, isRecalibrating = true;

    public Task<bool> StartupAsync() => Task.FromResult(true);

    /// <summary>Whoever is added twice is told twice.</summary>
    public bool Register(Action<GyroscopeData>? listener)
    {
        if (listener is null) return false;
        listeners.Add(listener);
        // whoever comes while nothing moves leans as all others do
        if (!isRecalibrating) listener(current);
        return true;
    }

    public bool Deregister(Action<GyroscopeData>? listener)
    {
        if (listener is null) return false;
        listeners.Remove(listener);
        return true;
    }

    public void EnableGyro(bool state)
    {
        if (state && !isEnabled) isRecalibrating = true;
        isEnabled = state;
    }

    /// <summary>Takes the present place of the pointer as the one without any tilt.</summary>
    public void BeginCalibration()
    {
        EnableGyro(true);
        isRecalibrating = true;
    }

    public void OnUpdate()
    {
        if (listeners.Count == 0 || !isEnabled) return;
        var pointer = Stage.Input.Pointers.Position;
        if (isRecalibrating)
        {
            neutral = pointer ?? Stage.Size / 2;
            tilt = Vector2.Zero;
            Tell(isShaking: false);
            isRecalibrating = false;
            return;
        }
        // a pointer that has left the window lets everything swing back
        var goal = pointer is { } place ? Vector2.Clamp((place - neutral) / (Stage.Size / 2), -Vector2.One, Vector2.One) : Vector2.Zero;
        var isShaking = shakes.Note(goal.X, Stage.Time.UnscaledNow);
        var way = goal - tilt;
        if (way == Vector2.Zero && isShaking == current.isShaking) return;
        tilt = way.Length() < 0.001f ? goal : tilt + way * (1 - MathF.Exp(-Stage.Time.UnscaledDelta / FollowTime));
        Tell(isShaking);
    }

    void Tell(bool isShaking)
    {
        current.isShaking = isShaking;
        current.calculatedAttitude = Angles.FromDegrees(new Vector3(-tilt.Y, tilt.X, 0) * GreatestTilt);
        foreach (var listener in listeners.ToArray()) listener(current);
    }
}

/// <summary>Notices that something is moved to and fro quickly.</summary>
sealed class ShakeDetector
{
    const int Turns = 4;
    const double Seconds = 0.8;
    const float ShortestWay = 0.08f;

    readonly Queue<double> turns = new();
    float turnedAt;
    int direction;

    /// <summary>Takes the place at a moment and says whether it is being shaken.</summary>
    public bool Note(float place, double now)
    {
        var way = place - turnedAt;
        if (Math.Sign(way) == direction) turnedAt = place;
        else if (MathF.Abs(way) >= ShortestWay)
        {
            (direction, turnedAt) = (Math.Sign(way), place);
            turns.Enqueue(now);
        }
        while (turns.TryPeek(out var first) && now - first > Seconds) turns.Dequeue();
        return turns.Count >= Turns;
    }
}
