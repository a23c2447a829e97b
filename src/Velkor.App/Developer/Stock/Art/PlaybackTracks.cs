namespace Velkor.Timeline;

/// <summary>Plays the sound of the bound source while the play head is in a clip, in step with the timeline, however that jumps.</summary>
public sealed class AudioTrack(string name) : TimelineTrack(name)
{
    public override TimelineMixer CreateMixer() => new Mixer();

    sealed class Mixer : TimelineMixer
    {
        readonly bool muted = !SoundManager.IsSoundOn;
        ClipBehavior? playing;

        public override void OnFrame(float seconds)
        {
            if (muted || Bound is not SoundSource source || source.IsDestroyed) return;
            var current = Player.IsPlaying ? Inputs.LastOrDefault(static input => input.Weight > 0) : null;
            var position = current is null ? 0 : Player.Time - current.Clip.Start;
            if (current is null || position >= source.Length)
            {
                if (playing is not null) source.Stop();
                playing = null;
                return;
            }
            source.Volume = current.Weight;
            if (current == playing && !Player.HasJumped) return;
            playing = current;
            source.Play();
            source.Position = position;
        }

        public override void OnPaused()
        {
            if (playing is not null && Bound is SoundSource { IsDestroyed: false } source) source.Stop();
            playing = null;
        }
    }
}

/// <summary>Lets the bound spray emit while the play head is in a clip. After a jump it is as full as it would have been.</summary>
public sealed class ParticleTrack(string name) : TimelineTrack(name)
{
    public override TimelineMixer CreateMixer() => new Mixer();

    sealed class Mixer : TimelineMixer
    {
        ClipBehavior? playing;

        public override void OnFrame(float seconds)
        {
            if (Bound is not Particles { IsDestroyed: false } spray) return;
            var current = Player.IsPlaying ? Inputs.LastOrDefault(static input => input.Weight > 0) : null;
            if (current == playing && !(current is not null && Player.HasJumped)) return;
            playing = current;
            spray.Stop();
            if (current is null) return;
            spray.Play();
            spray.Simulate((float)(Player.Time - current.Clip.Start));
        }

        public override void OnPaused()
        {
            if (playing is not null) (Bound as Particles)?.Stop();
            playing = null;
        }
    }
}

/// <summary>Sets a trigger of the bound animator at the beginning of each clip, and tells it in "Progress" how far the clip is.</summary>
public sealed class AnimatorTrack(string name) : TimelineTrack(name)
{
    static readonly NameId progress = "Progress";

    public override TimelineMixer CreateMixer() => new Mixer();

    sealed class Mixer : TimelineMixer
    {
        ClipBehavior? playing;

        public override void OnFrame(float seconds)
        {
            if (!Player.IsPlaying || Bound is not Animator { IsDestroyed: false } animator) return;
            // between two clips the first one is at its end
            var current = Inputs.LastOrDefault(input => input.Clip.Start <= Player.Time);
            if (current is not { Clip: ValueClip<NameId> clip }) return;
            if (current != playing) animator.SetTrigger(clip.Value);
            playing = current;
            animator.SetFloat(progress, (float)Math.Clamp((Player.Time - clip.Start) / clip.Length, 0, 1));
        }

        public override void OnPaused() => playing = null;
    }
}
