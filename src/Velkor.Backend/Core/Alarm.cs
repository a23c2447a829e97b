using Velkor.Backend.Events;
using Velkor.Backend.Hosting;

namespace Velkor.Backend.Core;

/// <summary>
/// Does due work on time while somebody listens: they hear of it when it happens, not when somebody next asks for something. One timer, for the next
/// entry of the agenda.
/// </summary>
internal sealed class Alarm : IAsyncDisposable
{
    /// <summary>What is due next may come at once, and again and again. Later than the other no timer can be set.</summary>
    static readonly TimeSpan soonest = TimeSpan.FromSeconds(1), latest = TimeSpan.FromDays(40), early = TimeSpan.FromMilliseconds(5);

    readonly Agenda agenda;
    readonly EventHub events;
    readonly Func<DateTimeOffset> now;
    readonly Func<Task> catchUp;
    readonly Action<string> log;
    readonly ITimer timer;
    readonly Lock setting = new();
    DateTimeOffset setFor;

    public Alarm(TimeProvider clock, Agenda agenda, EventHub events, Func<DateTimeOffset> now, Func<Task> catchUp, Action<string> log)
    {
        (this.agenda, this.events, this.now, this.catchUp, this.log) = (agenda, events, now, catchUp, log);
        timer = clock.CreateTimer(_ => Ring(), null, Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);
    }

    /// <summary>The agenda may have changed, or somebody has begun to listen.</summary>
    public void Set()
    {
        if (events.Count == 0) return;
        lock (setting)
        {
            var (next, present) = (agenda.Next, now());
            // the same entry once more, and overdue: it could not be done, and the next request tries again
            if (next == setFor && next <= present) return;
            setFor = next;
            // timers count whole milliseconds, and ring a little early
            var wait = next - present + early;
            if (wait < latest) timer.Change(wait > soonest ? wait : soonest, Timeout.InfiniteTimeSpan);
        }
    }

    public ValueTask DisposeAsync() => timer.DisposeAsync();

    // Whoever moves the clock finds the work done afterwards, so it is waited for; nothing that throws here has anybody above it.
    void Ring()
    {
        Background.Run(async () =>
        {
            try
            {
                await catchUp();
            }
            catch (Exception exception)
            {
                log($"What was due could not be done: {exception}");
            }
            return true;
        }).GetAwaiter().GetResult();
        Set();
    }
}
