using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Accounts;

/// <summary>What people decide about themselves, and their sign of life.</summary>
internal static class PreferenceRoutes
{
    public static void AddTo(RouteTable routes)
    {
        routes.Change("users://profiles/active", SetActive, method: "GET", quiet: true);
        routes.Change("users://profiles/set_online_status", SetOnlineStatus);
        routes.Change("users://profiles/toggle_email", SetEmailOptIn);
        routes.Read("users://profile_preferences/get_preferences", ReadPreferences);
        routes.Change("users://profile_preferences/set_preferences", SetPreferences);
    }

    static object? SetActive(Call call, Store store)
    {
        Mail.Letter.Greet(store, call.Profile, Profile.Find(store, call.Profile)!.ActiveAt, call.Now);
        store.Run("UPDATE accounts_profiles SET active_at = ?2 WHERE id = ?1", call.Profile, call.Now);
        return null;
    }

    static object SetOnlineStatus(Call call, Store store)
    {
        var preference = call.Body.Text("online_status_preference");
        if (!OnlineStatus.IsPreference(preference)) throw Refusal.WrongField("online_status_preference");
        store.Run("UPDATE accounts_profiles SET status_preference = ?2 WHERE id = ?1", call.Profile, preference);
        return new { Profile = Profile.Find(store, call.Profile)!.SeenBy(call.Profile) };
    }

    // Nothing takes the choice back.
    static object? SetEmailOptIn(Call call, Store store)
    {
        var choice = call.Body.FlagOrNone("email_opt_in");
        store.Run("UPDATE accounts_profiles SET email_opt_in = ?2 WHERE id = ?1", call.Profile, choice);
        store.Run("UPDATE accounts_users SET email_on = coalesce(?2, email_on) WHERE id = ?1", Registry.UserOf(store, call.Profile), choice);
        return null;
    }

    static object SetPreferences(Call call, Store store)
    {
        var privacy = call.Body.Part("privacy");
        store.Run(
            "UPDATE accounts_profiles SET data_tracking = ?2, personalized_ads = ?3, privacy_version = ?4 WHERE id = ?1",
            call.Profile, privacy.Flag("data_tracking"), privacy.Flag("personalized_ads"), privacy.TextOrNone("version") ?? "");
        return ReadPreferences(call, store);
    }

    static object ReadPreferences(Call call, Store store)
    {
        var privacy = store.First(
            "SELECT data_tracking, personalized_ads, privacy_version FROM accounts_profiles WHERE id = ?1 AND privacy_version IS NOT NULL",
            static row => new Privacy(row.Flag(0), row.Flag(1), row.Text(2)), call.Profile);
        return new { ProfilePreferences = new { ProfileId = call.Profile, Privacy = privacy } };
    }

    sealed record Privacy(bool DataTracking, bool PersonalizedAds, string Version);
}
