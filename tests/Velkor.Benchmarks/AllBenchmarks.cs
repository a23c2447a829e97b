using System.Reflection;
using BenchmarkDotNet.Attributes;

namespace Velkor.Benchmarks;

/// <summary>The benchmarks of this project, to be run without their usual ceremony.</summary>
static class AllBenchmarks
{
    public static IEnumerable<Type> Types => typeof(AllBenchmarks).Assembly.GetTypes()
        .Where(type => !type.IsAbstract && Marked<BenchmarkAttribute>(type).Any())
        .OrderBy(type => type.Name, StringComparer.Ordinal);

    /// <summary>Sets a benchmark up, hands out its methods by name, the one to compare with first, and cleans up.</summary>
    public static void Use(Type type, Action<(string Name, Action Run)[]> use)
    {
        var benchmark = Activator.CreateInstance(type)!;
        Call<GlobalSetupAttribute>(benchmark);
        try
        {
            use([.. from marked in Marked<BenchmarkAttribute>(type)
                orderby marked.Mark.Baseline descending
                select (marked.Method.Name, marked.Method.CreateDelegate<Action>(benchmark))]);
        }
        finally
        {
            Call<GlobalCleanupAttribute>(benchmark);
        }
    }

    static void Call<TMark>(object benchmark) where TMark : Attribute
    {
        foreach (var (method, _) in Marked<TMark>(benchmark.GetType())) method.CreateDelegate<Action>(benchmark)();
    }

    static IEnumerable<(MethodInfo Method, TMark Mark)> Marked<TMark>(Type type) where TMark : Attribute =>
        from method in type.GetMethods()
        let mark = method.GetCustomAttribute<TMark>()
        where mark is not null
        select (method, mark);
}
