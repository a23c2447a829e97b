namespace Velkor;

/// <summary>Covers the window while one screen is swapped for another.</summary>
public sealed class TransitionManager : ComponentSingleton<TransitionManager>
{
    TransitionAnimation? currentAnimation;

    public List<TransitionAnimation> Transitions { get; } = [];

    /// <summary>No value before the first transition begins.</summary>
    public bool? IsPlaying { get; private set; }

    /// <summary>Whether nothing that is seen would jump if the screen were swapped now.</summary>
    public bool IsReadyForUIChange => currentAnimation.Live()?.IsInLoop ?? true;

    /// <summary>Starts one of the transitions, unless one plays.</summary>
    public void Begin()
    {
        if (currentAnimation.Live() is not null || Transitions.Count == 0) return;
        currentAnimation = Transitions[AppRun.Current.NextRandom(0, Transitions.Count)];
        currentAnimation.Begin();
        IsPlaying = true;
    }

    /// <summary>Lets the transition uncover the window.</summary>
    public void EndLoop()
    {
        currentAnimation.Live()?.EndLoop();
        currentAnimation = null;
        IsPlaying = false;
    }
}

/// <summary>One way to cover the window, hold it covered and uncover it again, played by the animator on its object.</summary>
public sealed class TransitionAnimation : Component
{
    const string StartTrigger = "Start", EndTrigger = "EndLoop", TransitionLoopStateName = "TransitionLoop";
    static readonly NameId loop = TransitionLoopStateName;

    Animator? animator;
    Routine? ending;

    protected override void OnCreate()
    {
        animator = Owner.Get<Animator>();
        if (animator is null) GELog.LogWarning($"No animation controller found for TransitionAnimation={Owner.Name}");
    }

    /// <summary>The window is covered.</summary>
    public bool IsInLoop => animator is null || animator.Current?.Id == loop;

    public void Begin()
    {
        ending?.Stop();
        animator?.ResetTrigger(EndTrigger);
        animator?.SetTrigger(StartTrigger);
    }

    public void EndLoop()
    {
        ending?.Stop();
        // the new screen gets a frame to be laid out
        ending = Run(async token =>
        {
            await Wait.NextFrame(token);
            animator?.SetTrigger(EndTrigger);
        });
    }

    /// <summary>The object that catches the pointer. It is there only while the window is covered.</summary>
    internal const string Ground = "Ground";

    /// <summary>Fades what is on the animator's object in, keeps it, and fades it out again.</summary>
    public static AnimatorGraph Fade() => new AnimatorGraph()
        .Add(new AnimatorState("Hidden", Alpha(new Curve<float>(0), isThere: false)))
        .Add(new AnimatorState("Cover", Alpha(new Curve<float>(0).To(1, at: 0.12f, Easing.QuadraticOut))) { Next = TransitionLoopStateName })
        .Add(new AnimatorState(TransitionLoopStateName, Alpha(new Curve<float>(1))) { Loops = true })
        .Add(new AnimatorState("Uncover", Alpha(new Curve<float>(1).To(0, at: 0.2f, Easing.QuadraticOut))) { Next = "Hidden" })
        .OnTrigger(StartTrigger, "Cover")
        .OnTrigger(EndTrigger, "Uncover");

    static MotionClip Alpha(Curve<float> curve, bool isThere = true) =>
        new MotionClip().Move("", MotionProperty.Alpha, curve).Move(Ground, MotionProperty.Active, new Curve<bool>(isThere));
}
