using System.Diagnostics;
using Velkor.Testing.Living;

namespace Velkor.Backend.Soak;

/// <summary>A busy world lives for a year, for one seed after another.</summary>
internal static class YearRun
{
    const int Days = 365;
    const int People = 10;

    public static async Task<int> Run(int seeds, int first)
    {
        for (var seed = first; seed < first + seeds; seed++)
        {
            var watch = Stopwatch.StartNew();
            try
            {
                Console.WriteLine($"seed {seed}: {await BusyWorld.Live(seed, Days, People)} in {watch.Elapsed.TotalSeconds:N0} s");
            }
            catch (InvalidOperationException fault)
            {
                Console.WriteLine($"seed {seed} fails: {fault.Message}");
                return 1;
            }
        }
        return 0;
    }
}
