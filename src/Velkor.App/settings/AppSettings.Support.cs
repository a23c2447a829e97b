using System.Globalization;
using System.Text;

namespace Velkor.Settings;

public sealed partial class AppSettings
{
    /// <summary>Begins a mail to the support that already says who writes, and from which device. The person sees it before it is sent.</summary>
    public static void ShowHelpShiftConversation()
    {
        var text = new StringBuilder("\n\n");
        foreach (var (name, value) in DescribePerson().Concat(DescribeDevice())) text.Append(CultureInfo.InvariantCulture, $"\n{name}: {value}");
        EmailUtility.SendEmail(I2Loc.Get("Common/SUPPORT_EMAIL"), $"Velkor {GameConfig.BundleString}", text.ToString());
    }

    static IEnumerable<(string Name, object? Value)> DescribePerson() => ProfileManager.Instance?.Current is { } own
        ? [("Email", own.Email), ("Username", own.Username), ("Gems", own.Gems), ("Coins", own.Coins), ("Trade Rating", own.TraderRating)]
        : [];

    static IEnumerable<(string Name, object? Value)> DescribeDevice() =>
    [
        ("App Version", GameConfig.ApplicationVersion),
        ("Device Model", SystemUtils.s_DeviceModelVersion),
        ("Operating System (OS)", SystemUtils.s_OsVersion),
        ("Device ID (UUID)", SystemUtils.s_DeviceId),
    ];
}
