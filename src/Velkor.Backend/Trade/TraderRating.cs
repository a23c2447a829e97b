using Velkor.Backend.Accounts;
using Velkor.Backend.Collectors;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Trade;

/// <summary>How content people were with somebody after a trade.</summary>
internal static class TraderRating
{
    public const int Best = 5;

    /// <summary>Counts once for each trade and each of its two parties.</summary>
    public static void Give(Store store, Trade trade, string by, int stars)
    {
        if (store.Run("INSERT OR IGNORE INTO trading_ratings VALUES (?1, ?2, ?3)", trade.Id, by, stars) == 1)
            store.Run("UPDATE accounts_profiles SET trader_stars = trader_stars + ?2, trader_ratings = trader_ratings + 1 WHERE id = ?1", trade.Other(by), stars);
    }

    /// <summary>What somebody has said about the other one.</summary>
    public static int? GivenBy(Store store, Trade trade, string profile) =>
        store.First("SELECT stars FROM trading_ratings WHERE trade_id = ?1 AND profile_id = ?2", static row => (int?)row.Number(0), trade.Id, profile);

    /// <summary>The mean, and of how many. Collectors have traded before anybody came.</summary>
    public static (double Stars, int Count) Of(Profile profile)
    {
        var (stars, count) = ((double)profile.TraderStars, (int)profile.TraderRatings);
        if (Collector.Find(profile.Id) is { } collector)
        {
            var dice = new Dice($"trades of collector {collector.Number}");
            var before = 1 + (int)(Collector.PastOf(collector.Number) * dice.Next() * collector.Habit switch { Habit.Trading => 0.8, Habit.Hourly => 0.3, Habit.Daily => 0.15, _ => 0.05 });
            (stars, count) = (stars + before * dice.Between(4, Best), count + before);
        }
        return count == 0 ? (0, 0) : (Math.Round(stars / count, 1), count);
    }
}
