using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using Velkor.Backend.Core;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Accounts;

/// <summary>
/// Signs people in and keeps them signed in. A refresh token is exchanged for a new pair; the old one goes on giving that
/// same pair for a while, and until the new one has been exchanged in its turn, so that a lost answer, or an app that was
/// killed before it stored the pair, ends no session. A guest has no other way back to their collection.
/// </summary>
internal sealed class Sessions(AccessTokens tokens, byte[] secret, RandomSource random, TokenLifetimes lifetimes)
{
    static readonly TimeSpan Grace = TimeSpan.FromMinutes(10);

    /// <summary>Starts a session and answers with its tokens.</summary>
    public object Start(Call call, Store store, string profile)
    {
        var (access, refresh) = Start(store, profile, call.Now);
        return Tokens(profile, access, refresh);
    }

    /// <summary>Starts a session for somebody whose token is worth nothing here: for a guest always, and for others when they were signed in here.</summary>
    /// <param name="lost">The token. One that is known has run out, and then its owner has to sign in.</param>
    public (string Access, string Refresh)? StartAgain(Store store, string profile, string lost, DateTimeOffset now) =>
        IsGuest(store, profile) || (lost != "" && !IsKnown(store, lost) && WasHere(store, profile, now)) ? Start(store, profile, now) : null;

    static bool IsGuest(Store store, string profile) => store.Any(
        "SELECT 1 FROM accounts_profiles JOIN accounts_users ON accounts_users.id = user_id WHERE accounts_profiles.id = ?1 AND auth_type = ?2",
        profile, AuthType.Guest);

    static bool IsKnown(Store store, string token) => store.Any("SELECT 1 FROM accounts_sessions WHERE token = ?1", KeyOf(token));

    bool WasHere(Store store, string profile, DateTimeOffset now) =>
        store.First("SELECT max(issued_at) FROM accounts_sessions WHERE profile_id = ?1", static row => row.TimeOrNone(0), profile) is { } last
        && now - last < lifetimes.Refresh;

    /// <summary>Whether a refresh token can be exchanged.</summary>
    public bool IsAccepted(Store store, string token, DateTimeOffset now) => Find(store, KeyOf(token), now) is not null;

    public object Refresh(Call call, Store store)
    {
        var token = call.Body.Text("refresh_token");
        var key = KeyOf(token);
        var session = Find(store, key, call.Now) ?? throw new Refusal(ErrorCode.RefreshTokenExpired, "Sign in again");
        if (call.Body.FlagOrNone("only_guest") == true && !IsGuest(store, session.Profile)) throw new Refusal(ErrorCode.RefreshTokenExpired, "The guest has an account by now");

        // The next token follows from this one, so the same pair can be given again without being stored anywhere.
        var next = Base64Url.EncodeToString(HMACSHA256.HashData(secret, Encoding.UTF8.GetBytes(token)));
        if (session.ExchangedAt is null) Exchange(call, store, key, next, session.Profile);
        var access = tokens.Issue(session.Profile, session.ExchangedAt ?? call.Now);
        if (tokens.Check(access, call.Now) is null) access = tokens.Issue(session.Profile, call.Now);
        return Tokens(session.Profile, access, next);
    }

    (string Access, string Refresh) Start(Store store, string profile, DateTimeOffset now)
    {
        var refresh = Base64Url.EncodeToString(random.Bytes(32));
        Add(store, refresh, profile, now);
        return (tokens.Issue(profile, now), refresh);
    }

    Session? Find(Store store, byte[] key, DateTimeOffset now)
    {
        var session = store.First(
            """
            SELECT old.profile_id, old.issued_at, old.exchanged_at, new.exchanged_at IS NOT NULL
            FROM accounts_sessions old LEFT JOIN accounts_sessions new ON new.token = old.successor WHERE old.token = ?1
            """,
            static row => new Session(row.Text(0), row.Time(1), row.TimeOrNone(2), row.Flag(3)), key);
        return session is null || now - session.IssuedAt >= lifetimes.Refresh || IsSpent(session, now) ? null : session;
    }

    static bool IsSpent(Session session, DateTimeOffset now) => session.IsFollowed && now - session.ExchangedAt > Grace;

    static void Exchange(Call call, Store store, byte[] key, string next, string profile)
    {
        Add(store, next, profile, call.Now);
        store.Run("UPDATE accounts_sessions SET exchanged_at = ?2, successor = ?3 WHERE token = ?1", key, call.Now, KeyOf(next));
        store.Run(
            """
            DELETE FROM accounts_sessions WHERE profile_id = ?1 AND exchanged_at < ?2
                AND successor IN (SELECT token FROM accounts_sessions WHERE exchanged_at IS NOT NULL)
            """,
            profile, call.Now - Grace);
    }

    static void Add(Store store, string token, string profile, DateTimeOffset now) => store.Run(
        "INSERT INTO accounts_sessions (token, profile_id, issued_at) VALUES (?1, ?2, ?3)", KeyOf(token), profile, now);

    static byte[] KeyOf(string token) => SHA256.HashData(Encoding.UTF8.GetBytes(token));

    static object Tokens(string profile, string access, string refresh) => new { ProfileId = profile, Jwt = access, RefreshJwt = refresh };

    sealed record Session(string Profile, DateTimeOffset IssuedAt, DateTimeOffset? ExchangedAt, bool IsFollowed);
}
