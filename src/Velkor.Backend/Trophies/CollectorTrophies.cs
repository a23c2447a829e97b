using Velkor.Backend.Collection;
using Velkor.Backend.Collectors;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Trophies;

/// <summary>What the collectors have earned: with their cards as everybody does, and otherwise by how often they come.</summary>
internal static class CollectorTrophies
{
    // with the first of these they had collected for a while already
    static readonly DateTimeOffset first = new(2023, 6, 1, 0, 0, 0, TimeSpan.Zero);

    public static IEnumerable<TrophyInstance> Of(Store store, World world, Collector collector)
    {
        var owned = Ownership.Of(store, collector.Profile);
        return world.Trophies.Where(trophy => CardTrophies.IsEarned(world, trophy, owned) ?? HasWon(collector, trophy))
            .Select((trophy, place) => new TrophyInstance($"{collector.Number}-{trophy.Id}", collector.Profile, trophy, first.AddDays(collector.Number + (place * 11))));
    }

    static bool HasWon(Collector collector, Trophy trophy) => (trophy.Name, collector.Habit) switch
    {
        ("Trader's Scale", Habit.Trading or Habit.Hourly) => true,
        ("Trader's Scale", _) or (_, Habit.Weekly or Habit.Trading) => false,
        ("Pellan Crown", _) => collector.Number % 20 == 17,
        _ => collector.Habit == Habit.Hourly || collector.Number % 3 == 0,
    };
}
