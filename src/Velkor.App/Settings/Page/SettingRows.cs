using Material.Icons;
using Velkor.Browser;
using Velkor.UI;

namespace Velkor.Settings;

/// <summary>The other rows of the settings. Each can be hidden by the configuration, and is counted when it is pressed.</summary>
static class SettingRows
{
    const string Clicked = ".Clicked";

    /// <summary>Whether the configuration leaves a row there. Developers see all of them.</summary>
    public static bool IsShown(string parameter) => DebugManager.IsDebugMode || ConfigManager.Get(ConfigSection.Settings, parameter, true);

    public static void Count(string name) => AnalyticsManager.Instance?.TrackSettingsChangedEvent(name, Clicked);

    /// <summary>A row that leads somewhere.</summary>
    /// <param name="name">What it is called where presses are counted.</param>
    public static Button? AddWay(this SceneObject rows, string parameter, string name, MaterialIconKind icon, string term, Action chosen, string? value = null, string? remark = null)
    {
        if (!IsShown(parameter)) return null;
        return rows.AddListRow(icon, I2Loc.Get(term), remark, () =>
        {
            Count(name);
            chosen();
        }, value);
    }

    /// <summary>A row that leads to a text about the app.</summary>
    /// <param name="setting">Where the configuration has its address.</param>
    public static void AddDocument(this SceneObject rows, string parameter, MaterialIconKind icon, string term, string setting) =>
        rows.AddWay(parameter, parameter, icon, term, () => Read(ConfigManager.Get(ConfigSection.URLs, setting, "")));

    public static void Read(string address)
    {
        if (address == "") PopupManager.Instance?.DisplayServerErrorPopup();
        else WebBrowserView.LaunchURL(address);
    }
}
