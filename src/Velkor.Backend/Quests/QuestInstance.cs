using Velkor.Backend.Accounts;
using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Quests;

/// <summary>A quest in one of its periods, and how far somebody is with it. It has no row before they have begun.</summary>
internal sealed record QuestInstance(Quest Quest, Period Period, int Left, DateTimeOffset? ClaimedAt)
{
    string Id => $"{Quest.Id}.{Period.Number}";

    public bool IsClaimable => Left == 0 && ClaimedAt is null;

    /// <summary>Those of the running periods, after those that somebody has finished before and not fetched.</summary>
    public static IReadOnlyList<QuestInstance> Of(Store store, string profile, DateTimeOffset now)
    {
        var begun = store.All(
            "SELECT quest_id, period, remaining, claimed_at FROM quests_progress WHERE profile_id = ?1 AND (period IN (0, ?2, ?3, ?4) OR (remaining = 0 AND claimed_at IS NULL))",
            static row => (Id: row.Text(0), Number: (int)row.Number(1), Left: (int)row.Number(2), ClaimedAt: row.TimeOrNone(3)),
            profile, Period.At(Periodicity.Daily, now).Number, Period.At(Periodicity.Weekly, now).Number, Period.At(Periodicity.Monthly, now).Number)
            .Join(Quest.All, static row => row.Id, static quest => quest.Id,
                static (row, quest) => new QuestInstance(quest, new Period(quest.Periodicity, row.Number), row.Left, row.ClaimedAt)).ToList();
        var isGuest = Profile.Find(store, profile)?.AuthType == AuthType.Guest;
        var running = Quest.All.Where(quest => !isGuest || !quest.IsForMembers).Select(quest => new QuestInstance(quest, Period.At(quest.Periodicity, now), quest.Count, null)).ToList();
        return
        [
            .. begun.Where(quest => quest.IsClaimable && running.TrueForAll(other => other.Id != quest.Id)),
            .. running.Select(quest => begun.Find(other => other.Id == quest.Id) ?? quest),
        ];
    }

    /// <summary>Counts what somebody did.</summary>
    public static void Hear(Store store, Deed deed)
    {
        foreach (var quest in Quest.All.Where(quest => quest.Deed == deed.Kind))
            store.Run(
                "INSERT INTO quests_progress VALUES (?1, ?2, ?3, max(0, ?4 - ?5), NULL) ON CONFLICT DO UPDATE SET remaining = max(0, remaining - ?5)",
                deed.Profile, Period.At(quest.Periodicity, deed.At).Number, quest.Id, quest.Count, deed.Count);
    }

    /// <summary>Pays a finished quest. Nobody is paid twice.</summary>
    public static Payload Claim(Store store, string profile, string id, DateTimeOffset now)
    {
        var quest = Of(store, profile, now).FirstOrDefault(quest => quest.Id == id && quest.IsClaimable)
            ?? throw new Refusal(ErrorCode.MissionNotClaimable, "There is nothing to fetch for this", id);
        store.Run("UPDATE quests_progress SET claimed_at = ?4 WHERE profile_id = ?1 AND period = ?2 AND quest_id = ?3", profile, quest.Period.Number, quest.Quest.Id, now);
        Track.Note(store, new Deed(profile, DeedKind.FinishedMission, [quest.Quest.Id], now));
        return Grant.Pay(store, profile, quest.RewardIn(WorldCatalogue.Of(Registry.AppOf(store, profile))), $"mission {id}", now);
    }

    public object ToRecord(World world) => new
    {
        Id,
        QuestDefinitionId = Quest.Id,
        Status = ClaimedAt is not null ? "claimed" : IsClaimable ? "claimable" : "in_progress",
        CompletedAt = ClaimedAt,
        TaskInstances = new[]
        {
            new { CompletedCount = Quest.Count - Left, TaskDefinition = new { RequiredCount = Quest.Count, TrackedType = Quest.Deed.Words().OfMissions } },
        },
        QuestDefinition = new
        {
            Quest.Id, App = world.Edition, Periodicity = NameOf(Quest.Periodicity), Reoccuring = !Quest.IsFirstStep, IsFtue = Quest.IsFirstStep,
            Redeemable = RewardIn(world), DeepLink = Quest.Link,
        },
    };

    public static string NameOf(Periodicity periodicity) => periodicity.ToString().ToLowerInvariant();

    Bundle RewardIn(World world) => Quest.Reward.In(world, Week.Of(Period.Begins).Number);
}
