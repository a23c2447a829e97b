using Velkor.DisplayableItems;

namespace Velkor.Collectibles;

/// <summary>A whole card on the screen, flat or in space.</summary>
public abstract class MainCollectibleView : DisplayableItemView<CollectibleModel, CollectibleCreationData, CollectibleModel.Property>
{
    protected CollectibleSubView? Front => (CollectibleSubView?)Face(FRONT_VIEW_TEMPLATE_KEY);
    protected CollectibleSubView? Back => (CollectibleSubView?)Face(BACK_VIEW_TEMPLATE_KEY);

    public override void Build(CollectibleModel model, CollectibleCreationData creationData)
    {
        base.Build(model, creationData);
        Trigger?.Label = model.FullName;
    }
}
