namespace Velkor.DisplayableItems;

/// <summary>What can be chosen in a list of items.</summary>
public record DisplayableItemsSelectionData<TModel> where TModel : class, IDisplayableItemModel
{
    /// <summary>The most copies of one item.</summary>
    public int? MaxInstanceCount { get; init; }

    /// <summary>The most copies of all items together.</summary>
    public int? SelectCount { get; init; }

    /// <summary>Copies that are in use elsewhere, by the item's id.</summary>
    public IReadOnlyDictionary<string, int>? BlockedItems { get; init; }

    /// <summary>What is chosen from the beginning.</summary>
    public IReadOnlyDictionary<TModel, int>? SelectedItems { get; init; }

    /// <summary>A choice that somebody else shows as well.</summary>
    public DisplayableItemSelectionController<TModel>? SelectionController { get; init; }
}
