using Velkor.DisplayableItems;
using Velkor.InspectMode;

namespace Velkor.Collectibles;

/// <summary>A whole card on the screen, flat or in space, with its effects.</summary>
public abstract class MainCollectibleView : DisplayableItemView<CollectibleModel, CollectibleCreationData, CollectibleModel.Property>
{
    readonly VfxController vfxController = new();
    readonly CelebrationFxController celebrationFxController = new();
    CollectibleModel? model;
    IReadOnlyList<string> seenFaces = [];
    TaskCompletionSource<bool>? flipping;

    /// <summary>Where effects lie; none on a card that is too small for them.</summary>
    public VfxViewData? VfxViewData { get; init; }

    /// <summary>Where the card is celebrated; nowhere on one that lies flat.</summary>
    public CelebrationFxView? CelebrationFxView { get; init; }

    /// <summary>The side that is seen. A card in space has it as soon as it begins to turn.</summary>
    public bool IsFrontShowing { get; protected set; } = true;

    /// <summary>Whether there is a back to turn to.</summary>
    protected virtual bool HasBack => Back is not null;

    protected CollectibleSubView? Front => (CollectibleSubView?)Face(FRONT_VIEW_TEMPLATE_KEY);
    protected CollectibleSubView? Back => (CollectibleSubView?)Face(BACK_VIEW_TEMPLATE_KEY);

    public override void Build(CollectibleModel model, CollectibleCreationData creationData)
    {
        this.model = model;
        base.Build(model, creationData);
        Trigger?.Label = model.FullName;
        if (VfxViewData is null) return;
        // the faces have just come, and lie below
        foreach (var view in VfxViewData.Details.SelectMany(static detail => detail.Views)) view.Owner.MoveToFront();
        if (model.Vfx is { HasVfx: true }) Await(vfxController.Initialize(VfxViewData, model));
        if (CelebrationFxView is null) return;
        RegisterAction(new(DisplayableItemAction.CELEBRATION_FX_PLAY, PlayCelebrationFx));
        RegisterAction(new(DisplayableItemAction.CELEBRATION_FX_STOP, StopCelebrationFx));
        if (creationData.GenerateCelebrationFx) Await(celebrationFxController.Initialize(model, CelebrationFxView, VfxViewData, creationData.UseDefaultCelebration));
    }

    Task<bool> PlayCelebrationFx(DisplayableItemActionParams? parameters, CancellationToken token) =>
        celebrationFxController.Play(parameters?.GetParam(DisplayableItemActionParams.SHOW, true) ?? true);

    Task<bool> StopCelebrationFx(DisplayableItemActionParams? parameters, CancellationToken token)
    {
        celebrationFxController.Stop();
        return Task.FromResult(true);
    }

    /// <summary>A side whose face could not be had is covered, and its effects with it. A setting has both wait for all else that the card is made of.</summary>
    protected override void OnLoaded(bool isMainLoaded, IReadOnlyList<string> faces)
    {
        if (isMainLoaded || !ConfigManager.Get(ConfigSection.Config, "HideSubViewsOnMainTaskFail", false))
        {
            seenFaces = faces;
            return;
        }
        seenFaces = [];
        Front?.Cover();
        Back?.Cover();
    }

    public override async Task<(bool Success, IReadOnlyList<string> Errors)> AwaitLoading()
    {
        var token = CancellationToken;
        var result = await base.AwaitLoading();
        foreach (var (id, channel, face) in new[] { (FRONT_VIEW_TEMPLATE_KEY, VfxViewData.Front, Front), (BACK_VIEW_TEMPLATE_KEY, VfxViewData.Back, Back) })
        {
            if (token.IsCancellationRequested) return result;
            if (face is null || !seenFaces.Contains(id)) continue;
            var error = await AddEmbedded(face);
            if (token.IsCancellationRequested) return result;
            if (error is not null) result = (false, [.. result.Errors, error]);
            vfxController.SetActive(channel, error is null);
        }
        return result;
    }

    /// <summary>Adds what a face brings, in the colours that the card has given it by now. Tells what went wrong.</summary>
    async Task<string?> AddEmbedded(CollectibleSubView face)
    {
        if (VfxViewData is null) return null;
        foreach (var effect in face.EmbeddedVfxList)
        {
            // a table may have left it out for this card
            if (effect.Data is not { TemplateIds.Count: > 0 } data) continue;
            var (isAdded, error) = await vfxController.AddEmbedded(VfxViewData, model, data);
            if (!isAdded) return error ?? "unknown VFX error";
        }
        return null;
    }

    /// <summary>Lays the card still, with one side to be seen.</summary>
    protected abstract void Rest(bool front);

    protected sealed override bool FlipImmediate(bool rotateToFront)
    {
        if (!HasBack) return false;
        EndFlip();
        Rest(rotateToFront);
        return true;
    }

    /// <summary>Told how a flip ends. One that another flip ends has not turned the card.</summary>
    protected TaskCompletionSource<bool> BeginFlip()
    {
        EndFlip();
        return flipping = new TaskCompletionSource<bool>();
    }

    protected void EndFlip() => flipping?.TrySetResult(false);

    public override void Cleanup()
    {
        EndFlip();
        vfxController.Cleanup();
        celebrationFxController.Cleanup();
        model = null;
        base.Cleanup();
    }

    public override void EnableInteraction(InteractionLayer layer, bool enable)
    {
        base.EnableInteraction(layer, enable);
        vfxController.EnableInteraction(layer, enable);
    }

    /// <summary>Whether anything on one side reacts to being touched.</summary>
    public bool CanBeTouched(bool front) => (front ? Front : Back)?.HasInteractionLayer(InteractionLayer.Nested) == true
        || vfxController.HasInteractionLayer(InteractionLayer.Vfx, front ? VfxViewData.Front : VfxViewData.Back);

    public override bool HasInteractionLayer(InteractionLayer layer) => base.HasInteractionLayer(layer) || vfxController.HasInteractionLayer(layer);
}
