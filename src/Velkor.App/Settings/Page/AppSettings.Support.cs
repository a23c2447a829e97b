using System.Globalization;
using System.Text;
using Velkor.Device;

namespace Velkor.Settings;

public sealed partial class AppSettings
{
    /// <summary>
    /// Begins a mail to the support that already says who writes, and from which device. Whoever has no mail program here can take the same
    /// along. The person sees it before it is sent.
    /// </summary>
    public static void ShowHelpShiftConversation()
    {
        var (address, text) = (I2Loc.Get("Common/SUPPORT_EMAIL"), new StringBuilder());
        foreach (var (name, value) in DescribePerson().Concat(DescribeDevice())) text.Append(CultureInfo.InvariantCulture, $"{name}: {value}\n");
        PopupManager.Instance?.ShowConfigurablePopup(new(I2Loc.Get("Common/Support"), I2Loc.Get("Settings/SUPPORT_TEXT", address), static () => { },
        [
            new(I2Loc.Get("Common/CLOSE"), null, PopupButtonData.Style.Muted, TriggerOnBack: true),
            new(I2Loc.Get("Settings/SUPPORT_COPY"), () => RoutineManager.Start(_ => Sharing.Share($"{address}\n\n{text}")), PopupButtonData.Style.Muted),
            new(I2Loc.Get("Settings/SUPPORT_WRITE"), () => EmailUtility.SendEmail(address, $"Velkor {GameConfig.BundleString}", $"\n\n\n{text}")),
        ]));
    }

    static IEnumerable<(string Name, object? Value)> DescribePerson() => ProfileManager.Instance?.Current is { } own
        ? [("Email", own.Email), ("Username", own.Username), ("Gems", own.Gems), ("Coins", own.Coins), ("Card Count", own.TotalInstanceCollectibleCount), ("Trade Rating", own.TraderRating)]
        : [];

    static IEnumerable<(string Name, object? Value)> DescribeDevice() =>
    [
        ("App Version", GameConfig.ApplicationVersion),
        ("Device Model", SystemUtils.s_DeviceModelVersion),
        ("Device Type", "Desktop"),
        ("Operating System (OS)", SystemUtils.s_OsVersion),
        ("RAM", $"{MemoryManager.DeviceMegabytes} MB"),
        ("Device ID (UUID)", SystemUtils.s_DeviceId),
    ];
}
