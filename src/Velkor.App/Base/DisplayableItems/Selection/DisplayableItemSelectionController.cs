namespace Velkor.DisplayableItems;

/// <summary>
/// How many copies of which items are chosen on a screen, by the items' ids. All views of an item show the same count; what has no view at the moment
/// keeps its own.
/// </summary>
public partial class DisplayableItemSelectionController<TModel> where TModel : class, IDisplayableItemModel
{
    readonly Dictionary<string, Entry> entries = [];
    int? maxCount;
    int total, choices;

    sealed class Entry(TModel model)
    {
        public readonly HashSet<IChosenItem<TModel>> Views = [];
        public TModel Model { get; set; } = model;
        public int Count, ChosenAs;

        public void Show(bool isFull)
        {
            foreach (var view in Views) view.LayerController?.GetLayer<DisplayableItemSelectionLayer>()?.ForceUpdate(Count, isFull);
        }
    }

    /// <param name="maxCount">The most copies that can be chosen of all items together.</param>
    /// <param name="items">What is chosen from the beginning: one copy each time that an item is named.</param>
    public DisplayableItemSelectionController(int? maxCount = null, IEnumerable<TModel>? items = null) => SetSelectionCounts(maxCount, items);

    public DisplayableItemSelectionController(int? maxCount, IReadOnlyDictionary<TModel, int>? items) => SetSelectionCounts(maxCount, items);

    /// <summary>The item, and by how much its count has changed.</summary>
    public event Action<TModel, int>? OnItemCountChanged;

    /// <summary>The item's id, the item, its count, and how many copies of all items are chosen.</summary>
    public event Action<string, TModel, int, int>? OnSelectionChanged;

    public bool HasSelection => total > 0;
    bool IsFull => total >= maxCount;

    public int GetSelectedCount() => total;

    /// <summary>None for an item that was neither shown nor chosen here.</summary>
    public int? GetSelectedCount(string itemId) => entries.GetValueOrDefault(itemId)?.Count;

    public IReadOnlyDictionary<TModel, int> GetSelectedModels() => Chosen.ToDictionary(static entry => entry.Model, static entry => entry.Count);

    /// <summary>Each item as often as copies of it are chosen.</summary>
    public List<TModel> GetFlattenedSelectedModels() => [.. Chosen.SelectMany(static entry => Enumerable.Repeat(entry.Model, entry.Count))];

    /// <summary>As they were chosen, the latest one last.</summary>
    IEnumerable<Entry> Chosen => entries.Values.Where(static entry => entry.Count > 0).OrderBy(static entry => entry.ChosenAs);

    public void SetSelectionCounts(IEnumerable<TModel>? items) => SetSelectionCounts(maxCount, items);

    public void SetSelectionCounts(int? maxCount, IEnumerable<TModel>? items) =>
        SetSelectionCounts(maxCount, items?.GroupBy(static item => item.Id).ToDictionary(static same => same.Last(), static same => same.Count()));

    /// <summary>Chooses these copies and no others.</summary>
    public void SetSelectionCounts(int? maxCount, IReadOnlyDictionary<TModel, int>? items)
    {
        Reset();
        RefreshMaxCount(maxCount);
        foreach (var (item, count) in items ?? new Dictionary<TModel, int>()) SetCount(EntryOf(item), count);
    }

    public void Reset()
    {
        // whoever is told may show further items
        foreach (var entry in Chosen.ToList()) SetCount(entry, 0);
    }

    /// <summary>Changes how many there may be. Those above a lower maximum stay chosen, but none can be added.</summary>
    public void RefreshMaxCount(int? maxCount)
    {
        var wasFull = IsFull;
        this.maxCount = maxCount;
        if (IsFull != wasFull) ShowAll();
    }

    /// <summary>Chooses more or fewer copies of an item. False, with a line in the log, when it was neither shown nor chosen here.</summary>
    public bool ApplySelectionChange(string? itemId, int amount)
    {
        if (itemId is null || !entries.TryGetValue(itemId, out var entry))
        {
            GELog.LogError($"{GetType().Name}.ApplySelectionChange : selection data not found! this should not happen. id={itemId}");
            return false;
        }
        SetCount(entry, entry.Count + amount);
        return true;
    }

    /// <summary>There is news of an item. Of what is chosen no more stays than there may be.</summary>
    public void Renew(TModel item, int most)
    {
        if (!entries.TryGetValue(item.Id, out var entry)) return;
        entry.Model = item;
        if (entry.Count > most) SetCount(entry, most);
    }

    internal void Register(IChosenItem<TModel> item)
    {
        var entry = EntryOf(item.Model!);
        entry.Views.Add(item);
        entry.Show(IsFull);
    }

    internal void Unregister(IChosenItem<TModel> item) => entries.GetValueOrDefault(item.Model!.Id)?.Views.Remove(item);

    Entry EntryOf(TModel model) => entries.TryGetValue(model.Id, out var entry) ? entry : entries[model.Id] = new Entry(model);

    void SetCount(Entry entry, int count)
    {
        var (before, wasFull) = (entry.Count, IsFull);
        if (before == 0) entry.ChosenAs = ++choices;
        entry.Count = Math.Max(0, count);
        total += entry.Count - before;
        if (IsFull != wasFull) ShowAll();
        else entry.Show(IsFull);
        OnItemCountChanged?.Invoke(entry.Model, entry.Count - before);
        OnSelectionChanged?.Invoke(entry.Model.Id, entry.Model, entry.Count, total);
    }

    void ShowAll()
    {
        foreach (var entry in entries.Values) entry.Show(IsFull);
    }
}
