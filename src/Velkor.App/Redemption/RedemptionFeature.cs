using Velkor.Collectibles;

namespace Velkor.Redemption;

/// <summary>Celebrates whatever was granted.</summary>
public sealed class RedemptionFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.DrawAhead(OpeningAhead.Rehearse);
        book.Scene(SceneNames.RedemptionCelebration, RedemptionCelebrationManager.BuildScene);
        book.At(StartupMoment.SettingsRead, 6, "celebrations of cards",
            static () => AppRun.Current.Stage.Root.New("Card celebrations").Add(new CelebrationFxFactory { CommonVFXTemplateGroup = CardCelebrations.Common }));
    }
}
