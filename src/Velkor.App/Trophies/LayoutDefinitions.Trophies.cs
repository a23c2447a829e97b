using Velkor.Trophies;

namespace Velkor;

/// <summary>The screens of trophies.</summary>
public static partial class LayoutDefinitions
{
    static ScreenEntry trophiesData => new(Navigator.TrophiesMain, "NavMenu/TROPHIES", FeatureStateSettings.FEATURE_KEY_AWARDS);
    static ScreenEntry trophyDetailData => new(Navigator.TrophyDetail, "NavMenu/TROPHY_DETAIL", FeatureStateSettings.FEATURE_KEY_AWARDS);

    public static LayoutTemplateData GetTrophyDetailScreen(TrophyDetailInitializationData opened) => Plain(trophyDetailData.With(opened)) with { IsWide = true };

    public static LayoutTemplateData GetTrophyScreen() => GetUserTrophyScreen(OwnProfile.Current.Model);

    public static LayoutTemplateData GetUserTrophyScreen(ProfileViewModel? userProfile)
    {
        var entry = trophiesData.With(userProfile);
        if (userProfile is not null && !OwnProfile.IsOwn(userProfile.Id)) entry = entry with
        {
            TitleKey = "",
            LiteralTitle = () => I2Loc.GetPossesive("Awards/TROPHY_CASE_POSSESIVE_S", "Awards/TROPHY_CASE_POSSESIVE_NO_S", userProfile.Username),
        };
        return Titled(entry).Of(userProfile) with { IsWide = true };
    }
}
