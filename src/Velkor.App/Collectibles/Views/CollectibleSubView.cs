using System.Numerics;
using Velkor.DisplayableItems;

namespace Velkor.Collectibles;

/// <summary>One face of a card, with whatever its template puts on it.</summary>
public class CollectibleSubView : DisplayableItemViewBase<CollectibleModel, CollectibleCreationData, CollectibleModel.Property>
{
    CollectibleModel model = null!;

    /// <summary>Effects that the face brings, whatever card it shows.</summary>
    public IReadOnlyList<EmbeddedVfx> EmbeddedVfxList { get; init; } = [];

    protected virtual bool IsBack => false;

    public override void Build(CollectibleModel model, CollectibleCreationData creationData)
    {
        this.model = model;
        base.Build(model, creationData);
    }

    /// <summary>Until the face is there, and after that when it could not be had, something else stands in for it.</summary>
    public override async Task<(bool Success, IReadOnlyList<string> Errors)> AwaitLoading()
    {
        var (token, loading) = (CancellationToken, base.AwaitLoading());
        if (loading.IsCompletedSuccessfully && loading.Result.Success) return loading.Result;
        Cover();
        var result = await loading;
        if (result.Success && !token.IsCancellationRequested) Owner.Get<FaceSheet>()?.FadeStandIn();
        return result;
    }

    /// <summary>Shows the small card, or its name, over the face.</summary>
    public void Cover() => Owner.Get<FaceSheet>()?.ShowStandIn(model, IsBack);

    public override void Cleanup()
    {
        base.Cleanup();
        Owner.Get<FaceSheet>()?.ClearStandIn();
        foreach (var effect in EmbeddedVfxList) effect.Cleanup();
    }

    /// <summary>Whether it looks or sounds otherwise from another side, and wants to be told.</summary>
    public virtual bool UsesCameraAngle => false;

    /// <summary>Shows the face as it is seen from a side.</summary>
    /// <param name="lean">How far it looks to the right and upwards: 1 for as far as a card leans in the hand, more when it is turned further.</param>
    public virtual void Refresh(Vector2 lean) { }

    /// <summary>Told when the other side of the card comes to be seen, and when this one does again.</summary>
    public virtual void TurnAway(bool isAway) { }
}
