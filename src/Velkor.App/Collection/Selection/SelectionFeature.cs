using Velkor.Collectibles;
using static Velkor.CollectiblesSelectionSceneController;

namespace Velkor;

/// <summary>Choosing cards for whatever needs some.</summary>
public sealed class SelectionFeature : Feature
{
    public override void Announce(FeatureBook book) => book.Screen<CollectiblesSelectionSceneData>(Navigator.CollectiblesSelection, CollectiblesSelectionSceneController.Build,
        static () => new() { InitializationData = new(ScreenTypes.MY_COLLECTION, ProfileManager.Instance?.ProfileId ?? ""), PreviewModes = [ViewMode.GRID, ViewMode.ICONS, ViewMode.LIST] });
}
