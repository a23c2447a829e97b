using Material.Icons;
using Velkor.UI;

namespace Velkor.Settings;

/// <summary>A switch of the settings.</summary>
/// <param name="Parameter">The name under which the configuration can hide it.</param>
/// <param name="Term">Its words. The same term with "_TEXT", where there is one, explains it.</param>
/// <param name="IsOn">How things are, whatever was pressed.</param>
/// <param name="Turn">Does what the switch says. What was refused has told the person why, and the switch goes back.</param>
sealed record SettingSwitch(string Parameter, string Term, MaterialIconKind Icon, Func<bool> IsOn, Func<bool, Task> Turn)
{
    /// <summary>Whether there is anything here that it is about.</summary>
    public bool Exists { get; init; } = true;

    /// <summary>What can be chosen while this is on. The choices stay as they are meanwhile.</summary>
    public IReadOnlyList<SettingSwitch> Below { get; init; } = [];

    /// <summary>A switch that only this device knows of.</summary>
    /// <param name="name">What it is called where changes are counted.</param>
    public static SettingSwitch Of(string parameter, string term, MaterialIconKind icon, string key, string name, Action? changed = null) =>
        new(parameter, term, icon, () => AppSettings.GetValueForSetting<bool>(key), isOn =>
        {
            AppSettings.Turn(key, isOn);
            changed?.Invoke();
            AnalyticsManager.Instance?.TrackSettingsChangedEvent(name, $"{isOn}");
            return Task.CompletedTask;
        });
}

/// <summary>Shows a switch, and below it what hangs on it.</summary>
sealed class SwitchRow : Component
{
    readonly List<SwitchRow> rowsBelow = [];
    SettingSwitch setting = null!;
    Toggle toggle = null!;
    SceneObject? below;

    /// <summary>None for what does not exist here.</summary>
    public static SwitchRow? Add(SceneObject rows, SettingSwitch setting)
    {
        if (!setting.Exists || !SettingRows.IsShown(setting.Parameter)) return null;
        var remark = Localization.Current.Has(setting.Term + "_TEXT") ? I2Loc.Get(setting.Term + "_TEXT") : null;
        SwitchRow made = null!;
        var toggle = rows.AddSwitch(I2Loc.Get(setting.Term), setting.IsOn(), isOn => made.Run(_ => made.Turn(isOn)), remark, setting.Icon);
        made = toggle.Owner.Add(new SwitchRow { setting = setting, toggle = toggle });
        if (setting.Below.Count > 0)
        {
            made.below = rows.AddRowsBelow();
            made.rowsBelow.AddRange(setting.Below.Select(one => Add(made.below, one)).OfType<SwitchRow>());
        }
        made.Show();
        return made;
    }

    /// <summary>Shows how things are now: something else may have changed them.</summary>
    public void Show()
    {
        toggle.SetWithoutNotify(setting.IsOn());
        below?.SetActive(toggle.IsOn);
        foreach (var row in rowsBelow) row.Show();
    }

    async Task Turn(bool isOn)
    {
        // the switch turns when that has worked
        toggle.SetWithoutNotify(!isOn);
        await setting.Turn(isOn);
        Show();
    }
}
