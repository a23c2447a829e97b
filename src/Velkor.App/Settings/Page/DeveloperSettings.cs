using Material.Icons;
using Velkor.Notifications;
using Velkor.UI;

namespace Velkor.Settings;

/// <summary>Lets the app believe that it runs on another device. Nobody but developers sees it.</summary>
static class DeveloperSettings
{
    public static void AddTo(SceneObject rows, Action changed)
    {
        rows.AddSwitch("The connection costs money", DebugManager.ClaimsMobileLine, static isOn => DebugManager.ClaimsMobileLine = isOn, icon: MaterialIconKind.SignalCellular3);
        Label? shown = null;
        var row = rows.AddListRow(MaterialIconKind.BellCogOutline, "Notices in the system's settings", $"{SystemNotices.Permission}", () =>
            PopupManager.Instance?.InstantiateMenuPopup(Enum.GetNames<NoticePermission>().Select(static name => new Choice(name)), index =>
            {
                SystemNotices.Permission = (NoticePermission)index;
                shown!.Text = $"{SystemNotices.Permission}";
                changed();
            }, index: (int)SystemNotices.Permission));
        shown = row.Owner.GetAllBelow<Label>()[^1];
    }
}
