namespace Velkor.SortFilter;

/// <summary>
/// What a list can be sorted and filtered by, and what is chosen. The popup of <see cref="PopupManager.InstantiateSortFilterPopup"/> changes a
/// copy of it.
/// </summary>
public sealed partial class SortFilterData
{
    readonly List<SortFilterCategoryData> categories = [];

    public IReadOnlyList<SortFilterCategoryData> Categories => categories;

    /// <summary>Off, one filter always stays on.</summary>
    public bool AllowFiltersSwitchOff { get; set; } = true;

    /// <summary>The chosen category; the first where none is chosen.</summary>
    public int CategoryIndex
    {
        get => Math.Max(0, categories.FindIndex(static category => category.Active));
        set
        {
            for (var i = 0; i < categories.Count; i++) categories[i].Active = i == value;
        }
    }

    /// <summary>None only while there is no category at all.</summary>
    public SortFilterCategoryData? ActiveCategory => categories.ElementAtOrDefault(CategoryIndex);

    public int SortIndex => ActiveCategory?.SortIndex ?? 0;
    public IReadOnlyList<SortData> Sorts => ActiveCategory?.Sorts ?? [];
    public IReadOnlyList<FilterData> Filters => ActiveCategory?.Filters ?? [];
    IEnumerable<FilterData> ActiveFilters => Filters.Where(static filter => filter.Active);

    public void AddCategory(int key, string name, bool active, List<SortData>? sorts = null, List<FilterData>? filters = null) =>
        categories.Add(new(key, name, active, sorts, filters));

    /// <summary>Adds a sort to the chosen category, which is made if there is none.</summary>
    public void AddSort(int key, string name, bool active) => CategoryToFill.AddSort(key, name, active);

    /// <inheritdoc cref="AddSort"/>
    public void AddFilter(int key, int subKey, string name, bool active) => CategoryToFill.AddFilter(key, subKey, name, active);

    SortFilterCategoryData CategoryToFill
    {
        get
        {
            if (categories.Count == 0) GenerateDefaultCategory();
            return ActiveCategory!;
        }
    }

    public void GenerateDefaultCategory()
    {
        AddCategory(0, "Default", true);
        CategoryIndex = 0;
    }

    public int GetCategoryKey() => ActiveCategory?.Key ?? 0;

    /// <summary>The key of the chosen sort; −1 where there is nothing to sort by.</summary>
    public int GetSortKey() => Sorts.ElementAtOrDefault(SortIndex)?.Key ?? -1;

    /// <summary>The filter of each option that is on. The sub-keys have the same order.</summary>
    public List<int> GetFilterKeys() => [.. ActiveFilters.Select(static filter => filter.Key)];
    public List<int> GetFilterSubKeys() => [.. ActiveFilters.Select(static filter => filter.SubKey)];

    // For screens whose keys are the numbers of an enumeration; numbers that it does not have are left out.
    public E GetSortKey<E>() where E : struct, Enum => Defined<E>([GetSortKey()]).FirstOrDefault();
    public List<E> GetFilterKeys<E>() where E : struct, Enum => Defined<E>(GetFilterKeys());
    public List<E> GetFilterSubKeys<E>() where E : struct, Enum => Defined<E>(GetFilterSubKeys());

    static List<E> Defined<E>(IEnumerable<int> keys) where E : struct, Enum =>
        [.. keys.Select(static key => (E)Enum.ToObject(typeof(E), key)).Where(Enum.IsDefined)];

    public SortFilterData Clone()
    {
        var copy = new SortFilterData();
        for (var i = 0; i < categories.Count; i++)
        {
            var category = categories[i];
            copy.AddCategory(category.Key, category.Name, i == CategoryIndex,
                [.. category.Sorts.Select(static sort => new SortData(sort.Key, sort.Name, sort.Active))],
                [.. category.Filters.Select(static filter => new FilterData(filter.Key, filter.SubKey, filter.Name, filter.Active))]);
        }
        return copy;
    }

    /// <summary>Whether the same is chosen in both.</summary>
    public bool CompareKeys(SortFilterData other) =>
        GetCategoryKey() == other.GetCategoryKey() && GetSortKey() == other.GetSortKey()
        && GetFilterKeys().SequenceEqual(other.GetFilterKeys()) && GetFilterSubKeys().SequenceEqual(other.GetFilterSubKeys());
}
