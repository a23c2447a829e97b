using Velkor.Backend.Accounts;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Collectors;

/// <summary>Whom the collectors of an edition follow among themselves. Whoever comes often knows many, and is known.</summary>
internal static class Friendships
{
    /// <summary>Writes them down when the first person comes; from then on they are like everybody's.</summary>
    public static void Begin(Store store, string app, DateTimeOffset now)
    {
        var collectors = Collector.AllIn(app).ToList();
        if (store.Any("SELECT 1 FROM accounts_relations WHERE profile_id = ?1 AND kind = 'following'", collectors[0].Profile)) return;
        foreach (var collector in collectors)
        {
            var dice = new Dice($"friends of collector {collector.Number} in {app}");
            for (var count = Knows(collector.Habit) + dice.Next(Knows(collector.Habit)); count > 0; count--)
            {
                // of two whom one comes across, the one who is there more often stays in mind
                var (one, other) = (dice.Pick(collectors), dice.Pick(collectors));
                var friend = Knows(one.Habit) >= Knows(other.Habit) ? one : other;
                if (friend != collector) Relations.Set(store, collector.Profile, Relations.Following, friend.Profile, on: true, now.AddDays(-1 - dice.Next(300)));
            }
        }
    }

    static int Knows(Habit habit) => habit switch
    {
        Habit.Weekly => 3,
        Habit.Daily => 6,
        Habit.Trading => 10,
        _ => 14,
    };
}
