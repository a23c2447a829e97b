using Velkor.Backend.Notifications;
using Velkor.Backend.Queries;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Trade;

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

    static object Set(Call call, Store store, string relation, bool on)
    {
        var target = call.Body.Text("target_id");
        if (target == call.Profile) throw Refusal.WrongField("target_id");
        if (Profile.Find(store, target) is null) throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such profile");
        if (on && relation == Relations.Following && Relations.Exists(store, target, Relations.Ignored, call.Profile))
            throw new Refusal(ErrorCode.Forbidden, "This person can't be followed");
        var isNew = on && !Relations.Exists(store, call.Profile, relation, target);
        Relations.Set(store, call.Profile, relation, target, on, call.Now);
        // their own page says how many follow them
        if (relation == Relations.Following) store.Tell(target, new { FollowersChanged = true });
        if (isNew && relation == Relations.Following) Message.Send(store, target, NotificationKind.FollowReceived, "profile", Profile.Find(store, call.Profile)?.UserName ?? "");
        if (!on || relation != Relations.Ignored) return true;
        // Who is ignored also stops following, and takes their offers along.
        Relations.Set(store, target, Relations.Following, call.Profile, on: false, call.Now);
        Trades.Part(store, call.Profile, target, call.Now);
        return true;
    }

    static object GetSocial(Call call, Store store)
    {
        var id = call.Body.Text("id");
        return Find(call, store, id, Lists.Where(list => call.Body.FlagOrNone(list) == true), "");
    }

    static object Search(Call call, Store store)
    {
        var relation = call.Body.Text("relationship");
        if (!Lists.Contains(relation)) throw Refusal.WrongField("relationship");
        return Find(call, store, call.Body.Text("id"), [relation], call.Body.TextOrNone("search_term") ?? "");
    }

    static object Find(Call call, Store store, string id, IEnumerable<string> lists, string term)
    {
        var (search, onlineOnly) = (new SearchWords(term), call.Body.FlagOrNone("online_only_sort") == true);
        var pages = SocialData.Visible(lists, id, call.ProfileOrNone)
            .ToDictionary(list => list, list => Query.Cut(call.Body, Profile.Related(store, id, list).Where(IsWanted)));
        return SocialData.Of(
            store, id, call.ProfileOrNone, pages.ToDictionary(page => page.Key, page => page.Value.Items), pages.Values.Sum(page => page.Total), call.Now);

        bool IsWanted(Profile profile) =>
            (search.IsEmpty || profile.UserName is { } name && search.AreIn(name))
            && (!onlineOnly || OnlineStatus.Of(store, profile, call.ProfileOrNone, call.Now) == OnlineStatus.Online);
    }
}
