using Velkor.UI;

namespace Velkor.Missions;

/// <summary>What people are asked to do, and what it brings them.</summary>
public sealed class MissionsFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.Screen(Navigator.MissionsMain, MissionsScreen.Build);
        book.Screen(Navigator.AchievementsMain, AchievementsScreen.Build);
        book.Screen<AchievementDetailInitializationData>(Navigator.AchievementDetailMain, AchievementScreen.Build);
        book.Count(ActivityType.Missions, static token => MissionService.Instance.CountClaimable(token));
    }
}
