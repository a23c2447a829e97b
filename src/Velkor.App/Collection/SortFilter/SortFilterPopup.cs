using Velkor.SortFilter;
using Velkor.UI;

namespace Velkor;

/// <summary>Changes how a list is sorted and filtered. What leaves no choice is not shown.</summary>
public sealed class SortFilterPopup : ListPopup
{
    SortFilterData data = null!;
    ToggleBlock sorts = null!;
    readonly List<ToggleBlock> filters = [];

    /// <param name="accept">Gets a changed copy, and whether the same is chosen as before.</param>
    public void Initialize(SortFilterData original, Action<SortFilterData, bool>? accept, Action? cancel)
    {
        data = original.Clone();
        data.AllowFiltersSwitchOff = original.AllowFiltersSwitchOff;
        SetTitle(I2Loc.Get("Popups/SORT_AND_FILTER"));
        var categories = AddBlock("Popups/GROUP_BY");
        sorts = AddBlock("Popups/SORT_BY");
        Fill(categories, data.Categories.Select(static category => (category.Name, category.Active)), least: 2, (index, isOn) =>
        {
            if (isOn) OnCategorySelected(index);
        });
        ShowCategory();
        SetAnswers(cancel, I2Loc.Get("Common/APPLY"), () => accept?.Invoke(data, original.CompareKeys(data)));
    }

    ToggleBlock AddBlock(string title)
    {
        var block = ToggleBlock.Make(List.Column, isOneOfAll: true);
        block.SetBlockTitle(I2Loc.Get(title));
        return block;
    }

    void OnCategorySelected(int index)
    {
        data.CategoryIndex = index;
        data.ActiveCategory?.Reset();
        ShowCategory();
    }

    void ShowCategory()
    {
        Fill(sorts, data.Sorts.Select((sort, index) => (sort.Name, index == data.SortIndex)), least: 2, (index, isOn) =>
        {
            if (isOn) data.ActiveCategory!.SortIndex = index;
        });
        ShowFilters();
    }

    /// <summary>Years, teams and positions stand apart, unless one of all has to stay on.</summary>
    void ShowFilters()
    {
        foreach (var block in filters) block.Owner.DestroyNow();
        filters.Clear();
        foreach (var kind in data.Filters.GroupBy(filter => data.AllowFiltersSwitchOff ? filter.Key : 0).Select(static kind => kind.ToList()))
        {
            var block = ToggleBlock.Make(List.Column);
            if (filters.Count == 0) block.SetBlockTitle(I2Loc.Get("Popups/SHOW_ONLY"));
            block.AllowSwitchOff = data.AllowFiltersSwitchOff;
            Fill(block, kind.Select(static filter => (filter.Name, filter.Active)), least: 1, (index, isOn) => kind[index].Active = isOn);
            filters.Add(block);
        }
    }

    static void Fill(ToggleBlock block, IEnumerable<(string Name, bool Active)> options, int least, Action<int, bool> changed)
    {
        block.Clear();
        foreach (var (name, active) in options) block.AddOption(SortFilterHelper.TextOf(name), active, changed);
        block.Owner.SetActive(block.ToggleCount >= least);
    }
}
