using Velkor.Core.PropertyField;
using Velkor.InspectMode;

namespace Velkor.DisplayableItems;

/// <summary>
/// What shows an item, or one face of it. It is built for a model, cleaned up, and built again for another one; in between it is nobody's.
/// </summary>
public abstract class DisplayableItemViewBase<TModel, TSettings, TKey> : Component
    where TModel : class, IDisplayableItemModel, IPropertyFieldModel<TKey> where TSettings : DisplayableItemCreationData where TKey : struct, Enum
{
    readonly Dictionary<string, ActionData> actionMap = [];
    readonly List<Task<(bool Success, string? Error)>> loadingTasks = [];
    CancellationTokenSource? building;

    sealed class ActionData
    {
        public readonly List<DisplayableItemAction> Actions = [];
        public CancellationTokenSource Running = new();
    }

    /// <summary>Shows the values of the model.</summary>
    public PropertyFieldEvaluatorGroup<TKey>? PropertyGroup { get; init; }

    /// <summary>Seen while the item is greyed.</summary>
    public IReadOnlyList<SceneObject> DisabledOverlays { get; init; } = [];

    /// <summary>Seen while the item is held down.</summary>
    public IReadOnlyList<SceneObject> PressedObjects { get; init; } = [];

    /// <summary>The controls that react only while their layer is on.</summary>
    public IReadOnlyList<(InteractionLayer Layer, Selectable Control)> InteractionControls { get; init; } = [];

    /// <summary>Told when the item is pressed anywhere.</summary>
    public Action? OnViewTapped { get; set; }

    public bool IsOwned { get; private set; }
    public bool IsDisabled { get; private set; }

    /// <summary>Ends when the view is cleaned up or built for another model.</summary>
    protected CancellationToken CancellationToken => building?.Token ?? Alive;

    /// <summary>Begins to show a model. What it fetches is waited for with <see cref="AwaitLoading"/>.</summary>
    public virtual void Build(TModel model, TSettings creationData)
    {
        building?.Cancel();
        building = new CancellationTokenSource();
        IsOwned = model.MyOwnedCount > 0;
        SetDisabled(creationData.ShowNotOwned && !IsOwned);
        foreach (var layer in Enum.GetValues<InteractionLayer>()) EnableInteraction(layer, creationData.EnabledInteractionLayers.Contains(layer));
        RegisterAction(new(DisplayableItemAction.INTERACTION_NORMAL, (_, _) => ShowPressed(false)));
        RegisterAction(new(DisplayableItemAction.INTERACTION_PRESSED, (_, _) => ShowPressed(true)));
        RegisterAction(new(DisplayableItemAction.ACTIVATE, Activate));
        RegisterAction(new(DisplayableItemAction.DEACTIVATE, Deactivate));
        if (PropertyGroup is not null) Await(PropertyGroup.Evaluate(model));
        _ = ShowPressed(false);
    }

    /// <summary>Forgets the model, and gives back what was fetched for it.</summary>
    public virtual void Cleanup()
    {
        PropertyGroup?.Cleanup();
        actionMap.Clear();
        building?.Cancel();
        building = null;
        loadingTasks.Clear();
    }

    /// <summary>Has something waited for before the view counts as loaded.</summary>
    protected void Await(Task<(bool Success, string? Error)> loading)
    {
        if (loading is not { IsCompletedSuccessfully: true, Result: (true, null) }) loadingTasks.Add(loading);
    }

    /// <summary>How everything went that the view has fetched. Warnings are told, too, and are no failure.</summary>
    public virtual async Task<(bool Success, IReadOnlyList<string> Errors)> AwaitLoading()
    {
        var results = loadingTasks.Count == 0 ? [] : await Task.WhenAll(loadingTasks.ToArray());
        loadingTasks.Clear();
        return (results.All(static result => result.Success), [.. results.Select(static result => result.Error).OfType<string>().Where(static error => error != "")]);
    }

    /// <summary>Lets a name do something, beside whatever it does already.</summary>
    public void RegisterAction(DisplayableItemAction action)
    {
        if (!actionMap.TryGetValue(action.Id, out var data)) actionMap[action.Id] = data = new ActionData();
        data.Actions.Add(action);
    }

    /// <summary>Does all that goes by a name, and ends what it was still doing. False when something of it did not work, or nothing goes by that name.</summary>
    public async Task<bool> ExecuteAction(string id, DisplayableItemActionParams? parameters = null)
    {
        if (!actionMap.TryGetValue(id, out var data)) return false;
        CancelAction(id);
        data.Running = new CancellationTokenSource();
        var results = await Task.WhenAll([.. data.Actions.Select(action => action.Execute(parameters, data.Running.Token))]);
        return results.All(static worked => worked);
    }

    public void CancelAction(string id)
    {
        if (actionMap.TryGetValue(id, out var data)) data.Running.Cancel();
    }

    public virtual void EnableInteraction(InteractionLayer layer, bool enable)
    {
        foreach (var (of, control) in InteractionControls)
            if (of == layer) control.Interactable = enable;
    }

    public virtual bool HasInteractionLayer(InteractionLayer layer) => InteractionControls.Any(entry => entry.Layer == layer);

    /// <summary>Begins what moves by itself, such as a film.</summary>
    protected virtual Task<bool> Activate(DisplayableItemActionParams? parameters, CancellationToken token) => Task.FromResult(true);

    protected virtual Task<bool> Deactivate(DisplayableItemActionParams? parameters, CancellationToken token) => Task.FromResult(true);

    protected virtual void SetDisabled(bool disabled)
    {
        IsDisabled = disabled;
        foreach (var overlay in DisabledOverlays) overlay.SetActive(disabled);
    }

    protected virtual Task<bool> ShowPressed(bool isPressed)
    {
        foreach (var item in PressedObjects) item.SetActive(isPressed);
        return Task.FromResult(true);
    }

    protected override void OnDestroy()
    {
        if (building is not null) Cleanup();
    }
}
