using Velkor.Backend.Accounts;
using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Missions;

/// <summary>A mission in one of its periods, and how far somebody is with it. It has no row before they have begun.</summary>
internal sealed record MissionInstance(Mission Mission, Period Period, int Left, DateTimeOffset? FinishedAt, DateTimeOffset? ClaimedAt)
{
    /// <summary>So many that take turns are given at a time.</summary>
    const int AtOnce = 3;

    /// <summary>What was finished can be fetched for so much longer than its time.</summary>
    static readonly TimeSpan respite = TimeSpan.FromDays(7);

    static readonly TimeSpan longestPeriod = TimeSpan.FromDays(31);

    string Id => $"{Mission.Id}.{Period.Number}";

    public bool IsClaimable => Left == 0 && ClaimedAt is null;

    /// <summary>What somebody is asked to do now, after what they have finished before and not fetched.</summary>
    public static IReadOnlyList<MissionInstance> Of(Store store, string profile, DateTimeOffset now)
    {
        var given = Given(store, profile, now);
        var finished = Read(store, "finished_at > ?2 AND claimed_at IS NULL", profile, now - longestPeriod - respite);
        return
        [
            .. finished.Where(mission => given.TrueForAll(other => other.Id != mission.Id) && mission.Period.Ends + respite > now),
            .. given,
        ];
    }

    /// <summary>
    /// Those of the running periods. Some take turns, so that each new thing is asked for on a day of its own, counted from the person's first. What was
    /// begun stays, whatever has changed since.
    /// </summary>
    static List<MissionInstance> Given(Store store, string profile, DateTimeOffset now)
    {
        var person = Profile.Find(store, profile) ?? throw new Refusal(ErrorCode.TokenExpired, "This profile no longer exists");
        var begun = Read(store, "period IN (0, ?2, ?3, ?4)", profile,
            Period.At(Periodicity.Daily, now).Number, Period.At(Periodicity.Weekly, now).Number, Period.At(Periodicity.Monthly, now).Number)
            .FindAll(mission => mission.Period == Period.At(mission.Mission.Periodicity, now));
        var possible = Mission.All.Where(mission => mission.CanBeDoneBy(person)).ToList();
        var chosen = begun.Select(static mission => mission.Mission).Concat(possible.Where(static mission => !mission.TakesTurns)).ToHashSet();
        foreach (var kind in possible.Where(static mission => mission.TakesTurns).GroupBy(static mission => mission.Periodicity))
        {
            var (all, turn) = (kind.ToList(), Math.Max(0, Period.At(kind.Key, now).Number - Period.At(kind.Key, person.CreatedAt).Number));
            var next = Enumerable.Range(turn * AtOnce % all.Count, all.Count).Select(place => all[place % all.Count]).Where(mission => !chosen.Contains(mission));
            chosen.UnionWith(next.Take(AtOnce - chosen.Count(mission => mission.TakesTurns && mission.Periodicity == kind.Key)).ToList());
        }
        return [.. Mission.All.Where(chosen.Contains).Select(mission =>
            begun.Find(other => other.Mission == mission) ?? new MissionInstance(mission, Period.At(mission.Periodicity, now), mission.Count, null, null))];
    }

    static List<MissionInstance> Read(Store store, string which, params ReadOnlySpan<object?> values) =>
    [
        .. store.All(
            $"SELECT quest_id, period, remaining, finished_at, claimed_at FROM quests_progress WHERE profile_id = ?1 AND {which}",
            static row => (Id: row.Text(0), Number: (int)row.Number(1), Left: (int)row.Number(2), FinishedAt: row.TimeOrNone(3), ClaimedAt: row.TimeOrNone(4)), values)
            .Join(Mission.All, static row => row.Id, static mission => mission.Id,
                static (row, mission) => new MissionInstance(mission, new Period(mission.Periodicity, row.Number), row.Left, row.FinishedAt, row.ClaimedAt)),
    ];

    /// <summary>Counts what somebody did, for what they were asked to do.</summary>
    public static void Hear(Store store, Deed deed)
    {
        if (Mission.All.All(mission => mission.Deed != deed.Kind)) return;
        var isOneFinished = false;
        foreach (var mission in Given(store, deed.Profile, deed.At).Where(mission => mission.Mission.Deed == deed.Kind && mission.Left > 0))
        {
            var left = Math.Max(0, mission.Left - deed.Count);
            isOneFinished |= left == 0;
            store.Run(
                "INSERT INTO quests_progress (profile_id, period, quest_id, remaining, finished_at) VALUES (?1, ?2, ?3, ?4, ?5) ON CONFLICT DO UPDATE SET remaining = ?4, finished_at = ?5",
                deed.Profile, mission.Period.Number, mission.Mission.Id, left, left == 0 ? deed.At : null);
        }
        if (isOneFinished) store.Tell(deed.Profile, new { Activity = "missions" });
    }

    /// <summary>Pays a finished mission. Nobody is paid twice.</summary>
    public static Payload Claim(Store store, string profile, string id, DateTimeOffset now)
    {
        var mission = Of(store, profile, now).FirstOrDefault(mission => mission.Id == id);
        if (mission is null || store.Run("UPDATE quests_progress SET claimed_at = ?4 WHERE profile_id = ?1 AND period = ?2 AND quest_id = ?3 AND remaining = 0 AND claimed_at IS NULL",
            profile, mission.Period.Number, mission.Mission.Id, now) == 0) throw new Refusal(ErrorCode.MissionNotClaimable, "There is nothing to fetch for this", id);
        Track.Note(store, new Deed(profile, DeedKind.FinishedMission, [mission.Mission.Id], now));
        return Grant.Pay(store, profile, mission.RewardIn(WorldCatalogue.Of(Registry.AppOf(store, profile)), now), $"mission {id}", now);
    }

    public object ToRecord(World world, string language, DateTimeOffset now)
    {
        var (title, line, more) = Mission.In(language);
        return new
        {
            Id,
            QuestDefinitionId = Mission.Id,
            Status = ClaimedAt is not null ? "claimed" : IsClaimable ? "claimable" : "in_progress",
            CompletedAt = FinishedAt,
            ClaimableUntil = IsClaimable && !Mission.IsFirstStep && Period.Ends <= now ? Period.Ends + respite : (DateTimeOffset?)null,
            TaskInstances = new[]
            {
                new { CompletedCount = Mission.Count - Left, TaskDefinition = new { RequiredCount = Mission.Count, TrackedType = Mission.Deed.Words().OfMissions } },
            },
            QuestDefinition = new
            {
                Mission.Id, App = world.Edition, Title = title, ShortDescription = line, LongDescription = more, Periodicity = NameOf(Mission.Periodicity),
                Reoccuring = !Mission.IsFirstStep, IsFtue = Mission.IsFirstStep, Redeemable = RewardIn(world, now), DeepLink = Mission.Link,
            },
        };
    }

    public static string NameOf(Periodicity periodicity) => periodicity.ToString().ToLowerInvariant();

    // Its packs are those of the week to which it belongs; what belongs to none, of that in which it was finished.
    Bundle RewardIn(World world, DateTimeOffset now) => Mission.Reward.In(world, Week.Of(Mission.IsFirstStep ? FinishedAt ?? now : Period.Begins).Number);
}
