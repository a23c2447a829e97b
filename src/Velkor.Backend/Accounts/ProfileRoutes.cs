using Velkor.Backend.Queries;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Accounts;

internal static class ProfileRoutes
{
    public static void AddTo(RouteTable routes)
    {
        routes.Read("users://profiles/find_one", static (call, store) => FindOne(call, store, WantedId(call), Extras.None));
        routes.Read("users://profiles/find_one_with_options", static (call, store) => FindOne(call, store, WantedId(call), Extras.Read(call.Body)));
        routes.Read("users://profiles/find_one_with_social", FindOneWithSocial);
        routes.Read("users://profiles/find", static (call, store) => Answer(call, store, Find(call, store), Extras.None));
        routes.Read("users://profiles/find_with_options", static (call, store) => Answer(call, store, Find(call, store), Extras.Read(call.Body)));
        routes.Read("users://profiles/find_with_social", FindWithSocial);
        routes.Read("users://profiles/search_by_username", Search);
        routes.Read("users://profiles/associated_profiles", FindAssociated);
    }

    static string WantedId(Call call) => Query.Wanted(call.Body, "id")?[0] ?? throw Refusal.MissingField("id");

    static object FindOneWithSocial(Call call, Store store)
    {
        var relations = new List<string> { Relations.Followers };
        if (call.Body.FlagOrNone(Relations.Following) == true) relations.Add(Relations.Following);
        if (call.Body.FlagOrNone(Relations.Ignored) == true) relations.Add(Relations.Ignored);
        return FindOne(call, store, call.Body.Text("id"), new Extras(relations, WithSocial: true, WithStatus: false));
    }

    static object FindOne(Call call, Store store, string id, Extras extras)
    {
        var profile = Profile.Find(store, id) ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such profile");
        return new { Profile = Show(call, store, profile, extras) };
    }

    static Page<Profile> Find(Call call, Store store)
    {
        var records = Query.Wanted(call.Body, "id") is { } ids ? FindAll(store, ids) : Profile.InApp(store, call.App);
        return Query.Run(call.Body, records, Profile.Fields);
    }

    static object FindWithSocial(Call call, Store store)
    {
        var records = FindAll(store, call.Body.TextsOrNone("ids") ?? throw Refusal.MissingField("ids"));
        var extras = new Extras([Relations.Following, Relations.Followers], WithSocial: true, WithStatus: false);
        return Answer(call, store, Query.Run(call.Body, records, Profile.Fields), extras);
    }

    static IEnumerable<Profile> FindAll(Store store, IEnumerable<string> ids) => ids.Distinct().Select(id => Profile.Find(store, id)).OfType<Profile>();

    static object Search(Call call, Store store)
    {
        var text = call.Body.TextOrNone("user_name") ?? "";
        var search = new SearchWords(text);
        var found = call.Body.FlagOrNone("following_only") == true
            ? Profile.Related(store, call.Profile, Relations.Following).Where(profile => profile.UserName is { } name && search.AreIn(name))
            : text.Length > 0 ? Profile.Search(store, call.App, text) : Everybody(call, store);
        return Answer(call, store, Query.Run(call.Body, found, Profile.Fields), Extras.None with { WithStatus = true });
    }

    // Whoever looks for nobody in particular first sees those whom they know, and nobody with whom they could not trade because one has blocked the other.
    static IEnumerable<Profile> Everybody(Call call, Store store)
    {
        var known = Profile.Related(store, call.Profile, Relations.Following).Select(static profile => profile.Id).ToHashSet();
        var apart = Relations.Apart(store, call.Profile);
        return Profile.InApp(store, call.App).Where(profile => profile.Id != call.Profile && profile.UserName is not null && !apart.Contains(profile.Id)).OrderByDescending(profile => known.Contains(profile.Id));
    }

    static object FindAssociated(Call call, Store store)
    {
        var apps = call.Body.TextsOrNone("apps");
        // They are all the caller's own, whichever of them is signed in.
        return Profile.OfUser(store, Registry.UserOf(store, call.Profile))
            .Where(profile => apps is null || apps.Contains(profile.App))
            .ToDictionary(static profile => profile.App, static profile => profile.SeenBy(profile.Id));
    }

    static object Answer(Call call, Store store, Page<Profile> page, Extras extras) =>
        new { Profiles = page.Items.Select(profile => Show(call, store, profile, extras)), Count = page.Total };

    static object Show(Call call, Store store, Profile profile, Extras extras) => profile.SeenBy(
        call.ProfileOrNone,
        extras.WithStatus ? OnlineStatus.Of(store, profile, call.ProfileOrNone, call.Now) : null,
        extras.WithSocial ? SocialData.Of(store, profile.Id, call.ProfileOrNone, extras.Relations) : null);

    /// <summary>What a request wants to know beyond the profile itself.</summary>
    sealed record Extras(IReadOnlyList<string> Relations, bool WithSocial, bool WithStatus)
    {
        public static readonly Extras None = new([], WithSocial: false, WithStatus: false);

        public static Extras Read(Body body)
        {
            var relations = body.TextsOrNone("relationships") ?? [];
            return new Extras(relations, body.FlagOrNone("with_social") == true || relations.Count > 0, body.FlagOrNone("with_online_status") == true);
        }
    }
}
