using Velkor.Settings;

namespace Velkor.Notifications;

/// <summary>
/// The app's own notices, for moments that people wait for. Whoever makes them wait says when it will be; what the person does not want to hear of
/// is left out. It also follows a notice that was pressed.
/// </summary>
public sealed class LocalNotificationManager : StartupSingleton<LocalNotificationManager>, IStartupSystemAsync
{
    static readonly TimeSpan shortFusion = TimeSpan.FromMinutes(30);

    NoticeBoard board = null!;

    static DateTimeOffset Now => AppRun.Current.Clock.GetUtcNow();

    public Task<bool> StartupAsync()
    {
        board = AppRun.Current.Stage.Root.New("Notices").Add<NoticeBoard>();
        board.Opened.Add(Follow);
        GlobalEventDispatcher.Existing.dispatcher
            .AddListener<NotificationsDisabledEvent>(e => { if (!e.Enabled) board.Cancel(static _ => true); })
            .AddListener<FusionNotificationsDisabledEvent>(_ => Cancel(NoticeKind.Fusion))
            .AddListener<ShortFusionNotificationsDisabledEvent>(_ => board.Cancel(notice => NoticeKind.Fusion.IsOf(notice.Notice.Id) && notice.Time <= Now + shortFusion))
            .AddListener<WheelNotificationsDisabledEvent>(_ => Cancel(NoticeKind.Wheel))
            .AddListener<CoinNotificationsDisabledEvent>(_ => Cancel(NoticeKind.Coins))
            .AddListener<MysteryBoxNotificationsDisabledEvent>(_ => Cancel(NoticeKind.MysteryBox))
            .AddListener<ShowTextNotificationEvent>(e => board.Show(new Notice("", e.Title, e.Body, e.DeepLink ?? "")));
        return Task.FromResult(true);
    }

    /// <summary>Something can be done again at a later time. A notice about the same thing that still waits is replaced.</summary>
    /// <param name="subject">Which one of its kind it is, such as the craft.</param>
    public void Plan(NoticeKind kind, string subject, DateTimeOffset time)
    {
        if (!IsAllowed(kind.Setting) || time <= Now) return;
        if (kind == NoticeKind.Fusion && time <= Now + shortFusion && !IsAllowed(AppSettings.ALLOW_SHORT_FUSION_NOTIFICATIONS)) return;
        board.Plan(new Notice(kind.IdOf(subject), I2Loc.Get("Notifications/NOTIFICATION_TITLE"), I2Loc.Get(kind.BodyTerm), kind.DeepLink), time);
    }

    /// <summary>Nobody has to wait for this any more.</summary>
    public void Cancel(NoticeKind kind, string subject) => board.Cancel(notice => notice.Notice.Id == kind.IdOf(subject));

    /// <summary>Somebody else will use this device: they wait for other things.</summary>
    public void CancelAll() => board.Cancel(static _ => true);

    void Cancel(NoticeKind kind) => board.Cancel(notice => kind.IsOf(notice.Notice.Id));

    static bool IsAllowed(string setting) => AppSettings.GetValueForSetting<bool>(setting) && AppSettings.GetEnabledForSetting(setting);

    static void Follow(Notice notice)
    {
        if (notice.DeepLink != "") NavigationManager.Existing.SetDeepLink(notice.DeepLink, DeepLinkSource.NOTIFICATION);
        AnalyticsManager.Instance?.TrackNotification("local", notice.Title, notice.Text, notice.DeepLink);
    }
}
