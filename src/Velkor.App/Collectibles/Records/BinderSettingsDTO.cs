/*
 * Describes how the screens of a binder may group, filter and sort cards. Three tables hold the
 * categories, filters and sorts by key, and Screens gives each screen its mode and its categories,
 * with the sorts and filters listed as strings. The classes only carry the data: nothing here
 * matches those strings against the tables, so whoever reads them has to expect a failed lookup as
 * well as a null table.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Velkor.Collectibles;

/// <summary>By what the binder is grouped, filtered and sorted, and which of that each screen offers.</summary>
public sealed class BinderSettingsDTO
{
    [JsonPropertyName("binder_categories")]
    public Dictionary<string, CategoryDTO>? Categories { get; set; }

    [JsonPropertyName("binder_filters")]
    public Dictionary<string, FilterDTO>? Filters { get; set; }

    [JsonPropertyName("binder_sorts")]
    public Dictionary<string, SortDTO>? Sorts { get; set; }

    /// <summary>By <see cref="ScreenTypes"/>.</summary>
    public Dictionary<string, ScreenBinderSettingsDTO>? Screens { get; set; }
}

public sealed class CategoryDTO
{
    [JsonPropertyName("LABEL")]
    public string? Label { get; set; }

    [JsonPropertyName("FILTER_KEY")]
    public string? Filter { get; set; }

    [JsonPropertyName("SORT_KEY")]
    public string? Sort { get; set; }
}

public sealed class FilterDTO
{
    [JsonPropertyName("FILTER_KEY")]
    public string? FilterKey { get; set; }

    [JsonPropertyName("FILTER_OPTIONS")]
    public List<FilterOptionDTO>? FilterOptions { get; set; }
}

/// <summary>
/// Option stays a JsonElement so that a number, text or flag keeps its JSON type. Without OPTION in
/// the JSON its ValueKind is Undefined, which is not the same as a JSON null.
/// </summary>
public sealed class FilterOptionDTO
{
    /// <summary>Whatever the field is compared with: sent back as it came.</summary>
    [JsonPropertyName("OPTION")]
    public JsonElement Option { get; set; }

    [JsonPropertyName("OPTION_LABEL")]
    public LabelDTO? OptionLabel { get; set; }
}

public sealed class SortDTO
{
    [JsonPropertyName("SORT_LABEL")]
    public LabelDTO? Label { get; set; }

    [JsonPropertyName("SORT_OPTIONS")]
    public List<SortOptionDTO>? SortOptions { get; set; }
}

/// <summary>
/// Field and direction belong together: a record without OPTION reads as false, and so as falling.
/// </summary>
public sealed class SortOptionDTO
{
    [JsonPropertyName("SORT_KEY")]
    public string? sortkey { get; set; }

    /// <summary>Whether it rises.</summary>
    [JsonPropertyName("OPTION")]
    public bool option { get; set; }
}

/// <summary>
/// Each language can be missing by itself and is then null.
/// </summary>
public sealed class LabelDTO
{
    [JsonPropertyName("DE")]
    public string? German { get; set; }

    [JsonPropertyName("EN")]
    public string? English { get; set; }

    [JsonPropertyName("ES")]
    public string? Spanish { get; set; }
}

public sealed class ScreenBinderSettingsDTO
{
    [JsonPropertyName("MODE")]
    public string? Mode { get; set; }

    [JsonPropertyName("CATEGORIES")]
    public List<ScreenCategoryDTO>? Categories { get; set; }
}

public sealed class ScreenCategoryDTO
{
    [JsonPropertyName("CATEGORY")]
    public string? Category { get; set; }

    /// <summary>
    /// Null when the key is absent, which a reader can tell from an empty list.
    /// </summary>
    [JsonPropertyName("SORTS")]
    public List<string>? Sorts { get; set; }

    [JsonPropertyName("FILTERS")]
    public List<string>? Filters { get; set; }
}
