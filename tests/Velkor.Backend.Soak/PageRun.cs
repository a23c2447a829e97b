using System.Diagnostics;
using System.Net;
using Velkor.Backend.Worlds;
using Velkor.Testing;

namespace Velkor.Backend.Soak;

/// <summary>
/// How long people wait for a page of cards that nobody has seen before: thirty pictures from ten sets, of a server that has only just started
/// and has drawn nothing yet.
/// </summary>
internal static class PageRun
{
    private const int Starts = 11;
    private const int Sets = 10;
    private const int CardsOfEach = 3;

    /// <summary>As many as the app opens to one host.</summary>
    private const int Connections = 8;
    private static readonly TimeSpan Allowed = TimeSpan.FromSeconds(0.5);

    public static async Task<int> Run()
    {
        var times = new List<TimeSpan>();
        // The first start only warms the client up.
        for (var start = 0; start <= Starts; start++)
        {
            var folder = Directory.CreateTempSubdirectory("velkor-page-").FullName;
            using var server = await ServerProcess.Start("serve", folder);
            using var client = new SignedClient(server.Port, server.Fingerprint, BackendKeys.ReadSigningKey(folder), TimeProvider.System);
            var watch = Stopwatch.StartNew();
            await Parallel.ForEachAsync(
                Cards(), new ParallelOptions { MaxDegreeOfParallelism = Connections }, async (card, _) => await Fetch(client, card));
            if (start > 0) times.Add(watch.Elapsed);
            await server.Kill();
            Directory.Delete(folder, recursive: true);
        }
        times.Sort();
        var median = times[Starts / 2];
        Console.WriteLine($"thirty new cards: {median.TotalMilliseconds:N0} ms, from {times[0].TotalMilliseconds:N0} to {times[^1].TotalMilliseconds:N0} ms");
        return median <= Allowed ? 0 : 1;
    }

    private static IEnumerable<Card> Cards() =>
        WorldCatalogue.Of("pellan").Sets.TakeLast(Sets).SelectMany(set => set.Variants.First().Cards.Take(CardsOfEach));

    private static async Task Fetch(SignedClient client, Card card)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, $"https://pellan.content.test/images/players/{card.Id}_head.jpg");
        var reply = await client.Send(request);
        if (reply.Http != HttpStatusCode.OK) throw new InvalidOperationException($"{card.Id}: {reply.Http}");
    }
}
