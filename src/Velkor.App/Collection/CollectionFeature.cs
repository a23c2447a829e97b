using Velkor.Awards;
using Velkor.CollectionScore;
using Velkor.Profile;
using Velkor.SetCollection;
using Velkor.Trophies;
using Velkor.UI;

namespace Velkor.Collection;

/// <summary>What people keep: the binder, sets, awards and trophies.</summary>
public sealed class CollectionFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.System<TrophyManager>(StartupStep.Features, 10);
        book.System<AwardsManager>(StartupStep.Features, 10);
        book.System<CollectionScorePercentileManager>(StartupStep.Features, 10);
        book.Screen<UserCollectionInitializationData>(Navigator.UserCollection, UserCollectionController.Build, static () => new());
        book.Screen(Navigator.SetAwardProgress, SetAwardProgressController.Build);
        book.Screen<ProfileViewModel?>(Navigator.TrophiesMain, TrophiesSelectionController.Build, static () => null);
        book.Screen(Navigator.TrophyDetail, TrophyDetailController.Build, static () => new TrophyDetailInitializationData([], 0));
        book.Popup(PopupKind.SortFilter, static root => ListPopup.Build<SortFilterPopup>(root, isTray: true));
        book.Popup(PopupKind.CollectionScore, static root => PopupPanel.Build<CollectionScorePopup>(root));
        book.Count(ActivityType.Awards, static token => AwardsService.Instance.GetNumClaimableAwardsCountOnly(token));
        book.Home(HomePlace.NewestCards, NewestCards.Build);
        book.Profile(ProfilePlace.NewestCards, NewestCards.AddTo);
        book.Home(HomePlace.EarnedAwards, WaitingAwards.Build);
        book.Home(HomePlace.Awards, NearestAwards.Build);
        book.Screen(Navigator.SetCollection, SetCollectionController.Build);
        book.Screen<SetDetailInitializationData>(Navigator.SetDetail, SetDetailController.Build, static () => new(""));
    }
}
