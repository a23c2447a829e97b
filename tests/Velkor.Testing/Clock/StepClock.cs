namespace Velkor.Testing;

/// <summary>
/// The time of a run under test and of the backend that it talks to. It stands until the test moves it. Due timers fire one at a time, each
/// followed by all the work that follows from it.
/// </summary>
public sealed class StepClock : TimeProvider
{
    static readonly DateTimeOffset start = new(2026, 1, 1, 12, 0, 0, TimeSpan.Zero);

    readonly OrderedWork work;
    readonly Lock gate = new();
    readonly PriorityQueue<StepTimer, (long Moment, long Number)> due = new();
    long now, lastNumber, asleep;

    public StepClock(OrderedWork work) => this.work = work;

    public override DateTimeOffset GetUtcNow() => start.AddTicks(GetTimestamp() + Interlocked.Read(ref asleep));
    public override long GetTimestamp() => Interlocked.Read(ref now);
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override TimeZoneInfo LocalTimeZone => Zone;

    /// <summary>Where the person lives.</summary>
    public TimeZoneInfo Zone { get; set; } = TimeZoneInfo.Utc;

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new StepTimer(this, callback, state);
        timer.Change(dueTime, period);
        return timer;
    }

    public void Advance(TimeSpan by)
    {
        var end = GetTimestamp() + by.Ticks;
        while (TakeDue(end) is { } timer)
        {
            timer.Fire();
            work.Finish();
        }
        Interlocked.Exchange(ref now, end);
    }

    /// <summary>The machine sleeps: it is later afterwards, and no timer has noticed.</summary>
    public void Sleep(TimeSpan time) => Interlocked.Add(ref asleep, time.Ticks);

    StepTimer? TakeDue(long end)
    {
        lock (gate)
        {
            while (due.TryPeek(out var timer, out var key) && key.Moment <= end)
            {
                due.Dequeue();
                if (timer.Key != key) continue;
                Interlocked.Exchange(ref now, key.Moment);
                return timer;
            }
            return null;
        }
    }

    sealed class StepTimer(StepClock clock, TimerCallback callback, object? state) : ITimer
    {
        // A time-out guards work that goes on meanwhile. Any other timer made by outside work is what that work waits for.
        readonly bool isTimeout = state is CancellationTokenSource;
        readonly OrderedWork.Errand? errand = clock.work.Current;
        TimeSpan period;

        /// <summary>Its valid place in the queue; none while it stands still.</summary>
        public (long Moment, long Number)? Key { get; private set; }

        public bool Change(TimeSpan dueTime, TimeSpan newPeriod)
        {
            lock (clock.gate)
            {
                period = newPeriod;
                Enqueue(dueTime);
            }
            if (errand is null || isTimeout) return true;
            if (dueTime >= TimeSpan.Zero) clock.work.Park(errand, this);
            else clock.work.Resume(errand, this);
            return true;
        }

        public void Fire()
        {
            lock (clock.gate) Enqueue(period > TimeSpan.Zero ? period : Timeout.InfiniteTimeSpan);
            if (errand is not null) clock.work.Resume(errand, isTimeout ? null : this);
            callback(state);
        }

        void Enqueue(TimeSpan dueTime)
        {
            Key = dueTime < TimeSpan.Zero ? null : (clock.now + dueTime.Ticks, ++clock.lastNumber);
            if (Key is { } key) clock.due.Enqueue(this, key);
        }

        public void Dispose() => Change(Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);

        public ValueTask DisposeAsync()
        {
            Dispose();
            return ValueTask.CompletedTask;
        }
    }
}
