using System.Text.Json.Serialization;

namespace Velkor.SortFilter;

/// <summary>What somebody has chosen for a list, as it is kept: by names, since keys may mean something else after an update.</summary>
public sealed record CategoricalSortFilterDataPreference(
    [property: JsonPropertyName("categoryFilterKey")] string? CategoryFilterKey,
    [property: JsonPropertyName("sortName")] string? SortName,
    [property: JsonPropertyName("filterNames")] IReadOnlyList<string>? FilterNames);

public sealed partial class SortFilterData
{
    public CategoricalSortFilterDataPreference GenerateFilterDataPreferences() =>
        new(ActiveCategory?.Name, Sorts.ElementAtOrDefault(SortIndex)?.Name, [.. ActiveFilters.Select(static filter => filter.Name)]);

    /// <summary>
    /// Chooses what was kept. It is taken whole or not at all: when a filter is no longer offered, half of the choice would show something that
    /// nobody has asked for.
    /// </summary>
    public void LoadSortFilterDataPreferences(CategoricalSortFilterDataPreference preference)
    {
        if (categories.Find(category => category.Name == preference.CategoryFilterKey) is not { } chosen) return;
        var names = preference.FilterNames ?? [];
        var filters = names.Select(name => chosen.Filters.Find(filter => filter.Name == name)).OfType<FilterData>().ToList();
        if (filters.Count == names.Count) SetActiveCategory(chosen, chosen.Sorts.Find(sort => sort.Name == preference.SortName), filters);
    }

    /// <summary>Chooses a category with a sort and filters of it. Nothing stays chosen in the others.</summary>
    public void SetActiveCategory(SortFilterCategoryData chosen, SortData? sort, IReadOnlyCollection<FilterData> filters)
    {
        foreach (var category in categories)
        {
            category.Reset();
            category.Active = category == chosen;
        }
        if (sort is not null) chosen.SortIndex = chosen.Sorts.IndexOf(sort);
        foreach (var filter in filters) filter.Active = true;
    }
}
