using Material.Icons;
using Velkor.Core.UI;
using Velkor.UI;

namespace Velkor;

/// <summary>What stands above the content.</summary>
public sealed partial class LayoutContainer
{
    const float HeaderHeight = 104;

    SceneObject? header;
    BackButtonTrigger? backKey;

    float BuildHeader(SceneObject item, UrlBuilder? back)
    {
        var hasBack = layout.ShowsBackButton;
        var hasTitle = layout.Header == LayoutTemplate.HeaderMode.Title && layout.ShowsTitle;
        var hasTabs = layout.Header == LayoutTemplate.HeaderMode.Tabs;
        if (!hasBack && !hasTitle && !hasTabs) return 0;
        header = item.New("Header").Top(HeaderHeight);
        header.Add<Group>();
        var row = header.AddPage(Space.One).AddRow(Space.Half).Fill();
        if (hasBack) AddBackButton(row, back, isNamed: !hasTitle && !hasTabs);
        if (hasTitle) ShowTitle(row.AddTitle("").OneLine(), tabs[activeTab].Entry);
        if (hasTabs) HeaderTabs.Make(row, [.. tabs.Select(tab => tab.Entry)], activeTab, ClickTab).Asks(0, flexibleWidth: 1);
        return HeaderHeight;
    }

    // a term follows the language, a person's name does not
    internal static void ShowTitle(Label label, ScreenEntry entry)
    {
        if (string.IsNullOrEmpty(entry.TitleKey)) label.Text = entry.Title;
        else label.Localized(entry.TitleKey);
    }

    void ClickTab(int index)
    {
        TabClickedEvent.Invoke(tabs[index].Url);
        SelectTab(index);
    }

    /// <summary>The way back; from the first screen it leads home.</summary>
    void AddBackButton(SceneObject row, UrlBuilder? back, bool isNamed)
    {
        var icon = back is null ? MaterialIconKind.HomeVariantOutline : MaterialIconKind.ArrowLeft;
        var name = back is null ? I2Loc.Get("NavMenu/HOME") : back.Screen?.Title is { Length: > 0 } title ? title : I2Loc.Get("Common/Back");
        var button = row.AddIconButton(icon, name, () => Run(_ => GoBack(back is null)));
        if (isNamed) row.AddQuietText("", TypeSize.Body).OneLine().Text = name;
        backKey = button.Owner.Add<BackButtonTrigger>();
    }

    static async Task GoBack(bool isHome)
    {
        if (isHome) NavigationManager.Existing.NavigateHome();
        else await Navigator.TryNavigateBackAsync();
    }

    void AddSettingsButton(SceneObject item)
    {
        var state = FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_SETTINGS);
        if (state == FeatureState.Off) return;
        var corner = item.AddPage(Space.One).New("Settings").At(Point.TopRight, Space.Touch, Space.Touch);
        var button = corner.AddIconButton(MaterialIconKind.CogOutline, I2Loc.Get("NavMenu/SETTINGS"), static () => Navigator.Open(LayoutDefinitions.GetSettingsScreen()));
        button.Interactable = state == FeatureState.On;
    }
}
