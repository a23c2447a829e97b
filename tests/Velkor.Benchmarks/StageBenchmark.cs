using BenchmarkDotNet.Attributes;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.Benchmarks;

/// <summary>A stage of its own for each benchmark, on a clock that goes on by one frame with each step. Nothing is drawn.</summary>
[MemoryDiagnoser]
public abstract class StageBenchmark
{
    static readonly TimeSpan frame = TimeSpan.FromSeconds(1 / 60.0);

    readonly StepClock clock = new(new OrderedWork());
    AppRun run = null!;
    IDisposable entered = null!;

    protected Stage Stage => run.Stage;

    [GlobalSetup]
    public virtual void SetUp()
    {
        run = new AppRun(new RunOptions { DataFolder = Path.GetTempPath(), Clock = clock, Seed = 1 });
        entered = run.Enter();
        Build();
        Step();
    }

    protected abstract void Build();

    protected void Step()
    {
        clock.Advance(frame);
        Stage.Step();
    }

    [GlobalCleanup]
    public virtual void CleanUp()
    {
        run.Dispose();
        entered.Dispose();
    }
}
