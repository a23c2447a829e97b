using System.Globalization;
using Velkor.Backend;
using Velkor.Backend.Controls;

namespace Velkor.Testing.Living;

/// <summary>
/// Days and years of a world with many people, lived in minutes on the real server. Answers get lost, the process is killed, the disk is full, the
/// clock is wrong. One thing happens after another and all of it follows from the seed, so a seed that fails fails again.
/// </summary>
public sealed class BusyWorld : IAsyncDisposable
{
    static readonly DateTimeOffset firstDay = new(2026, 3, 2, 0, 0, 0, TimeSpan.Zero);

    readonly int seed;
    readonly SkippingClock clock = new(firstDay);
    DateTimeOffset lastBadDay;
    readonly SortedDictionary<string, int> counts = [];
    readonly List<string> faults = [];
    string folder = Directory.CreateTempSubdirectory("velkor-year-").FullName;
    Func<Player, BusyWorld, Task> doing = null!;
    LocalBackend backend = null!;
    int starts;
    bool isKilled;

    BusyWorld(int seed) => (this.seed, Random) = (seed, new Random(seed));

    public Random Random { get; }

    public SignedClient Client { get; private set; } = null!;

    /// <summary>Within a day after a clock was wrong, what happened too early is taken back.</summary>
    public bool IsClockRight { get; private set; } = true;

    /// <summary>The profiles of those who have an account.</summary>
    public List<string> Members { get; } = [];

    public bool IsDiskFull { get; private set; }

    /// <summary>Lives through a number of days, and then looks whether everything that people have came from somewhere.</summary>
    /// <param name="doing">What people do there; everything, unless it is said.</param>
    /// <returns>What happened, and a number that is the same whenever the same happened.</returns>
    /// <exception cref="InvalidOperationException">Something doesn't hold.</exception>
    public static async Task<string> Live(int seed, int days, int people, Func<Player, BusyWorld, Task>? doing = null)
    {
        await using var world = new BusyWorld(seed) { doing = doing ?? Deeds.DoOne };
        await world.Start();
        var players = Enumerable.Range(0, people).Select(number => new Player(world, number)).ToArray();
        for (var day = 0; day < days; day++) await world.LiveThrough(firstDay.AddDays(day), players);
        var differences = Books.FindDifferences(world.folder).Concat(world.faults).ToList();
        if (differences.Count > 0) throw new InvalidOperationException(string.Join('\n', differences.Take(20)));
        return $"{string.Join(", ", world.counts.Select(static count => $"{count.Value} {count.Key}"))}: {Books.Fingerprint(world.folder)}";
    }

    public void Count(string what, int times = 1) => counts[what] = counts.GetValueOrDefault(what) + times;

    /// <summary>Gives somebody a reward, written as rewards are sent.</summary>
    public async Task Grant(Player player, string bundle)
    {
        try
        {
            await backend.Controls.Grant(player.Profile, bundle);
        }
        catch (Exception exception) when (IsDiskFull && exception is IOException or Microsoft.Data.Sqlite.SqliteException)
        {
            throw new GivenUpException();
        }
    }

    async Task LiveThrough(DateTimeOffset day, Player[] players)
    {
        var visits = players.SelectMany(player => Enumerable.Range(0, (int)(player.Visits + Random.NextDouble())).Select(_ => (Player: player, At: day.AddMinutes(Random.Next(1440)))))
            .OrderBy(static visit => visit.At).ToList();
        var isBadDay = Random.Next(30) == 0;
        if (isBadDay) lastBadDay = day;
        IsClockRight = day > lastBadDay.AddDays(1);
        if (isBadDay && Random.Next(2) == 0) await FillDisk();
        foreach (var (player, at) in visits)
        {
            // A clock that is wrong for a while: years ahead, or some days behind.
            clock.Now = isBadDay && Random.Next(4) == 0 ? at.AddDays(Random.Next(-20, 800)) : at;
            await Visit(player);
        }
        if (IsDiskFull) await EmptyDisk();
    }

    async Task Visit(Player player)
    {
        Count("visits");
        try
        {
            await player.Come();
            for (var deeds = 1 + Random.Next(6); deeds > 0; deeds--)
            {
                await doing(player, this);
                clock.Now += TimeSpan.FromSeconds(Random.Next(5, 200));
            }
        }
        catch (GivenUpException)
        {
            Count("visits to a server that could do nothing");
        }
    }

    /// <summary>
    /// Decides what becomes of the next request: the server may be killed before it arrives, or after its work is done; or only its answer is lost.
    /// </summary>
    internal async Task BringTrouble(string route, bool isDelicate)
    {
        Count("requests");
        var luck = Random.Next(isDelicate ? 150 : 1500);
        if (luck < 2) await Kill();
        isKilled = luck is 2 or 3;
        if (luck is >= 2 and < 30) backend.Controls.Fail(route, new RouteFailure { LosesAnswer = true, Times = 1 });
    }

    /// <summary>After a lost answer: starts the server again if it was killed.</summary>
    internal async Task Recover()
    {
        Count("lost answers");
        backend.Controls.RestoreRoutes();
        if (isKilled) await Kill();
    }

    // The files stay as a killed process leaves them: nothing was closed.
    async Task Kill()
    {
        Count("kills");
        var left = folder;
        folder = Directory.CreateTempSubdirectory("velkor-year-").FullName;
        foreach (var file in Directory.GetFiles(left).Where(static file => !file.EndsWith("lock", StringComparison.Ordinal)))
            File.Copy(file, Path.Combine(folder, Path.GetFileName(file)));
        await Stop(left);
        await Start();
        if (IsDiskFull) await backend.Controls.LimitDisk(0);
    }

    async Task FillDisk()
    {
        Count("full disks");
        IsDiskFull = true;
        await backend.Controls.LimitDisk(Random.Next(40));
    }

    async Task EmptyDisk()
    {
        await backend.Controls.LimitDisk(null);
        IsDiskFull = false;
    }

    async Task Start()
    {
        var options = new BackendOptions { DataFolder = folder, Clock = clock, Seed = (seed * 1000) + ++starts, Log = Hear };
        backend = await LocalBackend.StartAsync(options, CancellationToken.None);
        Client = SignedClient.For(backend, folder, clock);
    }

    // On a full disk the server says what it can't do; at any other time it has nothing to say.
    void Hear(string line)
    {
        if (!IsDiskFull) faults.Add(string.Create(CultureInfo.InvariantCulture, $"{clock.Now:u} {line}"));
    }

    async Task Stop(string used)
    {
        Client.Dispose();
        await backend.DisposeAsync();
        Directory.Delete(used, recursive: true);
    }

    public async ValueTask DisposeAsync() => await Stop(folder);
}
