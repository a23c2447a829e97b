namespace Velkor;

/// <summary>
/// What every screen inside the frame looks like: one method for each, which a caller hands to <see cref="Navigator.Open"/>. Screens that are
/// switched off for a while keep their tab; those switched off for good have none.
/// </summary>
public static partial class LayoutDefinitions
{
    /// <summary>A screen without tabs, with its title above it.</summary>
    static LayoutTemplateData Titled(ScreenEntry entry) => Plain(entry) with { Header = LayoutTemplate.HeaderMode.Title };

    /// <summary>A screen without tabs that shows itself what it is about.</summary>
    static LayoutTemplateData Plain(ScreenEntry entry) => new() { Tabs = [entry] };

    /// <summary>A screen that has a header and a way back of its own.</summary>
    static LayoutTemplateData Headless(ScreenEntry entry) => Plain(entry) with { ShowsBackButton = false, ShowsTitle = false };

    static LayoutTemplateData Tabbed(int startingTab, params IReadOnlyList<ScreenEntry> tabs) =>
        new() { Tabs = tabs, StartingTab = startingTab, Header = LayoutTemplate.HeaderMode.Tabs };

    /// <summary>Tabs are worth showing when at least one works and there is another to see.</summary>
    static LayoutTemplate.HeaderMode HeaderFor(IReadOnlyCollection<ScreenEntry> tabs)
    {
        var states = tabs.Select(tab => tab.State).Where(state => state != FeatureState.Off).ToList();
        return states.Count >= 2 && states.Contains(FeatureState.On) ? LayoutTemplate.HeaderMode.Tabs : LayoutTemplate.HeaderMode.Default;
    }

    /// <summary>Somebody else's screens leave more room to say whose they are.</summary>
    static LayoutTemplateData Of(this LayoutTemplateData screen, ProfileViewModel? profile) => screen with
    {
        Profile = profile,
        Top = OwnProfile.IsOwn(profile?.Id) ? LayoutTemplate.DisplayMode.Small : LayoutTemplate.DisplayMode.Full,
    };

    static LayoutTemplateData WithTop(this LayoutTemplateData screen, LayoutTemplate.DisplayMode top) => screen with { Top = top };

    static bool IsOff(string feature) => FeatureStateSettings.GetFeatureState(feature) == FeatureState.Off;
}
