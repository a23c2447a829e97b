using Velkor.Backend.Accounts;
using Velkor.Backend.Collectors;
using Velkor.Backend.Economy;
using Velkor.Backend.Mail;
using Velkor.Backend.Notifications;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Trade;

/// <summary>Now and then a collector begins to follow somebody, most likely a partner of theirs. The first comes on the person's fourth day.</summary>
internal static class Followers
{
    const int FirstDay = 3;
    const double Chance = 0.2;

    public static void Come(Store store, string app, DateTimeOffset now)
    {
        foreach (var person in Visits.Reachable(store, app, now).Where(person => GameTime.DayOf(now) - GameTime.DayOf(person.CreatedAt) >= FirstDay))
        {
            var isFirst = Relations.CountFollowers(store, person.Id) == 0;
            var dice = new Dice($"follower of {person.Id} at {now.ToUnixTimeSeconds()}");
            if (!isFirst && !dice.Chance(Chance)) continue;
            var partners = PartnersOf(store, person.Id).Where(MayFollow).ToList();
            var others = partners.Count > 0 ? partners : Collector.AllIn(app).Select(static collector => collector.Profile).Where(MayFollow).ToList();
            if (others.Count == 0) continue;
            var follower = dice.Pick(others);
            Relations.Set(store, follower, Relations.Following, person.Id, on: true, now);
            store.Tell(person.Id, new { FollowersChanged = true });
            if (isFirst) Letter.TellOfFollower(store, person.Id, now);
            else Message.Send(store, person.Id, NotificationKind.FollowReceived, "profile", Profile.Find(store, follower)?.UserName ?? "");

            bool MayFollow(string other) => Collector.Find(other) is not null && !Relations.Exists(store, other, Relations.Following, person.Id) && !Relations.Exists(store, person.Id, Relations.Ignored, other);
        }
    }

    static List<string> PartnersOf(Store store, string person) => store.All(
        """
        SELECT to_id FROM trading_trades WHERE from_id = ?1 AND state = 'accepted'
        UNION SELECT from_id FROM trading_trades WHERE to_id = ?1 AND state = 'accepted'
        """, static row => row.Text(0), person);
}
