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
    readonly ITimer timer;
    readonly Lock setting = new();
    DateTimeOffset setFor;

    // The timer is there from the start: to a stepped clock, one made during a request would be what that request waits for.
    public Alarm(TimeProvider clock, Agenda agenda, EventHub events, Func<DateTimeOffset> now, Func<Task> catchUp)
    {
        (this.agenda, this.events, this.now, this.catchUp) = (agenda, events, now, catchUp);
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

    // A stepped clock stands still until its timer has returned. It fires on the thread of a scene, to which nothing must come back meanwhile.
    void Ring()
    {
        Background.Run(async () =>
        {
            await catchUp();
            return true;
        }).GetAwaiter().GetResult();
        Set();
    }
}
