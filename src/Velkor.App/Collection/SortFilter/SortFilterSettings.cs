using System.Text.Json;
using Velkor.Settings;

namespace Velkor.SortFilter;

using Choices = Dictionary<string, Dictionary<string, CategoricalSortFilterDataPreference>>;

/// <summary>How people have sorted and filtered each list, their own and those of others apart.</summary>
public sealed class SortFilterSettings : Singleton<SortFilterSettings>
{
    const string LookingAtMyCollectionPostfix = "mine", LookingAtOtherUserCollectionPostfix = "not mine";

    static string KeyOf(string screenKey, bool mine) => screenKey + (mine ? LookingAtMyCollectionPostfix : LookingAtOtherUserCollectionPostfix);

    public CategoricalSortFilterDataPreference? GetSortFilterData(string screenKey, string mode, bool mine) => Read().GetValueOrDefault(KeyOf(screenKey, mine))?.GetValueOrDefault(mode);

    public void SaveSortFilterData(string screenKey, string mode, bool mine, CategoricalSortFilterDataPreference choice)
    {
        var all = Read();
        var key = KeyOf(screenKey, mine);
        if (!all.TryGetValue(key, out var modes)) all[key] = modes = [];
        modes[mode] = choice;
        AppSettings.collectibleSortFilterSettings.p_Value = JsonSerializer.Serialize(all);
    }

    static Choices Read() => StoredJson.Read<Choices>(AppSettings.collectibleSortFilterSettings.p_Value, "Unable to load saved sort filter settings!") ?? [];
}
