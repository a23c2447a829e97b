namespace Velkor;

/// <summary>What navigation tells others, and what it asks of the frame around the screens.</summary>
public sealed partial class NavigationManager
{
    sealed class Notices
    {
        public readonly Signal<UrlBuilder> Begin = new(), InTheMiddle = new(), Finished = new();
        public readonly Signal<LayoutTemplate.DisplayMode> DisplayMode = new();
    }

    static readonly RunSlot<Notices> notices = new();
    static Notices Events => notices.Get(static () => new Notices());

    /// <summary>The present screen is about to be replaced by the one that is told.</summary>
    public static Signal<UrlBuilder> BeginNavigatingEvent => Events.Begin;

    /// <summary>Half of the way between two screens inside the frame.</summary>
    public static Signal<UrlBuilder> NavigationInTheMiddleEvent => Events.InTheMiddle;

    /// <summary>The new screen's objects are there and active.</summary>
    public static Signal<UrlBuilder> FinishedNavigatingEvent => Events.Finished;

    public static Signal<LayoutTemplate.DisplayMode> DisplayModeChanged => Events.DisplayMode;

    public static void ShowNavButton() => SetNavigationBar(true);
    public static void HideNavButton() => SetNavigationBar(false);

    static void SetNavigationBar(bool isShown)
    {
        LayoutTemplate.Instance?.SetPanelVisible(LayoutTemplate.PanelType.Bottom, isShown);
        FitCurrent();
    }

    public static void SetTopSectionDisplayMode(LayoutTemplate.DisplayMode mode)
    {
        LayoutTemplate.Instance?.SetTopMode(mode);
        FitCurrent();
        DisplayModeChanged.Invoke(mode);
    }

    /// <summary>The present screen takes the room that the bars leave, and gives it back when they return.</summary>
    static void FitCurrent()
    {
        if (LayoutTemplate.Instance is { } frame && Instance?.Current?.Screen is LayoutContainer.Open open) open.Container.Fit(frame.TopMode, frame.ShowsNavigationBar);
    }

    /// <summary>Moves the present screen as if there were a neighbour beside it.</summary>
    public void PlayMiddleLayoutTransitionAnimation(string transition)
    {
        if (Current?.Screen is LayoutContainer.Open open) _ = open.Container.PlayTransition(transition);
    }

    /// <summary>Clears the frame for a card that is looked at closely, or brings it back.</summary>
    public void SetInspectModeState(bool active)
    {
        if (Current?.Screen is LayoutContainer.Open open) open.Container.SetInspectModeState(active);
    }

    /// <summary>Makes the present screen once more, after its code has changed.</summary>
    internal void RebuildCurrent()
    {
        if (Current?.Screen is LayoutContainer.Open open) open.Container.Rebuild();
    }

    void ShowFrame(UrlBuilder url)
    {
        LayoutTemplate.Instance?.IsSeen = url.Layout is not null;
        if (url.Layout is not { } layout) return;
        SetNavigationBar(layout.ShowsNavigationBar);
        SetTopSectionDisplayMode(layout.Top);
        ShowProfile(layout.Profile);
    }

    /// <summary>Says whose screen it is: at once what is known of them, then the rest.</summary>
    static void ShowProfile(ProfileViewModel? person)
    {
        if (ProfileManager.Instance is not { } manager) return;
        manager.SetProfileHeader(person);
        if (person is not null && !OwnProfile.IsOwn(person.Id)) manager.SetProfileHeader(person.Id);
    }

    void OnTabSelected(UrlBuilder url) => MostRecentlyViewed = url;

    protected override void OnEnable()
    {
        LayoutContainer.TabSelectedEvent.Add(OnTabSelected);
        Stage.Notices.WantsToQuit += MayQuit;
    }

    protected override void OnDisable()
    {
        LayoutContainer.TabSelectedEvent.Remove(OnTabSelected);
        Stage.Notices.WantsToQuit -= MayQuit;
    }
}
