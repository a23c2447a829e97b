using Velkor.Backend.Core;
using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Accounts;

/// <summary>Who has an account. A person has one account and in each edition a profile of its own.</summary>
internal sealed class Registry(RandomSource random)
{
    public string AddUser(Store store, string authType)
    {
        var id = random.Id();
        // nobody gets mail before they have asked for it
        store.Run("INSERT INTO accounts_users (id, auth_type, email_on) VALUES (?1, ?2, 0)", id, authType);
        return id;
    }

    /// <summary>The person's profile in an edition; it is made when they come there for the first time.</summary>
    public string ProfileIn(Store store, string app, string user, DateTimeOffset now)
    {
        var known = store.First("SELECT id FROM accounts_profiles WHERE user_id = ?1 AND app = ?2", static row => row.Text(0), user, app);
        if (known is not null) return known;
        var id = random.Id();
        store.Run("INSERT INTO accounts_profiles (id, user_id, app, created_at, coins, gems, active_at) VALUES (?1, ?2, ?3, ?4, 0, 0, ?4)", id, user, app, now);
        store.Agenda!.Wake(store, app, now);
        Welcome.Give(store, id, app, now);
        return id;
    }

    /// <summary>The edition that a profile belongs to.</summary>
    public static string AppOf(Store store, string profile) =>
        store.First("SELECT app FROM accounts_profiles WHERE id = ?1", static row => row.Text(0), profile) ?? throw Gone();

    public static string UserOf(Store store, string profile) =>
        store.First("SELECT user_id FROM accounts_profiles WHERE id = ?1", static row => row.Text(0), profile)
        ?? throw Gone();

    /// <summary>The language in which the person reads.</summary>
    public static string LanguageOf(Store store, string profile) =>
        Languages.Known(store.First("SELECT coalesce(language, '') FROM accounts_users WHERE id = ?1", static row => row.Text(0), UserOf(store, profile)) ?? "");

    static Refusal Gone() => new(ErrorCode.TokenExpired, "This profile no longer exists");

    public static Account? FindByIdentity(Store store, string authType, string identity) => store.First(
        "SELECT id, user_name, password FROM accounts_users WHERE auth_type = ?1 AND identity = ?2", Account.Read, authType, identity);

    /// <summary>Finds an account of our own by user name or e-mail address.</summary>
    public static Account? FindByName(Store store, string name) => store.First(
        "SELECT id, user_name, password FROM accounts_users WHERE auth_type = 'qurel' AND (name_key = ?1 OR email_key = ?1)",
        Account.Read, Names.KeyOf(name));
}

internal sealed record Account(string Id, string? UserName, string? Password)
{
    public static Account Read(Row row) => new(row.Text(0), row.TextOrNone(1), row.TextOrNone(2));
}
