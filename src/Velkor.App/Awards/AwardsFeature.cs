using Velkor.UI;

namespace Velkor.Awards;

/// <summary>What people get for whole sets.</summary>
public sealed class AwardsFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.System<AwardsManager>(StartupStep.Features, 10);
        book.Screen(Navigator.SetAwardProgress, SetAwardProgressController.Build);
        book.Count(ActivityType.Awards, static token => AwardsService.Instance.GetNumClaimableAwardsCountOnly(token));
        book.Home(HomePlace.EarnedAwards, WaitingAwards.Build);
        book.Home(HomePlace.Awards, NearestAwards.Build);
    }
}
