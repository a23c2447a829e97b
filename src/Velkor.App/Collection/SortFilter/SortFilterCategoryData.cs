namespace Velkor.SortFilter;

/// <summary>One way to sort a list.</summary>
/// <param name="key">What the list's screen knows it by.</param>
public sealed class SortData(int key, string name, bool active)
{
    public int Key { get; } = key;
    public string Name { get; } = name;
    public bool Active { get; set; } = active;
}

/// <summary>One option of a filter. The options of a filter share its key and differ in their sub-key.</summary>
public sealed class FilterData(int key, int subKey, string name, bool active)
{
    public int Key { get; } = key;
    public int SubKey { get; } = subKey;
    public string Name { get; } = name;
    public bool Active { get; set; } = active;
}

/// <summary>Choices that belong together. Most lists have one category, some of the binder's have several.</summary>
public sealed class SortFilterCategoryData(int key, string name, bool active, List<SortData>? sorts = null, List<FilterData>? filters = null)
{
    public int Key { get; } = key;
    public string Name { get; } = name;
    public bool Active { get; set; } = active;
    public List<SortData> Sorts { get; } = sorts ?? [];
    public List<FilterData> Filters { get; } = filters ?? [];

    /// <summary>The chosen sort; the first where none is chosen.</summary>
    public int SortIndex
    {
        get => Math.Max(0, Sorts.FindIndex(static sort => sort.Active));
        set
        {
            for (var i = 0; i < Sorts.Count; i++) Sorts[i].Active = i == value;
        }
    }

    public void AddSort(int key, string name, bool active) => Sorts.Add(new(key, name, active));
    public void AddFilter(int key, int subKey, string name, bool active) => Filters.Add(new(key, subKey, name, active));

    /// <summary>Back to the first sort and no filter.</summary>
    public void Reset()
    {
        SortIndex = 0;
        foreach (var filter in Filters) filter.Active = false;
    }
}
