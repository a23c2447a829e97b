using Velkor.Engine;
using Velkor.UI;

namespace Velkor.App.Tests.Shell;

/// <summary>Tabs inside a screen, each with a view that says what it has.</summary>
public sealed class TabbedViewTests : AppRunTest
{
    sealed class View : Component, ITabViewController
    {
        public TabContainer Tab = null!;
        public bool IsShown;
        public int Focused;
        public void TabSetUp(TabContainer tab) => Tab = tab;
        public void ShowView() => IsShown = true;
        public void HideView() => IsShown = false;
        public void OnSceneFocus() => Focused++;
    }

    readonly BaseTabBarIntegrationController tabs;

    public TabbedViewTests()
    {
        tabs = BaseTabBarIntegrationController.Make<BaseTabBarIntegrationController>(Stage.Root.New("Screen").Fill());
    }

    static TabTemplate Plan(string name, bool hideIfEmpty = false) => new(name, static view => view.Add<View>()) { Data = name, HideIfEmpty = hideIfEmpty };

    List<View> Views => tabs.Owner.GetAllBelow<View>();
    string Shown => string.Join(' ', Views.Select((view, i) => view.IsShown ? i.ToString(Run.Culture) : "").Where(text => text != ""));
    string Buttons => string.Join(' ', tabs.Owner.GetAllBelow<Tab>().Where(tab => tab.Owner.IsActive).Select(tab => tab.Label + (tab.Interactable ? "" : "-") + (((IControl)tab).Value == "" ? "" : "*")));

    [Fact]
    public void Tabs_appear_when_their_views_have_told_and_empty_ones_give_way()
    {
        tabs.Init([Plan("Daily"), Plan("Weekly"), Plan("Rare", hideIfEmpty: true)], _ => Task.FromResult<(IReadOnlyList<TabTemplate>, int)>(([Plan("Spring")], 2)));
        Step(2);
        Assert.Equal(("", "2", "Rare"), (Buttons, Shown, tabs.OpenTabName));
        Views[0].Tab.SetState(true, 3);
        Views[1].Tab.SetState(false);
        Views[3].Tab.SetState(true);
        Assert.Equal(("Daily (3) Weekly- Spring", "2"), (Buttons, Shown));
        Views[2].Tab.SetState(false);
        Assert.Equal(("Daily (3) Weekly- Spring*", "3"), (Buttons, Shown));
        Views[3].Tab.SetState(false);
        Assert.Equal(("Daily (3)* Weekly- Spring-", "0"), (Buttons, Shown));
        // the last one stays, whatever it says
        Views[0].Tab.SetState(false);
        Assert.Equal(("Daily-* Weekly- Spring-", "0"), (Buttons, Shown));
    }

    [Fact]
    public void Tabs_are_changed_by_a_press_and_by_what_they_are_about()
    {
        var changes = 0;
        tabs.TabChanged.Add(() => changes++);
        tabs.Init([Plan("Daily"), Plan("Weekly")], _ => throw new InvalidOperationException("no seasons"));
        Step(2);
        foreach (var view in Views) view.Tab.SetState(true);
        tabs.Owner.GetAllBelow<Tab>()[1].Act();
        Assert.Equal(("1", 2), (Shown, changes));
        Views[1].Tab.ChangeToTabOfType("Weekly");
        Views[1].Tab.ChangeToTabOfType("Monthly");
        Assert.Equal(("1", 2), (Shown, changes));
        Views[1].Tab.ChangeToTabOfType("Daily");
        Assert.Equal(("0", 3), (Shown, changes));
        tabs.SetStateOfTab(5, true);
        Assert.Contains(Lines, line => line.Text.Contains("Index out of range!! Tabs TabBar index : 5", StringComparison.Ordinal));
        Assert.Contains(Lines, line => line.Text.Contains("goes without some of its tabs", StringComparison.Ordinal));
        tabs.Owner.SetActive(false);
        tabs.Owner.SetActive(true);
        Assert.All(Views, view => Assert.Equal(1, view.Focused));
    }
}
