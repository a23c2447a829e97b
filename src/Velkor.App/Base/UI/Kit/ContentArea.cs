using System.Collections;
using Material.Icons;
using Velkor.Services;

namespace Velkor.UI;

/// <summary>
/// An area whose content must be fetched: one function fetches, another fills. The area shows that it loads, the content, that there is none, or
/// why it cannot be had, with a way to try again; while the server fails or can't be reached it also tries by itself. It fetches anew whenever it
/// is seen again, and gives up what nobody looks at any more.
/// </summary>
public sealed partial class ContentArea : Component
{
    /// <summary>Seconds until what has failed is tried again, and how many these may become.</summary>
    internal const float RetryInterval = 2, LongestRetryInterval = 30;

    /// <summary>The same for what is fetched anew from time to time anyway.</summary>
    const float RenewalRetryInterval = 5;

    /// <summary>After so many intervals without news the content is no longer shown.</summary>
    const float TooOld = 3;

    /// <summary>Whoever comes back to the window finds what is newer than this as they left it.</summary>
    static readonly TimeSpan keepsFor = TimeSpan.FromMinutes(5);

    Func<CancellationToken, Task<(ServiceResult Result, bool IsEmpty)>> load = null!;
    SceneObject content = null!;
    SceneObject? shown;
    (SceneObject Notice, GeneralResponseCode Reason)? failure;
    Routine? loading;
    Task? fetch;
    Func<bool>? fillAgain;
    double loadedAt;
    DateTimeOffset answeredAt;
    bool hasStarted, isPulled;

    /// <summary>Whether the person has taken something that is still seen here when they come back.</summary>
    bool hasTaken;

    /// <summary>Whether the next answer is to another question than what is seen.</summary>
    bool asksAnew = true;

    /// <summary>What is said where there is nothing; asked for when it is needed, in the language of the moment.</summary>
    public Func<(MaterialIconKind Icon, string Title, string Text)> Empty { get; set; } =
        static () => (MaterialIconKind.CardsOutline, I2Loc.Get("Common/NOTHING_HERE"), "");

    /// <summary>Fills a page where there is nothing, in place of the words on a leaf: with the thing itself, which waits. See <see cref="Kit.AddWaiting"/>.</summary>
    public Action<SceneObject>? FillEmpty { get; set; }

    /// <summary>Seconds after which content that changes by itself is fetched anew while it is seen.</summary>
    public float? RefreshInterval { get; set; }

    /// <summary>What is seen as long as the content is not: the way out of a page whose own head is fetched with it.</summary>
    public SceneObject? Head { get; set; }

    /// <summary>Whether what is seen answers what is asked for, if perhaps no longer with the latest news.</summary>
    public bool IsAnswered { get; private set; }

    public bool IsLoading => fetch is { IsCompleted: false };

    /// <summary>Makes an area with a scrolling page. Each time that it is filled it is empty, and the person stays where they had scrolled to.</summary>
    /// <param name="isEmpty">Whether there is nothing to show. Collections need no such function.</param>
    public static ContentArea Page<TData>(SceneObject parent, Func<CancellationToken, Task<ServiceResult<TData>>> fetch, Action<SceneObject, TData> fill,
        Predicate<TData>? isEmpty = null)
    {
        SceneObject page = null!;
        var area = Make(parent, fetch, Fill, out var content, isEmpty);
        page = content.AddScrollingPage(Space.OneAndHalf);
        return area;

        void Fill(TData data) => Refill(page, () => fill(page, data));
    }

    /// <summary>Fills a page anew, and leaves the keyboard where it was.</summary>
    public static void Refill(SceneObject page, Action fill) => KeepSelection(page, () =>
    {
        page.Clear();
        fill();
    });

