/*
 * Measures the backend's throughput against the bare server's, under four kinds of load with 200
 * connections each. Run starts both servers, makes 200 guests and opens all connections before any
 * timing. Each round then runs the loads one after the other, and each Load sums its own requests,
 * elapsed time and server processor time. The result is 0 when the mixed load reaches at least
 * half the bare server's rate.
 */
using System.Diagnostics;
using Velkor.Testing;

namespace Velkor.Backend.Soak;

/// <summary>
/// Requests a second at 200 connections, beside a server that does nothing. Servers and load are processes of their own. The
/// kinds of load take turns in short rounds, so that whatever else the machine does meanwhile hits all of them alike.
/// </summary>
internal static class SpeedRun
{
    const int Connections = 200;
    static readonly TimeSpan Round = TimeSpan.FromSeconds(1);

    public static async Task<int> Run(int rounds)
    {
        var folder = Directory.CreateTempSubdirectory("velkor-speed-").FullName;
        using var backend = await ServerProcess.Start("serve", folder);
        // Must start after the backend, whose run leaves the certificate in the folder that the
        // bare server loads.
        using var bare = await ServerProcess.Start("bare", folder);
        var key = BackendKeys.ReadSigningKey(folder);
        var people = new SignedClient[Connections];
        for (var index = 0; index < Connections; index++)
            people[index] = await new SignedClient(backend.Port, backend.Fingerprint, key, TimeProvider.System).BecomeGuest();

        // The bare server gets the same signed requests, so that the cost of making them weighs on
        // both sides alike.
        var measure = await Load.Open("bare server", bare, people, changeEvery: 0);
        var reads = await Load.Open("signed, reading state", backend, people, changeEvery: 0);
        var mixed = await Load.Open("signed, one in five changing state", backend, people, changeEvery: 5);
        var changes = await Load.Open("signed, all changing state", backend, people, changeEvery: 1);
        Load[] loads = [measure, reads, mixed, changes];
        // Two rounds of each warm everything up.
        for (var round = -2; round < rounds; round++)
        {
            foreach (var load in loads) await load.Run(Round, counts: round >= 0);
        }
        foreach (var load in loads) Console.WriteLine(load.Describe(measure));

        await backend.Kill();
        await bare.Kill();
        foreach (var load in loads) load.Dispose();
        foreach (var person in people) person.Dispose();
        Directory.Delete(folder, recursive: true);
        // If the bare server answers 40,000 a second, the mixed load needs 20,000.
        return mixed.Rate >= measure.Rate / 2 ? 0 : 1;
    }

    sealed class Load(string name, ServerProcess server, SignedClient[] people, int changeEvery, LoadConnection[] connections) : IDisposable
    {
        long requests;
        TimeSpan time;
        TimeSpan work;

        public double Rate => requests / time.TotalSeconds;

        public static async Task<Load> Open(string name, ServerProcess server, SignedClient[] people, int changeEvery) =>
            new(name, server, people, changeEvery, await Task.WhenAll(people.Select(_ => LoadConnection.Open(server.Port))));

        public async Task Run(TimeSpan time, bool counts)
        {
            using var end = new CancellationTokenSource(time);
            // The server's processor time runs on from its start, through other loads too, so only
            // the difference over this round belongs to this load.
            var work = server.Work;
            var watch = Stopwatch.StartNew();
            // Connection and person are paired by index, so each person has one request under way
            // at a time.
            var answered = await Task.WhenAll(connections.Select((connection, index) => connection.Run(people[index], Choose(people[index]), end.Token)));
            if (!counts) return;
            requests += answered.Sum();
            // Takes the measured time rather than the planned second, because the last answers are
            // awaited after the token has fired and are counted too.
            this.time += watch.Elapsed;
            this.work += server.Work - work;
        }

        public string Describe(Load measure) =>
            $"{name}: {Rate:N0} requests a second ({Rate / measure.Rate:P0}), {work.TotalMicroseconds / requests:N0} µs of processor time each";

        public void Dispose()
        {
            foreach (var connection in connections) connection.Dispose();
        }

        /// <summary>
        /// Both requests are built once per round, which leaves only the choice between them to
        /// each call.
        /// </summary>
        Func<long, (string Route, string Body)> Choose(SignedClient person)
        {
            var read = ("users://profiles/find_one", $$$"""{"filter_fields": {"id": "{{{person.Profile}}}"}}""");
            var change = ("users://profiles/toggle_email", """{"email_opt_in": true}""");
            // Numbers start at 0 in each round: with 5, requests 0, 5 and 10 are changes; with 1,
            // all are. Zero means reads only, and testing it first avoids a division by zero.
            return number => changeEvery > 0 && number % changeEvery == 0 ? change : read;
        }
    }
}
