namespace Velkor;

/// <summary>Where people dress up.</summary>
public static partial class LayoutDefinitions
{
    static ScreenEntry profileCustomizationData => new(Navigator.ProfileCustomization, "NavMenu/PROFILE_CUSTOMIZATION");

    /// <param name="avatarId">The face that is tried on first.</param>
    public static LayoutTemplateData GetProfileCustomizationScreen(string? avatarId = null) =>
        Titled(profileCustomizationData.With(new ProfileCustomizationInitializationData(avatarId))) with { Top = LayoutTemplate.DisplayMode.Hidden };
}

/// <param name="AvatarId">The face that is tried on first; without one the person's own.</param>
public sealed record ProfileCustomizationInitializationData(string? AvatarId = null);
