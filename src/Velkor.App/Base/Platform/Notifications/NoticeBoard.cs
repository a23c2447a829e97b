using System.Text.Json;

namespace Velkor.Notifications;

/// <summary>
/// Shows notices at their time: through the desktop, where it has a service for them, or else in the window. Those that wait outlive the app; what
/// became due while it was closed has nobody to tell any more and is passed over.
/// </summary>
public sealed class NoticeBoard : ComponentSingleton<NoticeBoard>
{
    readonly Dictionary<string, PlannedNotice> planned = [];
    Routine? waiting;
    string? reader;

    /// <summary>Somebody has pressed a notice.</summary>
    public Signal<Notice> Opened { get; } = new();

    /// <summary>Writes what is due; none for what shall not be shown after all.</summary>
    internal Func<PlannedNotice, Notice?> Prepare { get; set; } = static planned => planned.Notice;

    protected override void OnCreate()
    {
        base.OnCreate();
        OwnProfile.Current.Changed.Add(ServeWhoeverIsHere);
        ServeWhoeverIsHere();
    }

    protected override void OnDestroy()
    {
        OwnProfile.Current.Changed.Remove(ServeWhoeverIsHere);
        base.OnDestroy();
    }

    /// <summary>Each person waits for other things. Those of who has left rest until they are back.</summary>
    void ServeWhoeverIsHere()
    {
        var now = OwnProfile.Current.Model is null ? null : Kept.Key;
        if (now == reader) return;
        reader = now;
        planned.Clear();
        if (now is not null)
            foreach (var notice in Read().Where(notice => notice.Time > Now)) planned[notice.Notice.Id] = notice;
        Continue();
    }

    /// <summary>Shows a notice later.</summary>
    internal void Plan(PlannedNotice notice)
    {
        planned[notice.Notice.Id] = notice;
        Save();
    }

    internal bool IsPlanned(string id, DateTimeOffset time) => planned.GetValueOrDefault(id)?.Time == time;

    /// <summary>Takes back notices that still wait.</summary>
    internal void Cancel(Func<PlannedNotice, bool> isMeant)
    {
        var meant = planned.Values.Where(isMeant).ToList();
        foreach (var notice in meant) planned.Remove(notice.Notice.Id);
        if (meant.Count > 0) Save();
    }

    /// <summary>Shows a notice now.</summary>
    public void Show(Notice notice) => Run(async _ =>
    {
        if (!PushNotificationsManager.AreNotificationsAuthorized) return;
        var whose = reader;
        if (!await Stage.Host.Notify(notice.Title, notice.Text, () => Open(notice, whose))) ToasterManager.Instance?.Show(new NoticeToaster(notice, pressed => Open(pressed, whose)));
    });

    void Open(Notice notice, string? whose)
    {
        Stage.Host.ComeForward();
        // the desktop still has it when somebody else is here
        if (whose == reader) Opened.Invoke(notice);
    }

    static PersonalPrefRecord<string> Kept => QurelPlayerPrefs.pendingNotificationIds;

    DateTimeOffset Now => Stage.Run.Clock.GetUtcNow();

    void Save()
    {
        Kept.p_Value = JsonSerializer.Serialize(planned.Values);
        Continue();
    }

    void Continue() => Restart(ref waiting, ShowWhatIsDue);

    async Task ShowWhatIsDue(CancellationToken token)
    {
        while (planned.Count > 0)
        {
            var next = planned.Values.MinBy(static notice => notice.Time)!;
            if (next.Time > Now)
            {
                // the clock may also be set back meanwhile
                await Wait.ClockSeconds((next.Time - Now).TotalSeconds, token);
                continue;
            }
            planned.Remove(next.Notice.Id);
            Kept.p_Value = JsonSerializer.Serialize(planned.Values);
            if (Prepare(next) is { } notice) Show(notice);
        }
    }

    static List<PlannedNotice> Read() => StoredJson.Read<List<PlannedNotice>>(Kept.p_Value, "The planned notices cannot be read, and are forgotten:") ?? [];
}
