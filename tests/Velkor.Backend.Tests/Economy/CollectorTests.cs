using System.Diagnostics;
using Velkor.Backend.Collection;
using Velkor.Backend.Collectors;
using Velkor.Backend.Storage;
using Xunit.Abstractions;

namespace Velkor.Backend.Tests.Economy;

public sealed class CollectorTests(ITestOutputHelper output) : BackendTest
{
    [Fact]
    public async Task Probe()
    {
        await Client.BecomeGuest();
        using var store = new Store(Path.Combine(Folder, "state.db"), readOnly: false);
        foreach (var days in new[] { 0, 1, 30, 30, 60 })
        {
            Clock.Advance(TimeSpan.FromDays(days));
            store.Begin();
            var watch = Stopwatch.StartNew();
            Habits.CatchUp(store, "pellan", Clock.GetUtcNow());
            var took = watch.Elapsed.TotalMilliseconds;
            store.Commit();
            var owned = Collector.AllIn("pellan").Select(collector => Copies.Of(store, collector.Profile).Count).Order().ToArray();
            var scores = store.All("SELECT card_score FROM accounts_profiles WHERE id LIKE 'c0113c70-0000-4000-8000-0001%' ORDER BY card_score", row => row.Real(0));
            output.WriteLine($"{days}: {took:0} ms; different {owned[0]} {owned[10]} {owned[25]} {owned[50]} {owned[75]} {owned[90]} {owned[99]}; scores {scores[0]} {scores[50]} {scores[99]}");
        }
        for (var hour = 0; hour < 24; hour++)
            output.WriteLine($"{hour}: {Enumerable.Range(0, 7).Average(day => Collector.AllIn("pellan").Count(collector => collector.IsOnline(new DateTimeOffset(2026, 3, 2 + day, hour, 30, 0, TimeSpan.Zero))))}");
    }
}
