using System.Diagnostics;
using Velkor.Testing;

namespace Velkor.Backend.Soak;

/// <summary>Requests a second at 200 connections, beside a server that does nothing. Server and load are two processes.</summary>
internal static class SpeedRun
{
    private const int Connections = 200;

    public static async Task<int> Run(int seconds)
    {
        var folder = Directory.CreateTempSubdirectory("velkor-speed-").FullName;
        using var backend = await ServerProcess.Start("serve", folder);
        var key = BackendKeys.ReadSigningKey(folder);
        var people = new SignedClient[Connections];
        for (var index = 0; index < Connections; index++)
            people[index] = await new SignedClient(backend.Port, backend.Fingerprint, key, TimeProvider.System).BecomeGuest();
        using var bare = await ServerProcess.Start("bare", folder);

        var measure = await Measure("bare server", bare.Port, people, seconds, every: 0);
        var reads = await Measure("signed, reading state", backend.Port, people, seconds, every: 0);
        var mixed = await Measure("signed, one in five changing state", backend.Port, people, seconds, every: 5);
        var changes = await Measure("signed, all changing state", backend.Port, people, seconds, every: 1);
        await backend.Kill();
        await bare.Kill();
        foreach (var person in people) person.Dispose();
        Directory.Delete(folder, recursive: true);
        Console.WriteLine($"share of the bare server: reading {reads / measure:P0}, mixed {mixed / measure:P0}, changing {changes / measure:P0}");
        return mixed >= measure / 2 ? 0 : 1;
    }

    private static async Task<double> Measure(string name, int port, SignedClient[] people, int seconds, int every)
    {
        var connections = await Task.WhenAll(people.Select(_ => LoadConnection.Open(port)));
        await Load(connections, people, every, TimeSpan.FromSeconds(2));
        var watch = Stopwatch.StartNew();
        var count = await Load(connections, people, every, TimeSpan.FromSeconds(seconds));
        var rate = count / watch.Elapsed.TotalSeconds;
        foreach (var connection in connections) connection.Dispose();
        Console.WriteLine($"{name}: {rate:N0} requests a second");
        return rate;
    }

    private static async Task<long> Load(LoadConnection[] connections, SignedClient[] people, int every, TimeSpan time)
    {
        using var end = new CancellationTokenSource(time);
        var counts = await Task.WhenAll(connections.Select((connection, index) => connection.Run(people[index], Choose(people[index], every), end.Token)));
        return counts.Sum();
    }

    private static Func<long, (string Route, string Body)> Choose(SignedClient person, int every)
    {
        var read = ("users://profiles/find_one", $$$"""{"filter_fields": {"id": "{{{person.Profile}}}"}}""");
        var change = ("users://profiles/toggle_email", """{"email_opt_in": true}""");
        return number => every > 0 && number % every == 0 ? change : read;
    }
}
