using System.Text.Json;
using Velkor.Backend.Core;
using Velkor.Backend.Games;
using Velkor.Backend.Queries;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Contests;

/// <summary>Cards play: whatever the people on them do in their games brings points, and the best win something.</summary>
internal sealed class ContestsBackend : IFeature
{
    const string Definitions = "contests://contest_definitions/", Instances = "contests://contest_instances/", Boards = "leaderboards://leaderboard_entries/";

    public string Name => "contests";

    public IReadOnlyList<string> Migrations { get; } =
    [
        """
        CREATE TABLE contests_entries (
            id INTEGER PRIMARY KEY, profile_id TEXT NOT NULL REFERENCES accounts_profiles, contest TEXT NOT NULL, joined_at INTEGER NOT NULL,
            lineups TEXT NOT NULL,                      -- JSON, the present one at the end
            swaps INTEGER NOT NULL, is_settled INTEGER NOT NULL,
            place INTEGER,                              -- none while it runs, 0 when it was cancelled
            total REAL NOT NULL, claimed_at INTEGER,
            UNIQUE (profile_id, contest));
        CREATE INDEX contests_entries_contest ON contests_entries (contest, joined_at);
        CREATE INDEX contests_entries_running ON contests_entries (profile_id) WHERE place IS NULL;
        CREATE TABLE contests_milestones (
            entry INTEGER NOT NULL REFERENCES contests_entries, milestone INTEGER NOT NULL, claimed_at INTEGER NOT NULL, PRIMARY KEY (entry, milestone)) WITHOUT ROWID;
        CREATE TABLE contests_tables (contest TEXT PRIMARY KEY, entries TEXT NOT NULL) WITHOUT ROWID; -- JSON, of those that are over
        CREATE TABLE contests_changes (contest TEXT PRIMARY KEY, places INTEGER, cancelled_at INTEGER) WITHOUT ROWID;
        """,
        """
        ALTER TABLE contests_entries ADD best REAL NOT NULL DEFAULT 0; -- the most points there were at any time; only known when it is over
        UPDATE contests_entries SET best = total;
        """,
    ];

    public void AddRoutes(RouteTable routes)
    {
        routes.Read(Definitions + "eligible", FindDefinitions);
        routes.Once(Instances + "join", static (call, store) =>
        {
            var id = call.Body.Text("contest_definition_id");
            Participation.Join(store, call.Profile, id, call.Now);
            return new { ContestDefinitions = new[] { ContestRecords.Of(store, Contest.Find(WorldCatalogue.Of(call.App), id)!, call.Language, call.Now) } };
        });
        routes.Read(Instances + "find", FindInstances);
        routes.Read(Instances + "find_instances", FindInstances);
        routes.Change(Instances + "update_lineup", static (call, store) =>
        {
            Participation.ChangeLineup(store, call.Profile, call.Body.Text("contest_instance_id"), ReadLineup(call.Body), call.Now);
            return null;
        });
        routes.Once(Instances + "claim", static (call, store) => new { RedemptionResponse = Participation.Claim(store, call.Profile, call.Body.Text("id"), call.Now) });
        routes.Once("contests://contest_milestone_instances/claim", static (call, store) => new
        {
            RedemptionResponse = Participation.ClaimMilestone(store, call.Profile, call.Body.Text("contest_instance_id"), call.Body.Text("contest_milestone_id"), call.Now),
        });
        routes.Read(Instances + "claimable_count", static (call, store) => new { Count = CountClaimable(call, store) }, method: "GET");
        routes.Read("contests://games/find", static (call, _) => GameRecords.Find(call));
        routes.Read("statistics://game_stats/find", static (call, _) => GameRecords.FindScores(call));
        routes.Read(Boards + "get", static (call, store) =>
            call.Body.Part("filter_fields").TextOrNone("type") == HeatIndex.BoardType ? HeatIndex.BoardFor(call) : ContestBoard.Show(call, store));
        routes.Read(Boards + "jump_to", ContestBoard.JumpTo);
    }

    public void AddDueWork(Agenda agenda)
    {
        agenda.Register(ContestEnd.Work, static (store, due) => ContestEnd.Finish(store, due.Subject, due.Now));
        agenda.Register(ContestNews.Play, ContestNews.Watch);
    }

    /// <summary>Those that can still be entered, and any that is named.</summary>
    static object FindDefinitions(Call call, Store store)
    {
        Participation.CheckMember(store, call.Profile);
        var world = WorldCatalogue.Of(call.App);
        var joined = Entry.Of(store, world, call.Profile).Select(static entry => entry.Contest.Id).ToHashSet();
        var found = Query.Wanted(call.Body, "id") is { } ids
            ? ids.Distinct().Select(id => Contest.Find(world, id)).OfType<Contest>().Where(contest => contest.Opens <= call.Now)
            : Contest.OpenIn(world, call.Now).Where(contest => !joined.Contains(contest.Id));
        var fields = new Fields<Contest>()
            .Add("id", static contest => contest.Id)
            .Add("status", contest => ContestChange.Of(store, contest).IsCancelled ? ContestStatus.Cancelled : contest.StatusAt(call.Now))
            .Add("season", static contest => contest.Season)
            .Add("contest_start", static contest => contest.Start);
        return new { ContestDefinitions = Query.Run(call.Body, found, fields).Items.Select(contest => ContestRecords.Of(store, contest, call.Language, call.Now)) };
    }

    /// <summary>Only the person's own: nobody sees what others have put up.</summary>
    static object FindInstances(Call call, Store store)
    {
        var page = Query.Run(call.Body, Entry.Of(store, WorldCatalogue.Of(call.App), call.Profile), Entry.FieldsAt(store, call.Now));
        var isOne = Query.Wanted(call.Body, "contest_definition_id") is { Count: 1 };
        return new { ContestInstances = page.Items.Select(entry => ContestRecords.Of(store, entry, call.Language, call.Now, isOne)), TotalCount = page.Total };
    }

    static int CountClaimable(Call call, Store store) =>
        Entry.Of(store, WorldCatalogue.Of(call.App), call.Profile).Sum(entry => Participation.CountWaiting(store, entry, call.Now));

    // By player, and by card: in which slots it stands.
    static Dictionary<int, string> ReadLineup(Body body)
    {
        var cards = new Dictionary<int, string>();
        foreach (var (card, slots) in body.Map("lineup", static (players, player) => players.Part(player).Map("definition_ids", static (ids, card) => ids.Member(card))).Values.SelectMany(static player => player))
        {
            if (slots is not { ValueKind: JsonValueKind.Array }) throw Refusal.WrongField("definition_ids");
            foreach (var slot in slots.Value.EnumerateArray())
                if (slot.ValueKind != JsonValueKind.Number || !slot.TryGetInt32(out var number) || !cards.TryAdd(number, card)) throw Refusal.WrongField("definition_ids");
        }
        return cards;
    }
}
