using System.Numerics;
using Velkor.Browser;
using Velkor.Settings;
using Velkor.UI;

namespace Velkor.Notifications;

/// <summary>
/// The pile of banners above the navigation: the oldest lies in front, runs out and answers presses; the others wait behind it. None comes up under
/// a pointer that was just moved or pressed, where something else may be about to be pressed.
/// </summary>
public sealed class ToasterController : Component, ISizeWatcher
{
    const float Behind = 0.94f, Peeks = 84, Above = 26, Arrives = 0.2f, SlidesFrom = -220;
    const double PointerRests = 5;

    readonly List<IToaster> queuedData = [];
    /// <summary>Oldest first.</summary>
    readonly List<ToasterItemView> items = [];
    SceneObject pile = null!;
    Group whole = null!;
    Button clearAllButton = null!;
    Routine? arriving;
    ToasterManager.State state;
    float displayTime, foot;

    /// <summary>A popup, a film or a text about the app lies over the pile: nobody would read it.</summary>
    internal static bool IsCovered => PopupManager.Instance is { IsShowing: true } || WebBrowserView.Instance is { IsOpen: true }
        || MaintenanceModeManager.Instance is { ShowingMaintenanceMode: true };

    /// <summary>How high the buttons of the screen below reach.</summary>
    internal float Foot
    {
        set
        {
            if (foot == value) return;
            foot = value;
            pile.MoveTo(new Vector2(0, Height), Arrives, Easing.CubicOut);
        }
    }

    float Height => Above + foot + (Transform.Width >= LayoutTemplate.WideFrom ? 0 : NavigationBar.Height);

    internal static ToasterController Make(SceneObject parent)
    {
        var layer = parent.New("Toasters").Fill();
        var made = layer.Add<ToasterController>();
        made.whole = layer.Add<Group>();
        made.pile = layer.New("Pile").At(Point.Bottom, ToasterItemView.Width, ToasterItemView.Height);
        made.clearAllButton = ToasterItemView.AddTab(made.pile, made.OnClearAll);
        made.clearAllButton.Owner.SetActive(false);
        return made;
    }

    protected override void OnStart()
    {
        displayTime = ConfigManager.Get(ConfigSection.Notifications, "ToasterDisplayTimeSec", 8f);
        state = ToasterManager.GetCurrentState();
        OnSizeChanged();
        Arrange(0);
    }

    public void OnSizeChanged() =>
        pile.At(Point.Bottom, Math.Min(ToasterItemView.Width, Transform.Width - 2 * Space.OneAndHalf), ToasterItemView.Height, 0, Height);

    /// <summary>Shows a banner as soon as the layer may be seen. Nothing is kept for those who have switched banners off.</summary>
    public void AddToaster(IToaster toaster)
    {
        if (!IsWanted(toaster)) return;
        if (toaster is NoticeToaster notice) TakeAwayOlder(notice);
        queuedData.Add(toaster);
        Continue();
    }

    /// <summary>Of notices with the same words only the newest waits: twenty offers from one person don't cover the screen for minutes.</summary>
    void TakeAwayOlder(NoticeToaster newer)
    {
        queuedData.RemoveAll(SaysTheSame);
        foreach (var item in items.Skip(1).Where(item => SaysTheSame(item.Toaster)).ToList()) RemoveItem(item);

        bool SaysTheSame(IToaster older) => older is NoticeToaster && (older.Title, older.Body) == (newer.Title, newer.Body);
    }

    // a notice comes here only because the desktop cannot show it, and has a switch of its own
    static bool IsWanted(IToaster toaster) => toaster is NoticeToaster || AppSettings.GetValueForSetting<bool>(AppSettings.TOASTERS_ENABLED);

    public void SetState(ToasterManager.State now)
    {
        state = now;
        whole.Interactable = whole.BlocksPointer = state == ToasterManager.State.Active;
        Owner.FadeTo(state == ToasterManager.State.Hidden ? 0 : 1, Arrives);
        if (items.Count > 0) items[0].IsTimeRunning = state == ToasterManager.State.Active;
        Continue();
    }

