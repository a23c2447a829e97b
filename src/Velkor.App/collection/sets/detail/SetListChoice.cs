using System.Text.Json.Serialization;
using Velkor.Collectibles;
using Velkor.DisplayableItems;
using Velkor.Settings;
using Velkor.SortFilter;

namespace Velkor.Collections;

/// <summary>What somebody has chosen for a list, as it is kept: the English labels, which mean the same in every language.</summary>
public sealed record SimpleSortFilterDataPreference<T>([property: JsonPropertyName("s")] T? Sort, [property: JsonPropertyName("f")] List<T>? Filters);

/// <summary>How the cards of one list of a set are sorted and filtered. The choice for the last few lists is remembered.</summary>
sealed class SetListChoice
{
    const string DefaultSortKey = "Common/Default";
    const int SortFilterDataVersion = 2;

    static readonly RunSlot<PlayerPrefSettingsCache<SimpleSortFilterDataPreference<string>>> kept = new();

    readonly string id;

    SetListChoice(string id, SortFilterData model) => (this.id, Model) = (id, model);

    /// <summary>Cards lie in their places, and those that are missing are printed there.</summary>
    public static CollectibleCreationData CreationData => new()
    {
        AllowRotation = true, ShowNotOwned = ConfigManager.Get(ConfigSection.Config, "MarkSetUnownedCollectibles", true), LayerTypes = [LayerType.Type, LayerType.Count],
    };

    static PlayerPrefSettingsCache<SimpleSortFilterDataPreference<string>> Kept => kept.Get(static () => new(AppSettings.SetCollectiblesSortFilter,
        ConfigManager.Get(ConfigSection.Config, "CuratedCollectionOwnSortFilterKeepCount", 20), ConfigManager.Get(ConfigSection.Config, "CuratedCollectionOwnSortFilterSaveCount", 20)));

    public SortFilterData Model { get; private set; }
    bool IsFiltering => Model.GetFilterKeys().Count > 0;

    public static SetListChoice Of(string id)
    {
        Kept.LoadSettings(id, static choice => choice is { Sort: DefaultSortKey, Filters: null or { Count: 0 } }, out var found);
        return new(id, SortFilterHelper.GenerateScreenSortFilterData(found?.Sort ?? DefaultSortKey, found?.Filters, ScreenTypes.SET_VARIANTS, null));
    }

    public void Keep(SortFilterData chosen)
    {
        Model = chosen;
        var sorts = SortFilterHelper.CategoriesOf(ScreenTypes.SET_VARIANTS).ElementAtOrDefault(0)?.Sorts;
        var sort = CollectibleManager.Existing.GetSortData(sorts?.ElementAtOrDefault(chosen.GetSortKey()))?.Label?.English ?? DefaultSortKey;
        if (Kept.SaveSettings(id, new(sort, [.. chosen.GenerateFilterDataPreferences().FilterNames ?? []]), sort == DefaultSortKey && !IsFiltering))
            AppSettings.SetsCollectiblesSortFilterVersion.p_Value = SortFilterDataVersion;
        AnalyticsManager.Instance?.Track("set_collectibles.sort_filter", "filter_keys", string.Join(';', chosen.GetFilterKeys()),
            "sorted_by", $"{chosen.GetSortKey()}", "sort_filter_version", $"{SortFilterDataVersion}");
    }

    /// <summary>How the cards are asked for. What cannot be had yet never comes.</summary>
    public (IReadOnlyList<Dictionary<string, object>> Sorts, IReadOnlyDictionary<string, object?> Filter) GetQuery()
    {
        var (sorts, filters) = SortFilterHelper.GenerateScreenSortFilter(Model, ScreenTypes.SET_VARIANTS);
        filters["availability"] = new Dictionary<string, object?> { ["ne"] = AvailabilityState.ComingSoon };
        return (sorts, filters);
    }
}
