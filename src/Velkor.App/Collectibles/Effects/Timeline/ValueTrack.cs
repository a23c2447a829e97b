namespace Velkor.Timeline.Value;

/// <summary>
/// Gives the bound object the sum of its clips' values, each by its weight, in every frame: half of a value where a clip is half eased in, and nothing where
/// there is no clip. A track whose values stand still between clips is a <see cref="ControlTrack{TTarget, TValue}"/>.
/// </summary>
public sealed class ValueTrack<TTarget, TValue>(string name, Func<TValue, float, TValue> scale, Func<TValue, TValue, TValue> add, Action<TTarget, TValue> process) : TimelineTrack(name)
    where TTarget : class
{
    public override TimelineMixer CreateMixer() => new Mixer(scale, add, process);

    sealed class Mixer(Func<TValue, float, TValue> scale, Func<TValue, TValue, TValue> add, Action<TTarget, TValue> process) : TimelineMixer
    {
        public override void OnFrame(float seconds)
        {
            if (Bound is not TTarget target) return;
            var sum = default(TValue)!;
            foreach (var input in Inputs)
                if (input is { Weight: > 0, Clip: ValueClip<TValue> clip }) sum = add(sum, scale(clip.Value, input.Weight));
            process(target, sum);
        }
    }
}

public static class ValueTracks
{
    public static ValueTrack<TTarget, float> Float<TTarget>(string name, Action<TTarget, float> process) where TTarget : class =>
        new(name, static (value, weight) => value * weight, static (a, b) => a + b, process);

    public static ValueTrack<TTarget, Color> Color<TTarget>(string name, Action<TTarget, Color> process) where TTarget : class =>
        new(name, static (value, weight) => Engine.Color.FromVector(value.ToVector() * weight), static (a, b) => Engine.Color.FromVector(a.ToVector() + b.ToVector()), process);
}
