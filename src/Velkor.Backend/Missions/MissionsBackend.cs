using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Missions;

/// <summary>Missions: what to do in a day, a week, a month or once, and what it brings.</summary>
internal sealed class MissionsBackend : IFeature
{
    const string Instances = "quests://quest_instances/";

    public string Name => "quests";

    public IReadOnlyList<string> Migrations { get; } =
    [
        """
        CREATE TABLE quests_progress (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles, period INTEGER NOT NULL, quest_id TEXT NOT NULL, remaining INTEGER NOT NULL, claimed_at INTEGER,
            PRIMARY KEY (profile_id, period, quest_id)) WITHOUT ROWID;
        CREATE INDEX quests_progress_claimable ON quests_progress (profile_id) WHERE remaining = 0 AND claimed_at IS NULL;
        """,
        """
        ALTER TABLE quests_progress ADD COLUMN finished_at INTEGER;
        UPDATE quests_progress SET finished_at = coalesce(claimed_at, (SELECT active_at FROM accounts_profiles WHERE id = profile_id)) WHERE remaining = 0;
        DROP INDEX quests_progress_claimable;
        CREATE INDEX quests_progress_finished ON quests_progress (profile_id, finished_at) WHERE finished_at IS NOT NULL AND claimed_at IS NULL;
        """,
    ];

    public void AddRoutes(RouteTable routes)
    {
        // there is nothing to generate: what is to be done follows from the day
        routes.Read(Instances + "generate", static (_, _) => null);
        routes.Read(Instances + "quests_for_profile", static (call, store) => new
        {
            QuestInstances = MissionInstance.Of(store, call.Profile, call.Now).Select(mission => mission.ToRecord(WorldCatalogue.Of(call.App), call.Language, call.Now)),
            TimeLeft = new[] { Periodicity.Daily, Periodicity.Weekly, Periodicity.Monthly }
                .ToDictionary(MissionInstance.NameOf, kind => (int)Math.Ceiling((Period.At(kind, call.Now).Ends - call.Now).TotalSeconds)),
        });
        routes.Read(Instances + "claimable_count", static (call, store) => new { Count = MissionInstance.Of(store, call.Profile, call.Now).Count(static mission => mission.IsClaimable) });
        routes.Once(Instances + "claim", static (call, store) =>
            new { RedemptionResponse = MissionInstance.Claim(store, call.Profile, call.Body.Text("quest_instance_id"), call.Now) });
    }

    public void Hear(Store store, Deed deed) => MissionInstance.Hear(store, deed);
}
