using Velkor.Core.PropertyField;
using Velkor.InspectMode;

namespace Velkor.DisplayableItems;

/// <summary>Where a face of an item is put.</summary>
/// <param name="Id">"front" or "back".</param>
public sealed record SubView(string Id, SceneObject Attach);

/// <summary>
/// An item put together from faces, which come from the item's own templates. It acts as one: what it is asked to do, its faces do as well.
/// </summary>
public abstract class DisplayableItemView<TModel, TSettings, TKey> : DisplayableItemViewBase<TModel, TSettings, TKey>
    where TModel : class, IDisplayableItemModel, IPropertyFieldModel<TKey> where TSettings : DisplayableItemCreationData where TKey : struct, Enum
{
    protected const string FRONT_VIEW_TEMPLATE_KEY = "front", BACK_VIEW_TEMPLATE_KEY = "back";
    const float FLIP_DURATION = 0.5f;

    readonly Dictionary<string, (DisplayableItemViewBase<TModel, TSettings, TKey> View, SubView Place)> subViews = [];

    /// <summary>Gives faces and takes them back.</summary>
    public required IFaceSource<TModel, TSettings, TKey> FaceSource { get; init; }

    /// <summary>The places for faces.</summary>
    public required IReadOnlyList<SubView> Places { get; init; }

    /// <summary>Hears a press anywhere on the item.</summary>
    public Button? Trigger { get; init; }

    public Animator? Animator { get; init; }

    public bool AllowRotation { get; private set; }

    protected override void OnCreate()
    {
        if (Trigger is null) return;
        Trigger.Clicked.Add(() => OnViewTapped?.Invoke());
        Trigger.StateChanged += (state, _) => PressedChanged(state == ControlState.Pressed);
    }

    void PressedChanged(bool isPressed) =>
        _ = ExecuteAction(isPressed ? DisplayableItemAction.INTERACTION_PRESSED : DisplayableItemAction.INTERACTION_NORMAL);

    public override void Build(TModel model, TSettings creationData)
    {
        AllowRotation = creationData.AllowRotation;
        MakeFaces(model, creationData);
        base.Build(model, creationData);
        if (AllowRotation) RegisterAction(new(DisplayableItemAction.ROTATE_180, Rotate180));
        RegisterAction(new(DisplayableItemAction.ANIMATION_PLAY, PlayAnimation));
        ResetOrientation();
    }

    public override void Cleanup()
    {
        foreach (var (face, _) in subViews.Values)
        {
            face.OnViewTapped = null;
            FaceSource.DestroyView(face);
        }
        subViews.Clear();
        base.Cleanup();
    }

    public override async Task<(bool Success, IReadOnlyList<string> Errors)> AwaitLoading()
    {
        var token = CancellationToken;
        var (ids, faces) = (subViews.Keys.ToList(), subViews.Values.Select(static face => face.View.AwaitLoading()).ToList());
        var (isShown, errors) = await base.AwaitLoading();
        var loaded = await Task.WhenAll(faces);
        if (!token.IsCancellationRequested) OnLoaded(isShown, [.. ids.Where((_, index) => loaded[index].Success)]);
        return (isShown && loaded.All(static face => face.Success), [.. errors, .. loaded.SelectMany(static face => face.Errors)]);
    }

    /// <summary>Told what there is to be seen now.</summary>
    /// <param name="isMainLoaded">Whether all has come that belongs to no face.</param>
    /// <param name="faces">Those that have come.</param>
    protected virtual void OnLoaded(bool isMainLoaded, IReadOnlyList<string> faces) { }

    public override void EnableInteraction(InteractionLayer layer, bool enable)
    {
        base.EnableInteraction(layer, enable);
        foreach (var (face, _) in subViews.Values) face.EnableInteraction(layer, enable);
        if (layer == InteractionLayer.Whole && Trigger is not null) Trigger.Interactable = enable;
    }

    public override bool HasInteractionLayer(InteractionLayer layer) => base.HasInteractionLayer(layer) || subViews.Values.Any(face => face.View.HasInteractionLayer(layer));

    protected DisplayableItemViewBase<TModel, TSettings, TKey>? Face(string id) => subViews.TryGetValue(id, out var face) ? face.View : null;

    protected SubView? PlaceOf(string id) => subViews.TryGetValue(id, out var face) ? face.Place : null;

    /// <summary>Turns the item to a side, and tells whether it turned.</summary>
    protected virtual Task<bool> FlipAsync(bool rotateFront, float time, CancellationToken token) => Task.FromResult(false);

    protected virtual bool FlipImmediate(bool rotateToFront) => false;

    /// <summary>Brings the item to rest, with its front to be seen.</summary>
    protected virtual void ResetOrientation() { }

    protected override Task<bool> Activate(DisplayableItemActionParams? parameters, CancellationToken token) => OnFaces(DisplayableItemAction.ACTIVATE, parameters);
    protected override Task<bool> Deactivate(DisplayableItemActionParams? parameters, CancellationToken token) => OnFaces(DisplayableItemAction.DEACTIVATE, parameters);

    protected override Task<bool> ShowPressed(bool isPressed)
    {
        base.ShowPressed(isPressed);
        return OnFaces(isPressed ? DisplayableItemAction.INTERACTION_PRESSED : DisplayableItemAction.INTERACTION_NORMAL, null);
    }

    async Task<bool> OnFaces(string id, DisplayableItemActionParams? parameters) =>
        (await Task.WhenAll([.. subViews.Values.Select(face => face.View.ExecuteAction(id, parameters))])).All(static worked => worked);

    void MakeFaces(TModel model, TSettings creationData)
    {
        foreach (var (id, (group, template)) in model.SubTemplates ?? new Dictionary<string, (string, string)>())
        {
            if (!creationData.ShouldCreateSubView(id) || Places.FirstOrDefault(place => place.Id == id) is not { } place) continue;
            if (FaceSource.GetOrCreateView(group, template, model, creationData, place.Attach) is not { } face) continue;
            subViews[id] = (face, place);
            face.OnViewTapped = () => OnViewTapped?.Invoke();
        }
        foreach (var place in Places) place.Attach.SetActive(place.Id == FRONT_VIEW_TEMPLATE_KEY && subViews.ContainsKey(place.Id));
    }

    Task<bool> Rotate180(DisplayableItemActionParams? parameters, CancellationToken token)
    {
        parameters ??= new DisplayableItemActionParams();
        var toFront = parameters.GetParam(DisplayableItemActionParams.ROTATE_FRONT, true);
        if (parameters.Immediate) return Task.FromResult(FlipImmediate(toFront));
        var spread = parameters.GetParam<float>(DisplayableItemActionParams.RANDOMIZE);
        return FlipAsync(toFront, FLIP_DURATION + spread * (2 * (float)AppRun.Current.NextRandom() - 1), token);
    }

    Task<bool> PlayAnimation(DisplayableItemActionParams? parameters, CancellationToken token)
    {
        if (Animator?.Graph is not { } graph || parameters?.GetParam<string>(DisplayableItemActionParams.TRIGGER) is not { Length: > 0 } trigger) return Task.FromResult(false);
        if (!graph.Parameters.Any(parameter => parameter.Name == trigger && parameter.Kind == ParameterKind.Trigger)) return Task.FromResult(false);
        Animator.SetTrigger(trigger);
        return Task.FromResult(true);
    }
}

/// <summary>Where items get their faces from.</summary>
public interface IFaceSource<TModel, TSettings, TKey>
    where TModel : class, IDisplayableItemModel, IPropertyFieldModel<TKey> where TSettings : DisplayableItemCreationData where TKey : struct, Enum
{
    /// <summary>A face that is built for the model; none, with a line in the log, when there is no template for it.</summary>
    DisplayableItemViewBase<TModel, TSettings, TKey>? GetOrCreateView(string subTemplateKey, string templateId, TModel model, TSettings creationData, SceneObject parent);

    void DestroyView(DisplayableItemViewBase<TModel, TSettings, TKey> view);
}
