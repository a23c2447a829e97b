using System.Diagnostics;

namespace Velkor.Benchmarks;

/// <summary>
/// How long single frames take, from the very first on: what people see is not the mean but the slow ones. Of several rounds the best counts, since other
/// work on the machine only ever adds time.
/// </summary>
static class FrameTimes
{
    const int Frames = 400, Rounds = 5;

    public static void Run(IEnumerable<string> names)
    {
        Console.WriteLine($"{"milliseconds",-42}{"first",10}{"median",10}{"99 of 100",10}{"longest",10}");
        foreach (var type in AllBenchmarks.Types)
        {
            if (names.Any() ? !names.Contains(type.Name) : !type.IsSubclassOf(typeof(DrawnBenchmark))) continue;
            var count = 0;
            AllBenchmarks.Use(type, methods => count = methods.Length);
            for (var i = 0; i < count; i++) Measure(type, i);
        }
    }

    static void Measure(Type type, int index)
    {
        var (name, (first, median, most, longest)) = Of(type, index);
        Console.WriteLine($"{name,-42}{first,10:F1}{median,10:F1}{most,10:F1}{longest,10:F1}");
    }

    /// <summary>The first, the median, 99 of 100 and the longest, in milliseconds.</summary>
    public static (string Name, (double First, double Median, double Most, double Longest) Times) Of(Type type, int index = 0)
    {
        var (name, best) = ("", (double.MaxValue, double.MaxValue, double.MaxValue, double.MaxValue));
        for (var round = 0; round < Rounds; round++)
            AllBenchmarks.Use(type, methods =>
            {
                name = $"{type.Name}.{methods[index].Name}";
                var times = new List<double>(Frames);
                for (var frame = 0; frame < Frames; frame++)
                {
                    var from = Stopwatch.GetTimestamp();
                    methods[index].Run();
                    times.Add(Stopwatch.GetElapsedTime(from).TotalMilliseconds);
                }
                var (median, most, longest) = Sorted(times);
                best = (Math.Min(best.Item1, times[0]), Math.Min(best.Item2, median), Math.Min(best.Item3, most), Math.Min(best.Item4, longest));
            });
        return (name, best);
    }

    /// <summary>The median, 99 of 100 and the longest.</summary>
    public static (double Median, double Most, double Longest) Sorted(IEnumerable<double> times)
    {
        var sorted = times.Order().ToArray();
        return (sorted[sorted.Length / 2], sorted[sorted.Length * 99 / 100], sorted[^1]);
    }
}
