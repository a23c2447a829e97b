namespace Velkor.DisplayableItems;

/// <summary>An item on the screen that can be one of those chosen together.</summary>
public interface IChosenItem<out TModel>
{
    TModel? Model { get; }
    DisplayableItemLayerController? LayerController { get; }
}
