using Velkor.Backend.Storage;

namespace Velkor.Backend.Contests;

/// <summary>The years of the contests that somebody can be in. People choose some of them to look back.</summary>
internal static class ContestSeasons
{
    /// <summary>So long before it begins, a contest of the new year can be entered.</summary>
    const int DaysAhead = 7;

    /// <summary>As values of the configuration; none before anybody came.</summary>
    public static IEnumerable<(string Section, string Key, string Value)> Until(Store store, DateTimeOffset now)
    {
        var last = now.AddDays(DaysAhead).Year;
        return store.All("SELECT min(first_day) FROM economy_worlds HAVING count(*) > 0", static row => DateTimeOffset.UnixEpoch.AddDays(row.Number(0)).Year).SelectMany(first => new[]
        {
            ("Config", "ContestSeasonFilter", $"[{string.Join(", ", Enumerable.Range(Math.Min(first, last), Math.Max(0, last - first) + 1))}]"),
            // what began on New Year's Eve still runs or waits to be claimed in the new year
            ("Config", "ContestSeasonFilterDefaultCount", "2"),
        });
    }
}
