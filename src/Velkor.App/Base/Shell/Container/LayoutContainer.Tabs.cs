using Material.Icons;
using Velkor.UI;

namespace Velkor;

/// <summary>The screens of the tabs.</summary>
public sealed partial class LayoutContainer
{
    sealed class Tab(ScreenEntry entry)
    {
        public ScreenEntry Entry => entry;
        public UrlBuilder Url { get; } = new UrlBuilder().SetUrl(entry.Url);

        /// <summary>None before the tab was looked at.</summary>
        public SceneObject? Area;

        /// <summary>The object that the address names, once it is there.</summary>
        public SceneObject? Screen;
    }

    List<Tab> tabs = [];
    int activeTab;

    public string ActiveTitle => tabs[activeTab].Entry.Title;

    /// <summary>Names the tip about what is seen.</summary>
    internal string ActiveTooltipKey => tabs[activeTab].Entry is var entry && string.IsNullOrEmpty(entry.TooltipKey) ? entry.SceneName : entry.TooltipKey!;

    void AddTabs()
    {
        tabs = [.. layout.Tabs.Select(entry => new Tab(entry))];
        activeTab = layout.FirstTab;
    }

    /// <summary>Goes to a tab as if it had been pressed.</summary>
    internal void GoToTab(int index)
    {
        if (index != activeTab) tabBar?.TabSelected(index);
    }

    /// <summary>Shows another tab.</summary>
    void SelectTab(int index)
    {
        if (index == activeTab) return;
        // whatever is out of sight is inactive: screens are enabled each time that they are seen
        tabs[activeTab].Area?.SetActive(false);
        activeTab = index;
        if (tabs[index].Area is { } area) area.SetActive(true);
        else Run(_ => LoadTab(index));
        TabSelectedEvent.Invoke(tabs[index].Url);
    }

    async Task LoadTab(int index)
    {
        var tab = tabs[index];
        var area = tab.Area = content.New(tab.Entry.SceneName).Fill();
        area.AddSpinner();
        var scene = await Stage.Scenes.Load(tab.Url.Scene).Task;
        if (area.IsDestroyed)
        {
            if (scene is not null) _ = Stage.Scenes.Unload(scene);
            return;
        }
        area.Clear();
        tab.Screen = scene is null ? null : ScreenScene.Find(scene, tab.Url.Url);
        if (scene is not null) Stage.Scenes.Merge(scene, area);
        if (tab.Screen is null || !ScreenScene.Initialize(tab.Screen, tab.Entry.InitializerData)) ShowFailure(index);
    }

    /// <summary>Makes the tabs' screens once more, as if they had never been looked at.</summary>
    internal void Rebuild()
    {
        foreach (var tab in tabs) Forget(tab);
        Run(_ => LoadTab(activeTab));
    }

    static void Forget(Tab tab)
    {
        tab.Area?.DestroyNow();
        (tab.Area, tab.Screen) = (null, null);
    }

    /// <summary>Whoever comes back after they have chosen another language finds no words of the old one. Only forms stay, with what was put into them.</summary>
    void ForgetOtherLanguage()
    {
        if (language == Localization.Current.Language) return;
        language = Localization.Current.Language;
        foreach (var tab in tabs)
            if (tab.Screen.Live()?.Get<IEditableInitializer>() is null) Forget(tab);
    }

    void ShowFailure(int index)
    {
        var area = tabs[index].Area!;
        area.Clear();
        area.AddNotice(MaterialIconKind.EmoticonSadOutline, I2Loc.Get("Common/Error"), I2Loc.Get("Common/MSG_APP_ENCOUNTERED_ERROR"), I2Loc.Get("Error/Try Again"), () =>
        {
            area.Destroy();
            Run(_ => LoadTab(index));
        });
    }

    IEnumerable<T> Screens<T>() where T : class => tabs.Select(tab => tab.Screen.Live()?.Get<T>()).OfType<T>();

    async Task<bool> TryHaltAsync()
    {
        foreach (var screen in Screens<IEditableInitializer>())
        {
            var answer = screen.TryHaltAsync();
            var isAsked = !answer.IsCompleted;
            if (!await answer) return false;
            // one yes is enough for all that lies there
            if (isAsked) return true;
        }
        foreach (var tray in Owner.GetAllBelow<PopupTray>(withInactive: true))
            if (!await tray.MayLose()) return false;
        return true;
    }

    void TransitionOut()
    {
        foreach (var screen in Screens<IInitializer>()) screen.TransitionOut();
    }
}
