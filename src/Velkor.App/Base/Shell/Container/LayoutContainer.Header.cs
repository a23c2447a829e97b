using Material.Icons;
using Velkor.UI;

namespace Velkor;

/// <summary>What stands above the content.</summary>
public sealed partial class LayoutContainer
{
    const float HeaderHeight = 104;

    SceneObject? header;
    Button? backButton;
    BackButtonTrigger? backKey;
    Label? title;
    TabBar? tabBar;

    float BuildHeader(SceneObject item)
    {
        var hasBack = layout.ShowsBackButton;
        var hasTabs = layout.Header == LayoutTemplate.HeaderMode.Tabs;
        var hasTitle = !hasTabs && layout.ShowsTitle && (hasBack || layout.Header == LayoutTemplate.HeaderMode.Title);
        if (!layout.HasHead) return 0;
        header = item.New("Header").Top(HeaderHeight);
        header.Add<Group>();
        var page = header.AddPage();
        header.GetBelow<WidthLimit>()!.Widest = float.MaxValue;
        var row = page.AddRow(Space.Half, new Margins(hasBack ? -Space.ArrowInset : 0, 0, 0, 0)).Fill();
        if (hasBack) AddBackButton(row);
        if (hasTitle) title = AddTitle(row);
        if (hasTabs) AddTabBar(row);
        // signs stand at the right, also where there is no name before them
        if (!hasTitle && !hasTabs) row.AddSpring();
        foreach (var build in FeatureBook.Current.HeaderSigns) build(row, item);
        return HeaderHeight;
    }

    /// <summary>The header begins where the content below it does, and ends there or before the profile bar.</summary>
    void FitHeader()
    {
        var side = Math.Max(0, (Transform.Width - (layout.IsWide ? layout.Widest : Space.Column)) / 2 - Space.Two);
        header.Live()?.Top(HeaderHeight, left: side, right: Math.Max(side, RoomBeside));
    }

    static Label AddTitle(SceneObject row)
    {
        var title = row.AddHeadline("").OneLine();
        title.SmallestFontSize = TypeSize.Body;
        title.Owner.Asks(0, flexibleWidth: 1);
        return title;
    }

    void AddTabBar(SceneObject row)
    {
        tabBar = TabBar.Make(row);
        tabBar.Owner.Asks(0, flexibleWidth: 1);
        tabBar.TabClickedCallback = index => AnalyticsManager.Instance?.TrackTabClicked(tabs[index].Url.SceneName);
        tabBar.TabSelectedCallback = SelectTab;
    }

    /// <summary>Shows titles in the language of the moment, which may have changed while another screen was open.</summary>
    void RefreshTitles()
    {
        tabBar?.Init(activeTab, [.. tabs.Select(tab => new TabItem(tab.Entry.Title, tab.Entry.State, Activity: tab.Entry.Activity))]);
        if (title is not null) title.Text = ActiveTitle;
        RefreshBackButton();
    }

    void AddBackButton(SceneObject row)
    {
        backButton = row.AddIconButton(MaterialIconKind.ArrowLeft, "", static () => NavigationManager.Existing.NavigateBackOrHome());
        backKey = backButton.Owner.Add<BackButtonTrigger>();
    }

    /// <summary>
    /// Names the button after the screen that the way back leads to: beside it stands the name of this one. Where there is none any more, it
    /// leads home.
    /// </summary>
    void RefreshBackButton()
    {
        if (backButton is null) return;
        var behind = NavigationManager.Existing.Previous;
        var name = behind is null ? I2Loc.Get("NavMenu/HOME") : behind.Screen!.Title is { Length: > 0 } title ? title : I2Loc.Get("Common/Back");
        backButton.Label = name;
        backButton.Owner.GetBelow<VectorIcon>()!.Path = Icons.Path(behind is null ? MaterialIconKind.HomeVariantOutline : MaterialIconKind.ArrowLeft);
    }
}
