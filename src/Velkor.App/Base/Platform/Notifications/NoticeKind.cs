using Velkor.Settings;

namespace Velkor.Notifications;

/// <summary>A moment that people wait for: whether they want to hear of it, what the notice says, and where it leads.</summary>
public sealed record NoticeKind(string Name, string Setting, string BodyTerm, string DeepLink)
{
    public static NoticeKind Fusion { get; } = new("fusion", AppSettings.ALLOW_FUSION_NOTIFICATIONS, "Notifications/FUSION_NOTIFICATION_BODY", "fusion");
    public static NoticeKind Wheel { get; } = new("wheel", AppSettings.ALLOW_WHEEL_NOTIFICATIONS, "Notifications/WHEEL_NOTIFICATION_BODY", "wheel");
    public static NoticeKind Coins { get; } = new("reward", AppSettings.ALLOW_COIN_NOTIFICATIONS, "Notifications/COIN_NOTIFICATION_BODY", "home");
    public static NoticeKind MysteryBox { get; } = new("box", AppSettings.ALLOW_MYSTERY_BOX_NOTIFICATIONS, "Notifications/MYSTERY_BOX_NOTIFICATION_BODY", "home");

    internal static IEnumerable<NoticeKind> All => [Fusion, Wheel, Coins, MysteryBox];

    // whoever is in several editions waits in each for things with the same names
    internal string IdOf(string subject) => GameConfig.IsDefaultAppSet ? $"{Name}_{subject}" : $"{Name}_{subject}:{GameConfig.AppStringLower}";

    /// <summary>The edition in which that waits which a notice is about; none for what the server has told.</summary>
    internal static GameConfig.AppName? AppOf(string id) => !All.Any(kind => kind.IsOf(id)) ? null
        : GameConfig.SupportedApps.Where(app => id.EndsWith($":{app.ToString().ToLowerInvariant()}", StringComparison.Ordinal)).DefaultIfEmpty(GameConfig.DefaultApp).First();

    internal bool IsOf(string id) => id.StartsWith(Name + "_", StringComparison.Ordinal);
}
