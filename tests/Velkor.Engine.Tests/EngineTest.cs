using Velkor.Engine;

namespace Velkor.Engine.Tests;

/// <summary>A run of its own for each test, on a clock that stands until the test moves it.</summary>
public abstract class EngineTest : IDisposable
{
    readonly IDisposable entered;
    protected readonly ManualClock Clock = new();
    protected readonly AppRun Run;
    protected readonly List<LogLine> Lines = [];

    protected EngineTest()
    {
        Run = new AppRun(new RunOptions { DataFolder = Path.GetTempPath(), Clock = Clock, Seed = 1, LogSink = Lines.Add });
        entered = Run.Enter();
    }

    protected Stage Stage => Run.Stage;

    protected void Step(int frames = 1, double seconds = 1.0 / 60)
    {
        for (var i = 0; i < frames; i++)
        {
            Clock.Now += TimeSpan.FromSeconds(seconds);
            Stage.Step();
        }
    }

    public virtual void Dispose()
    {
        Run.Dispose();
        entered.Dispose();
        GC.SuppressFinalize(this);
    }

    protected sealed class ManualClock : TimeProvider
    {
        public DateTimeOffset Now = new(2026, 1, 1, 0, 0, 0, TimeSpan.Zero);
        public override DateTimeOffset GetUtcNow() => Now;
        public override long GetTimestamp() => Now.Ticks;
        public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    }
}
