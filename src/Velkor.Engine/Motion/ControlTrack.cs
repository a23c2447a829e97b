namespace Velkor.Engine;

/// <summary>A stretch of a track with a value.</summary>
public sealed class ValueClip<T>(double start, double length, T value) : TimelineClip(start, length)
{
    public T Value => value;
}

/// <summary>
/// Leads a property of the bound object towards the values of clips, each as far as its weight goes. Between them the object has its own value, and it gets
/// that back when the timeline is stopped.
/// </summary>
public sealed class ControlTrack<TTarget, TValue>(string name, MotionProperty<TTarget, TValue> property) : TimelineTrack(name) where TTarget : class
{
    public override TimelineMixer CreateMixer() => new Mixer(property);

    sealed class Mixer(MotionProperty<TTarget, TValue> property) : TimelineMixer
    {
        TTarget? controlled;
        TValue own = default!;

        public override void OnFrame(float seconds)
        {
            if (MotionProperty.Find<TTarget>(Bound) is not { } target) return;
            if (target != controlled)
            {
                OnDestroyed();
                (controlled, own) = (target, property.Read(target));
            }
            var covered = 0f;
            foreach (var input in Inputs) covered += input.Weight;
            // what the clips leave uncovered is the object's own
            var (value, weighed) = (own, Math.Max(0, 1 - covered));
            foreach (var input in Inputs)
            {
                if (input is not { Weight: > 0, Clip: ValueClip<TValue> clip }) continue;
                weighed += input.Weight;
                value = Mixing<TValue>.Mix(value, clip.Value, input.Weight / weighed);
            }
            property.Write(target, value);
        }

        public override void OnDestroyed()
        {
            if (controlled is not null) property.Write(controlled, own);
            controlled = null;
        }
    }
}
