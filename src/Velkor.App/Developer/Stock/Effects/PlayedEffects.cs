namespace Velkor.Effects;

/// <summary>Moves things: enters a state of an animator.</summary>
public sealed class AnimationEffect : Effect
{
    public required Animator AnimationToPlay { get; init; }

    /// <summary>The first one unless another is named.</summary>
    public string? State { get; init; }

    AnimatorState? Played => AnimationToPlay.Graph?.States.FirstOrDefault(state => State is null || state.Name == State);
    public override float? Duration => Played is { Loops: false } state ? state.Clip.Length : null;

    protected override float? PlayEffect()
    {
        AnimationToPlay.Enabled = true;
        if (Played is { } state) AnimationToPlay.Play(state.Id);
        return Duration;
    }

    public override void Stop()
    {
        base.Stop();
        AnimationToPlay.Enabled = false;
    }
}

/// <summary>Lets particles come. Those that fly when it is stopped fly on to their end.</summary>
public sealed class ParticleEffect : Effect
{
    public required Particles Emitter { get; init; }
    public override float? Duration => Emitter.Duration > 0 ? Emitter.Duration : null;

    protected override float? PlayEffect()
    {
        Emitter.Play();
        return Duration;
    }

    public override void Stop()
    {
        base.Stop();
        Emitter.Stop();
    }
}

public sealed class TimelinePlayerEffect : Effect
{
    public required TimelinePlayer TimelinePlayer { get; init; }
    public override float? Duration => (float)TimelinePlayer.Duration;

    protected override float? PlayEffect()
    {
        TimelinePlayer.Play();
        return Duration;
    }

    public override void Stop()
    {
        base.Stop();
        TimelinePlayer.Stop();
    }
}

/// <summary>Plays a sound, unless the person has switched sounds off.</summary>
public sealed class SoundEffect : Effect
{
    public required SoundClip Clip { get; init; }
    public override float? Duration => (float)Clip.Length;

    protected override float? PlayEffect()
    {
        Play(Owner.GetOrAdd<SoundSource>(), Clip);
        return Duration;
    }

    // over itself when it is repeated: each play has a voice of its own
    internal static void Play(SoundSource source, SoundClip clip)
    {
        if (SoundManager.IsSoundOn) source.PlayOnce(clip);
    }

    public override void Stop()
    {
        base.Stop();
        Owner.Get<SoundSource>()?.Stop();
    }
}

/// <summary>Plays one of several sounds, so that what is heard often does not tire.</summary>
public sealed class RandomSoundEffect : Effect
{
    Draw<SoundClip>? draw;

    public required IReadOnlyList<SoundClip> RandomClips { get; init; }

    /// <summary>Whether all have their turn before one comes again.</summary>
    public bool Nonrepeatable { get; init; }
    public SoundClip? NextClip => (draw ??= new Draw<SoundClip>(RandomClips, Nonrepeatable)).Next;
    public override float? Duration => (float?)NextClip?.Length;

    protected override float? PlayEffect()
    {
        if (NextClip is not { } clip) return null;
        draw!.Take();
        SoundEffect.Play(Owner.GetOrAdd<SoundSource>(), clip);
        return (float)clip.Length;
    }

    public override void Stop()
    {
        base.Stop();
        Owner.Get<SoundSource>()?.Stop();
    }
}

/// <summary>Plays a sound that swells, and dies away when it is stopped.</summary>
public sealed class SoundFadeEffect : Effect
{
    Routine? fading;
    SoundSource? source;

    public required SoundClip Clip { get; init; }

    /// <summary>Seconds until it has its full volume.</summary>
    public float FadeOutDuration { get; init; } = 0.5f;

    /// <summary>Seconds until it is silent.</summary>
    public float FadeInDuration { get; init; } = 0.5f;

    /// <summary>A play silences it, and the end of that brings it back.</summary>
    public bool Inverted { get; init; }
    public override float? Duration => (float)Clip.Length;

    protected override float? PlayEffect()
    {
        Fade(isHeard: !Inverted);
        return Duration;
    }

    public override void Stop()
    {
        base.Stop();
        if (Owner.IsActive) Fade(isHeard: Inverted);
    }

    void Fade(bool isHeard)
    {
        source ??= Owner.GetOrAdd<SoundSource>();
        if (isHeard && !source.IsPlaying)
        {
            (source.Clip, source.Volume) = (Clip, 0);
            SoundManager.Instance?.Play(source);
        }
        var (from, to, seconds) = (source.Volume, isHeard ? 1f : 0, isHeard ? FadeOutDuration : FadeInDuration);
        RestartWhileActive(ref fading, async token =>
        {
            for (var passed = 0f; passed < seconds; passed += Stage.Time.Delta)
            {
                source.Volume = float.Lerp(from, to, passed / seconds);
                await Wait.NextFrame(token);
            }
            source.Volume = to;
            if (!isHeard) source.Stop();
        });
    }
}

/// <summary>Shows a copy of something for a while. There is only one at a time.</summary>
public class InstantiateObjectEffect : Effect
{
    SceneObject? made;

    /// <summary>Made by <see cref="SceneObject.Template"/>.</summary>
    public required SceneObject ObjectToInstantiate { get; init; }
    public SceneObject? Parent { get; init; }

    /// <summary>In seconds; without it the copy stays until this is stopped or played again.</summary>
    public float LifeTime { get; init; }
    public override float? Duration => LifeTime > 0 ? LifeTime : null;

    protected override float? PlayEffect()
    {
        Remove();
        made = ObjectToInstantiate.Copy(Parent);
        made.Get<Effect>()?.Play();
        return Duration;
    }

    protected override async Task PlayToEnd(CancellationToken token)
    {
        await base.PlayToEnd(token);
        if (Duration is not null) Remove();
    }

    public override void Stop()
    {
        base.Stop();
        Remove();
    }

    void Remove()
    {
        made.Live()?.Destroy();
        made = null;
    }
}

/// <summary>Plays a copy of another effect, which goes when it has ended.</summary>
public sealed class InstantiateEffect : InstantiateObjectEffect
{
    public override float? Duration => base.Duration ?? ObjectToInstantiate.Get<Effect>()?.Duration;
}
