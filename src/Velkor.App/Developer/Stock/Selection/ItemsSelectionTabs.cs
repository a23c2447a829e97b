namespace Velkor.DisplayableItems;

/// <summary>One kind of items among several from which people choose. Its tab tells how many are chosen.</summary>
public abstract class ItemsSelectionTabController<TItemsSelectionController, TItem> : Component, ITabViewController
    where TItemsSelectionController : Component, IItemsSelectionController<TItem>
{
    TabContainer? tab;

    protected TItemsSelectionController ItemsSelectionController { get; private set; } = null!;

    /// <summary>Makes the list in the room of the tab.</summary>
    protected abstract TItemsSelectionController Make(SceneObject view);

    /// <summary>Says what is to be chosen.</summary>
    protected abstract void Init();

    /// <summary>Whether the tab can be opened.</summary>
    protected virtual bool GetStateOfTab() => true;

    public void TabSetUp(TabContainer container)
    {
        tab = container;
        ItemsSelectionController = Make(Owner);
        ItemsSelectionController.OnSelectionChanged += OnSelectionChanged;
        tab.Transfer(new ItemsSelectionTabTransferOBJ(ItemsSelectionController));
        Init();
    }

    protected void OnSelectionChanged(IReadOnlyDictionary<TItem, int> selection) => tab?.SetState(GetStateOfTab(), selection.Count > 0 ? selection.Count : null);

    public void ShowView() => Owner.SetActive(true);
    public void HideView() => Owner.SetActive(false);
}

/// <summary>By this a tab hands its list to whoever owns the tabs.</summary>
public sealed record ItemsSelectionTabTransferOBJ(object ItemsSelectionController);

/// <summary>Tabs in which items of several kinds are chosen together.</summary>
public sealed class ItemsSelectionTabsIntegrationController : BaseTabBarIntegrationController
{
    readonly List<ItemsSelectionTabTransferOBJ> lists = [];

    /// <summary>The list of a kind; none when no tab has one.</summary>
    public T? GetItemsSelectionController<T>() where T : class => lists.Select(static entry => entry.ItemsSelectionController).OfType<T>().FirstOrDefault();

    protected internal override void DataTransferCallback(object data)
    {
        if (data is ItemsSelectionTabTransferOBJ list) lists.Add(list);
    }
}
