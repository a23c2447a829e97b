using System.Text.Json.Serialization;
using Velkor.Collectibles;
using Velkor.Settings;
using Velkor.SortFilter;

namespace Velkor.SetCollection;

/// <summary>What somebody has chosen for a list, as it is kept: the English labels, which mean the same in every language.</summary>
public sealed record SimpleSortFilterDataPreference<T>([property: JsonPropertyName("s")] T? Sort, [property: JsonPropertyName("f")] List<T>? Filters);

/// <summary>How the cards of one list are sorted and filtered. The choice for the last few lists of each kind is remembered.</summary>
sealed class CardListChoice
{
    /// <summary>What the lists belong to.</summary>
    /// <param name="Screen">One of <see cref="ScreenTypes"/>: what can be chosen there.</param>
    /// <param name="Counted">The name under which choices are counted.</param>
    public sealed record Kind(string Screen, PlayerPrefRecord<string> Record, PlayerPrefRecord<int> Version, string Counted);

    public static readonly Kind
        Sets = new(ScreenTypes.SET_VARIANTS, AppSettings.SetCollectiblesSortFilter, AppSettings.SetsCollectiblesSortFilterVersion, "set_collectibles.sort_filter"),
        OwnCollections = new(ScreenTypes.CURATED_COLLECTION, AppSettings.OwnCuratedCollectionSortFilter, AppSettings.CuratedCollectionSortFilterVersion, "curated_collection.sort_filter"),
        OthersCollections = OwnCollections with { Record = AppSettings.OthersCuratedCollectionSortFilter };

    const string DefaultSortKey = "Common/Default";
    const int SortFilterDataVersion = 2;

    static readonly RunSlot<Dictionary<Kind, PlayerPrefSettingsCache<SimpleSortFilterDataPreference<string>>>> kept = new();

    readonly Kind kind;
    readonly string id;

    CardListChoice(Kind kind, string id, SortFilterData model) => (this.kind, this.id, Model) = (kind, id, model);

    public SortFilterData Model { get; private set; }
    bool IsFiltering => Model.GetFilterKeys().Count > 0;

    static PlayerPrefSettingsCache<SimpleSortFilterDataPreference<string>> Kept(Kind kind)
    {
        var all = kept.Get(static () => []);
        if (!all.TryGetValue(kind, out var cache)) cache = all[kind] = new(kind.Record,
            ConfigManager.Get(ConfigSection.Config, "CuratedCollectionOwnSortFilterKeepCount", 20), ConfigManager.Get(ConfigSection.Config, "CuratedCollectionOwnSortFilterSaveCount", 20));
        return cache;
    }

    public static CardListChoice Of(Kind kind, string id)
    {
        Kept(kind).LoadSettings(id, static choice => choice is { Sort: DefaultSortKey, Filters: null or { Count: 0 } }, out var found);
        return new(kind, id, SortFilterHelper.GenerateScreenSortFilterData(found?.Sort ?? DefaultSortKey, found?.Filters, kind.Screen, null));
    }

    public void Keep(SortFilterData chosen)
    {
        Model = chosen;
        var sorts = SortFilterHelper.CategoriesOf(kind.Screen).ElementAtOrDefault(0)?.Sorts;
        var sort = CollectibleManager.Existing.GetSortData(sorts?.ElementAtOrDefault(chosen.GetSortKey()))?.Label?.English ?? DefaultSortKey;
        if (Kept(kind).SaveSettings(id, new(sort, [.. chosen.GenerateFilterDataPreferences().FilterNames ?? []]), sort == DefaultSortKey && !IsFiltering)) kind.Version.p_Value = SortFilterDataVersion;
        AnalyticsManager.Instance?.Track(kind.Counted, "filter_keys", string.Join(';', chosen.GetFilterKeys()), "sorted_by", $"{chosen.GetSortKey()}", "sort_filter_version", $"{SortFilterDataVersion}");
    }

    /// <summary>Lets a list show its cards in this way. What cannot be had yet never comes.</summary>
    public void ApplyTo(UI.FilteredPagedRemovableCollectiblesController list)
    {
        var (sorts, filters) = SortFilterHelper.GenerateScreenSortFilter(Model, kind.Screen);
        filters["availability"] = new Dictionary<string, object?> { ["ne"] = AvailabilityState.ComingSoon };
        list.ApplySortFilterData(Model, sorts, filters);
    }
}
