using Material.Icons;
using Velkor.Login;
using Velkor.Profile;
using Velkor.UI;

namespace Velkor.CollectorTimeline;

/// <summary>People show their cards to everybody.</summary>
public sealed class CollectorTimelineFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.Screen<TimelineInitializerData>(Navigator.CollectorTimelinePosts, CollectorTimelinePostsController.Build, static () => new());
        book.Screen(Navigator.CollectorTimelinePostsMenu, CollectorTimelinePostsMenuScreenController.Build);
        book.Screen<CollectorTimelinePostEditorController.Data>(Navigator.CollectorTimelinePostCreation, CollectorTimelinePostEditorController.Build, static () => new(TimelinePostInfoType.Regular));
        book.Home(HomePlace.Timeline, TimelineShelf.Build);
        book.Profile(ProfilePlace.Timeline, AddWay);
    }

    /// <summary>From one's own page, there is a way to what everybody shows.</summary>
    static void AddWay(SceneObject panel, ProfilePage page) =>
        panel.AddRows().AddListRow(MaterialIconKind.TimelineTextOutline, I2Loc.Get("CollectorTimeline/TIMELINE"), null, static () => Open("profile.collector_timeline"));

    /// <param name="from">Where it was pressed.</param>
    /// <param name="post">The one that somebody wants to see.</param>
    public static void Open(string from, string? post = null)
    {
        if (LoginNavigationHandler.ShowGuestPopup(from, () => Open(from, post))) return;
        Navigator.Open(LayoutDefinitions.GetCollectorTimelinePostsScreen(null, post));
        AnalyticsManager.Instance?.TrackEvent(from);
    }
}
