using Velkor.Collectibles;

namespace Velkor.SortFilter;

/// <summary>What the binder's settings offer on a screen, as a model for the popup, and what is chosen there, as requests carry it.</summary>
public static class SortFilterHelper
{
    static CollectibleManager Cards => CollectibleManager.Existing;

    /// <summary>What people can choose on a screen.</summary>
    /// <param name="sortLabel">The English label of the sort that is chosen at first.</param>
    /// <param name="filterLabels">The English labels of the options that are on at first.</param>
    /// <param name="defaultCategory">The name of the category that is chosen at first.</param>
    public static SortFilterData GenerateScreenSortFilterData(string? sortLabel, IReadOnlyCollection<string>? filterLabels, string screenType, string? defaultCategory)
    {
        var model = new SortFilterData();
        var categories = CategoriesOf(screenType);
        for (var i = 0; i < categories.Count; i++)
        {
            var (sorts, filters) = (ParseSorts(sortLabel, categories[i].Sorts ?? []), ParseFilters(filterLabels, categories[i].Filters ?? []));
            var isOnly = categories.Count == 1;
            var name = isOnly ? "Default" : Cards.GetCategoryData(categories[i].Category)?.Label ?? "";
            model.AddCategory(i, name, isOnly || categories[i].Category == defaultCategory, sorts, filters);
        }
        return model;
    }

    /// <summary>What people read of a name. What the backend names in all languages alike stands as it is.</summary>
    public static string TextOf(string name) => Localization.Current.Has(name) ? I2Loc.Get(name) : name;

    public static IReadOnlyList<ScreenCategoryDTO> CategoriesOf(string screenType) => Cards.BinderSettingsDto?.Screens?.GetValueOrDefault(screenType)?.Categories ?? [];

    static List<SortData> ParseSorts(string? chosen, IReadOnlyList<string> names)
    {
        var sorts = new List<SortData>();
        for (var i = 0; i < names.Count; i++)
            if (Cards.GetSortData(names[i])?.Label?.English is { } label) sorts.Add(new(i, label, label == chosen));
        return sorts;
    }

    static List<FilterData> ParseFilters(IReadOnlyCollection<string>? chosen, IReadOnlyList<string> names)
    {
        var filters = new List<FilterData>();
        for (var i = 0; i < names.Count; i++)
        {
            var options = Cards.GetFilterData(names[i])?.FilterOptions ?? [];
            for (var option = 0; option < options.Count; option++)
                if (options[option].OptionLabel?.English is { } label) filters.Add(new(i, option, label, chosen?.Contains(label) == true));
        }
        return filters;
    }

    /// <summary>The sorts and filters that a request needs to show what is chosen.</summary>
    public static (List<Dictionary<string, object>> Sorts, Dictionary<string, object?> Filters) GenerateScreenSortFilter(SortFilterData model, string screenType)
    {
        var filters = new Dictionary<string, object?>();
        if (CategoriesOf(screenType).ElementAtOrDefault(model.GetCategoryKey()) is not { } category) return ([], filters);
        var sort = category.Sorts?.ElementAtOrDefault(model.GetSortKey()) is { } name ? Cards.GetSortData(name) : null;
        foreach (var (key, subKey) in model.GetFilterKeys().Zip(model.GetFilterSubKeys()))
            if (Cards.GetFilterData(category.Filters?.ElementAtOrDefault(key)) is { FilterKey: { } field, FilterOptions: { } options }) AddFilter(filters, field, options[subKey].Option);
        return ([.. (sort?.SortOptions ?? []).Where(static by => by.sortkey is not null).Select(static by => new Dictionary<string, object> { [by.sortkey!] = by.option })], filters);
    }

    /// <summary>Several values of one field become a list.</summary>
    public static void AddFilter(Dictionary<string, object?> filters, string field, object? value)
    {
        var key = field.ToLowerInvariant();
        if (!filters.TryGetValue(key, out var held)) filters[key] = value;
        else if (held is List<object?> list) list.Add(value);
        else filters[key] = new List<object?> { held, value };
    }
}
