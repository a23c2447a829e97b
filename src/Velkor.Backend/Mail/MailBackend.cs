using Velkor.Backend.Requests;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Mail;

/// <summary>The inbox: letters, some of them with a gift.</summary>
internal sealed class MailBackend : IFeature
{
    const string Instances = "mail://mail_instances/";

    public string Name => "letters";

    public IReadOnlyList<string> Migrations { get; } =
    [
        """
        CREATE TABLE letters_sent (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles, name TEXT NOT NULL, number INTEGER NOT NULL, sent_at INTEGER NOT NULL, opened_at INTEGER, removed_at INTEGER,
            PRIMARY KEY (profile_id, name, number)) WITHOUT ROWID
        """,
    ];

    public void AddRoutes(RouteTable routes)
    {
        routes.Read(Instances + "find_available", static (call, store) =>
            new { MailInstances = SentLetter.Of(store, call.Profile).Select(letter => letter.ToRecord(call.Profile, WorldCatalogue.Of(call.App), call.Language)) });
        routes.Change(Instances + "open", static (call, store) =>
            new { MailInstance = SentLetter.Open(store, call.Profile, IdIn(call), call.Now).ToRecord(call.Profile, WorldCatalogue.Of(call.App), call.Language) });
        routes.Change(Instances + "remove", static (call, store) => new { Count = SentLetter.Remove(store, call.Profile, IdIn(call), call.Now) });
        routes.Once(Instances + "claim", static (call, store) => new { RedemptionResponse = SentLetter.Claim(store, call.Profile, IdIn(call), call.Now) });
        routes.Read(Instances + "available_count", static (call, store) =>
            new { Count = SentLetter.Of(store, call.Profile).Count(static letter => letter.OpenedAt is null) }, method: "GET");
    }

    static string IdIn(Call call) => call.Body.Text("instance_id");
}
