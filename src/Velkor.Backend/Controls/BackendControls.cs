using System.Collections.Concurrent;
using Velkor.Backend.Configuration;
using Velkor.Backend.Events;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Controls;

/// <summary>
/// Makes the backend behave as a real one does on its bad days, and shows what it received. For tests in the same process;
/// the routes under <c>https://localhost:PORT/</c> offer the same by hand.
/// </summary>
public sealed class BackendControls
{
    private readonly TimeProvider _clock;
    private readonly AccessTokens _tokens;
    private readonly TokenLifetimes _lifetimes;
    private readonly EventHub _events;
    private readonly State _state;
    private readonly Journal _journal;
    private readonly ConcurrentDictionary<string, TimeSpan> _delays = new();
    private readonly ConcurrentDictionary<string, RouteFailure> _failures = new();
    private long _clockOffset;
    private int _delayed;

    internal BackendControls(TimeProvider clock, AccessTokens tokens, TokenLifetimes lifetimes, EventHub events, State state, Journal journal)
    {
        _clock = clock;
        _tokens = tokens;
        _lifetimes = lifetimes;
        _events = events;
        _state = state;
        _journal = journal;
    }

    /// <summary>While true, every route answers that the service is under maintenance.</summary>
    public bool Maintenance { get; set; }

    /// <summary>Clients older than this are told to update; nothing lets all in.</summary>
    public Version? MinimumVersion { get; set; }

    /// <summary>Holds at once, also for tokens that are already out.</summary>
    public TimeSpan AccessTokenLifetime
    {
        get => _lifetimes.Access;
        set => _lifetimes.Access = value;
    }

    /// <summary>How long a stored sign-in can be renewed.</summary>
    public TimeSpan RefreshTokenLifetime
    {
        get => _lifetimes.Refresh;
        set => _lifetimes.Refresh = value;
    }

    /// <summary>How far the backend's clock is ahead of the real one.</summary>
    public TimeSpan ClockOffset
    {
        get => TimeSpan.FromTicks(Volatile.Read(ref _clockOffset));
        set => Volatile.Write(ref _clockOffset, value.Ticks);
    }

    public DateTimeOffset Now => _clock.GetUtcNow() + ClockOffset;

    /// <summary>The last thousand requests, oldest first.</summary>
    public IReadOnlyList<JournalEntry> Journal => _journal.Read();

    /// <summary>All mails that the backend would have sent, oldest first.</summary>
    public IReadOnlyList<Mail> Outbox => _state.Read(Mail.ReadAll);

    /// <summary>Requests that are held back now by <see cref="Delay"/>. They wait on the clock, so a stepped one must go on.</summary>
    public int DelayedRequests => Volatile.Read(ref _delayed);

    public void ClearJournal() => _journal.Clear();

    /// <summary>Ends all access tokens that are out, as if their time had passed.</summary>
    public void ExpireAccessTokens() => _tokens.ExpireAll();

    /// <summary>Holds a route's requests back. The route is named as in "users://profiles/find_one".</summary>
    public void Delay(string route, TimeSpan delay) => _delays[route] = delay;

    public void Fail(string route, RouteFailure failure) => _failures[route] = failure;

    /// <summary>Ends all delays and failures.</summary>
    public void RestoreRoutes()
    {
        _delays.Clear();
        _failures.Clear();
    }

    /// <summary>Sends a live event to one person, or to everybody. The task ends when it has been handed to the connections.</summary>
    public Task Push(string json, string? profile = null) => _events.Send(json, profile);

    /// <summary>Sets a value of the remote configuration, or takes it back. The app reads it at its next start.</summary>
    public Task Configure(string section, string key, string? value) =>
        _state.Change(static _ => { }, store => ConfigurationBackend.Set(store, section, key, value));

    /// <summary>How many event sockets are open. One that its client has left without a word counts until that is noticed.</summary>
    public int EventSockets => _events.Count;

    /// <summary>Cuts all event sockets, as a network does that fails for a moment.</summary>
    public void DropEventSockets() => _events.DropAll();

    internal async Task Hold(string route, CancellationToken token)
    {
        if (!_delays.TryGetValue(route, out var delay)) return;
        Interlocked.Increment(ref _delayed);
        try
        {
            await Task.Delay(delay, _clock, token);
        }
        finally
        {
            Interlocked.Decrement(ref _delayed);
        }
    }

    internal RouteFailure? TakeFailure(string route)
    {
        while (_failures.TryGetValue(route, out var failure))
        {
            if (failure.Times <= 0) return null;
            if (_failures.TryUpdate(route, failure with { Times = failure.Times - 1 }, failure)) return failure;
        }
        return null;
    }
}
