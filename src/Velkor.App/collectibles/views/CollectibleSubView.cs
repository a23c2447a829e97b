using System.Numerics;
using Velkor.DisplayableItems;

namespace Velkor.Collectibles;

/// <summary>One face of a card, with whatever its template puts on it.</summary>
public class CollectibleSubView : DisplayableItemViewBase<CollectibleModel, CollectibleCreationData, CollectibleModel.Property>
{
    /// <summary>Effects that the face brings, whatever card it shows.</summary>
    public IReadOnlyList<EmbeddedVfx> EmbeddedVfxList { get; init; } = [];

    public override void Cleanup()
    {
        base.Cleanup();
        foreach (var effect in EmbeddedVfxList) effect.Cleanup();
    }

    /// <summary>Whether it looks otherwise from another side, and wants to be told.</summary>
    public virtual bool UsesCameraAngle => false;

    /// <summary>Shows the face as it is seen from a side.</summary>
    /// <param name="lean">How far it looks to the right and upwards: 1 for as far as a card leans in the hand, more when it is turned further.</param>
    public virtual void Refresh(Vector2 lean) { }
}
