namespace Velkor.Core.Art;

/// <summary>Sets animators off one by one, in any order and with rests, once through or for ever.</summary>
public sealed class RandomizedAnimatorGroup : Component
{
    Routine? randomizing;

    public required IReadOnlyList<Animator> Animators { get; init; }
    public required NameId Trigger { get; init; }

    /// <summary>Fired on all of them at the beginning.</summary>
    public NameId? IntroTrigger { get; init; }

    /// <summary>Seconds before the first one.</summary>
    public float RandomizeDelay { get; init; }

    /// <summary>Seconds from one to the next.</summary>
    public Spread TriggerTimeMinMax { get; init; } = new(0, 1);

    /// <summary>Whether one may come again, after it has rested. Otherwise each comes once.</summary>
    public bool Repeat { get; init; } = true;
    public float MinRepeatTime { get; init; } = 2;

    /// <summary>Where none comes twice: begins anew after all have come.</summary>
    public bool Loop { get; init; }

    /// <summary>Fired on all of them in between.</summary>
    public NameId? LoopTrigger { get; init; }
    public float LoopTriggerDelay { get; init; } = 2;
    public float LoopDelay { get; init; } = 2;

    protected override void OnEnable() => Randomize();

    public void StopRandomize() => randomizing?.Stop();

    public void Randomize() => RestartWhileActive(ref randomizing, async token =>
    {
        FireAll(IntroTrigger);
        await Wait.Seconds(RandomizeDelay, token);
        await FireOneByOne(token);
        while (Loop)
        {
            if (LoopTrigger is not null)
            {
                await Wait.Seconds(LoopTriggerDelay, token);
                FireAll(LoopTrigger);
            }
            await Wait.Seconds(LoopDelay, token);
            await FireOneByOne(token);
        }
    });

    async Task FireOneByOne(CancellationToken token)
    {
        var restsUntil = Animators.ToDictionary(static animator => animator, static _ => 0d);
        while (restsUntil.Count > 0)
        {
            await Wait.Seconds(Math.Max(0.001, TriggerTimeMinMax.Draw(Stage.Run)), token);
            var ready = restsUntil.Keys.Where(animator => restsUntil[animator] <= Stage.Time.Now).ToList();
            if (ready.Count == 0) continue;
            var next = ready[Stage.Run.NextRandom(0, ready.Count)];
            next.SetTrigger(Trigger);
            if (Repeat) restsUntil[next] = Stage.Time.Now + MinRepeatTime;
            else restsUntil.Remove(next);
        }
    }

    void FireAll(NameId? trigger)
    {
        if (trigger is { } name)
            foreach (var animator in Animators) animator.SetTrigger(name);
    }
}

/// <summary>Chooses what follows a state by chance: give its <see cref="Enter"/> to <c>Entered</c> of the state.</summary>
public sealed class TriggerRandomizer(TriggerRandomizer.Mode mode, params IReadOnlyList<(NameId Key, int LoopCount)> triggers)
{
    public enum Mode
    {
        Default,
        DoNotRepeatLast,
        /// <summary>Each comes once before any comes again.</summary>
        PlayAll,
    }

    readonly List<int> left = [];
    int index = -1, loopsRemaining;

    /// <summary>Fires the next trigger, or the same one as often in a row as it asks for.</summary>
    public void Enter(Animator animator)
    {
        if (loopsRemaining > 0) loopsRemaining--;
        else
        {
            index = Choose(animator.Stage.Run);
            loopsRemaining = triggers[index].LoopCount - 1;
        }
        animator.SetTrigger(triggers[index].Key);
    }

    int Choose(AppRun run)
    {
        if (mode == Mode.DoNotRepeatLast && index >= 0 && triggers.Count > 1) return (index + run.NextRandom(1, triggers.Count)) % triggers.Count;
        if (mode != Mode.PlayAll) return run.NextRandom(0, triggers.Count);
        if (left.Count == 0) left.AddRange(Enumerable.Range(0, triggers.Count));
        var drawn = run.NextRandom(0, left.Count);
        var chosen = left[drawn];
        left.RemoveAt(drawn);
        return chosen;
    }
}

/// <summary>Fires one of several triggers by its number.</summary>
public sealed class AnimatorTriggerGroup(Animator animator)
{
    NameId[] triggers = [];

    public void SetTriggers(IEnumerable<NameId> names) => triggers = [.. names];

    public void Play(int index)
    {
        if (index >= 0 && index < triggers.Length) animator.SetTrigger(triggers[index]);
    }
}
