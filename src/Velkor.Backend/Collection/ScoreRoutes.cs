using Velkor.Backend.Economy;
using Velkor.Backend.Requests;

namespace Velkor.Backend.Collection;

/// <summary>Where a collection stands among all others of its edition.</summary>
internal static class ScoreRoutes
{
    const int ActiveDays = 30;

    static readonly int[] steps = [.. Enumerable.Range(0, 20).Select(static step => step * 5), 99, 100];

    public static void AddTo(RouteTable routes) => routes.Read("users://collection_score_percentiles/find_one", static (call, store) =>
    {
        // clients keep the table for the day: without the collectors, who come a moment after the first person, it would be worth nothing
        if (!store.Any("SELECT 1 FROM accounts_profiles WHERE app = ?1 AND id IN (SELECT profile_id FROM collectors_shelves)", call.App)) return new { };
        var day = DateTimeOffset.UnixEpoch.AddDays(GameTime.DayOf(call.Now));
        // The collectors come every week.
        var scores = store.All(
            """
            SELECT card_score FROM accounts_profiles
            WHERE app = ?1 AND (active_at >= ?2 OR id IN (SELECT profile_id FROM collectors_shelves)) ORDER BY card_score
            """, static row => row.Real(0), call.App, day.AddDays(-ActiveDays));
        var table = new Dictionary<string, object>
        {
            ["id"] = $"{call.App}-{GameTime.DayOf(call.Now)}", ["app"] = call.App, ["inactive_days_limit"] = ActiveDays, ["created_at"] = day, ["modified_at"] = day,
        };
        foreach (var step in steps) table[$"percentile_{step}"] = scores.Count == 0 ? 0 : scores[(int)Math.Ceiling((scores.Count - 1) * step / 100.0)];
        return new { Percentile = table };
    });
}
