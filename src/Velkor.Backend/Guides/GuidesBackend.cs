using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Guides;

/// <summary>Which walks through the app somebody is offered, and how far they got in them.</summary>
internal sealed class GuidesBackend : IFeature
{
    const string Guides = "campaigns://guide/";

    public string Name => "guides";

    public IReadOnlyList<string> Migrations { get; } =
    [
        """
        CREATE TABLE guides_progress (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles, guide TEXT NOT NULL, last_step INTEGER NOT NULL, ended_at INTEGER,
            PRIMARY KEY (profile_id, guide)) WITHOUT ROWID
        """,
    ];

    public void AddRoutes(RouteTable routes)
    {
        routes.Read(Guides + "get_available_definitions", Offer, method: "GET");
        // that somebody has begun is known from their first report
        routes.Read(Guides + "start", Offer);
        routes.Change(Guides + "step_completed", static (call, store) => new
        {
            LastStepCompleted = Known(call.Body.Text("guide_definition_id"))
                .Report(store, call.Profile, call.Body.Count("step_completed"), call.Body.Flag("completed"), call.Now),
        });
        routes.Change(Guides + "skip", static (call, store) =>
        {
            Known(call.Body.Text("guide_type")).End(store, call.Profile, call.Now);
            return new { Skipped = true, Status = 0 };
        });
    }

    static object Offer(Call call, Store store) => new { GuideDefinitions = Guide.DueFor(store, call.Profile, call.Now).Select(guide => guide.ToRecord(call.App)) };

    static Guide Known(string name) => Guide.Find(name) ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such guide", name);
}
