using System.Diagnostics;

namespace Velkor.Benchmarks;

/// <summary>
/// Measures on a machine that others use as well: the methods of a benchmark take turns, so that all meet the same load, and the best turn of each
/// counts. Processor time, that of the driver's threads included, suffers least. On a quiet machine the ordinary way is more exact.
/// </summary>
static class SideBySide
{
    const int WarmUp = 5, Rounds = 20;
    static readonly TimeSpan turn = TimeSpan.FromMilliseconds(100);

    public static void Run(IEnumerable<string> names)
    {
        Console.WriteLine($"{"",-42}{"time µs",12}{"ratio",8}{"processor µs",14}{"ratio",8}{"bytes",10}");
        foreach (var type in AllBenchmarks.Types)
            if (!names.Any() || names.Contains(type.Name)) AllBenchmarks.Use(type, methods => Measure(type.Name, methods));
    }

    static void Measure(string type, (string Name, Action Run)[] methods)
    {
        var best = Measure(methods);
        for (var i = 0; i < methods.Length; i++)
        {
            var (time, processor, bytes) = best[i];
            Console.WriteLine($"{$"{type}.{methods[i].Name}",-42}{time,12:F1}{time / best[0].Time,8:F2}{processor,14:F1}{processor / best[0].Processor,8:F2}{bytes,10}");
        }
    }

    /// <summary>The least that each method costs, in microseconds.</summary>
    public static Cost[] Measure((string Name, Action Run)[] methods)
    {
        var best = Array.ConvertAll(methods, _ => new Cost(double.MaxValue, double.MaxValue, long.MaxValue));
        for (var round = 0; round < WarmUp + Rounds; round++)
            for (var i = 0; i < methods.Length; i++)
            {
                var cost = TakeTurn(methods[i].Run);
                if (round >= WarmUp) best[i] = best[i].Least(cost);
            }
        return best;
    }

    static Cost TakeTurn(Action run)
    {
        // what follows from the turn before is not this one's
        run();
        run();
        var (bytes, processor, watch) = (GC.GetAllocatedBytesForCurrentThread(), Environment.CpuUsage.TotalTime, Stopwatch.StartNew());
        var count = 0;
        do
        {
            run();
            count++;
        }
        while (watch.Elapsed < turn);
        var time = watch.Elapsed;
        processor = Environment.CpuUsage.TotalTime - processor;
        return new Cost(time.TotalMicroseconds / count, processor.TotalMicroseconds / count, (GC.GetAllocatedBytesForCurrentThread() - bytes) / count);
    }

    public readonly record struct Cost(double Time, double Processor, long Bytes)
    {
        public Cost Least(Cost other) => new(Math.Min(Time, other.Time), Math.Min(Processor, other.Processor), Math.Min(Bytes, other.Bytes));
    }
}
