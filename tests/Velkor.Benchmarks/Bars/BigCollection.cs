using System.Diagnostics;
using System.Text.Json;
using Velkor.Backend;
using Velkor.Backend.Worlds;
using Velkor.Collection;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.Benchmarks;

/// <summary>Somebody has four copies of each of five thousand cards and opens their collection.</summary>
static class BigCollection
{
    const int Cards = 5000, Copies = 4, Calls = 9;

    public static IEnumerable<Bar> Measure()
    {
        var seen = new List<double>();
        var folder = Directory.CreateTempSubdirectory("velkor-collection-").FullName;
        AppInWindow.Run(folder, static (backend, guest) => Give(backend, guest.Profile!), async (stage, token) =>
        {
            for (var times = 0; times < 3; times++)
            {
                var from = Stopwatch.GetTimestamp();
                Navigator.Open(LayoutDefinitions.GetLocalUserCollectionScreen(), clearStack: true);
                await Wait.Until(() => stage.Root.GetAllBelow<CollectionListController>().Exists(static page => NavigationManager.Existing.IsInFront(page.Owner) && page.Cards.Any(static card => card.LoadedSuccessfully)), token);
                seen.Add(Stopwatch.GetElapsedTime(from).TotalSeconds);
                await Wait.RealSeconds(2, token);
                NavigationManager.Existing.NavigateHome();
                await Wait.RealSeconds(2, token);
            }
        });
        Directory.Delete(folder, recursive: true);
        yield return new($"{Cards} cards are opened", $"first seen after {seen[0]:F2} s, later {seen.Skip(1).Min():F2} s", "0.3 s", seen[0] <= 0.3);

        using var app = new AppDriver().PrepareApp();
        app.StartAsGuest();
        app.Meanwhile(() => Give(app.Backend, ProfileManager.Existing.ProfileId));
        app.Backend.Controls.ClearJournal();
        Navigator.Open(LayoutDefinitions.GetLocalUserCollectionScreen());
        ScreenWalk.Arrive(app);
        app.Until(() => Pages(app).Exists(static page => page.Cards.Count > 0), seconds: 60);
        var calls = app.Backend.Controls.Journal.Where(static call => call.Route.Contains("binder", StringComparison.Ordinal)).DistinctBy(static call => call.Route + call.Body).ToList();

        var cells = Pages(app).MaxBy(static page => page.List.Cells.Count)!.List.Cells;
        var times = new List<double>();
        for (var end = cells.View.Hidden(Axis.Vertical); cells.View.DistanceFromTop < end - 1;)
        {
            cells.View.DistanceFromTop = MathF.Min(end, cells.View.DistanceFromTop + 60);
            app.Step();
            times.Add(app.LastFrame.TotalMilliseconds);
        }
        var (median, most, _) = FrameTimes.Sorted(times);
        var visible = cells.Shown.End - cells.Shown.First;
        yield return new($"{cells.Count} cards of a leaf are scrolled", $"{cells.CellsMade} cells for {visible}; median {median:F1} ms, 99 of 100 {most:F1} ms", "one more screenful, 4 ms", cells.CellsMade <= 2 * visible && median < 4);

        using var other = app.NewClient();
        app.Meanwhile(other.BecomeGuest);
        app.Meanwhile(() => Give(app.Backend, other.Profile!));
        var slowest = calls.Select(call => (call.Route, Time: TimeOf(other, call.Route, call.Body.Replace(ProfileManager.Existing.ProfileId, other.Profile, StringComparison.Ordinal)))).MaxBy(static call => call.Time);
        yield return new($"{Cards * Copies} copies, the slowest call", $"{slowest.Route} {slowest.Time:F1} ms", "30 ms", slowest.Time < 30);
    }

    static List<CollectionListController> Pages(AppDriver app) => app.Stage.Root.GetAllBelow<CollectionListController>();

    static Task<string> Give(LocalBackend backend, string profile) => backend.Controls.Grant(profile, JsonSerializer.Serialize(new
    {
        collectibles = WorldCatalogue.Of("pellan").Cards.Where(static card => !card.IsAward && card.Set.Availability != Availability.ComingSoon).Take(Cards).ToDictionary(static card => card.Id, static _ => Copies),
    }));

    static double TimeOf(SignedClient client, string route, string body) => Task.Run(async () =>
    {
        var times = new List<double>();
        while (times.Count < Calls)
        {
            var from = Stopwatch.GetTimestamp();
            await client.Post(route, body);
            times.Add(Stopwatch.GetElapsedTime(from).TotalMilliseconds);
        }
        return FrameTimes.Sorted(times).Median;
    }).GetAwaiter().GetResult();
}
