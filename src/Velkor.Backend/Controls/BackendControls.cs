using System.Collections.Concurrent;
using System.Text;
using Velkor.Backend.Configuration;
using Velkor.Backend.Contests;
using Velkor.Backend.Economy;
using Velkor.Backend.Events;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Controls;

/// <summary>
/// Makes the backend behave as a real one does on its bad days, and shows what it received. For tests in the same process;
/// the routes under <c>https://localhost:PORT/</c> offer the same by hand.
/// </summary>
public sealed class BackendControls
{
    readonly TimeProvider clock;
    readonly AccessTokens tokens;
    readonly TokenLifetimes lifetimes;
    readonly EventHub events;
    readonly State state;
    readonly Journal journal;
    readonly ConcurrentDictionary<string, TimeSpan> delays = new();
    readonly ConcurrentDictionary<string, RouteFailure> failures = new();
    long clockOffset;
    int delayed, requests;
    (int Every, TimeSpan Delay) slow;
    (int Every, RouteFailure? Failure) failing;

    internal BackendControls(TimeProvider clock, AccessTokens tokens, TokenLifetimes lifetimes, EventHub events, State state, Journal journal)
    {
        this.clock = clock;
        this.tokens = tokens;
        this.lifetimes = lifetimes;
        this.events = events;
        this.state = state;
        this.journal = journal;
    }

    /// <summary>While true, every route answers that the service is under maintenance.</summary>
    public bool Maintenance { get; set; }

    /// <summary>Cuts the connection of whoever asks for a picture or other content.</summary>
    public bool LosesContent { get; set; }

    /// <summary>Clients older than this are told to update; nothing lets all in.</summary>
    public Version? MinimumVersion { get; set; }

    /// <summary>Told of each member that a route looks for in a body.</summary>
    internal Action<string>? BodyNotes { get; set; }

    /// <summary>Holds at once, also for tokens that are already out.</summary>
    public TimeSpan AccessTokenLifetime
    {
        get => lifetimes.Access;
        set => lifetimes.Access = value;
    }

    /// <summary>How long a stored sign-in can be renewed.</summary>
    public TimeSpan RefreshTokenLifetime
    {
        get => lifetimes.Refresh;
        set => lifetimes.Refresh = value;
    }

    /// <summary>How far the backend's clock is ahead of the real one.</summary>
    public TimeSpan ClockOffset
    {
        get => TimeSpan.FromTicks(Volatile.Read(ref clockOffset));
        set => Volatile.Write(ref clockOffset, value.Ticks);
    }

    public DateTimeOffset Now => clock.GetUtcNow() + ClockOffset;

    /// <summary>The last thousand requests, oldest first.</summary>
    public IReadOnlyList<JournalEntry> Journal => journal.Read();

    /// <summary>All mails that the backend would have sent, oldest first.</summary>
    public IReadOnlyList<SentEmail> Outbox => state.Read(SentEmail.ReadAll);

    /// <summary>Requests that are held back now by <see cref="Delay"/>. They wait on the clock, so a stepped one must go on.</summary>
    public int DelayedRequests => Volatile.Read(ref delayed);

    public void ClearJournal() => journal.Clear();

    /// <summary>Ends all access tokens that are out, as if their time had passed.</summary>
    public void ExpireAccessTokens() => tokens.ExpireAll();

    /// <summary>Holds a route's requests back. The route is named as in "users://profiles/find_one", a picture as in "content://images/packs/gold.png".</summary>
    public void Delay(string route, TimeSpan delay) => delays[route] = delay;

    public void Fail(string route, RouteFailure failure) => failures[route] = failure;

    /// <summary>Makes a bad line: one request in so many is held back, and one in so many fails, whatever its route.</summary>
    public void Disturb(int slowEvery, TimeSpan delay, int failsEvery, RouteFailure failure) =>
        (requests, slow, failing) = (0, (slowEvery, delay), (failsEvery, failure));

    /// <summary>Ends all delays and failures.</summary>
    public void RestoreRoutes()
    {
        (slow, failing) = (default, default);
        delays.Clear();
        failures.Clear();
    }

    /// <summary>Sends a live event to one person, or to everybody. The task ends when it has been handed to the connections.</summary>
    public Task Push(string json, string? profile = null) => events.Send(new LiveEvent(profile, Encoding.UTF8.GetBytes(json)));

    /// <summary>Sets a value of the remote configuration, or takes it back. The app reads it when it starts, and when somebody comes back to it.</summary>
    public Task Configure(string section, string key, string? value) =>
        state.Change(static _ => { }, store => ConfigurationBackend.Set(store, section, key, value));

    /// <summary>
    /// Gives somebody a reward, written as rewards are sent: <c>{"gems": 20, "packs": {"pack-pellan-daily": 1}}</c>. The answer is what clients
    /// read when something is granted.
    /// </summary>
    public Task<string> Grant(string profile, string bundle)
    {
        var reward = Wire.Read<Bundle>(bundle);
        return state.Change(static _ => { }, store => Encoding.UTF8.GetString(Wire.Write(Economy.Grant.Pay(store, profile, reward, "by hand", Now))));
    }

    /// <summary>Lets only so many take part in a contest, collectors among them; nothing lifts the limit.</summary>
    public Task LimitContest(string contest, int? places) => state.Change(static _ => { }, store => ContestChange.Limit(store, contest, places));

    /// <summary>Cancels a contest: everybody gets their fee back.</summary>
    public Task CancelContest(string contest) => state.Change(static _ => { }, store => ContestChange.Cancel(
        store, Contest.Find(WorldCatalogue.Of(contest.Split('-')[0]), contest) ?? throw new ArgumentException("There is no such contest", nameof(contest)), Now));

    /// <summary>Lets the stored state grow by so many pages only, as on a disk that is nearly full; nothing ends that.</summary>
    public Task LimitDisk(int? pages) => state.Change(static _ => { }, store => store.Run(
        $"PRAGMA max_page_count = {(pages is null ? uint.MaxValue - 1 : store.First("PRAGMA page_count", static row => row.Number(0)) + pages)}"));

    /// <summary>How many event sockets are open. One that its client has left without a word counts until that is noticed.</summary>
    public int EventSockets => events.Count;

    /// <summary>Cuts all event sockets, as a network does that fails for a moment.</summary>
    public void DropEventSockets() => events.DropAll();

    /// <param name="number">Which request it is among those that a bad line disturbs; none for pictures and films.</param>
    internal async Task Hold(string route, int? number, CancellationToken token)
    {
        if (!delays.TryGetValue(route, out var delay) && IsTurn(number, slow.Every)) delay = slow.Delay;
        if (delay == default) return;
        // whoever sees the request wait may move the clock at once
        var held = Task.Delay(delay, clock, token);
        Interlocked.Increment(ref delayed);
        try
        {
            await held;
        }
        finally
        {
            Interlocked.Decrement(ref delayed);
        }
    }

    /// <summary>Counts a request, so that every so many of them can be disturbed.</summary>
    internal int CountRequest() => Interlocked.Increment(ref requests);

    static bool IsTurn(int? number, int every) => every > 0 && number % every == 0;

    internal RouteFailure? TakeFailure(string route, int? number)
    {
        if (IsTurn(number, failing.Every)) return failing.Failure;
        while (failures.TryGetValue(route, out var failure))
        {
            if (failure.Times <= 0) return null;
            if (failures.TryUpdate(route, failure with { Times = failure.Times - 1 }, failure)) return failure;
        }
        return null;
    }
}
