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
        var (name, best) = ("", new[] { double.MaxValue, double.MaxValue, double.MaxValue, double.MaxValue });
        for (var round = 0; round < Rounds; round++)
            AllBenchmarks.Use(type, methods =>
            {
                name = $"{type.Name}.{methods[index].Name}";
                var times = new double[Frames];
                for (var frame = 0; frame < Frames; frame++)
                {
                    var from = Stopwatch.GetTimestamp();
                    methods[index].Run();
                    times[frame] = Stopwatch.GetElapsedTime(from).TotalMilliseconds;
                }
                var sorted = times.Order().ToArray();
                var found = new[] { times[0], sorted[Frames / 2], sorted[Frames * 99 / 100], sorted[^1] };
                best = [.. best.Zip(found, Math.Min)];
            });
        Console.WriteLine($"{name,-42}{best[0],10:F1}{best[1],10:F1}{best[2],10:F1}{best[3],10:F1}");
    }
}
