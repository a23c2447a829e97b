/*
 * Sends forged requests from 64 concurrent loops to a backend in this same process, with a
 * temporary data folder and a log kept in memory. One guest's genuine requests are recorded first
 * and given to the forger, which all loops share. Run returns 0 only if nothing was accepted,
 * nothing was logged and that guest's profile still reads as expected.
 */
using System.Collections.Concurrent;
using Velkor.Testing;

namespace Velkor.Backend.Soak;

/// <summary>Sends requests of which none may be accepted, many at a time, and then looks whether the backend is well and unchanged.</summary>
internal static class ForgeRun
{
    const int Connections = 64;

    public static async Task<int> Run(int requests)
    {
        var folder = Directory.CreateTempSubdirectory("velkor-forge-").FullName;
        var log = new ConcurrentQueue<string>();
        var options = new BackendOptions { DataFolder = folder, Clock = TimeProvider.System, Log = log.Enqueue };
        bool isGood;
        await using (var backend = await LocalBackend.StartAsync(options, default))
        {
            using var client = await SignedClient.For(backend, folder, TimeProvider.System).BecomeGuest();
            var forger = new Forger(client, await Forger.RecordGenuine(client));
            // The share is rounded down and one is added, so that a small number still gives each
            // loop work: 100,000 becomes 1,563 for each of 64 loops.
            var counts = await Task.WhenAll(Enumerable.Range(0, Connections).Select(seed => forger.Run((requests / Connections) + 1, seed)));
            var accepted = counts.Sum();
            var reply = await client.Post("users://profiles/find_one", $$$"""{"filter_fields": {"id": "{{{client.Profile}}}"}}""");
            // The genuine request said yes; every forged one says no.
            var isWell = reply.Code == 0 && reply.Data.GetProperty("profile").GetProperty("email_opt_in").GetBoolean();
            foreach (var (answer, count) in forger.Answers.OrderBy(pair => pair.Key)) Console.WriteLine($"  {answer}: {count}");
            Console.WriteLine($"{forger.Answers.Values.Sum()} bad requests, {accepted} accepted, {log.Count} faults logged, backend well and unchanged: {isWell}");
            isGood = accepted == 0 && isWell && log.IsEmpty;
        }
        // Read only after the backend is disposed, and so is the folder's deletion.
        foreach (var line in log.Take(3)) Console.WriteLine(line);
        Directory.Delete(folder, recursive: true);
        return isGood ? 0 : 1;
    }
}
