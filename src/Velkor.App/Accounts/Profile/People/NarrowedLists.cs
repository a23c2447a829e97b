using System.Text.Json;
using System.Text.Json.Serialization;

namespace Velkor.Profile;

/// <summary>Remembers of which lists the person wants to see only some. Whoever looks for those who are there at the moment asks each time.</summary>
static class NarrowedLists
{
    /// <param name="Filters">The keys of what is on; there is one, and it is 0.</param>
    sealed record Choice([property: JsonPropertyName("s")] int Sort, [property: JsonPropertyName("f")] List<int>? Filters);

    static readonly IReadOnlyDictionary<ListType, PersonalPrefRecord<string>> records = new Dictionary<ListType, PersonalPrefRecord<string>>
    {
        [ListType.Likers] = new("PROFILE_FOLLOW_LIKERS_SORT_FILTER", ""),
        [ListType.Traders] = new("PROFILE_FOLLOW_TRADERS_SORT_FILTER", ""),
        [ListType.TradePartners] = new("PROFILE_FOLLOW_TRADE_PARTNERS_SORT_FILTER", ""),
    };

    public static bool Has(ListType type)
    {
        if (!records.TryGetValue(type, out var record) || record.p_Value == "") return false;
        try
        {
            return JsonSerializer.Deserialize<Choice>(record.p_Value)?.Filters?.Contains(0) == true;
        }
        catch (JsonException exception)
        {
            GELog.LogWarning($"The choice for the list {type} can't be read: {exception.Message}");
            return false;
        }
    }

    public static void Keep(ListType type, bool isOn)
    {
        if (!records.TryGetValue(type, out var record)) return;
        record.p_Value = JsonSerializer.Serialize(new Choice(-1, isOn ? [0] : []));
        _ = Preferences.Current.Save();
    }
}
