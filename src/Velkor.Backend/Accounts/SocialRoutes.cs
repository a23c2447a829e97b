using Velkor.Backend.Queries;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Accounts;

internal static class SocialRoutes
{
    static readonly string[] Lists = [Relations.Followers, Relations.Following, Relations.Ignored];

    public static void AddTo(RouteTable routes)
    {
        routes.Change("users://social/follow", static (call, store) => Set(call, store, Relations.Following, call.Body.Flag("follow")));
        routes.Change("users://social/ignore", static (call, store) => Set(call, store, Relations.Ignored, call.Body.Flag("ignore")));
        routes.Read("users://social/get_social", GetSocial);
        routes.Read("users://social/search", Search);
    }

    static void Set(Call call, Store store, string relation, bool on)
    {
        var target = call.Body.Text("target_id");
        if (target == call.Profile) throw Refusal.WrongField("target_id");
        if (Profile.Find(store, target) is null) throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such profile");
        if (on && relation == Relations.Following && Relations.Exists(store, target, Relations.Ignored, call.Profile))
            throw new Refusal(ErrorCode.Forbidden, "This person can't be followed");
        Relations.Set(store, call.Profile, relation, target, on, call.Now);
        // Who is ignored also stops following.
        if (on && relation == Relations.Ignored) Relations.Set(store, target, Relations.Following, call.Profile, on: false, call.Now);
        call.Data.WriteBooleanValue(true);
    }

    static void GetSocial(Call call, Store store)
    {
        var id = call.Body.Text("id");
        Write(call, store, id, Lists.Where(list => call.Body.FlagOrNone(list) == true), "");
    }

    static void Search(Call call, Store store)
    {
        var relation = call.Body.Text("relationship");
        if (!Lists.Contains(relation)) throw Refusal.WrongField("relationship");
        Write(call, store, call.Body.Text("id"), [relation], call.Body.TextOrNone("search_term") ?? "");
    }

    static void Write(Call call, Store store, string id, IEnumerable<string> lists, string term)
    {
        var onlineOnly = call.Body.FlagOrNone("online_only_sort") == true;
        var total = 0;
        call.Data.WriteStartObject();
        SocialData.WriteTotals(call.Data, store, id);
        foreach (var list in lists.Where(list => SocialData.MaySee(list, id, call.ProfileOrNone)))
        {
            var found = Profile.Related(store, id, list).Where(profile =>
                (term.Length == 0 || profile.UserName?.Contains(term, StringComparison.OrdinalIgnoreCase) == true)
                && (!onlineOnly || OnlineStatus.Of(store, profile, call.ProfileOrNone, call.Now) == OnlineStatus.Online));
            var page = Query.Cut(call.Body, found);
            total += page.Total;
            SocialData.WriteList(call.Data, list, page.Items, call.ProfileOrNone);
        }
        call.Data.WriteNumber("count", total);
        call.Data.WriteEndObject();
    }
}
