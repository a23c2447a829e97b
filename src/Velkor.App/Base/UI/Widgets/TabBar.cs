using Material.Icons;

namespace Velkor.UI;

/// <summary>What a tab says and whether it can be used.</summary>
public sealed record TabItem(string Title, FeatureState State = FeatureState.On, MaterialIconKind? Icon = null, ActivityType? Activity = null);

/// <summary>
/// Tabs side by side: all of one width, with a line under the selected one that glides along; or dividers of cardboard, as wide as their words, which scroll
/// sideways. Dividers are for the parts of a feature, such as seasons.
/// </summary>
public sealed class TabBar : Component, IAnimated, ISizeWatcher
{
    const float Height = 96, GlidesIn = 0.2f;

    readonly List<Tab> tabs = [];
    SceneObject row = null!;
    SceneObject? line, rim;
    ScrollView? dividers;
    int selected;
    float at, from, passed = GlidesIn;

    /// <summary>Told with the index before the selection changes, only when a tab was pressed.</summary>
    public Action<int>? TabClickedCallback { get; set; }

    /// <summary>Told with the index of each newly selected tab.</summary>
    public Action<int>? TabSelectedCallback { get; set; }

    public static TabBar Make(SceneObject parent)
    {
        var bar = parent.New("Tabs").Asks(height: Height);
        var made = bar.Add<TabBar>();
        made.row = bar.AddRow(0, name: "Row").Fill();
        made.row.Get<StackGroup>()!.ExpandHeight = true;
        bar.New("Ground").Bottom(2).Add<Panel>().Color = Theme.Of(parent).Line;
        made.line = bar.AddPanel("Line", Theme.Of(parent).AccentLine, 3).Bottom(6);
        return made;
    }

    public static TabBar MakeDividers(SceneObject parent)
    {
        const float rimHeight = 12;
        var bar = parent.New("Dividers").Asks(height: Height);
        var made = bar.Add<TabBar>();
        var view = made.dividers = ScrollView.Make(bar.New("Box").Fill(), Axis.Horizontal);
        made.row = view.Content!.Fits(height: false);
        var group = made.row.Stacked(Axis.Horizontal, 6, new Margins(Space.Two, 0));
        group.ExpandHeight = true;
        // above the page that they divide
        bar.Add(new PaddingLimit { Group = group, Margin = Space.Two });
        made.rim = bar.AddPanel("Rim", Theme.Paper.Background, 0, 8).Bottom(rimHeight);
        made.rim.SetActive(false);
        return made;
    }

    /// <summary>Shows tabs in place of those before and selects one.</summary>
    public void Init(int startTab, IReadOnlyList<TabItem> items)
    {
        foreach (var tab in tabs) tab.Owner.DestroyNow();
        tabs.Clear();
        for (var i = 0; i < items.Count; i++)
        {
            var index = i;
            tabs.Add(Tab.Make(row, items[i], () => TabClicked(index), dividers is not null));
        }
        // without dividers there is no page that they stand on
        rim?.SetActive(tabs.Count > 0);
        TabSelected(startTab);
        passed = GlidesIn;
        PlaceLine(Place(startTab));
        OnSizeChanged();
        if (dividers is not null && IsRunning) Run(async token =>
        {
            // they have no places before
            await Wait.EndOfFrame(token);
            Reveal(selected);
        });
    }

    public void EnableTab(int index, bool enabled) => Find(index)?.Interactable = enabled;

    public void SetTitle(int index, string title)
    {
        Find(index)?.Title = title;
        OnSizeChanged();
    }

    /// <summary>Says how many things wait behind a tab.</summary>
    public void SetCount(int index, int count) => Find(index)?.SetCount(count);

    Tab? Find(int index) => tabs.ElementAtOrDefault(index);

    /// <summary>Shows a tab, hides it, or shows that it cannot be used now.</summary>
    public void SetState(int index, FeatureState state)
    {
        Find(index)?.SetState(state);
        // the others have moved
        passed = GlidesIn;
        PlaceLine(Place(selected));
        OnSizeChanged();
    }

    /// <summary>A long word makes all titles smaller, and not only itself.</summary>
    public void OnSizeChanged()
    {
        var seen = tabs.FindAll(static tab => tab.Owner.ActiveSelf);
        if (dividers is not null || seen.Count == 0 || Transform.Width <= 0) return;
        var size = seen.Min(tab => tab.TitleSizeIn(Transform.Width / seen.Count));
        foreach (var tab in seen) tab.TitleSize = size;
    }

    /// <summary>Selects a tab; none, when there is none of this index.</summary>
    public void TabSelected(int index)
    {
        for (var i = 0; i < tabs.Count; i++) tabs[i].SetSelected(i == index);
        (selected, from, passed) = (index, at, 0);
        Reveal(index);
        TabSelectedCallback?.Invoke(index);
    }

    void Reveal(int index)
    {
        if (Find(index) is { } tab) dividers?.Reveal(tab.Owner);
    }

    void TabClicked(int index)
    {
        TabClickedCallback?.Invoke(index);
        TabSelected(index);
    }

    public void Animate(float seconds)
    {
        if (passed >= GlidesIn) return;
        passed = Math.Min(GlidesIn, passed + seconds);
        PlaceLine(from + (Place(selected) - from) * Easing.CubicOut(passed / GlidesIn));
    }

    /// <summary>The place of a tab among those that are seen.</summary>
    int Place(int index) => tabs.Take(index).Count(tab => tab.Owner.ActiveSelf);

    void PlaceLine(float place)
    {
        at = place;
        if (line is null) return;
        var count = Math.Max(1, tabs.Count(tab => tab.Owner.ActiveSelf));
        line.SetActive(Find(selected)?.Owner.ActiveSelf == true);
        line.Transform.AnchorMin = new(place / count, 0);
        line.Transform.AnchorMax = new((place + 1) / count, 0);
    }
}
