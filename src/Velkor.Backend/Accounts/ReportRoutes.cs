using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Accounts;

/// <summary>What people report about others, for whoever looks after the server.</summary>
internal static class ReportRoutes
{
    public const string Script = """
        CREATE TABLE accounts_reports (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles,
            target_id TEXT NOT NULL REFERENCES accounts_profiles,
            reasons TEXT NOT NULL,              -- with blanks between
            notes TEXT NOT NULL,
            at INTEGER NOT NULL);
        CREATE INDEX accounts_reports_profile ON accounts_reports (profile_id, target_id, at);
        """;

    const int LongestNote = 256;
    static readonly TimeSpan same = TimeSpan.FromMinutes(1);
    static readonly IReadOnlyList<string> known = ["image", "bully", "spam", "scam", "speech", "other"];

    public static void AddTo(RouteTable routes) => routes.Change("users://profiles/report", Report);

    static object Report(Call call, Store store)
    {
        var (target, reasons, notes) = (call.Body.Text("profile_id"), call.Body.TextsOrNone("reasons") ?? [], call.Body.TextOrNone("notes") ?? "");
        if (target == call.Profile) throw Refusal.WrongField("profile_id");
        if (reasons.Count == 0 || reasons.Any(reason => !known.Contains(reason))) throw Refusal.WrongField("reasons");
        if (notes.Length > LongestNote) throw Refusal.WrongField("notes");
        if (Profile.Find(store, target) is null) throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such profile");
        // whoever presses twice reports once
        if (!store.Any("SELECT 1 FROM accounts_reports WHERE profile_id = ?1 AND target_id = ?2 AND at > ?3", call.Profile, target, call.Now - same))
            store.Run("INSERT INTO accounts_reports VALUES (?1, ?2, ?3, ?4, ?5)", call.Profile, target, string.Join(' ', reasons.Distinct()), notes, call.Now);
        return new { StatusCode = 200, StatusMsg = "" };
    }
}
