using Velkor.UI;

namespace Velkor.Collectibles;

/// <summary>A card among many: with its shadow and its copies, or printed faintly where it is missing and a screen asks for that.</summary>
public sealed class SmallCollectibleView : TwoSidedUICollectibleView
{
    public required CardPlace Card { get; init; }

    protected override bool HasBack => AllowRotation;

    public override void Build(CollectibleModel model, CollectibleCreationData creationData)
    {
        base.Build(model, creationData);
        var copies = creationData.AlwaysShowMyCount ? model.MyOwnedCount : model.OwnedCount;
        // how many there are stands on the rim, where screens ask for it
        Card.ShowsTag = IsDisabled;
        if (IsDisabled) Card.ShowPrint(model);
        else Card.Show(model, Math.Max(1, copies));
        Await(Card.Loading);
        Trigger!.Label = copies > 1 ? $"{model.FullName} ×{copies}" : model.FullName;
    }

    public override void Cleanup()
    {
        base.Cleanup();
        Card.Clear();
    }

    protected override Task<bool> FlipAsync(bool rotateFront, float time, CancellationToken token)
    {
        Card.Prepare(!rotateFront);
        return base.FlipAsync(rotateFront, time, token);
    }

    protected override void ShowSide(bool front)
    {
        base.ShowSide(front);
        Card.ShowsBack = !front;
    }
}