    void Continue()
    {
        if (state == ToasterManager.State.Active && queuedData.Count > 0 && arriving is not { IsRunning: true }) Restart(ref arriving, ShowQueued);
    }

    async Task ShowQueued(CancellationToken token)
    {
        while (state == ToasterManager.State.Active && queuedData.Count > 0)
        {
            await UntilThereIsRoom(token);
            // all of them may have been dismissed meanwhile
            if (state != ToasterManager.State.Active || queuedData.Count == 0) return;
            var toaster = queuedData[0];
            queuedData.RemoveAt(0);
            // the switch may have been turned while it waited
            if (IsWanted(toaster)) Show(toaster);
        }
    }

    ValueTask UntilThereIsRoom(CancellationToken token)
    {
        var pointers = Stage.Input.Pointers;
        var (restsAt, since) = (pointers.Position, Stage.Time.UnscaledNow);
        return Wait.Until(() =>
        {
            if (pointers.IsPressed || pointers.Position != restsAt) (restsAt, since) = (pointers.Position, Stage.Time.UnscaledNow);
            var isAimedAt = restsAt is { } pointer && pile.Transform.Contains(pointer) && Stage.Time.UnscaledNow - since < PointerRests;
            return !IsCovered && (items.Count > 0 || !isAimedAt);
        }, token);
    }

    void Show(IToaster toaster)
    {
        AnalyticsManager.Instance?.TrackToaster("toaster.received", toaster);
        var item = ToasterItemView.Make(pile, toaster);
        item.Pressed.Add(OnLink);
        item.Closed.Add(OnClose);
        item.RanOut.Add(OnRanOut);
        item.Owner.SiblingIndex = 0;
        item.Owner.Transform.AnchoredPosition = new Vector2(0, SlidesFrom);
        items.Add(item);
        Sounds.Play(Sound.Flick);
        ShowNext();
        Arrange(Arrives);
    }

    /// <summary>The oldest comes to the front with its whole time, unless it is there already.</summary>
    void ShowNext()
    {
        if (items.Count > 0 && !items[0].IsInFront) items[0].Activate(displayTime, state == ToasterManager.State.Active);
    }

    void Arrange(float seconds)
    {
        for (var i = 0; i < items.Count; i++)
        {
            items[i].Owner.MoveTo(new Vector2(0, i == 0 ? 0 : Peeks), seconds, Easing.CubicOut);
            items[i].Owner.ScaleTo(i == 0 ? 1 : Behind, seconds);
        }
        clearAllButton.Owner.SetActive(items.Count > 1);
    }

    void OnLink(ToasterItemView item)
    {
        AnalyticsManager.Instance?.TrackToaster("toaster.deeplink", item.Toaster);
        RemoveItem(item);
        PopupManager.Instance?.ClearAllPopups();
        if (item.Toaster is NoticeToaster notice) notice.Pressed(notice.Notice);
        else _ = DeepLinkManager.Existing.Navigate(item.Toaster.Deeplink, DeepLinkSource.TOASTER);
    }

    void OnClose(ToasterItemView item)
    {
        AnalyticsManager.Instance?.TrackToaster("toaster.closed", item.Toaster);
        RemoveItem(item);
    }

    void OnRanOut(ToasterItemView item)
    {
        AnalyticsManager.Instance?.TrackToaster("toaster.close_automatically", item.Toaster);
        RemoveItem(item);
    }

    void RemoveItem(ToasterItemView item)
    {
        if (!items.Remove(item)) return;
        item.Leave();
        ShowNext();
        Arrange(Arrives);
    }

    internal void Dismiss(string deeplink)
    {
        queuedData.RemoveAll(toaster => toaster.Deeplink == deeplink);
        foreach (var item in items.FindAll(item => item.Toaster.Deeplink == deeplink)) RemoveItem(item);
    }

    internal void DismissAll()
    {
        queuedData.Clear();
        foreach (var item in items) item.Leave();
        items.Clear();
        Arrange(Arrives);
    }

    void OnClearAll()
    {
        DismissAll();
        AnalyticsManager.Instance?.TrackEvent("toaster.close_all");
    }
}
