namespace Velkor;

/// <summary>
/// Everything that a screen asks of the frame: what fills the middle, how large the profile bar is, whether the navigation bar is seen.
/// <see cref="LayoutDefinitions"/> makes one for each navigation.
/// </summary>
public sealed record LayoutTemplateData
{
    /// <summary>One entry for each tab.</summary>
    public required IReadOnlyList<ScreenEntry> Tabs { get; init; }
    public int StartingTab { get; init; }

    public LayoutTemplate.HeaderMode Header { get; init; }
    public bool ShowsTitle { get; init; } = true;
    public bool ShowsBackButton { get; init; } = true;

    /// <summary>Whether the frame gives it a head; others bring their own, or have none.</summary>
    public bool HasHead => ShowsBackButton || Header == LayoutTemplate.HeaderMode.Tabs || (ShowsTitle && Header == LayoutTemplate.HeaderMode.Title);

    public LayoutTemplate.DisplayMode Top { get; init; } = LayoutTemplate.DisplayMode.Small;

    /// <summary>
    /// Whether the screen fills a wide window, and its head begins at the left. One of its own leaves room for the profile bar with
    /// <see cref="BesideProfile"/>.
    /// </summary>
    public bool IsWide { get; init; }

    /// <summary>How far its content spreads in the middle of a wide window; the head begins where that does.</summary>
    public float Widest { get; init; } = float.MaxValue;

    /// <summary>Whom the profile bar shows; without one, or without an id, whoever is signed in.</summary>
    public ProfileViewModel? Profile { get; init; }
    public bool ShowsNavigationBar { get; init; } = true;

    /// <summary>Whoever is there already goes to the tab, and not to another such screen above.</summary>
    public bool IsOpenedOnce { get; init; }

    /// <summary>Whether anything of it is switched on.</summary>
    public bool IsOn => Tabs.Any(tab => tab.State == FeatureState.On);

    /// <summary>The one of its tabs that is seen first: what is switched off gives way to the next.</summary>
    public int FirstTab
    {
        get
        {
            var first = Math.Clamp(StartingTab, 0, Tabs.Count - 1);
            for (var tried = 0; tried < Tabs.Count && Tabs[first].State != FeatureState.On; tried++) first = (first + 1) % Tabs.Count;
            return first;
        }
    }

    /// <summary>The same tabs with the same data.</summary>
    public bool HasSameTabs(LayoutTemplateData other) =>
        Tabs.Count == other.Tabs.Count && Tabs.Zip(other.Tabs).All(pair => pair.First.Url == pair.Second.Url && Equals(pair.First.InitializerData, pair.Second.InitializerData));
}
