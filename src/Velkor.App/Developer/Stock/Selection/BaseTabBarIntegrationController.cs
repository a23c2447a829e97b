using System.Numerics;
using Velkor.UI;

namespace Velkor;

/// <summary>
/// Tabs inside a screen, each with a view of its own. Changing them is no navigation: there is no way back to a tab.
/// <code>BaseTabBarIntegrationController.Make&lt;BaseTabBarIntegrationController&gt;(screen).Init([new TabTemplate("Daily", DailyMissions.Build)]);</code>
/// </summary>
public class BaseTabBarIntegrationController : Component, ISizeWatcher
{
    const float BarHeight = 96, SmallestTab = 200;

    readonly List<TabContainer> tabs = [];
    TabBar bar = null!;
    SceneObject views = null!;
    SceneObject? strip;

    /// <summary>-1 before a tab is open.</summary>
    public int CurrentIndex { get; private set; } = -1;
    public int TabSize => tabs.Count;
    public string OpenTabName => CurrentIndex < 0 ? "" : tabs[CurrentIndex].Template.Text;
    public Signal TabChanged { get; } = new();

    /// <summary>Takes all of an area: the tabs above, their views below.</summary>
    /// <param name="areDividers">For the parts of a feature, such as its seasons or kinds of missions.</param>
    public static T Make<T>(SceneObject area, bool areDividers = false) where T : BaseTabBarIntegrationController, new()
    {
        var made = area.New("Tabs").Fill().Add<T>();
        var place = made.Owner.New("Bar").Top(BarHeight);
        // more tabs than there is room for can be scrolled
        made.strip = areDividers ? null : ScrollView.Make(place, Axis.Horizontal).Content!;
        made.bar = made.strip is null ? TabBar.MakeDividers(place) : TabBar.Make(made.strip);
        made.bar.Owner.Fill();
        made.bar.TabSelectedCallback = made.ChangeTab;
        made.views = made.Owner.New("Views").Fill(top: BarHeight);
        return made;
    }

    /// <summary>A single tab needs no bar.</summary>
    public void SetTabBarVisible(bool isVisible)
    {
        Owner.Find("Bar")!.SetActive(isVisible);
        views.Fill(top: isVisible ? BarHeight : 0);
    }

    /// <summary>Makes the tabs that the screen always has, and behind them those that must be found out first.</summary>
    public void Init(IReadOnlyList<TabTemplate> always, params IReadOnlyList<TabSource> sources) => Run(async token =>
    {
        var (all, start) = (always.ToList(), 0);
        foreach (var source in sources)
        {
            try
            {
                (var found, start) = await source(token);
                all.AddRange(found);
            }
            catch (Exception exception) when (!token.IsCancellationRequested)
            {
                Stage.Run.Log.Exception(exception, $"{Owner.Name} goes without some of its tabs.");
            }
        }
        start = Math.Clamp(start, 0, Math.Max(0, all.Count - 1));
        bar.Init(start, [.. all.Select(template => new TabItem(template.Text, FeatureState.Off))]);
        foreach (var template in all) AddView(template);
        ChangeTab(start);
        if (CurrentIndex >= 0 && tabs[CurrentIndex].HasContent == false) ChangeToNextTab();
    });

    void AddView(TabTemplate template)
    {
        var view = views.New(template.Text).Fill();
        template.BuildView(view);
        var controller = view.Get<ITabViewController>() ?? throw new InvalidOperationException($"The view of the tab '{template.Text}' has no {nameof(ITabViewController)}.");
        var tab = new TabContainer(this, template, tabs.Count, controller);
        tabs.Add(tab);
        controller.TabSetUp(tab);
        controller.HideView();
    }

    public void ChangeTab(int index)
    {
        if (index < 0 || index == CurrentIndex || index >= TabSize) return;
        if (CurrentIndex >= 0) tabs[CurrentIndex].View.HideView();
        CurrentIndex = index;
        tabs[index].View.ShowView();
        bar.TabSelected(index);
        TabChanged.Invoke();
    }

    /// <summary>Opens the tab that is about something.</summary>
    public void ChangeToTabOfType(object data)
    {
        if (tabs.Find(tab => Equals(tab.Data, data)) is { } found) ChangeTab(found.Index);
        else GELog.LogWarning($"TabType : {data} not found! ");
    }

    /// <summary>Shows whether a tab has content. The open one gives way to the next when it has none.</summary>
    public void SetStateOfTab(int index, bool hasContent, int? counter = null)
    {
        if (index < 0 || index >= TabSize)
        {
            GELog.LogError($"Index out of range!! {Owner.Name} TabBar index : {index}");
            return;
        }
        var tab = tabs[index];
        tab.HasContent = hasContent;
        bar.SetState(index, hasContent ? FeatureState.On : tab.Template.HideIfEmpty ? FeatureState.Off : FeatureState.TempOff);
        OnSizeChanged();
        bar.SetTitle(index, counter is null ? tab.Template.Text : $"{tab.Template.Text} ({counter})");
        if (index != CurrentIndex) tab.View.HideView();
        else if (!hasContent) ChangeToNextTab();
    }

    void ChangeToNextTab()
    {
        for (var step = 1; step < TabSize; step++)
        {
            var next = (CurrentIndex + step) % TabSize;
            if (tabs[next].HasContent != true) continue;
            ChangeTab(next);
            return;
        }
    }

    public void OnSizeChanged()
    {
        if (strip is null) return;
        var shown = tabs.Count(tab => tab.HasContent == true || (tab.HasContent == false && !tab.Template.HideIfEmpty));
        strip.Transform.SizeDelta = new Vector2(Math.Max(Transform.Width, shown * SmallestTab), 0);
    }

    /// <summary>Gets what the views hand over.</summary>
    protected internal virtual void DataTransferCallback(object data) { }

    protected override void OnEnable()
    {
        foreach (var tab in tabs) tab.View.OnSceneFocus();
    }
}
