using Velkor.CollectionScore;
using Velkor.Profile;
using Velkor.SetCollection;

namespace Velkor.Collection;

/// <summary>What people keep: the binder and the sets.</summary>
public sealed class CollectionFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.System<CollectionScorePercentileManager>(StartupStep.Features, 10);
        book.Screen<UserCollectionInitializationData>(Navigator.UserCollection, UserCollectionController.Build, static () => new());
        book.DrawAhead(UserCollectionController.Rehearse);
        book.Popup(PopupKind.SortFilter, static root => ListPopup.Build<SortFilterPopup>(root, isTray: true));
        book.Popup(PopupKind.CollectionScore, static root => PopupPanel.Build<CollectionScorePopup>(root));
        book.Home(HomePlace.NewestCards, NewestCards.Build);
        book.Profile(ProfilePlace.NewestCards, NewestCards.AddTo);
        book.Screen(Navigator.SetCollection, SetCollectionController.Build);
        book.Screen<SetDetailInitializationData>(Navigator.SetDetail, SetDetailController.Build, static () => new(""));
    }
}
