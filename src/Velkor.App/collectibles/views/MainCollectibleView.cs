using Velkor.DisplayableItems;
using Velkor.InspectMode;

namespace Velkor.Collectibles;

/// <summary>A whole card on the screen, flat or in space, with its effects.</summary>
public abstract class MainCollectibleView : DisplayableItemView<CollectibleModel, CollectibleCreationData, CollectibleModel.Property>
{
    readonly VfxController vfxController = new();

    /// <summary>Where effects lie; none on a card that is too small for them.</summary>
    public VfxViewData? VfxViewData { get; init; }

    protected CollectibleSubView? Front => (CollectibleSubView?)Face(FRONT_VIEW_TEMPLATE_KEY);
    protected CollectibleSubView? Back => (CollectibleSubView?)Face(BACK_VIEW_TEMPLATE_KEY);

    public override void Build(CollectibleModel model, CollectibleCreationData creationData)
    {
        base.Build(model, creationData);
        Trigger?.Label = model.FullName;
        if (VfxViewData is null || model.Vfx is not { HasVfx: true }) return;
        // the faces have just come, and lie below
        foreach (var view in VfxViewData.Details.SelectMany(static detail => detail.Views)) view.Owner.MoveToFront();
        Await(vfxController.Initialize(VfxViewData, model));
    }

    /// <summary>Effects show only over a face that has come.</summary>
    public override async Task<(bool Success, IReadOnlyList<string> Errors)> AwaitLoading()
    {
        var token = CancellationToken;
        var result = await base.AwaitLoading();
        if (token.IsCancellationRequested) return result;
        vfxController.SetActive(VfxViewData.Front, result.Success);
        vfxController.SetActive(VfxViewData.Back, result.Success);
        return result;
    }

    public override void Cleanup()
    {
        vfxController.Cleanup();
        base.Cleanup();
    }

    public override void EnableInteraction(InteractionLayer layer, bool enable)
    {
        base.EnableInteraction(layer, enable);
        vfxController.EnableInteraction(layer, enable);
    }

    public override bool HasInteractionLayer(InteractionLayer layer) => base.HasInteractionLayer(layer) || vfxController.HasInteractionLayer(layer);

    /// <param name="isFront">The only side that counts.</param>
    protected bool HasInteractionLayer(InteractionLayer layer, bool isFront) => (isFront ? Front : Back)?.HasInteractionLayer(layer) == true
        || vfxController.HasInteractionLayer(layer, isFront ? VfxViewData.Front : VfxViewData.Back);
}
