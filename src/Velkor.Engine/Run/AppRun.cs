using System.Globalization;
using System.Security.Cryptography;

namespace Velkor.Engine;

/// <summary>What a run is started with. Tests give a stepped clock, a seed and a folder of their own.</summary>
public sealed record RunOptions
{
    public required string DataFolder { get; init; }
    public required TimeProvider Clock { get; init; }
    public CultureInfo Culture { get; init; } = CultureInfo.InvariantCulture;
    public int? Seed { get; init; }
    /// <summary>Tests give one; without it outside work begins at once.</summary>
    public IWorkOrder? WorkOrder { get; init; }
    public Action<LogLine>? LogSink { get; init; }
}

/// <summary>
/// One start of the app, with everything that would otherwise be static: clock, log, data folder, culture, random numbers, the stage and
/// every singleton. Many runs fit into one process side by side. The run flows with asynchronous calls, so that workers find it too.
/// </summary>
public sealed class AppRun : IDisposable
{
    static readonly AsyncLocal<AppRun?> flowing = new();

    readonly Lock slotsGate = new();
    readonly Random random;
    object?[] slots = new object?[64];

    public AppRun(RunOptions options)
    {
        DataFolder = options.DataFolder;
        Clock = options.Clock;
        Culture = options.Culture;
        random = new Random(options.Seed ?? RandomNumberGenerator.GetInt32(int.MaxValue));
        Log = new RunLog(options.Clock, options.LogSink);
        Thread = new SceneThread(Log);
        Outside = new Outside(this, options.WorkOrder);
        Stage = new Stage(this);
    }

    /// <summary>The run that the calling code belongs to.</summary>
    public static AppRun Current => flowing.Value
        ?? throw new InvalidOperationException("This code runs outside of any app run: enter one with AppRun.Enter.");


    public TimeProvider Clock { get; }
    public string DataFolder { get; }
    /// <summary>The culture for numbers, money and dates that people read. Files and requests are always invariant.</summary>
    public CultureInfo Culture { get; set; }
    public RunLog Log { get; }
    public SceneThread Thread { get; }
    public Outside Outside { get; }
    public Stage Stage { get; }
    public bool IsQuitting { get; internal set; }

    /// <summary>Makes the calling thread this run's scene thread until the result is disposed.</summary>
    public IDisposable Enter() => new Entered(this);

    /// <summary>A uniform random number in [0, 1).</summary>
    public double NextRandom()
    {
        lock (random) return random.NextDouble();
    }

    /// <summary>A uniform random whole number in [from, to).</summary>
    public int NextRandom(int from, int to)
    {
        lock (random) return random.Next(from, to);
    }

    public Guid NextId()
    {
        Span<byte> bytes = stackalloc byte[16];
        lock (random) random.NextBytes(bytes);
        bytes[7] = (byte)((bytes[7] & 0x0F) | 0x40);
        bytes[8] = (byte)((bytes[8] & 0x3F) | 0x80);
        return new Guid(bytes);
    }

    internal object? ReadSlot(int index)
    {
        var held = Volatile.Read(ref slots);
        return index < held.Length ? Volatile.Read(ref held[index]) : null;
    }

    internal void WriteSlot(int index, object? value)
    {
        lock (slotsGate)
        {
            if (index >= slots.Length)
            {
                var larger = new object?[Math.Max(slots.Length * 2, index + 1)];
                slots.CopyTo(larger, 0);
                Volatile.Write(ref slots, larger);
            }
            Volatile.Write(ref slots[index], value);
        }
    }

    internal T MakeSlotValue<T>(int index, Func<T> make) where T : class
    {
        lock (slotsGate)
        {
            if (ReadSlot(index) is T held) return held;
            var made = make();
            WriteSlot(index, made);
            return made;
        }
    }

    /// <summary>Ends the run: the stage first, then what lies in the run's slots, since components still use it while they go.</summary>
    public void Dispose()
    {
        IsQuitting = true;
        using (Enter())
        {
            Stage.Dispose();
            foreach (var value in slots)
            {
                try
                {
                    (value as IDisposable)?.Dispose();
                }
                catch (Exception exception)
                {
                    Log.Exception(exception, $"{value} did not end well.");
                }
            }
        }
        Outside.Dispose();
    }

    sealed class Entered : IDisposable
    {
        readonly AppRun? previous = flowing.Value;
        readonly SynchronizationContext? previousContext = SynchronizationContext.Current;

        public Entered(AppRun run)
        {
            flowing.Value = run;
            SynchronizationContext.SetSynchronizationContext(run.Thread);
        }

        public void Dispose()
        {
            flowing.Value = previous;
            SynchronizationContext.SetSynchronizationContext(previousContext);
        }
    }
}

/// <summary>
/// A place for one value in every run. This is how singletons and caches stay static to read and yet belong to their run:
/// <c>static readonly RunSlot&lt;Clock&gt; slot = new();</c>
/// </summary>
public sealed class RunSlot<T> where T : class
{
    readonly int index = RunSlots.Next();

    public T? Value
    {
        get => (T?)AppRun.Current.ReadSlot(index);
        set => AppRun.Current.WriteSlot(index, value);
    }

    /// <summary>The run's value, made at the first request, once for all threads. One that can be disposed is disposed with the run.</summary>
    public T Get(Func<T> make) => Value ?? AppRun.Current.MakeSlotValue(index, make);
}

static class RunSlots
{
    [SharedByAllRuns("numbers the slots of every run alike")]
    static int next;
    public static int Next() => Interlocked.Increment(ref next) - 1;
}
