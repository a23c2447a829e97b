namespace Velkor;

/// <summary>Profiles, whom people follow, and the collectors' timeline.</summary>
public static partial class LayoutDefinitions
{
    static ScreenEntry userProfileData => new(Navigator.ProfileDetail, "ProfileMenu/PROFILE");
    static ScreenEntry userFollowData => new(Navigator.ProfileFollow, "Social/FOLLOW");
    static ScreenEntry profileCustomizationData => new(Navigator.ProfileCustomization, "NavMenu/PROFILE_CUSTOMIZATION");
    static ScreenEntry collectorTimelinePostsData => new(Navigator.CollectorTimelinePosts, "CollectorTimeline/TIMELINE");
    static ScreenEntry collectorTimelinePostsMenuData => new(Navigator.CollectorTimelinePostsMenu, "Common/NEW_POST");
    static ScreenEntry collectorTimelinePostCreationData => new(Navigator.CollectorTimelinePostCreation, "Common/NEW_POST");

    public static LayoutTemplateData GetLocalUserProfileScreen(ProfileViewModel? profileViewModel) =>
        Headless(userProfileData.With(new ProfileDetailInitializationData(profileViewModel))).WithTop(LayoutTemplate.DisplayMode.Hidden);

    public static LayoutTemplateData GetOtherUserProfileScreen(ProfileViewModel profileViewModel) => GetLocalUserProfileScreen(profileViewModel) with { Profile = profileViewModel };

    public static LayoutTemplateData GetOtherUserCardListScreen(ProfileViewModel profileViewModel, ListSectionType? listType,
        LayoutTemplate.DisplayMode displayMode = LayoutTemplate.DisplayMode.Full) =>
        Plain(tradeWishlistData.With(new TradeWishListInitializerData(profileViewModel.Id, listType))) with { Top = displayMode, Profile = profileViewModel };

    /// <param name="owner">Whose list it is.</param>
    public static LayoutTemplateData GetFollowUsersScreen(Profile.ProfileFollowInitializationData? followInfo = null, ProfileViewModel? owner = null,
        LayoutTemplate.DisplayMode displayMode = LayoutTemplate.DisplayMode.Full, string? titleKeyOverride = null)
    {
        var isOwn = OwnProfile.IsOwn(owner?.Id);
        if (displayMode == LayoutTemplate.DisplayMode.Full && GameConfig.HasUpdatedProfileBarFor(GameConfig.Bundle) && isOwn) displayMode = LayoutTemplate.DisplayMode.Small;
        return Plain(userFollowData.With(followInfo, titleKeyOverride)) with { Top = displayMode, Profile = owner };
    }

    /// <param name="avatarId">The face that is tried on first.</param>
    public static LayoutTemplateData GetProfileCustomizationScreen(string? avatarId = null) =>
        Titled(profileCustomizationData.With(new ProfileCustomizationInitializationData(avatarId))) with { Top = LayoutTemplate.DisplayMode.Hidden };

    public static LayoutTemplateData GetCollectorTimelinePostsScreen(string? profileId, string? postId = null) =>
        Titled(collectorTimelinePostsData.With(new TimelineInitializerData(profileId, postId)));

    public static LayoutTemplateData GetCollectorTimelinePostsMenuScreen() => Titled(collectorTimelinePostsMenuData).WithTop(LayoutTemplate.DisplayMode.Hidden);

    public static LayoutTemplateData GetCollectorTimelinePostCreationScreen(CollectorTimeline.CollectorTimelinePostEditorController.Data data) =>
        Titled(collectorTimelinePostCreationData.With(data)).WithTop(LayoutTemplate.DisplayMode.Hidden);
}
