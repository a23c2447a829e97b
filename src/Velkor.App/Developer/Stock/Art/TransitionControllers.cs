namespace Velkor.Core.Art;

/// <summary>Plays a thing that follows a way, and whatever is to happen along it. At its end all is as it was at first.</summary>
public sealed class PointTracerTransitionController : Component, IAnimated
{
    float timeSinceStart, totalTime;
    bool inverted;

    public required PointTracerTransition Transition { get; init; }
    public IReadOnlyList<TransitionTimeline<float>> FloatTransitions { get; init; } = [];
    public IReadOnlyList<TransitionTimeline<System.Numerics.Vector2>> Vector2Transitions { get; init; } = [];

    /// <summary>Goes back the way it came whenever it arrives.</summary>
    public bool Bounce { get; init; }

    public bool IsPlaying { get; private set; }

    public void Play(bool invert = false)
    {
        (inverted, IsPlaying, timeSinceStart) = (invert, true, 0);
        totalTime = Transition.Lay(invert);
        foreach (var transition in FloatTransitions) transition.Init(totalTime);
        foreach (var transition in Vector2Transitions) transition.Init(totalTime);
    }

    public void Stop()
    {
        IsPlaying = false;
        Process(0);
    }

    public void Animate(float seconds)
    {
        if (!IsPlaying) return;
        timeSinceStart += seconds;
        if (timeSinceStart < totalTime) Process(timeSinceStart);
        else if (Bounce) Play(!inverted);
        else Stop();
    }

    void Process(float time)
    {
        Transition.Process(time);
        foreach (var transition in FloatTransitions) transition.Process(time);
        foreach (var transition in Vector2Transitions) transition.Process(time);
    }
}

/// <summary>Starts now this, now that transition, in either direction, so that it never looks the same.</summary>
public sealed class RandomizedTransitionController : Component
{
    Routine? playing;

    public required IReadOnlyList<PointTracerTransitionController> TransitionControllers { get; init; }

    /// <summary>Seconds between two starts.</summary>
    public Spread DisplayMinMax { get; init; } = 1;
    public bool DisplayImmediately { get; init; }

    /// <summary>How long a transition rests after it was started.</summary>
    public float RepeatDelay { get; init; } = 1;

    protected override void OnEnable() => Play();

    public void Play() => RestartWhileActive(ref playing, async token =>
    {
        var rested = TransitionControllers.ToDictionary(static one => one, static _ => 0d);
        if (!DisplayImmediately) await Pause(token);
        while (true)
        {
            var ready = TransitionControllers.Where(one => rested[one] <= Stage.Time.Now).ToList();
            if (ready.Count > 0)
            {
                var next = ready[Stage.Run.NextRandom(0, ready.Count)];
                rested[next] = Stage.Time.Now + RepeatDelay;
                next.Play(Stage.Run.NextRandom(0, 2) == 1);
            }
            await Pause(token);
        }
    });

    public void Stop()
    {
        playing?.Stop();
        foreach (var controller in TransitionControllers) controller.Stop();
    }

    ValueTask Pause(CancellationToken token) => Wait.Seconds(Math.Max(0.01, DisplayMinMax.Draw(Stage.Run)), token);
}
