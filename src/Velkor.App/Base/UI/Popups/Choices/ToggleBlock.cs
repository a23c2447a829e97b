namespace Velkor.UI;

/// <summary>A title with choices below it, of which one or any number can be on.</summary>
public sealed class ToggleBlock : Component
{
    readonly List<Toggle> toggles = [];
    Label title = null!;
    SceneObject options = null!;
    ToggleGroup? group;
    int defaultOnIndex = -1;
    bool asPills;

    /// <summary>Off, another choice goes on when the last one is switched off. A choice that stands alone can always be.</summary>
    public bool AllowSwitchOff { get; set; } = true;

    public int ToggleCount => toggles.Count;

    /// <param name="isOneOfAll">Whether exactly one choice is on.</param>
    /// <param name="asPills">Side by side, for many short names; otherwise one below the other.</param>
    public static ToggleBlock Make(SceneObject parent, bool isOneOfAll = false, bool asPills = true)
    {
        var item = parent.AddColumn(Space.Half, name: "Toggle block");
        var made = item.Add<ToggleBlock>();
        made.asPills = asPills;
        made.title = item.AddText("", weight: Kit.Bold);
        made.title.Role = Role.Heading;
        made.title.Owner.SetActive(false);
        made.options = item.New("Options");
        if (asPills) made.options.Add(new FlowGroup { Spacing = Space.One - 4 });
        else made.options.Stacked(Axis.Vertical, 0);
        if (isOneOfAll) made.group = item.Add<ToggleGroup>();
        return made;
    }

    public void SetBlockTitle(string? text) => title.ShowOrHide(text);

    /// <param name="changed">Told with the option's number and whether it is on now; not of the state that it begins with.</param>
    /// <param name="isDefault">Goes on when the last one is switched off.</param>
    public void AddOption(string name, bool active, Action<int, bool>? changed = null, bool isDefault = false)
    {
        var index = toggles.Count;
        Toggle toggle = asPills ? Pill.Make(options, name, active) : ComplexToggle.Make(options, name, active);
        toggles.Add(toggle);
        toggle.Group = group;
        toggle.Changed.Add(_ => Owner.GetAbove<ListPopup>()?.OnChosen());
        if (changed is null) return;
        if (isDefault) defaultOnIndex = index;
        toggle.Changed.Add(isOn =>
        {
            changed(index, isOn);
            if (!AllowSwitchOff && toggles.Count > 1 && GetActiveToggleIndex() < 0) toggles[defaultOnIndex >= 0 ? defaultOnIndex : (index + 1) % toggles.Count].IsOn = true;
        });
    }

    public Toggle? GetToggle(int index) => toggles.ElementAtOrDefault(index);

    /// <summary>The first option that is on; −1 when none is.</summary>
    public int GetActiveToggleIndex() => toggles.FindIndex(static toggle => toggle.IsOn);

    public void Clear()
    {
        foreach (var toggle in toggles) toggle.Owner.DestroyNow();
        toggles.Clear();
        defaultOnIndex = -1;
    }
}
