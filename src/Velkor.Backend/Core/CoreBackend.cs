using Velkor.Backend.Requests;

namespace Velkor.Backend.Core;

/// <summary>What everything else stands on: request marks, the agenda, mails, and the pings of an app that opens or returns.</summary>
internal sealed class CoreBackend : IFeature
{
    const string ForgetNonces = "core.forget-nonces";

    public string Name => "core";

    public IReadOnlyList<string> Migrations { get; } =
    [
        """
        CREATE TABLE core_secrets (name TEXT PRIMARY KEY, value BLOB NOT NULL) WITHOUT ROWID;
        CREATE TABLE core_nonces (signed_at INTEGER NOT NULL, nonce BLOB NOT NULL);
        CREATE TABLE core_agenda (id INTEGER PRIMARY KEY, due_at INTEGER NOT NULL, kind TEXT NOT NULL, subject TEXT NOT NULL);
        CREATE INDEX core_agenda_due ON core_agenda (due_at, id);
        CREATE TABLE core_mails (
            id INTEGER PRIMARY KEY, sent_at INTEGER NOT NULL, recipient TEXT NOT NULL, subject TEXT NOT NULL, text TEXT NOT NULL);
        INSERT INTO core_agenda (due_at, kind, subject) VALUES (0, 'core.forget-nonces', '');
        """,
        "CREATE INDEX core_mails_recipient ON core_mails (recipient, id)",
        """
        ALTER TABLE core_agenda ADD COLUMN added_at INTEGER NOT NULL DEFAULT 0;
        UPDATE core_agenda SET added_at = due_at - 3600000; -- until now there was only work of every hour
        """,
        """
        CREATE TABLE core_answers (profile_id TEXT NOT NULL, press TEXT NOT NULL, answer TEXT NOT NULL, at INTEGER NOT NULL, PRIMARY KEY (profile_id, press)) WITHOUT ROWID;
        CREATE INDEX core_answers_at ON core_answers (profile_id, at);
        """,
    ];

    public void AddRoutes(RouteTable routes)
    {
        routes.Read("discovery://maintenance_mode", static (_, _) => null, method: "GET", open: true);
        routes.Read("discovery://on_app_opened", static (call, _) => new { CurrentTs = call.Now }, method: "GET", open: true);
        routes.Read("discovery://on_app_focus", static (call, _) => new { CurrentTs = call.Now }, method: "GET", open: true);
    }

    public void AddDueWork(Agenda agenda) => agenda.Register(
        ForgetNonces,
        static (store, due) => Nonces.Forget(store, due.Now.ToUnixTimeSeconds() - (2 * RequestGuard.Window)),
        static now => now.AddHours(1));
}
