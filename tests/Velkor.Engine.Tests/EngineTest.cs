/*
 * Gives each test a run with its own folder, log list and clock, entered in the constructor and
 * left in Dispose. Time moves only through Step, which the Await methods also use while they wait
 * for work outside the frames. A test that waits therefore also lets an unknown number of frames
 * pass.
 */
using Velkor.Testing;

namespace Velkor.Engine.Tests;

/// <summary>A run of its own for each test, on a clock that stands until the test moves it.</summary>
public abstract class EngineTest : IDisposable
{
    readonly IDisposable entered;
    protected readonly ManualClock Clock = new();
    protected readonly string Folder = Path.Combine(Path.GetTempPath(), $"velkor-{Guid.NewGuid():N}");
    protected readonly AppRun Run;
    protected readonly List<LogLine> Lines = [];

    protected EngineTest()
    {
        Run = new AppRun(new RunOptions { DataFolder = Folder, Clock = Clock, Seed = 1, LogSink = Lines.Add, WorkOrder = new PlainWork() });
        entered = Run.Enter();
    }

    protected Stage Stage => Run.Stage;

    protected void Step(int frames = 1, double seconds = 1.0 / 60)
    {
        for (var i = 0; i < frames; i++)
        {
            // The clock moves before the frame, so the frame already sees the new time. Zero
            // seconds give a frame in which no time passes.
            Clock.Now += TimeSpan.FromSeconds(seconds);
            Stage.Step();
        }
    }

    /// <summary>Steps frames until outside work has come back.</summary>
    protected T Await<T>(Task<T> task)
    {
        // The cast picks the overload for a plain Task; without it this method would call itself
        // without end.
        Await((Task)task);
        return task.Result;
    }

    protected void Await(Task task)
    {
        Await(() => task.IsCompleted);
        // A failed or cancelled task is completed too. GetResult throws its own exception, not an
        // AggregateException, so tests can ask for the exact type.
        task.GetAwaiter().GetResult();
    }

    /// <summary>
    /// A condition that holds already costs no frame. Otherwise each turn takes a real millisecond,
    /// for other threads, and a sixtieth of a second on the clock. The limit of 100 seconds is real
    /// time.
    /// </summary>
    protected void Await(Func<bool> condition)
    {
        var patience = System.Diagnostics.Stopwatch.StartNew();
        while (!condition())
        {
            Assert.True(patience.Elapsed.TotalSeconds < 100, "What was waited for did not come.");
            Thread.Sleep(1);
            Step();
        }
    }

    public virtual void Dispose()
    {
        // The run ends while it is still entered, and the folder goes last, when the run no longer
        // uses it. It may not exist if nothing was stored.
        Run.Dispose();
        entered.Dispose();
        if (Directory.Exists(Folder)) Directory.Delete(Folder, recursive: true);
        GC.SuppressFinalize(this);
    }

    protected sealed class ManualClock : TimeProvider
    {
        public DateTimeOffset Now = new(2026, 1, 1, 0, 0, 0, TimeSpan.Zero);
        public override DateTimeOffset GetUtcNow() => Now;
        /// <summary>
        /// Timestamps and their frequency both count ticks, so measured spans agree with the dates.
        /// </summary>
        public override long GetTimestamp() => Now.Ticks;
        public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    }
}
