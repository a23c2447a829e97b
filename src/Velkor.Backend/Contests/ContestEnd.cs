using Velkor.Backend.Economy;
using Velkor.Backend.Notifications;
using Velkor.Backend.Storage;
using Velkor.Backend.Trophies;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Contests;

/// <summary>What happens once, when a contest of people is over.</summary>
internal static class ContestEnd
{
    public const string Work = "contests.end";

    const int FrontRow = 10, FrontRowsOfTrophy = 10;

    /// <summary>Sees to it that a contest ends, before the first person enters.</summary>
    public static void Plan(Store store, Contest contest)
    {
        if (store.Any("SELECT 1 FROM contests_entries WHERE contest = ?1 AND place IS NULL", contest.Id)) return;
        // a clock that was ahead for a while has ended it already
        store.Run("UPDATE contests_entries SET place = NULL, total = 0 WHERE contest = ?1 AND place > 0", contest.Id);
        store.Run("DELETE FROM contests_tables WHERE contest = ?1", contest.Id);
        store.Later(Work, contest.End, contest.Id);
    }

    public static void Finish(Store store, string id, DateTimeOffset now)
    {
        if (Contest.Find(WorldCatalogue.Of(id.Split('-')[0]), id) is not { } contest) return;
        // the contest was entered while the clock was ahead, and has still to be played
        if (now < contest.End)
        {
            store.Later(Work, contest.End, id);
            return;
        }
        var entries = Entry.In(store, contest).Where(static entry => entry.Place is null).ToDictionary(static entry => entry.Profile);
        if (entries.Count == 0) return;
        var table = ContestTable.Of(store, contest, now);
        ContestTable.Keep(store, contest, table);
        foreach (var placing in table)
            if (entries.TryGetValue(placing.Profile, out var entry)) Settle(store, entry, placing, now);
    }

    static void Settle(Store store, Entry entry, Placing placing, DateTimeOffset now)
    {
        var (profile, contest) = (entry.Profile, entry.Contest);
        store.Run("UPDATE contests_entries SET place = ?2, total = ?3, best = ?4 WHERE id = ?1", entry.Id, placing.Place, placing.Total, Participation.BestOf(entry, now));
        Track.Note(store, new Deed(profile, DeedKind.ScoredInContest, [contest.Id], now) { Count = Math.Max(0, (int)placing.Total) });
        if (placing.Place <= FrontRow) Track.Note(store, new Deed(profile, DeedKind.RankedInContest, [contest.Id], now));
        if (placing.Place == 1) Award(store, contest, profile, "Pellan Crown", now);
        if (store.First("SELECT count(*) FROM contests_entries WHERE profile_id = ?1 AND place BETWEEN 1 AND ?2", static row => row.Number(0), profile, FrontRow) >= FrontRowsOfTrophy)
            Award(store, contest, profile, "Silver Mitt", now);
        ContestNews.Tell(store, profile, contest, ContestStatus.Final);
        Message.Send(store, profile, NotificationKind.ContestFinished, $"contests:standings:{contest.Id}", language => ContestRecords.TitleOf(contest, language));
    }

    // Not every edition has these trophies.
    static void Award(Store store, Contest contest, string profile, string name, DateTimeOffset now)
    {
        if (contest.World.Trophies.FirstOrDefault(trophy => trophy.Name == name) is { } trophy) TrophyInstance.Add(store, contest.World, profile, trophy.Id, $"contest {contest.Id}", now);
    }
}
