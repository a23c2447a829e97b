namespace Velkor.Benchmarks;

public sealed class BenchmarkTests
{
    // One test for all, since OpenGL must stay on one thread. Nothing is timed.
    [Fact]
    public void Every_benchmark_runs()
    {
        foreach (var type in AllBenchmarks.Types)
            AllBenchmarks.Use(type, methods => Assert.All(methods, method => method.Run()));
    }
}
