using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor;

/// <summary>The tabs above a screen; a bar glides below the one that is open.</summary>
public sealed class HeaderTabs : Component, ISizeWatcher
{
    const float BarHeight = 6;

    readonly List<HeaderTab> items = [];
    SceneObject bar = null!;
    int selected;

    internal static SceneObject Make(SceneObject parent, IReadOnlyList<ScreenEntry> entries, int selected, Action<int> clicked)
    {
        var item = parent.New("Tabs").Asks(height: Space.Touch);
        var made = item.Add<HeaderTabs>();
        made.selected = selected;
        var row = item.AddRow(0).Fill();
        row.Get<StackGroup>()!.ExpandWidth = true;
        for (var i = 0; i < entries.Count; i++)
        {
            if (entries[i].State == FeatureState.Off) continue;
            var index = i;
            made.items.Add(HeaderTab.Make(row, entries[i], index, () =>
            {
                made.Select(index);
                clicked(index);
            }));
        }
        made.bar = item.AddPanel("Bar", Theme.Current.Accent, BarHeight / 2).At(Point.BottomLeft, 0, BarHeight);
        return item;
    }

    void Select(int index)
    {
        selected = index;
        Show(0.2f);
    }

    protected override void OnStart() => Show(0);
    public void OnSizeChanged() => Show(0);

    void Show(float seconds)
    {
        Transform.LayoutNow();
        foreach (var tab in items)
        {
            tab.SetSelected(tab.Index == selected);
            if (tab.Index != selected) continue;
            const float inset = Space.OneAndHalf;
            var width = Transform.Width / items.Count;
            bar.MoveTo(new System.Numerics.Vector2(items.IndexOf(tab) * width + inset, 0), seconds);
            bar.SizeTo(new System.Numerics.Vector2(width - 2 * inset, BarHeight), seconds);
        }
    }
}

/// <summary>One of them.</summary>
public sealed class HeaderTab : Clickable
{
    Label text = null!;
    Action clicked = null!;
    bool isSelected;

    public int Index { get; private set; }
    public override Role Role => Role.Tab;
    protected override string SpokenValue => isSelected ? "selected" : "";

    internal static HeaderTab Make(SceneObject parent, ScreenEntry entry, int index, Action clicked)
    {
        var item = parent.AddPanel("Tab", Color.Clear, Space.SmallCorner).Asks(0, Space.Touch, flexibleWidth: 1);
        item.Get<Panel>()!.CatchesPointer = true;
        var text = item.AddText("", TypeSize.Body, align: TextAlign.Centre, weight: Kit.Bold).OneLine();
        text.Owner.Fill(Space.Half, 0, Space.Half);
        text.SmallestFontSize = TypeSize.Small;
        LayoutContainer.ShowTitle(text, entry);
        var made = item.Add(new HeaderTab { Index = index, text = text, clicked = clicked, Colors = null });
        made.Interactable = entry.State == FeatureState.On;
        item.Add<FocusRing>().Corner = Space.SmallCorner;
        return made;
    }

    public override void Act()
    {
        if (IsInteractable && !isSelected) clicked();
    }

    internal void SetSelected(bool selected)
    {
        isSelected = selected;
        text.Color = selected ? Theme.Current.Text : Theme.Current.QuietText.WithAlpha(Interactable ? 1 : 0.4f);
    }
}
