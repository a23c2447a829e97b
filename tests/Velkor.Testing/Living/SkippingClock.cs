namespace Velkor.Testing.Living;

/// <summary>Stands where it was set. Timers run in real time, for whatever only waits for others.</summary>
public sealed class SkippingClock(DateTimeOffset start) : TimeProvider
{
    long now = start.UtcTicks;

    public DateTimeOffset Now
    {
        get => new(Volatile.Read(ref now), TimeSpan.Zero);
        set => Volatile.Write(ref now, value.UtcTicks);
    }

    public override DateTimeOffset GetUtcNow() => Now;
}
