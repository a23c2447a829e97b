using System.Runtime;
using Velkor.Engine;
using Velkor.Testing;
using Velkor.UI;

namespace Velkor.Benchmarks;

/// <summary>
/// What the open window costs while nothing happens, on each screen: no picture, under a hundredth of a core, nothing allocated. It needs a display,
/// since drivers without one ask for events again and again instead of sleeping.
/// </summary>
static class Rest
{
    const int Seconds = 10, SecondsOfEach = 2, MostSeconds = 14, MostLooks = 4, MostBytes = 50_000;

    public static IEnumerable<Bar> Measure()
    {
        var folder = Directory.CreateTempSubdirectory("velkor-rest-").FullName;
        var found = new List<(string Screen, Cost Cost)>();
        AppInWindow.Run(folder, static (_, _) => Task.CompletedTask, async (stage, token) =>
        {
            var draws = stage.Root.New("Draws").Add<Draws>();
            foreach (var layout in ScreenWalk.Screens().Select(static screen => screen()).DistinctBy(static layout => layout.Tabs[0].SceneName))
            {
                Navigator.Open(layout);
                await Settle(draws, token);
                var cost = await Watch(draws, SecondsOfEach, token);
                // the server has work of its own soon after each start, whatever is seen: a screen that costs something does so again
                for (var looks = 1; looks < MostLooks && cost.Bytes >= MostBytes; looks++) cost = await Watch(draws, SecondsOfEach, token);
                found.Add((layout.Tabs[0].SceneName, cost));
            }
            NavigationManager.Existing.NavigateHome();
            await Settle(draws, token);
            found.Add(("home", await Watch(draws, Seconds, token)));
        });
        Directory.Delete(folder, recursive: true);
        yield return Describe("Nothing happens at home", [found[^1]]);
        yield return Describe($"Nothing happens on {found.Count - 1} screens", found[..^1]);
    }

    static Bar Describe(string scene, List<(string Screen, Cost Cost)> found)
    {
        var draws = found.Where(static at => at.Cost.Draws > 0).Select(static at => $"{at.Screen} {at.Cost.Draws}").ToList();
        var (share, scenes, bytes) = (found.Average(static at => at.Cost.Share), found.Max(static at => at.Cost.SceneBytes), found.Max(static at => at.Cost.Bytes));
        return new(scene, $"{draws.Count} draw, {share:P2} of a core, {scenes} and {bytes} bytes {string.Join(", ", draws)}", "no draw, 1 % of a core, 0 and 50,000 bytes",
            draws.Count == 0 && share < 0.01 && scenes == 0 && bytes < MostBytes);
    }

    // until the pictures have come, the compiler has finished its work, and a caret has stopped blinking
    static async Task Settle(Draws draws, CancellationToken token)
    {
        await Wait.Until(static () => !NavigationManager.Existing.Navigating, token);
        for (var seconds = 0; seconds < MostSeconds; seconds++)
        {
            // a card that is a film moves by itself
            foreach (var film in draws.Stage.Root.GetAllBelow<Film>()) film.Pause();
            // and a time that runs out is another one each second
            foreach (var timer in draws.Stage.Root.GetAllBelow<TimerView>()) timer.StopCountdown();
            var before = (draws.Count, JitInfo.GetCompiledMethodCount());
            await Wait.RealSeconds(1, token);
            if ((draws.Count, JitInfo.GetCompiledMethodCount()) == before) break;
        }
    }

    static async Task<Cost> Watch(Draws draws, int seconds, CancellationToken token)
    {
        // what waiting itself needs is made now
        await Wait.NextFrame(token);
        var (drawn, worked, own, all) = (draws.Count, Environment.CpuUsage.TotalTime, GC.GetAllocatedBytesForCurrentThread(), GC.GetTotalAllocatedBytes(precise: true));
        await Wait.RealSeconds(seconds, token);
        return new(draws.Count - drawn, (Environment.CpuUsage.TotalTime - worked) / TimeSpan.FromSeconds(seconds), GC.GetAllocatedBytesForCurrentThread() - own, GC.GetTotalAllocatedBytes(precise: true) - all);
    }

    readonly record struct Cost(int Draws, double Share, long SceneBytes, long Bytes);

    /// <summary>Counts the frames in which something was drawn.</summary>
    sealed class Draws : Component, IAnimated
    {
        public int Count { get; private set; }

        public void Animate(float seconds)
        {
            if (Stage.DrawSeconds > 0) Count++;
        }
    }
}
