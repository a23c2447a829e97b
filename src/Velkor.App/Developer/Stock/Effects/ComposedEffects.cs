namespace Velkor.Effects;

/// <summary>Plays several at once, and lasts as long as the longest.</summary>
public sealed class CompositeEffect : Effect
{
    public required IReadOnlyList<Effect> Effects { get; init; }
    public override float? Duration => Effects.Max(static effect => effect.Duration) is > 0 and var longest ? longest : null;

    protected override float? PlayEffect()
    {
        foreach (var effect in Effects) effect.Play();
        return Duration;
    }

    public override void Stop()
    {
        base.Stop();
        foreach (var effect in Effects) effect.Stop();
    }
}

/// <summary>Plays another one after a pause.</summary>
public sealed class DelayedEffect : Effect
{
    public required Effect Effect { get; init; }
    public required float Delay { get; init; }
    public override float? Duration => Effect.Duration + Math.Max(0, Delay);

    protected override float? PlayEffect()
    {
        Effect.Play();
        return Effect.Duration;
    }

    protected override async Task PlayToEnd(CancellationToken token)
    {
        await Wait.Seconds(Delay, token);
        await base.PlayToEnd(token);
    }

    public override void Stop()
    {
        base.Stop();
        Effect.Stop();
    }
}

/// <summary>Plays another one again and again.</summary>
public sealed class LoopedEffect : Effect
{
    public required Effect Effect { get; init; }

    /// <summary>Seconds from the end of one play to the next.</summary>
    public float LoopDelay { get; init; }
    public override float? Duration => null;

    protected override float? PlayEffect()
    {
        Effect.Play();
        return Math.Max(0, LoopDelay) + (Effect.Duration ?? 0);
    }

    protected override async Task PlayToEnd(CancellationToken token)
    {
        while (PlayEffect() is > 0 and var seconds) await Wait.Seconds(seconds, token);
        Stage.Run.Log.Warning($"'{Owner.Name}' LoopedEffect failed to loop '{Effect}' effect: it has neither an end nor a pause.");
    }

    public override void Stop()
    {
        base.Stop();
        Effect.Stop();
    }
}

/// <summary>Plays one of several, which is drawn before, so that it is known how long it will last.</summary>
public sealed class RandomEffect : Effect
{
    Draw<Effect>? draw;

    public required IReadOnlyList<Effect> Effects { get; init; }

    /// <summary>Whether all have their turn before one comes again.</summary>
    public bool Nonrepeatable { get; init; }

    /// <summary>The one that the next play will use.</summary>
    public Effect? NextEffect => (draw ??= new Draw<Effect>(Effects, Nonrepeatable)).Next;
    public override float? Duration => NextEffect?.Duration;

    protected override float? PlayEffect()
    {
        if (NextEffect is not { } effect) return null;
        draw!.Take();
        effect.Play();
        return effect.Duration;
    }

    public override void Stop()
    {
        base.Stop();
        foreach (var effect in Effects) effect.Stop();
    }
}

/// <summary>Plays another one only while the remote configuration allows it.</summary>
public sealed class EffectInterrupter : Effect
{
    public required Effect Effect { get; init; }
    public required ConfigSection PrimaryKey { get; init; }
    public required string SecondaryKey { get; init; }

    /// <summary>What holds while the configuration does not say.</summary>
    public bool DefaultValue { get; init; }
    public bool IsInterrupted => !ConfigManager.Get(PrimaryKey, SecondaryKey, DefaultValue);
    public override float? Duration => IsInterrupted ? null : Effect.Duration;

    protected override float? PlayEffect()
    {
        if (!IsInterrupted) Effect.Play();
        return Duration;
    }

    public override void Stop()
    {
        base.Stop();
        Effect.Stop();
    }
}

/// <summary>Plays an effect when its control has been held for a while. Letting go afterwards does not end it.</summary>
public sealed class PressedEffectTrigger : Component, IPressed, IReleased, IPointerExited
{
    Routine? holding;

    public required Effect Effect { get; init; }
    public float HoldTime { get; init; }

    public void OnPressed(PointerEvent e) => RestartWhileActive(ref holding, async token =>
    {
        if (HoldTime > 0) await Wait.Seconds(HoldTime, token);
        Effect.Play();
    });

    public void OnReleased(PointerEvent e) => holding?.Stop();
    public void OnPointerExited(PointerEvent e) => holding?.Stop();
}

/// <summary>Draws one thing after the other.</summary>
/// <param name="withoutRepeating">Whether all have their turn before one comes again.</param>
sealed class Draw<T>(IReadOnlyList<T> all, bool withoutRepeating) where T : class
{
    readonly List<T> left = [];

    public T? Next { get => field ??= Choose(); private set; }

    /// <summary>Gives the next one away.</summary>
    public T? Take()
    {
        var taken = Next;
        Next = null;
        return taken;
    }

    T? Choose()
    {
        if (all.Count == 0) return null;
        if (left.Count == 0) left.AddRange(all);
        var at = AppRun.Current.NextRandom(0, left.Count);
        var chosen = left[at];
        if (withoutRepeating) left.RemoveAt(at);
        return chosen;
    }
}
