using Velkor.Core.PropertyField;
using Velkor.InspectMode;

namespace Velkor.DisplayableItems;

/// <summary>
/// One item on the screen, for whoever asked for it. The factory lends it, loads its look, and takes it back; what was listened to or set is gone
/// then.
/// </summary>
public abstract class DisplayableItemController<TSelf, TModel, TSettings, TKey> : Component, IChosenItem<TModel>
    where TSelf : DisplayableItemController<TSelf, TModel, TSettings, TKey>
    where TModel : class, IDisplayableItemModel, IPropertyFieldModel<TKey>
    where TSettings : DisplayableItemCreationData
    where TKey : struct, Enum
{
    readonly HashSet<InteractionLayer> interactionLayers = [];
    DisplayableItemLayerController? layers;
    TaskCompletionSource<(bool Success, IReadOnlyList<string> Errors)>? loading;
    Action<bool, TSelf>? onLoadComplete;
    DisplayableItemSelectionController<TModel>? selectionController;

    /// <summary>Where the view goes; the controller's own object without one.</summary>
    public SceneObject? ViewRoot { get; init; }

    public TModel? Model { get; private set; }
    public TSettings? CreationData { get; private set; }

    /// <summary>Told when the item is pressed anywhere.</summary>
    public Action<TSelf>? OnTap { get; set; }

    /// <summary>Told when the person has chosen more or fewer copies: by how many, and how many there are now.</summary>
    public Action<TSelf, int, int>? OnSelectionChanged { get; set; }

    /// <summary>Told when the person takes the item away.</summary>
    public Action<TSelf>? OnRemove { get; set; }

    /// <summary>The signs and controls on the item; none when it was shown without any.</summary>
    public DisplayableItemLayerController? LayerController { get; private set; }

    public bool FinishedLoading { get; private set; }
    public bool SuccessLoading { get; private set; }
    public bool LoadedSuccessfully => FinishedLoading && SuccessLoading;

    /// <summary>How the loading ends; (false, "Cancelled") when the item is given back before.</summary>
    public Task<(bool Success, IReadOnlyList<string> Errors)>? LoadingTask => loading?.Task;

    protected DisplayableItemView<TModel, TSettings, TKey>? View { get; private set; }

    /// <summary>Told once the item has loaded: at once when it has already.</summary>
    public event Action<bool, TSelf> OnLoadComplete
    {
        add
        {
            if (FinishedLoading) value(SuccessLoading, (TSelf)this);
            else onLoadComplete += value;
        }
        remove => onLoadComplete -= value;
    }

    internal void Initialize(DisplayableItemView<TModel, TSettings, TKey> view, TModel model, TSettings creationData)
    {
        (View, Model, CreationData) = (view, model, creationData);
        view.OnViewTapped = () => OnTap?.Invoke((TSelf)this);
        interactionLayers.Clear();
        interactionLayers.UnionWith(creationData.EnabledInteractionLayers);
        if (creationData.LayerTypes.Count > 0) MakeLayers(model, creationData);
        Setup();
        _ = Load(view, loading = new());
    }

    void MakeLayers(TModel model, TSettings creationData)
    {
        layers ??= DisplayableItemLayerController.Make(Owner);
        LayerController = layers;
        layers.Initialize(model, creationData);
        layers.OnRemove = () => OnRemove?.Invoke((TSelf)this);
        layers.OnSelectionChanged = (by, now) =>
        {
            selectionController?.ApplySelectionChange(Model!.Id, by);
            OnSelectionChanged?.Invoke((TSelf)this, by, now);
        };
    }

    /// <summary>Makes the item one of those that are chosen together, or of none.</summary>
    public void SetSelectionController(DisplayableItemSelectionController<TModel>? controller)
    {
        selectionController?.Unregister(this);
        selectionController = controller;
        selectionController?.Register(this);
    }

    /// <summary>Prepares what a kind of item has beside its view.</summary>
    protected virtual void Setup() { }

    internal virtual void Cleanup()
    {
        var ended = loading;
        SetSelectionController(null);
        LayerController.Live()?.Cleanup();
        (LayerController, OnSelectionChanged, OnRemove) = (null, null, null);
        (loading, onLoadComplete, OnTap, FinishedLoading, SuccessLoading) = (null, null, null, false, false);
        if (View is not null) View.OnViewTapped = null;
        (View, Model, CreationData) = (null, null, null);
        ended?.TrySetResult((false, ["Cancelled"]));
    }

    /// <summary>Has the view do something; see <see cref="DisplayableItemAction"/>. What it was still doing under that name ends.</summary>
    public Task<bool> ExecuteAction(string id, DisplayableItemActionParams? parameters = null) => View.Live()?.ExecuteAction(id, parameters) ?? Task.FromResult(false);

    public bool GetInteractionLayerEnabled(InteractionLayer layer) => interactionLayers.Contains(layer);

    public void EnableInteraction(InteractionLayer layer, bool enable)
    {
        if (enable) interactionLayers.Add(layer);
        else interactionLayers.Remove(layer);
        View.Live()?.EnableInteraction(layer, enable);
    }

    public bool HasInteractionLayer(InteractionLayer layer) => View.Live()?.HasInteractionLayer(layer) == true;

    async Task Load(DisplayableItemView<TModel, TSettings, TKey> view, TaskCompletionSource<(bool Success, IReadOnlyList<string> Errors)> mine)
    {
        var result = await view.AwaitLoading();
        // whoever was destroyed with its screen has not failed
        if (loading != mine || IsDestroyed || view.IsDestroyed || Stage.Run.IsQuitting) return;
        if (!result.Success)
        {
            // it may have failed because it is being destroyed: by the end of the frame that is known
            try
            {
                await Wait.EndOfFrame(Alive);
            }
            catch (OperationCanceledException)
            {
                return;
            }
            if (loading != mine || view.IsDestroyed) return;
        }
        if (result.Errors.Count > 0 || !result.Success)
            GELog.LogError($"{GetType().Name} failed loading '{view.Owner.Name}' view of {Model?.Id} because of {(result.Errors.Count > 0 ? string.Join(", ", result.Errors) : "an unknown error")}");
        // controls that were switched while the view loaded
        foreach (var layer in Enum.GetValues<InteractionLayer>()) view.EnableInteraction(layer, interactionLayers.Contains(layer));
        (SuccessLoading, FinishedLoading) = (result.Success, true);
        var told = onLoadComplete;
        onLoadComplete = null;
        told?.Invoke(SuccessLoading, (TSelf)this);
        mine.TrySetResult(result);
    }
}
