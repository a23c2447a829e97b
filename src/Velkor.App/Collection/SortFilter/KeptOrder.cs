using System.Text.Json;
using Velkor.SetCollection;

namespace Velkor.SortFilter;

/// <summary>In which order somebody reads a list, and what they have filtered, by the places among what can be chosen.</summary>
/// <param name="Filters">Those that are on.</param>
sealed record KeptOrder(int Order, IReadOnlyList<int> Filters)
{
    /// <param name="orders">How many orders there are.</param>
    /// <param name="usual">The order of whoever has chosen none.</param>
    public static KeptOrder Read(PlayerPrefRecord<string> record, int orders, int usual)
    {
        var kept = StoredJson.Read<SimpleSortFilterDataPreference<int?>>(record.p_Value, $"The order kept as {record.Key} cannot be read:");
        return new(kept?.Sort is { } order && order >= 0 && order < orders ? order : usual, [.. (kept?.Filters ?? []).OfType<int>()]);
    }

    public void Keep(PlayerPrefRecord<string> record) => record.p_Value = JsonSerializer.Serialize(new SimpleSortFilterDataPreference<int?>(Order, [.. Filters]));
}
