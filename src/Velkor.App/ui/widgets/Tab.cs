using Velkor.Engine.Text;

namespace Velkor.UI;

/// <summary>One tab of a <see cref="TabBar"/>.</summary>
public sealed class Tab : Button
{
    Label title = null!;
    VectorIcon? icon;
    bool isSelectedTab;

    public override Role Role => Role.Tab;
    protected override string OwnLabel => title.Text;
    protected override string SpokenValue => isSelectedTab ? "selected" : "";

    internal static Tab Make(SceneObject row, TabItem item, Action clicked)
    {
        var place = row.AddPanel("Tab", Color.Clear, Space.SmallCorner).Asks(0, flexibleWidth: 1);
        var content = place.Stacked(Axis.Horizontal, Space.Half, new Margins(Space.Half, 0));
        content.Align = Point.Centre;
        var tab = place.Pressable<Tab>(clicked);
        if (item.Icon is { } kind) tab.icon = place.AddIcon(kind, 36);
        tab.title = place.AddText(item.Title, align: TextAlign.Centre, weight: Kit.Bold).OneLine();
        tab.title.SmallestFontSize = TypeSize.Small;
        if (item.Activity is { } activity) ActivityRooster.Make(place.AddRow(0, name: "Activity")).SetRoosterType(activity);
        tab.SetState(item.State);
        return tab;
    }

    internal string Title { set => title.Text = value; }

    internal void SetState(FeatureState state)
    {
        Interactable = state == FeatureState.On;
        Owner.SetActive(state != FeatureState.Off);
    }

    internal void SetSelected(bool selected)
    {
        isSelectedTab = selected;
        var theme = Theme.Of(Owner);
        title.Color = selected ? theme.Text : theme.QuietText;
        icon?.Color = selected ? theme.AccentLine : theme.QuietText;
    }
}
