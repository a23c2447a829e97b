using System.Text.Json;
using Velkor.Backend.Accounts;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Notifications;

/// <summary>Short messages to people's devices, and which of them somebody wants.</summary>
internal sealed class NotificationsBackend : IFeature
{
    const string Preferences = "users://notification_preferences/";

    public string Name => "news";

    public IReadOnlyList<string> Migrations { get; } =
    [
        """
        CREATE TABLE news_devices (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles, device_id TEXT NOT NULL, token TEXT NOT NULL, PRIMARY KEY (profile_id, device_id)) WITHOUT ROWID;
        CREATE TABLE news_muted (profile_id TEXT NOT NULL REFERENCES accounts_profiles, kind TEXT NOT NULL, PRIMARY KEY (profile_id, kind)) WITHOUT ROWID;
        """,
    ];

    public void AddRoutes(RouteTable routes)
    {
        routes.Change(Preferences + "register", Register, quiet: true);
        routes.Read(Preferences + "get_notification_settings", GetSettings, method: "GET");
        routes.Change(Preferences + "update_settings", UpdateSettings);
    }

    static object? Register(Call call, Store store)
    {
        store.Run("INSERT OR REPLACE INTO news_devices VALUES (?1, ?2, ?3)", call.Profile, call.Body.Text("device_id"), call.Body.Text("token"));
        store.Run("UPDATE accounts_users SET language = ?2 WHERE id = ?1", Registry.UserOf(store, call.Profile), call.Language);
        return null;
    }

    static object GetSettings(Call call, Store store)
    {
        var muted = store.All("SELECT kind FROM news_muted WHERE profile_id = ?1", static row => row.Text(0), call.Profile).ToHashSet();
        return new
        {
            NotificationPreference = new
            {
                Id = call.Profile,
                NotificationSettings = Enum.GetNames<NotificationKind>().ToDictionary(NameOf, kind => !muted.Contains(kind)),
            },
        };
    }

    static object UpdateSettings(Call call, Store store)
    {
        var settings = call.Body.Part("settings");
        var kinds = Enum.GetNames<NotificationKind>();
        foreach (var kind in kinds)
        {
            // an app tells only of those that it has a switch for
            if (settings.FlagOrNone(NameOf(kind)) is not { } isWanted) continue;
            if (isWanted) store.Run("DELETE FROM news_muted WHERE profile_id = ?1 AND kind = ?2", call.Profile, kind);
            else store.Run("INSERT OR IGNORE INTO news_muted VALUES (?1, ?2)", call.Profile, kind);
        }
        return new { Count = kinds.Length };
    }

    static string NameOf(string kind) => JsonNamingPolicy.SnakeCaseLower.ConvertName(kind);
}
