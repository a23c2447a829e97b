namespace Velkor.Redemption;

/// <summary>Celebrates whatever was granted.</summary>
public sealed class RedemptionFeature : Feature
{
    public override void Announce(FeatureBook book) => book.Scene(SceneNames.RedemptionCelebration, RedemptionCelebrationManager.BuildScene);
}
