namespace Velkor.Engine;

/// <summary>A switch. In a group it is one choice of several.</summary>
public class Toggle : Clickable
{
    bool isOn;
    ToggleGroup? group;

    public bool IsOn { get => isOn; set => Set(value, notify: true); }

    /// <summary>Told with the new value, in a group after the one that was on before.</summary>
    public Signal<bool> Changed { get; } = new();

    /// <summary>Seen only while the toggle is on.</summary>
    public SceneObject? Mark
    {
        get;
        set
        {
            field = value;
            value?.SetActive(isOn);
        }
    }

    public ToggleGroup? Group
    {
        get => group;
        set
        {
            if (group == value) return;
            group?.Leave(this);
            group = value;
            group?.Join(this);
        }
    }

    public override Role Role => group is null ? Role.Toggle : Role.Radio;
    protected override string SpokenValue => isOn ? "on" : "off";

    /// <summary>Sets the value, and those of the group, without telling the listeners.</summary>
    public void SetWithoutNotify(bool on) => Set(on, notify: false);

    public override void Act()
    {
        if (IsInteractable) IsOn = !isOn;
    }

    void Set(bool on, bool notify)
    {
        if (isOn == on || (!on && group is { } kept && kept.Keeps(this))) return;
        isOn = on;
        Mark.Live()?.SetActive(on);
        OnSwitched();
        if (on) group?.TurnOthersOff(this, notify);
        if (notify) Changed.Invoke(on);
    }

    /// <summary>It is on or off now, also when the listeners are not told.</summary>
    protected virtual void OnSwitched() { }

    protected internal override void OnDestroy()
    {
        base.OnDestroy();
        Group = null;
    }
}

/// <summary>Toggles of which at most one is on.</summary>
public sealed class ToggleGroup : Component
{
    readonly List<Toggle> toggles = [];

    /// <summary>Whether the one that is on can be switched off again.</summary>
    public bool AllowsNone { get; set; }

    public Toggle? Active => toggles.Find(static toggle => toggle.IsOn);

    internal void Join(Toggle toggle)
    {
        toggles.Add(toggle);
        if (toggle.IsOn) TurnOthersOff(toggle, notify: true);
    }

    internal void Leave(Toggle toggle) => toggles.Remove(toggle);

    internal bool Keeps(Toggle toggle) => !AllowsNone && !toggles.Exists(other => other != toggle && other.IsOn);

    internal void TurnOthersOff(Toggle chosen, bool notify)
    {
        foreach (var toggle in toggles.ToArray())
        {
            if (toggle == chosen || !toggle.IsOn) continue;
            if (notify) toggle.IsOn = false;
            else toggle.SetWithoutNotify(false);
        }
    }
}
