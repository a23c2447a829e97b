namespace Velkor.Engine;

/// <summary>
/// The clocks of the stepped scene. The scene steps sixty times a second whatever the monitor does; the time of a step is what really passed.
/// </summary>
public sealed class FrameTime
{
    /// <summary>The length of one step at full speed.</summary>
    public static readonly TimeSpan StepLength = TimeSpan.FromSeconds(1.0 / 60);

    /// <summary>A longer pause (a machine that slept, a debugger) counts as this much for animations.</summary>
    const float LongestStep = 1f / 3;

    readonly TimeProvider clock;
    readonly long begun;
    long last;

    internal FrameTime(TimeProvider clock)
    {
        this.clock = clock;
        begun = last = clock.GetTimestamp();
    }

    /// <summary>The number of the frame that runs now.</summary>
    public int Frame { get; private set; }

    /// <summary>Seconds since the last frame, multiplied by <see cref="Scale"/>.</summary>
    public float Delta { get; private set; }

    public float UnscaledDelta { get; private set; }

    /// <summary><see cref="Delta"/> evened out over some frames.</summary>
    public float SmoothDelta { get; private set; } = 1f / 60;

    /// <summary>Zero stops everything that moves by scaled time.</summary>
    public float Scale { get; set; } = 1;

    /// <summary>Scaled seconds since the start, as of this frame.</summary>
    public double Now { get; private set; }

    /// <summary>Unscaled seconds since the start, as of this frame.</summary>
    public double UnscaledNow { get; private set; }

    /// <summary>The same as of the frame before. Whatever is heard in this frame has happened since then, however long that took.</summary>
    public double UnscaledBefore { get; private set; }

    /// <summary>Real seconds since the start, at this very moment.</summary>
    public double RealSeconds => clock.GetElapsedTime(begun).TotalSeconds;

    internal void Advance()
    {
        var now = clock.GetTimestamp();
        UnscaledDelta = Math.Min((float)clock.GetElapsedTime(last, now).TotalSeconds, LongestStep);
        last = now;
        Delta = UnscaledDelta * Scale;
        SmoothDelta += (Delta - SmoothDelta) * 0.2f;
        Now += Delta;
        UnscaledBefore = UnscaledNow;
        UnscaledNow = clock.GetElapsedTime(begun, now).TotalSeconds;
        Frame++;
    }
}