    /// <summary>Changes a page and leaves the keyboard where it was: on what has come into the place of the selected control.</summary>
    /// <param name="moved">Where the same is seen afterwards, if elsewhere.</param>
    internal static void KeepSelection(SceneObject page, Action change, Func<SceneObject?>? moved = null)
    {
        var selection = page.Stage.Input.Selection;
        var way = new Stack<int>();
        var before = selection.FindIn(page);
        var at = before;
        for (; at is not null && at != page; at = at.Parent)
            if (at.Parent is { } parent) way.Push(Shown(parent).IndexOf(at));
        change();
        if (moved is not null) at = moved();
        // it may still be there, and stand elsewhere among the others
        else if (selection.FindIn(page) is { IsActive: true }) return;
        while (at is not null && way.TryPop(out var index)) at = Shown(at).ElementAtOrDefault(index);
        if (before is not null && at?.Get<IFocusStop>() is { CanFocus: true }) selection.Replace(before, at);
    }

    static List<SceneObject> Shown(SceneObject parent) => [.. parent.Children.Where(static child => child.ActiveSelf)];

    /// <summary>Makes an area for things that stay and show other data each time, such as a long list. They belong into <paramref name="content"/>.</summary>
    public static ContentArea Make<TData>(SceneObject parent, Func<CancellationToken, Task<ServiceResult<TData>>> fetch, Action<TData> fill, out SceneObject content,
        Predicate<TData>? isEmpty = null)
    {
        ContentArea area = null!;
        area = Make(parent, Load, out content);
        return area;

        async Task<(ServiceResult, bool)> Load(CancellationToken token)
        {
            var result = await fetch(token);
            // something else may have been asked for meanwhile
            token.ThrowIfCancellationRequested();
            if (!result.HasData) return (result, true);
            var hasNothing = FillIn();
            area.fillAgain = FillIn;
            return (result, hasNothing);

            bool FillIn()
            {
                fill(result.Data);
                return isEmpty?.Invoke(result.Data) ?? result.Data is ICollection { Count: 0 };
            }
        }
    }

    static ContentArea Make(SceneObject parent, Func<CancellationToken, Task<(ServiceResult, bool)>> load, out SceneObject content)
    {
        // in a column or row it takes the room that the others leave
        var item = parent.New("Content area").Fill().Asks(0, 0, 1, 1);
        content = item.New("Content").Fill();
        return item.Add(new ContentArea { content = content, load = load });
    }

    protected override void OnStart()
    {
        hasStarted = true;
        Load();
    }

    protected override void OnEnable()
    {
        if (hasTaken) RenewTaken();
        else if (hasStarted) Load();
        // a window that stood open over night has another day's things
        this.HearWhileActive<AppRefocusedEvent>(_ =>
        {
            if (IsAnswered && Stage.Run.Clock.GetUtcNow() - answeredAt >= keepsFor) Renew();
        });
    }

    /// <summary>Fetches anew because something else is asked for. What is seen stays until the answer is there.</summary>
    public void Reload()
    {
        IsAnswered = false;
        asksAnew = true;
        // out of sight it waits until somebody looks
        if (hasStarted && IsRunning) Load();
    }

    /// <summary>Fetches the same anew because somebody wants the latest news. They stay where they are.</summary>
    public void Refresh()
    {
        isPulled = true;
        if (hasStarted && IsRunning) Load();
    }

    /// <summary>
    /// The person has taken something: what is seen is filled again without it, and not only when the latest news have come. Whoever has gone on meanwhile finds it so
    /// when they come back.
    /// </summary>
    public void RenewTaken()
    {
        hasTaken = !IsRunning;
        if (hasTaken) return;
        // it may have been the last one
        if (shown == content && fillAgain?.Invoke() == true) Show(AddEmptyNotice());
        Renew();
    }

    /// <summary>Fetches the same anew because something has happened. Nobody has asked for it, so nothing is said about it.</summary>
    public void Renew()
    {
        if (hasStarted && IsRunning) Load();
    }

    void Load()
    {
        RestartWhileActive(ref loading, async token =>
        {
            var result = await LoadOnce(isAgain: false, token);
            for (var pause = RetryInterval; ; pause = Math.Min(pause * 2, LongestRetryInterval))
            {
                if (RefreshInterval is { } interval) pause = result.IsSuccess ? interval : Math.Min(RenewalRetryInterval, interval);
                // what is seen already may be out of date by now, and is no reason to give up
                else if (!MayPass(result)) return;
                await Wait.ClockSeconds(pause, token);
                await Wait.Until(() => !Stage.Notices.IsPaused, token);
                result = await LoadOnce(isAgain: true, token);
            }
        });
    }

