using Velkor.Profile;
using Velkor.UI;

namespace Velkor.Seasons;

/// <summary>The season, in which experience brings levels.</summary>
public sealed class SeasonsFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.Home(HomePlace.Season, SeasonTile.Build);
        book.Profile(ProfilePlace.Season, SeasonPanel.Build);
        book.Screen(Navigator.ProgressionMain, SeasonScreen.Build, static () => new SeasonInitializerData(null));
        book.Screen<SeasonLevelInitializerData>(Navigator.ProgressionLevelDetails, LevelScreen.Build);
        book.Count(ActivityType.Season, static async _ =>
        {
            await ProgressionManager.Current.Refresh();
            return ProgressionManager.Current.ClaimableCount;
        });
    }
}
