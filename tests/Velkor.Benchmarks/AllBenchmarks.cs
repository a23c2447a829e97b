using System.Reflection;
using BenchmarkDotNet.Attributes;

namespace Velkor.Benchmarks;

/// <summary>The benchmarks of this project, to be run without their usual ceremony.</summary>
static class AllBenchmarks
{
    public static IEnumerable<Type> Types => typeof(AllBenchmarks).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(StageBenchmark)) && !type.IsAbstract)
        .OrderBy(type => type.Name, StringComparer.Ordinal);

    /// <summary>Sets a benchmark up, hands out its methods by name, the one to compare with first, and cleans up.</summary>
    public static void Use(Type type, Action<(string Name, Action Run)[]> use)
    {
        var benchmark = (StageBenchmark)Activator.CreateInstance(type)!;
        benchmark.SetUp();
        try
        {
            use([.. from method in type.GetMethods()
                let mark = method.GetCustomAttribute<BenchmarkAttribute>()
                where mark is not null
                orderby mark.Baseline descending
                select (method.Name, method.CreateDelegate<Action>(benchmark))]);
        }
        finally
        {
            benchmark.CleanUp();
        }
    }
}
