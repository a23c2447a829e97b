using System.Diagnostics;
using Velkor.Testing.Living;

namespace Velkor.Backend.Soak;

/// <summary>A busy world lives for a year, for one seed after another.</summary>
internal static class YearRun
{
    const int Days = 365;
    const int People = 10;
    const int Traders = 14;

    public static Task<int> Run(int seeds, int first) => Run(seeds, first, static seed => BusyWorld.Live(seed, Days, People));

    /// <summary>People do little else but trade with each other.</summary>
    public static Task<int> Trade(int seeds) => Run(seeds, 1, static seed => BusyWorld.Live(seed, Days, Traders, TradeDeeds.TradeOnly));

    static async Task<int> Run(int seeds, int first, Func<int, Task<string>> live)
    {
        for (var seed = first; seed < first + seeds; seed++)
        {
            var watch = Stopwatch.StartNew();
            try
            {
                Console.WriteLine($"seed {seed}: {await live(seed)} in {watch.Elapsed.TotalSeconds:N0} s");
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
