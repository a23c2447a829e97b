namespace Velkor.Engine;

/// <summary>
/// A movement of one property of one target, started through <see cref="Motions"/>. It is used again when the same property is moved anew.
/// </summary>
public abstract class Motion
{
    public bool IsRunning { get; protected set; }

    /// <summary>Jumps to the end, as if the time had passed.</summary>
    public abstract void Finish();


    /// <summary>Waits until the property rests, also when it is moved somewhere else meanwhile.</summary>
    public ValueTask Ended(CancellationToken token = default) => Wait.Until(() => !IsRunning, token);

    internal abstract void Step(float seconds);
}

sealed class Motion<TTarget, TValue>(TTarget target, MotionProperty<TTarget, TValue> property) : Motion where TTarget : class
{
    TValue from = default!, to = default!;
    Func<float, float> easing = Easing.Linear;
    Action? ended;
    float length, passed;

    public bool Moves(TTarget other, MotionProperty<TTarget, TValue> otherProperty) => target == other && property == otherProperty;

    public void Start(TValue goal, float seconds, Func<float, float> curve, Action? whenEnded)
    {
        (from, to, easing, ended) = (property.Read(target), goal, curve, whenEnded);
        (length, passed) = (seconds, 0);
        IsRunning = true;
    }

    internal override void Step(float seconds)
    {
        passed += seconds;
        if (passed >= length) Finish();
        else property.Write(target, Mixing<TValue>.Mix(from, to, easing(passed / length)));
    }

    public override void Finish()
    {
        if (!IsRunning) return;
        // the end may start the next movement here
        IsRunning = false;
        var told = ended;
        ended = null;
        property.Write(target, to);
        told?.Invoke();
    }
}
