using Velkor.Backend.Contests;
using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Configuration;

/// <summary>
/// Values by which the app can be tuned without a new version. They come before the app's own settings. None is set at first; the controls
/// set them.
/// </summary>
internal sealed class ConfigurationBackend : IFeature
{
    const int DaysWithoutQuestions = 6;

    public string Name => "configuration";

    public IReadOnlyList<string> Migrations { get; } =
    [
        "CREATE TABLE configuration_values (section TEXT, key TEXT, value TEXT NOT NULL, PRIMARY KEY (section, key)) WITHOUT ROWID",
    ];

    public void AddRoutes(RouteTable routes) =>
        routes.Read("configuration://resources/get", static (call, store) => ReadAll(call, store), method: "GET", open: true);

    /// <summary>Sets a value, or takes it back when there is none.</summary>
    public static int Set(Store store, string section, string key, string? value) => value is null
        ? store.Run("DELETE FROM configuration_values WHERE section = ?1 AND key = ?2", section, key)
        : store.Run("INSERT INTO configuration_values VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET value = ?3", section, key, value);

    /// <summary>Nobody is asked how they like the latest update before there can have been one. Who asks is seldom known here: clients read this before they sign in.</summary>
    static IEnumerable<(string Section, string Key, string Value)> QuestionsFor(Call call, Store store) =>
        GameTime.AgeOf(store, call.App, call.Now) >= DaysWithoutQuestions ? [("UI", "Announcements", "true")] : [];

    // What follows from the state stands first: whatever is set by hand replaces it.
    static Dictionary<string, Dictionary<string, string>> ReadAll(Call call, Store store) => ContestSeasons.Until(store, call.Now).Concat(QuestionsFor(call, store)).Concat(store
        .All("SELECT section, key, value FROM configuration_values ORDER BY section, key", static row => (Section: row.Text(0), Key: row.Text(1), Value: row.Text(2))))
        .GroupBy(static value => value.Section)
        .ToDictionary(static section => section.Key, static section => section.GroupBy(static value => value.Key).ToDictionary(static value => value.Key, static value => value.Last().Value));
}
