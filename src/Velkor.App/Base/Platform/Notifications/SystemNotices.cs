namespace Velkor.Notifications;

/// <summary>What the system has to say about the app's notices.</summary>
public enum NoticePermission { NotRequested, Allowed, Denied, DeniedForGood }

/// <summary>
/// The system's permission to show notices. Computers give it to every program. Phones ask the person, and so does this in the name of the system as
/// soon as a developer has taken the permission away in the settings.
/// </summary>
static class SystemNotices
{
    static readonly PlayerPrefRecord<int> permission = new("notice_permission", (int)NoticePermission.Allowed);

    public static NoticePermission Permission
    {
        get => (NoticePermission)permission.p_Value;
        set => permission.p_Value = (int)value;
    }

    /// <summary>Whoever says no twice is not asked any more.</summary>
    public static Task Ask() => Answer("Velkor would like to send you notices", Permission == NoticePermission.Denied ? NoticePermission.DeniedForGood : NoticePermission.Denied);

    public static Task OpenSettings() => Answer("Notices from Velkor", Permission);

    static async Task Answer(string title, NoticePermission otherwise)
    {
        var popup = PopupManager.Instance?.Instantiate("This is what a phone would show.", title, "Allow", "Don't allow");
        if (popup is not null) Permission = await popup.Ended == PopupEnd.Confirmed ? NoticePermission.Allowed : otherwise;
    }
}
