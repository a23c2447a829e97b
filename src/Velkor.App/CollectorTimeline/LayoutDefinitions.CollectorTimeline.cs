namespace Velkor;

/// <summary>The screens of the timeline.</summary>
public static partial class LayoutDefinitions
{
    static ScreenEntry collectorTimelinePostsData => new(Navigator.CollectorTimelinePosts, "CollectorTimeline/TIMELINE");
    static ScreenEntry collectorTimelinePostsMenuData => new(Navigator.CollectorTimelinePostsMenu, "Common/NEW_POST");
    static ScreenEntry collectorTimelinePostCreationData => new(Navigator.CollectorTimelinePostCreation, "Common/NEW_POST");

    public static LayoutTemplateData GetCollectorTimelinePostsScreen(string? profileId, string? postId = null) =>
        Titled(collectorTimelinePostsData.With(new TimelineInitializerData(profileId, postId)));

    public static LayoutTemplateData GetCollectorTimelinePostsMenuScreen() => Titled(collectorTimelinePostsMenuData).WithTop(LayoutTemplate.DisplayMode.Hidden);

    public static LayoutTemplateData GetCollectorTimelinePostCreationScreen(CollectorTimeline.CollectorTimelinePostEditorController.Data data) =>
        Titled(collectorTimelinePostCreationData.With(data)).WithTop(LayoutTemplate.DisplayMode.Hidden);
}

/// <param name="ProfileId">One's own opens what one has shown oneself; all others what everybody shows.</param>
public sealed record TimelineInitializerData(string? ProfileId = null, string? PostId = null);
