using Material.Icons;
using Velkor.UI;

namespace Velkor;

/// <summary>Options of which one is chosen.</summary>
public sealed class DropdownPopupData(IReadOnlyList<string>? options = null, int currentIndex = -1)
{
    public IReadOnlyList<string> Options { get; } = options ?? [];

    /// <summary>−1 while nothing is chosen.</summary>
    public int CurrentIndex { get; set; } = currentIndex;

    public string? GetCurrentOption() => Options.ElementAtOrDefault(CurrentIndex);
}

/// <summary>A field of a form that shows what is chosen; a press opens a popup with all there is.</summary>
public sealed class PopupDropdown : Component
{
    Label text = null!;
    Button button = null!;
    DropdownPopupData data = new();

    /// <summary>Told with each newly chosen option.</summary>
    public Signal<int> OnValueChanged { get; } = new();

    public int CurrentIndex => data.CurrentIndex;
    public bool Interactable { get => button.Interactable; set => button.Interactable = value; }

    public static PopupDropdown Make(SceneObject parent, string name)
    {
        var theme = Theme.Of(parent);
        var item = parent.AddColumn(Space.Half, name: name);
        item.AddText(name, TypeSize.Small, theme.QuietText, weight: Kit.Bold);
        var box = item.AddPanel("Box", theme.Surface, Space.SmallCorner).Asks(height: Space.Touch);
        (box.Get<Panel>()!.LineWidth, box.Get<Panel>()!.LineColor) = (2, theme.Line);
        box.Stacked(Axis.Horizontal, Space.Half, new Margins(Space.OneAndHalf, 0)).Align = Point.Left;
        var made = item.Add<PopupDropdown>();
        made.text = box.AddText("").OneLine();
        made.text.Owner.Asks(0, flexibleWidth: 1);
        box.AddIcon(MaterialIconKind.ChevronDown, 40, theme.QuietText);
        made.button = box.Pressable(made.Open);
        made.button.Label = name;
        box.Get<FocusRing>()!.Corner = Space.SmallCorner;
        return made;
    }

    /// <summary>Offers other options, and tells which of them is chosen.</summary>
    public void SetOptions(DropdownPopupData options)
    {
        data = options;
        SelectOption(options.CurrentIndex);
    }

    public void SelectOption(int index, bool silent = false)
    {
        if (data.Options.ElementAtOrDefault(index) is not { } option)
        {
            GELog.LogWarning($"There is no option {index} among {data.Options.Count}.");
            return;
        }
        data.CurrentIndex = index;
        (text.Text, button.Value) = (option, option);
        if (!silent) OnValueChanged.Invoke(index);
    }

    void Open() => PopupManager.Existing.InstantiateDropdownPopup(data, chosen => SelectOption(chosen.CurrentIndex));
}
