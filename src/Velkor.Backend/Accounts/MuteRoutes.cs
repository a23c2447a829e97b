using Velkor.Backend.Queries;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Accounts;

/// <summary>Whose timeline somebody doesn't want to see. They may follow each other all the same.</summary>
internal static class MuteRoutes
{
    const int MostAtOnce = 100;

    public static void AddTo(RouteTable routes)
    {
        routes.Read("social://collector_timelines/muters", static (call, store) =>
        {
            var wanted = Query.Wanted(call.Body, "muted_profile_id");
            return new { CollectorTimelineMuters = MutedBy(store, call.Profile).Where(id => wanted?.Contains(id) != false).Select(static id => new { MutedProfileId = id }) };
        });
        routes.Change("social://collector_timelines/mute", static (call, store) =>
        {
            var people = call.Body.Map("preferences", static (map, person) => map.Flag(person));
            if (people.Count > MostAtOnce || people.ContainsKey(call.Profile)) throw Refusal.WrongField("preferences");
            foreach (var (person, on) in people)
            {
                if (Profile.Find(store, person) is null) throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such profile", person);
                if (on) store.Run("INSERT OR IGNORE INTO accounts_relations VALUES (?1, ?2, ?3, ?4)", call.Profile, Relations.Muted, person, call.Now);
                else store.Run("DELETE FROM accounts_relations WHERE profile_id = ?1 AND kind = ?2 AND target_id = ?3", call.Profile, Relations.Muted, person);
            }
            return null;
        });
    }

    public static List<string> MutedBy(Store store, string profile) =>
        store.All("SELECT target_id FROM accounts_relations WHERE profile_id = ?1 AND kind = ?2", static row => row.Text(0), profile, Relations.Muted);
}
