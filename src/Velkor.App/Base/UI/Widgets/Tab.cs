using Velkor.Engine.Text;

namespace Velkor.UI;

/// <summary>One tab of a <see cref="TabBar"/>.</summary>
public sealed class Tab : Button
{
    /// <summary>What a closed divider is made of, and how much the open one stands out above it.</summary>
    const float StandsOut = 12;
    static readonly Color cardboard = Color.Parse("#BFA27B");

    Label title = null!;
    VectorIcon? icon;
    Panel? divider;
    RoosterItem? counter;
    bool isSelectedTab;

    public override Role Role => Role.Tab;
    protected override string OwnLabel => title.Text;
    protected override string SpokenValue => isSelectedTab ? "selected" : "";

    internal static Tab Make(SceneObject row, TabItem item, Action clicked, bool isDivider)
    {
        var place = row.AddPanel("Tab", Color.Clear, Space.SmallCorner);
        var content = place.Stacked(Axis.Horizontal, Space.Half, new Margins(isDivider ? Space.OneAndHalf : Space.Half, 0));
        content.Align = Point.Centre;
        var tab = place.Pressable<Tab>(clicked);
        if (isDivider) tab.MakeDivider();
        else
        {
            place.Asks(0, flexibleWidth: 1);
            // the first one begins at the edge of the window
            place.Get<FocusRing>()!.Inset = Space.Half;
        }
        if (item.Icon is { } kind) tab.icon = place.AddIcon(kind, 36);
        tab.title = place.AddText(item.Title, align: TextAlign.Centre, weight: Kit.Bold).OneLine();
        tab.title.SmallestFontSize = TypeSize.Small;
        if (item.Activity is { } activity)
        {
            // at the corner, where it takes no room from the title
            var count = place.AddRow(0, name: "Activity");
            count.GetOrAdd<LayoutElement>().IgnoreLayout = true;
            ActivityRooster.Make(count.At(Point.TopRight, 88, 44, 32, 6)).SetRoosterType(activity);
        }
        tab.SetState(item.State);
        return tab;
    }

    void MakeDivider()
    {
        Owner.Themed(Theme.Paper);
        var card = Owner.New("Divider").Fill();
        card.Add<LayoutElement>().IgnoreLayout = true;
        Target = divider = card.Add(new Panel { Radius = Space.SmallCorner });
        Colors = Kit.Touched;
        Owner.Get<FocusRing>()!.Inset = StandsOut + 2;
    }

    internal string Title { set => title.Text = value; }
    internal float TitleSize { set => title.FontSize = value; }

    /// <summary>How large its title can be in a tab of this width.</summary>
    internal float TitleSizeIn(float width)
    {
        var room = width - Space.One - (icon is null ? 0 : 36 + Space.Half);
        return Math.Clamp(MathF.Floor(room * title.FontSize / Math.Max(1, title.Measure(Axis.Horizontal).Preferred)), TypeSize.Small, TypeSize.Body);
    }

    internal void SetCount(int count)
    {
        if (count > 0) counter ??= RoosterItem.Make(Owner);
        counter?.SetRoosterCount(count);
    }

    internal void SetState(FeatureState state)
    {
        Interactable = state == FeatureState.On;
        Owner.SetActive(state != FeatureState.Off);
    }

    internal void SetSelected(bool selected)
    {
        isSelectedTab = selected;
        var theme = Theme.Of(Owner);
        if (divider is not null)
        {
            // the open one is of one piece with the paper below it
            divider.Owner.Fill(top: selected ? 0 : StandsOut);
            (divider.Color, divider.Shadow) = selected ? (theme.Background, 8) : (cardboard, 3);
            title.Style = title.Style with { Weight = selected ? Kit.Bold : Kit.Regular };
            return;
        }
        title.Color = selected ? theme.Text : theme.QuietText;
        icon?.Color = selected ? theme.AccentLine : theme.QuietText;
    }
}
