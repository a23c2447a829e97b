using System.Diagnostics;

namespace Velkor.Benchmarks;

/// <summary>
/// Measures on a machine that others use as well: the methods of a benchmark take turns, so that all meet the same load, and the best time of each
/// counts. In half a minute it tells whether a change was worth it; on a quiet machine the ordinary way is more exact.
/// </summary>
static class SideBySide
{
    const int Rounds = 60;
    static readonly TimeSpan turn = TimeSpan.FromMilliseconds(20);

    public static void Run(IEnumerable<string> names)
    {
        Console.WriteLine($"{"",-42}{"best",12}{"median",12}{"bytes",10}{"ratio",8}");
        foreach (var type in AllBenchmarks.Types)
            if (!names.Any() || names.Contains(type.Name)) AllBenchmarks.Use(type, methods => Measure(type.Name, methods));
    }

    static void Measure(string type, (string Name, Action Run)[] methods)
    {
        var times = Array.ConvertAll(methods, _ => new double[Rounds]);
        var bytes = new long[methods.Length];
        // the first third warms up
        for (var round = -Rounds / 3; round < Rounds; round++)
            for (var i = 0; i < methods.Length; i++)
            {
                var (time, allocated) = TakeTurn(methods[i].Run);
                if (round < 0) continue;
                (times[i][round], bytes[i]) = (time, allocated);
            }
        for (var i = 0; i < methods.Length; i++)
        {
            Array.Sort(times[i]);
            Console.WriteLine($"{type + "." + methods[i].Name,-42}{times[i][0],9:F1} µs{times[i][Rounds / 2],9:F1} µs{bytes[i],10}{times[i][0] / times[0][0],8:F2}");
        }
    }

    static (double Microseconds, long Bytes) TakeTurn(Action run)
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        var watch = Stopwatch.StartNew();
        var count = 0;
        do
        {
            run();
            count++;
        }
        while (watch.Elapsed < turn);
        return (watch.Elapsed.TotalMicroseconds / count, (GC.GetAllocatedBytesForCurrentThread() - before) / count);
    }
}
