namespace Velkor.DisplayableItems;

/// <summary>A list in which items of one kind are chosen, as whoever shows several of them side by side sees it.</summary>
public interface IItemsSelectionController<TItem>
{
    /// <summary>Told when the person has chosen more or fewer copies of an item, and by how many.</summary>
    event Action<TItem, int>? OnItemCountChanged;

    /// <summary>Told all that is chosen, whenever that has changed.</summary>
    event Action<IReadOnlyDictionary<TItem, int>>? OnSelectionChanged;

    int SelectedCount { get; }

    /// <summary>Chooses these copies and no others.</summary>
    void SetSelectedItems(IReadOnlyDictionary<TItem, int>? items);

    /// <param name="items">Copies that are in use elsewhere, by the item's id.</param>
    void SetBlockedItems(IReadOnlyDictionary<string, int>? items);
    void RemoveItem(string? itemId);

    /// <summary>The most copies of all items together.</summary>
    void SetMaxCount(int? count);
}
