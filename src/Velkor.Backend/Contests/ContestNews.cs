using Velkor.Backend.Core;
using Velkor.Backend.Games;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Contests;

/// <summary>What is told while somebody watches.</summary>
internal static class ContestNews
{
    public const string Play = "contests.play";

    /// <summary>All that happens within this time is told at once.</summary>
    static readonly TimeSpan together = TimeSpan.FromSeconds(10);

    /// <summary>A contest has come to an end of some kind.</summary>
    public static void Tell(Store store, string profile, Contest contest, string status)
    {
        store.Tell(profile, new { Activity = "contests" });
        store.Tell(profile, new { ContestEventData = new { ContestId = contest.Id, Status = status } });
    }

    /// <summary>Tells somebody what their cards have just done, and comes again when they next do something.</summary>
    public static void Watch(Store store, Due due)
    {
        if (Entry.Find(store, due.Subject) is not { Place: null } entry || due.Now >= entry.Contest.End) return;
        var contest = entry.Contest;
        var coming = contest.Hours.Where(start => start > due.Now).Select(static start => (DateTimeOffset?)start).FirstOrDefault();
        if (contest.DaysUntil(due.Now).Select(static day => (int?)day).LastOrDefault() is { } day)
        {
            var events = Turn.On(contest, day, entry.Lineups).SelectMany(turn => GameDay.Of(contest.World, contest.Sport, day).Of(turn.Person)!.Events.Select(happened => (turn.Person, happened.Play, happened.At)))
                .OrderBy(static happened => happened.At).ToList();
            var news = events.Where(happened => happened.At > due.At - together && happened.At <= due.Now).ToList();
            if (news.Count > 0)
            {
                store.Tell(entry.Profile, new
                {
                    ContestEventData = new { ContestId = contest.Id, Events = news.Select(static happened => new { PlayerName = happened.Person.Name, Type = happened.Play.Key, happened.Play.Points }) },
                });
                // what was won on the way can be fetched at once
                var (before, best) = (Participation.BestOf(entry, due.At - together), Participation.BestOf(entry, due.Now));
                if (contest.Plan.Milestones.Any(points => before < points && best >= points)) store.Tell(entry.Profile, new { Activity = "contests" });
            }
            if (events.Find(happened => happened.At > due.Now) is { Person: not null } next && !(next.At + together > coming)) coming = next.At + together;
        }
        if (coming is { } at) store.Later(Play, at, due.Subject);
    }
}
