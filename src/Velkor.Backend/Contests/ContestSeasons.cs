using Velkor.Backend.Storage;

namespace Velkor.Backend.Contests;

/// <summary>The years in which there were contests. People choose some of them to look back.</summary>
internal static class ContestSeasons
{
    /// <summary>As values of the configuration; none before anybody came.</summary>
    public static IEnumerable<(string Section, string Key, string Value)> Until(Store store, DateTimeOffset now) => store
        .All("SELECT min(first_day) FROM economy_worlds HAVING count(*) > 0", static row => DateTimeOffset.UnixEpoch.AddDays(row.Number(0)).Year)
        .SelectMany(first => new[]
        {
            ("Config", "ContestSeasonFilter", $"[{string.Join(", ", Enumerable.Range(Math.Min(first, now.Year), Math.Max(0, now.Year - first) + 1))}]"),
            // what began on New Year's Eve still runs or waits to be claimed in the new year
            ("Config", "ContestSeasonFilterDefaultCount", "2"),
        });
}
