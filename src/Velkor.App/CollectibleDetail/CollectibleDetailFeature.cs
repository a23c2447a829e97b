using Velkor.Collectibles;
using Velkor.Social;

namespace Velkor.CollectibleDetail;

/// <summary>One card: looked at, held, marked and shown to others.</summary>
public sealed class CollectibleDetailFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.Screen<CollectibleDetailInitializationData>(Navigator.CollectibleDetailMain, CollectibleDetailController.Build,
            static () => new() { Filter = new CollectibleFindRequest { Mode = CollectionMode.ALL_CARDS, ProfileId = ProfileManager.Instance?.ProfileId ?? "" } });
        book.Popup(PopupKind.Share, SharePopup.Build);
    }
}
