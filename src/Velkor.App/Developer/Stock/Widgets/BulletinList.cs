/*
 * Keeps a list of bulletins and draws it as rows. Show replaces the list, a delete event takes
 * bulletins out of it, and opening an unread one marks it as read. All three end in Refresh, which
 * rebuilds the rows and reports the unread count.
 */
using Material.Icons;
using Velkor.UI;

namespace Velkor.Notifications;

/// <summary>News that wait for the person, the newest first. A press shows one in full, and there it can be taken off the list.</summary>
public sealed class BulletinList : Component
{
    static readonly IReadOnlyDictionary<string, MaterialIconKind> icons = new Dictionary<string, MaterialIconKind>
    {
        [BulletinModel.ImageKind.Message] = MaterialIconKind.EmailOutline, [BulletinModel.ImageKind.Coins] = MaterialIconKind.Cash, [BulletinModel.ImageKind.CoinBonus] = MaterialIconKind.CashPlus,
        [BulletinModel.ImageKind.Pack] = MaterialIconKind.PackageVariantClosed, [BulletinModel.ImageKind.Cards] = MaterialIconKind.CardsOutline,
        [BulletinModel.ImageKind.Suspension] = MaterialIconKind.CancelCircleOutline, [BulletinModel.ImageKind.Invite] = MaterialIconKind.AccountPlusOutline,
    };

    readonly List<BulletinModel.Bulletin> news = [];

    /// <summary>Told how many have not been read, whenever that may have changed.</summary>
    public Signal<int> UnreadChanged { get; } = new();

    public static BulletinList Make(SceneObject page) => page.AddColumn(Space.Half, name: "News").Add<BulletinList>();

    /// <summary>Those whose time is over, and what comes twice, are left out.</summary>
    public void Show(IEnumerable<BulletinModel.Bulletin> shown)
    {
        var now = AppRun.Current.Clock.GetUtcNow().ToUnixTimeSeconds();
        news.Clear();
        // Times are Unix seconds and 0 means no expiry. With now at 1000, a bulletin that expires
        // at 1000 is dropped and one at 1001 stays. Expiry is checked only here, not on later
        // redraws.
        news.AddRange(shown.Where(one => one.ExpiresAt == 0 || one.ExpiresAt > now).Distinct().Order(new BulletinModel.PublishedComparer()));
        Refresh();
    }

    protected override void OnCreate() => this.Hear<DeleteNotificationEvent>(deleted =>
    {
        // An id that is not in the list removes nothing and so causes no redraw.
        if (news.RemoveAll(one => one.Id == deleted.NotificationId) > 0) Refresh();
    });

    void Refresh()
    {
        Owner.Clear();
        // A missing or unknown kind gets the envelope icon.
        foreach (var one in news) Owner.AddListRow(icons.GetValueOrDefault(one.Kind ?? "", MaterialIconKind.EmailOutline), one.Title ?? "", DateOf(one), () => Open(one), one.IsViewed ? null : I2Loc.Get("Store/NEW"));
        if (news.Count == 0) Owner.AddNotice(MaterialIconKind.EmailOutline, I2Loc.Get("Common/NOTHING_HERE"), "");
        UnreadChanged.Invoke(news.Count(static one => !one.IsViewed));
    }

    /// <summary>
    /// The day is the local one: 23:30 UTC is already the next day at UTC+1.
    /// </summary>
    static string DateOf(BulletinModel.Bulletin one) => DateTimeOffset.FromUnixTimeSeconds(one.PublishedAt).ToLocalTime().ToString("d", CultureUtility.Current);

    void Open(BulletinModel.Bulletin one)
    {
        PopupManager.Instance?.NotificationDetailsPopup(one.Title ?? "", one.Body ?? "", DateOf(one), one.Id);
        if (one.IsViewed) return;
        // Must be set before Refresh, which reads it for the badge and the unread count.
        one.IsViewed = true;
        Refresh();
    }
}
