namespace Velkor.DisplayableItems;

/// <summary>
/// A list from which items of one kind are chosen. What is the same for all kinds stands here: what is chosen, how much of it there may be, what is in
/// use elsewhere, and what is searched for. A kind shows its items in <see cref="Refresh"/> and hands each to <see cref="OnItemCreated"/>.
/// </summary>
public abstract class DisplayableItemsSelectionController<TModel, TData> : Component, IItemsSelectionController<TModel>
    where TModel : class, IDisplayableItemModel where TData : DisplayableItemsSelectionData<TModel>
{
    IReadOnlyDictionary<string, int>? blockedLater;

    public event Action<TModel, int>? OnItemCountChanged;
    public event Action<IReadOnlyDictionary<TModel, int>>? OnSelectionChanged;

    /// <summary>What the list is for; none before it was told.</summary>
    protected TData? Data { get; private set; }

    /// <summary>Counts what is chosen.</summary>
    protected DisplayableItemSelectionController<TModel>? SelectionController { get; private set; }

    /// <summary>What is searched for; none for everything.</summary>
    protected string? Search { get; private set; }

    public int SelectedCount => SelectionController?.GetSelectedCount() ?? 0;

    IReadOnlyDictionary<TModel, int> Selection => SelectionController?.GetSelectedModels() ?? new Dictionary<TModel, int>();

    /// <summary>Begins another choice.</summary>
    public void Init(TData data)
    {
        Data = blockedLater is { Count: > 0 } ? data with { BlockedItems = blockedLater } : data;
        (blockedLater, Search) = (null, null);
        Unsubscribe();
        SelectionController = data.SelectionController ?? new();
        SelectionController.SetSelectionCounts(data.SelectCount, data.SelectedItems);
        SelectionController.OnItemCountChanged += TellCount;
        SelectionController.OnSelectionChanged += TellSelection;
        Refresh();
        OnSelectionChanged?.Invoke(Selection);
    }

    /// <summary>Shows the items from the top, as <see cref="Data"/> and <see cref="Search"/> want them.</summary>
    protected abstract void Refresh();

    protected abstract void TrackOnSearch(string? text);

    protected void OnSearch(string text)
    {
        var next = text == "" ? null : text;
        if (next == Search) return;
        Search = next;
        Refresh();
        TrackOnSearch(next);
    }

    /// <summary>An item all of whose copies are in use elsewhere fades and cannot be chosen.</summary>
    protected void OnItemCreated(IChosenItem<TModel> item)
    {
        if (item.Model is not { } model || item.LayerController is not { } layers) return;
        var blocked = Data?.BlockedItems?.GetValueOrDefault(model.Id) ?? 0;
        layers.GetLayer<DisplayableItemSelectionLayer>()?.ForceSetBlocked(blocked >= 1 && blocked >= Math.Min(model.OwnedCount, Data?.MaxInstanceCount ?? int.MaxValue));
    }

    public void SetSelectedItems(IReadOnlyDictionary<TModel, int>? items) => SelectionController?.SetSelectionCounts(Data?.SelectCount, items);

    /// <remarks>Those that are seen already stay as they are.</remarks>
    public void SetBlockedItems(IReadOnlyDictionary<string, int>? items)
    {
        if (Data is null) blockedLater = items;
        else Data = Data with { BlockedItems = items };
    }

    public void RemoveItem(string? itemId)
    {
        if (!string.IsNullOrEmpty(itemId)) SelectionController?.ApplySelectionChange(itemId, -1);
    }

    public void SetMaxCount(int? count)
    {
        if (Data is null || count == Data.SelectCount) return;
        Data = Data with { SelectCount = count };
        SelectionController?.RefreshMaxCount(count);
    }

    void TellCount(TModel model, int change) => OnItemCountChanged?.Invoke(model, change);
    void TellSelection(string id, TModel model, int count, int total) => OnSelectionChanged?.Invoke(Selection);

    void Unsubscribe()
    {
        if (SelectionController is null) return;
        SelectionController.OnItemCountChanged -= TellCount;
        SelectionController.OnSelectionChanged -= TellSelection;
    }

    protected override void OnDestroy() => Unsubscribe();
}
