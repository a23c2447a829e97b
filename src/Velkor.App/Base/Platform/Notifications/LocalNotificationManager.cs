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
        board.Prepare = Prepare;
        GlobalEventDispatcher.Existing.dispatcher.AddListener<ShowTextNotificationEvent>(e => board.Show(new Notice("", e.Title, e.Body, e.DeepLink ?? "")));
        return Task.FromResult(true);
    }

    /// <summary>
    /// Something can be done again at a later time. A notice about the same thing that still waits is replaced. Whether the person wants to hear of it
    /// is looked at when its time has come: until then they can change their mind.
    /// </summary>
    /// <param name="subject">Which one of its kind it is, such as the craft.</param>
    public void Plan(NoticeKind kind, string subject, DateTimeOffset time)
    {
        var id = kind.IdOf(subject);
        // a long craft is none of the short ones because somebody looks at it shortly before its end
        if (time <= Now || board.IsPlanned(id, time)) return;
        var isShort = kind == NoticeKind.Fusion && time <= Now + shortFusion;
        board.Plan(new PlannedNotice(new Notice(id, "", "", kind.DeepLink), time) { Setting = isShort ? AppSettings.ALLOW_SHORT_FUSION_NOTIFICATIONS : kind.Setting });
    }

    /// <summary>Writes a notice whose time has come, in the language of that moment; none for what the person does not want to hear of.</summary>
    static Notice? Prepare(PlannedNotice planned)
    {
        if (NoticeKind.All.FirstOrDefault(kind => kind.IsOf(planned.Notice.Id)) is not { } kind || !AppSettings.IsAllowed(planned.Setting ?? kind.Setting)) return null;
        return planned.Notice with { Title = I2Loc.Get("Notifications/NOTIFICATION_TITLE"), Text = I2Loc.Get(kind.BodyTerm) };
    }

    /// <summary>Nobody has to wait for this any more.</summary>
    public void Cancel(NoticeKind kind, string subject) => board.Cancel(notice => notice.Notice.Id == kind.IdOf(subject));

    static void Follow(Notice notice)
    {
        if (notice.DeepLink != "") NavigationManager.Existing.SetDeepLink(notice.DeepLink, DeepLinkSource.NOTIFICATION, NoticeKind.AppOf(notice.Id));
        AnalyticsManager.Instance?.TrackNotification("local", notice.Title, notice.Text, notice.DeepLink);
    }
}
