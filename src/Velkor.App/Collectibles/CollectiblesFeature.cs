using Velkor.Customization;
using Velkor.Packs;
using Velkor.Rubric;
using Velkor.Trophies;

namespace Velkor.Collectibles;

/// <summary>The cards: what there is, which of them are whose, and what each of their values is.</summary>
public sealed class CollectiblesFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.System<CollectibleManager>(StartupStep.Features, 1, SystemStartupType.CRITICAL, waitsFor: StartupStep.Profile);
        book.System<RubricManager>(StartupStep.Features, 30, waitsFor: StartupStep.Profile);
        book.At(StartupMoment.SettingsRead, 5, "items", static () =>
        {
            var items = AppRun.Current.Stage.Root.New("Items");
            items.Add<CollectibleFactory>();
            items.Add<PackFactory>();
            items.Add<TrophyFactory>();
            items.Add<AvatarFactory>();
        });
        book.At(StartupMoment.SettingsRead, 6, "effects of cards",
            static () => AppRun.Current.Stage.Root.New("Card effects").Add(new CollectibleVfxFactory { CommonVFXTemplateGroup = VfxTemplates.Common }));
    }
}
