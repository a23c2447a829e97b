namespace Velkor;

/// <summary>Profiles, and whom people follow.</summary>
public static partial class LayoutDefinitions
{
    static ScreenEntry userProfileData => new(Navigator.ProfileDetail, "ProfileMenu/PROFILE");
    static ScreenEntry userFollowData => new(Navigator.ProfileFollow, "Social/FOLLOW");

    public static LayoutTemplateData GetLocalUserProfileScreen(ProfileViewModel? profileViewModel) =>
        Headless(userProfileData.With(new ProfileDetailInitializationData(profileViewModel))).WithTop(LayoutTemplate.DisplayMode.Hidden);

    public static LayoutTemplateData GetOtherUserProfileScreen(ProfileViewModel profileViewModel) => GetLocalUserProfileScreen(profileViewModel) with { Profile = profileViewModel };

    /// <param name="owner">Whose list it is.</param>
    public static LayoutTemplateData GetFollowUsersScreen(Profile.ProfileFollowInitializationData? followInfo = null, ProfileViewModel? owner = null,
        LayoutTemplate.DisplayMode displayMode = LayoutTemplate.DisplayMode.Full, string? titleKeyOverride = null)
    {
        var isOwn = OwnProfile.IsOwn(owner?.Id);
        if (displayMode == LayoutTemplate.DisplayMode.Full && GameConfig.HasUpdatedProfileBarFor(GameConfig.Bundle) && isOwn) displayMode = LayoutTemplate.DisplayMode.Small;
        return Plain(userFollowData.With(followInfo, titleKeyOverride)) with { Top = displayMode, Profile = owner };
    }
}

public sealed record ProfileDetailInitializationData(ProfileViewModel? ProfileViewModel);
