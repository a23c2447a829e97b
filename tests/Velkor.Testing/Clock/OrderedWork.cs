using Velkor.Engine;

namespace Velkor.Testing;

/// <summary>
/// Does a run's outside work between its frames: one piece after another, in the order in which it was asked for. So the scene, the work and the
/// backend never run at the same time, and a busy machine changes nothing. A piece that waits for the clock lets the next one begin.
/// </summary>
public sealed class OrderedWork : IWorkOrder
{
    // Nobody waits this long for a result: it only turns work that never ends into a failure that names it.
    static readonly TimeSpan longestSilence = TimeSpan.FromMinutes(2);

    readonly object gate = new();
    readonly Queue<Errand> asked = new();
    readonly SortedList<int, Action> results = [];
    Errand? current;
    int running, expected, lastNumber;

    public void Add(Func<Task<Action>> work, CancellationToken token)
    {
        lock (gate) asked.Enqueue(new Errand(++lastNumber, work, token, ExecutionContext.Capture()));
    }

    /// <summary>Says that the backend sends something that the app listens for. Time stands until it was heard.</summary>
    public void Expect()
    {
        lock (gate) expected++;
    }

    public void Heard()
    {
        lock (gate)
        {
            if (expected > 0) expected--;
            Monitor.PulseAll(gate);
        }
    }

    /// <summary>Does all work that was asked for, and queues the results for the scene.</summary>
    public void Finish()
    {
        while (true)
        {
            WaitUntilQuiet();
            HandOver();
            Errand? next;
            lock (gate)
            {
                if (!asked.TryDequeue(out next)) return;
                current = next;
                running++;
            }
            next.Begin(this);
        }
    }

    void WaitUntilQuiet()
    {
        lock (gate)
        {
            while (running > 0 || expected > 0)
            {
                if (Monitor.Wait(gate, longestSilence)) continue;
                throw new AppTestException(running > 0
                    ? "Outside work does not end. Does it wait for the scene, or for a time that is not the run's clock?"
                    : "The app has not heard what the backend sent: is it still listening?");
            }
        }
    }

    void HandOver()
    {
        Action[] ready;
        lock (gate)
        {
            ready = [.. results.Values];
            results.Clear();
        }
        foreach (var handOver in ready) handOver();
    }

    /// <summary>The piece that runs now, on whose behalf the backend works too. None while a frame runs.</summary>
    internal Errand? Current
    {
        get { lock (gate) return current; }
    }

    /// <summary>Something keeps a piece waiting for the clock: the next one may begin, and time may move.</summary>
    internal void Park(Errand errand, object keeper)
    {
        lock (gate)
        {
            if (errand != current) return;
            current = null;
            errand.Keeper = keeper;
            running--;
            Monitor.PulseAll(gate);
        }
    }

    /// <summary>The keeper lets a piece go on; without one, whatever keeps it waiting does.</summary>
    internal void Resume(Errand errand, object? keeper = null)
    {
        lock (gate)
        {
            if (errand.Keeper is null || keeper is not null && errand.Keeper != keeper) return;
            errand.Keeper = null;
            current = errand;
            running++;
        }
    }

    void End(Errand errand, Action result)
    {
        lock (gate)
        {
            results.Add(errand.Number, result);
            if (errand.Keeper is null) running--;
            errand.Keeper = null;
            if (current == errand) current = null;
            Monitor.PulseAll(gate);
        }
    }

    internal sealed class Errand(int number, Func<Task<Action>> work, CancellationToken token, ExecutionContext? flow)
    {
        public int Number => number;

        /// <summary>What keeps it waiting for the clock.</summary>
        public object? Keeper;

        // It runs with what flowed where it was asked for, above all the app run.
        public void Begin(OrderedWork owner)
        {
            if (flow is null) _ = Task.Run(() => Do(owner));
            else ExecutionContext.Run(flow, _ => Task.Run(() => Do(owner)), null);
        }

        async Task Do(OrderedWork owner)
        {
            // a request that is given up while it waits for the clock ends now, not when the clock gets there
            await using var given = token.Register(() => owner.Resume(this));
            owner.End(this, await work());
        }
    }
}