    /// <summary>
    /// Whether something failed because of the server or the way to it, and may be had in a moment. An answer without a word of the server comes from somebody
    /// on the way, such as a hotel whose network asks for a name first.
    /// </summary>
    internal static bool MayPass(ServiceResult result) => !result.IsSuccess
        && (result.Code == GeneralResponseCode.NO_INTERNET || result.Status >= ErrorCodes.INTERNAL_SERVER_ERROR || result is { Status: > 0, Error: null });

    /// <param name="isAgain">Nobody has asked for it: what says why there is nothing stays until there is.</param>
    async Task<ServiceResult> LoadOnce(bool isAgain, CancellationToken token)
    {
        var isTooOld = Stage.Time.RealSeconds - loadedAt > TooOld * RefreshInterval;
        if (isTooOld) IsAnswered = false;
        // whoever sees an answer already has not asked for the latest news, unless they pulled for it
        var isAsked = isPulled;
        isPulled = false;
        var told = isAgain && failure is { } known && known.Notice.Live() is not null ? known.Reason : (GeneralResponseCode?)null;
        var sign = told is not null || IsAnswered && !isAsked ? null : ShowLoading(keepsContent: !isTooOld);
        ServiceResult result;
        bool isEmpty;
        try
        {
            var trying = TryLoad(token);
            fetch = trying;
            (result, isEmpty) = await trying;
        }
        finally
        {
            sign?.Destroy();
        }
        if (result.IsSuccess)
        {
            (IsAnswered, asksAnew, loadedAt, answeredAt) = (true, false, Stage.Time.RealSeconds, Stage.Run.Clock.GetUtcNow());
            Show(isEmpty ? AddEmptyNotice() : content);
        }
        else if (!IsAnswered)
        {
            if (told == result.Code) return result;
            var words = FailureWords.For(result.Code);
            var notice = Owner.AddNotice(MaterialIconKind.CloudOffOutline, words.Title, words.Text, I2Loc.Get("Error/Try Again"), Reload);
            failure = (notice, result.Code);
            Show(notice);
        }
        else if (isAsked) PopupManager.Instance?.ShowPassive(FailureWords.For(result.Code).Title);
        return result;
    }

    async Task<(ServiceResult Result, bool IsEmpty)> TryLoad(CancellationToken token)
    {
        try
        {
            return await load(token);
        }
        catch (Exception exception) when (!token.IsCancellationRequested)
        {
            AppRun.Current.Log.Exception(exception, $"The content of {Owner.Path} could not be shown.");
            // the area may be half filled
            IsAnswered = false;
            return (new ServiceResult(GeneralResponseCode.UNKNOWN_ERROR), true);
        }
    }

    /// <summary>Says that something is being fetched, above content that stays until then. Returns what must go afterwards.</summary>
    SceneObject? ShowLoading(bool keepsContent)
    {
        if (shown == content && keepsContent) return Owner.AddSpinner(Space.Three).Owner.At(Point.Top, Space.Three, Space.Three, 0, -Space.Half);
        Show(Owner.AddSpinner(speaks: true).Owner);
        return null;
    }

    SceneObject AddEmptyNotice()
    {
        var (icon, title, text) = Empty();
        // there may be something by now: this can be pulled as well
        var room = Owner.New("Empty").Fill();
        var view = room.Scrolls();
        if (FillEmpty is null) view.Content!.Fill().AddNotice(icon, title, text);
        else FillEmpty(view.Content!.Fill().AddPage());
        return room;
    }

    void Show(SceneObject next)
    {
        if (shown != content && shown.Live() is { } before)
        {
            before.SetActive(false);
            before.Destroy();
        }
        shown = next;
        content.SetActive(next == content);
        Head?.SetActive(next != content);
    }
}
