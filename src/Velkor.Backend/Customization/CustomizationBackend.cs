using System.Text.Json;
using Velkor.Backend.Accounts;
using Velkor.Backend.Economy;
using Velkor.Backend.Queries;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Customization;

/// <summary>Faces and titles: which there are, and who shows which.</summary>
internal sealed class CustomizationBackend : IFeature
{
    const string Instances = "users://customization_instances/";

    public string Name => "customization";

    public IReadOnlyList<string> Migrations { get; } =
    [
        """
        CREATE TABLE customization_choices (
            profile_id TEXT PRIMARY KEY REFERENCES accounts_profiles, avatar TEXT, title1 TEXT, title2 TEXT) WITHOUT ROWID;
        """,
    ];

    public void AddRoutes(RouteTable routes)
    {
        routes.Read("users://customization_definitions/find_available", static (call, store) =>
        {
            var world = WorldCatalogue.Of(call.App);
            var next = Prizes.NextOf(store, call.Profile, Week.Of(call.Now));
            return new { CustomizationDefinitions = LookCatalogue.Of(world).All.Select(look => look.ToRecord(world, call.Language, next.TryGetValue(look.Id, out var giver) ? giver : null)) };
        });
        routes.Read(Instances + "find", static (call, store) => new
        {
            CustomizationInstances = (Query.Wanted(call.Body, "profile_id") ?? []).Distinct()
                .Select(id => Profile.Find(store, id)).OfType<Profile>().Select(profile => profile.Looks.SeenBy(call.Profile)),
        });
        routes.Read(Instances + "find_create", static (call, store) => Answer(call, store));
        routes.Change(Instances + "select", Select);
    }

    static object Select(Call call, Store store)
    {
        var (kinds, ids) = (TextsOf(call.Body, "customization_type"), TextsOf(call.Body, "customization_selection"));
        if (kinds.Count != ids.Count) throw Refusal.WrongField("customization_selection");
        var before = LooksOf(store, call.Profile);
        var chosen = kinds.Zip(ids).Aggregate(before, static (looks, choice) => looks.With(choice.First, choice.Second));
        if (chosen != before)
        {
            chosen.Keep(store);
            Track.Note(store, new Deed(call.Profile, DeedKind.ChangedLooks, ids, call.Now) { Count = 1 });
        }
        return Answer(call, store);
    }

    static object Answer(Call call, Store store) => new { CustomizationInstance = LooksOf(store, call.Profile).SeenBy(call.Profile) };

    static Looks LooksOf(Store store, string profile) => Profile.Find(store, profile)!.Looks;

    // One text, or a list of them.
    static IReadOnlyList<string> TextsOf(Body body, string name) =>
        body.Member(name) is { ValueKind: JsonValueKind.Array } ? body.TextsOrNone(name)! : [body.TextOrNone(name) ?? ""];
}
