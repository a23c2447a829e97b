using Material.Icons;
using Velkor.Login;
using Velkor.Services;
using Velkor.SortFilter;
using Velkor.UI;

namespace Velkor.Feeds;

/// <summary>
/// A conversation: slips that people have written, and an empty one at the near edge. What somebody writes goes to this conversation, whatever is opened meanwhile.
/// </summary>
sealed class FeedTalk : Component
{
    /// <summary>How high the empty slip is.</summary>
    public const float TrayHeight = 122;

    const float HeadHeight = 76, Pause = 30;

    static readonly IReadOnlyDictionary<int, string> refusals = new Dictionary<int, string>
    {
        [ErrorCodes.PROFILE_UNABLE_TO_COMMENT] = "Trades/UNABLE_TO_COMMENT", [ErrorCodes.INAPPROPRIATE_COMMENT] = "Trades/INAPPROPRIATE_COMMENT", [ErrorCodes.COMMENT_TOO_LONG] = "Trades/COMMENT_TOO_LONG",
        [ErrorCodes.COOLDOWN_EXCEPTION] = "Feed/TOO_SOON", [ErrorCodes.NO_FEED_FOUND_FOR_SOURCE_ID] = "Feed/GONE", [ErrorCodes.FEED_REPLY_ERROR] = "Feed/GONE", [ErrorCodes.NOT_FOUND_IN_DATABASE] = "Feed/GONE",
    };

    FeedAddress? feed;
    string? rootId;
    FeedChoice choice = new();
    ContentArea area = null!;
    LongList<FeedPostModel> list = null!;
    PagedListData<FeedPostModel> all = null!;
    SortFilterView? tools;
    Action? removedRoot;

    /// <summary>Whether this is one thread, and not what begins threads.</summary>
    public bool IsThread => rootId is not null;

    /// <summary>Whether it is the list of the person's threads, from anywhere.</summary>
    public bool ShowsSource => feed is null && rootId is null;

    public string Search { get; private set; } = "";

    /// <summary>What people say about one thing.</summary>
    /// <param name="title">Stands above it.</param>
    public static FeedTalk AddFeed(SceneObject parent, FeedAddress feed, string title)
    {
        var made = new FeedTalk { feed = feed };
        var page = parent.New("Talk").Fill(bottom: TrayHeight);
        page.Stacked(Axis.Vertical, Space.Half, new Margins(Space.One, Space.Half, Space.One, 0));
        var head = page.AddRow(Space.Half, new Margins(0, 0, -Space.IconInset, 0), "Head").Asks(height: HeadHeight);
        head.AddHeadline(title).OneLine().Owner.Asks(0, flexibleWidth: 1);
        made.tools = SortFilterView.Make(head, page, "Feed/SEARCH");
        made.tools.SearchEvent.Add(made.Find);
        made.tools.SortFilterEvent.Add(made.Choose);
        made.AddList(page.New("List").Asks(0, 0, 1, 1), (number, token) => FeedService.Instance.FindFeed(feed, made.choice, number, token));
        made.area.FillEmpty = made.FillEmpty;
        AddTray(parent, I2Loc.Get(feed.Type == FeedType.Trade ? "Feed/WHAT_DO_YOU_NEED" : "Social/Add Comment"), () => made.Write());
        return parent.Add(made);
    }

    /// <summary>What somebody has said, and what was answered.</summary>
    /// <param name="removed">It is gone, and with it all answers.</param>
    public static FeedTalk AddThread(SceneObject parent, string post, Action<FeedPostModel> opened, Action removed)
    {
        var made = new FeedTalk { rootId = post, removedRoot = removed };
        made.AddList(parent.New("Thread").Fill(Space.One, 0, Space.One, TrayHeight), async (number, token) =>
        {
            var found = await FeedService.Instance.ShowThread(post, number, token);
            if (number != 1 || !found.HasData || found.Data.Things.Count == 0) return found;
            opened(found.Data.Things[0]);
            GlobalEventDispatcher.Existing.dispatcher.Dispatch(new ActivityChangedEvent(ActivityType.Threads));
            return found;
        });
        PullRefresh.AddAtEnd(made.list.Cells.Owner.Get<ScrollView>()!, made.area.Refresh);
        made.area.Empty = static () => (MaterialIconKind.CommentOffOutline, I2Loc.Get("Feed/GONE"), "");
        AddTray(parent, I2Loc.Get("Feed/REPLY"), () => made.Write());
        return parent.Add(made);
    }

    /// <summary>All threads in which the person has written.</summary>
    public static FeedTalk AddThreads(SceneObject parent)
    {
        var made = new FeedTalk();
        made.AddList(parent.New("Threads").Fill(Space.One, 0, Space.One), static (number, token) => FeedService.Instance.GetThreadsForProfile(number, token));
        made.area.FillEmpty = static page => AddSlips(page.AddWaiting(260, I2Loc.Get("Feed/QUIET"), I2Loc.Get("Feed/NO_THREADS")));
        return parent.Add(made);
    }

    void AddList(SceneObject place, Func<int, CancellationToken, Task<ServiceResult<PageOf<FeedPostModel>>>> fetch)
    {
        area = ContentArea.Pages(place, FeedService.PageCount, fetch,
            content => content.AddLongList<FeedPostModel>(PostRow.UsualHeight, row => PostRow.Build(row, this), static (row, post) => row.Get<PostRow>()!.Show(post), isMeasured: true), out list);
        all = list.Data;
        ScrollJumpButton.Add(list.Cells, area.Reload);
    }

    // in a thread somebody may have answered meanwhile
    protected override void OnEnable() => this.HearWhileActive<ActivityChangedEvent>(changed =>
    {
        if (changed.Type == ActivityType.Threads && ShowsSource) area.Refresh();
    });

    void FillEmpty(SceneObject page)
    {
        if (choice.IsFiltered) page.AddNotice(MaterialIconKind.FilterOutline, I2Loc.Get("Feed/NOTHING_FITS"), "");
        else AddSlips(page.AddWaiting(260, I2Loc.Get("Feed/QUIET"), I2Loc.Get("Feed/EMPTY"), I2Loc.Get("Social/Add Comment"), () => Write()));
    }

    static void AddSlips(SceneObject place)
    {
        foreach (var (turn, lines) in new[] { (2f, 0), (-1.2f, 3) })
        {
            var paper = place.AddPaper(PaperCut.Plain, 8).Laid(Point.Centre, 560, 190, 0, lines == 0 ? -16 : 0, turn);
            for (var line = 0; line < lines; line++) paper.AddPanel("Line", Theme.Paper.Line).Top(2, 60 + 38 * line, 36, line == 2 ? 240 : 36);
        }
    }

    /// <summary>The empty slip.</summary>
    /// <param name="name">What its pencil is called.</param>
    public static void AddTray(SceneObject parent, string hint, Action write, string? name = null)
    {
        var tray = parent.AddPanel("Writing", Theme.Current.Surface, 26, 18).Bottom(TrayHeight + 28, -28);
        var slip = tray.AddPaper(PaperCut.Plain, 4).Top(88, 17, 16, 120);
        if (OwnProfile.Current.Model is { } me)
        {
            var face = slip.AddFace(60);
            face.Show(me);
            face.Owner.At(Point.Left, 60, 60, 14);
        }
        slip.AddText(hint, TypeSize.Body, Theme.Paper.QuietText).OneLine().Owner.Fill(90, 0, 16, 0);
        slip.Pressable(write).Label = hint;
        var pencil = tray.AddPanel("Write", Theme.Current.Accent, Space.Corner, 5).At(Point.TopRight, 88, 88, -16, -17);
        pencil.AddIcon(MaterialIconKind.Pencil, 46, Theme.Current.OnAccent).Owner.At(Point.Centre, 46, 46);
        pencil.Pressable(write).Label = name ?? I2Loc.Get("Social/Add Comment");
    }

    /// <summary>Lets the person write here, or answer somebody.</summary>
    public void Write(FeedPostModel? to = null)
    {
        if (LoginNavigationHandler.ShowGuestPopup("Feed.attempt_to_comment")) return;
        var kind = feed?.Source ?? "thread";
        var last = new PlayerPrefRecord<DateTime>($"last_{kind}_post");
        var isAnswer = to is not null && feed?.IsThreaded == true;
        // outside threads an answer is a comment that begins with a name
        var start = to is not null && !isAnswer && to.Author.Username != "" ? $"@{to.Author.Username} " : "";
        var next = IsThread || isAnswer || last.p_Value == DateTime.MinValue ? default : last.p_Value.AddSeconds(Pause);
        PopupManager.Existing.WriteComment(I2Loc.Get(isAnswer || IsThread ? "Feed/REPLY" : "Social/Add Comment"), async text =>
        {
            var parent = rootId ?? (isAnswer ? to!.Id : null);
            // the same words again are those whose answer was lost
            var result = await Busy.While(() => NetworkUtility.Press($"say {text} to {parent ?? feed!.Id}",
                press => parent is null ? FeedService.Instance.PostComment(feed!, text, press) : FeedService.Instance.ReplyToComment(parent, text, press)));
            if (!result.IsSuccess)
            {
                PopupManager.Existing.DisplayServerErrorPopup(result, refusals);
                return false;
            }
            if (parent is null) last.p_Value = AppRun.Current.Clock.GetUtcNow().UtcDateTime;
            AnalyticsManager.Instance?.Track(to is null ? "Feed.posted_comment" : "Feed.comment.replied", "source", kind);
            if (isAnswer) Navigator.Open(LayoutDefinitions.GetThreadsScreen(new(to!.Id, ShowThreadTitle: false)));
            else if (!IsDestroyed) ShowNew();
            return true;
        }, start, next);
    }

    // one's own words are seen: at the top of a feed, at the end of a thread
    void ShowNew()
    {
        if (!IsThread)
        {
            area.Reload();
            return;
        }
        Run(async token =>
        {
            area.Refresh();
            await Wait.NextFrame(token);
            await Wait.Until(() => !area.IsLoading, token);
            await Wait.Drawn(token);
            list.Cells.ScrollTo(list.Cells.Count - 1);
        });
    }

    public void Remove(FeedPostModel post) => Ask("Social/Remove Comment?", "Social/Confirm Remove Comment", post, FeedService.Instance.DeletePost, "Feed.deleted_comment", "Social/Comment Deleted");

    public void Report(FeedPostModel post)
    {
        if (LoginNavigationHandler.ShowGuestPopup("Feed.flag_clicked")) return;
        Ask("Social/Flag Comment?", "Common/Inappropriate Content", post, FeedService.Instance.FlagPost, "Feed.flagged_comment", "Social/Comment Reported");
    }

    void Ask(string title, string text, FeedPostModel post, Func<string, Task<ServiceResult>> act, string tracked, string done) => PopupManager.Existing.Instantiate(
        I2Loc.Get(text), I2Loc.Get(title), I2Loc.Get("Common/Ok"), I2Loc.Get("Common/Cancel"), () => RoutineManager.Start(async _ =>
        {
            var result = await Busy.While(() => act(post.Id));
            if (!result.IsSuccess)
            {
                PopupManager.Existing.DisplayServerErrorPopup(result, refusals);
                return;
            }
            AnalyticsManager.Instance?.Track(tracked, "post_id", post.Id);
            PopupManager.Existing.ShowPassive(I2Loc.Get(done));
            if (IsDestroyed) return;
            if (post.Id == rootId) removedRoot?.Invoke();
            else Forget(post);
        }));

    void Forget(FeedPostModel post)
    {
        foreach (var data in new[] { all, list.Data }.Distinct())
            if (IndexIn(data, post.Id) is { } index) data.RemoveItemFromCache(index);
        if (all.KnownCount == 0) area.Reload();
    }

    /// <summary>Shows a comment as it is now.</summary>
    public void Replace(FeedPostModel post)
    {
        if (IsDestroyed) return;
        foreach (var data in new[] { all, list.Data }.Distinct())
            if (IndexIn(data, post.Id) is { } index) data.ReplaceItemInCache(index, post);
    }

    static int? IndexIn(PagedListData<FeedPostModel> data, string id)
    {
        for (var index = 0; index < data.KnownCount; index++)
            if (data.TryGetCachedData(index, out var post) && post.Id == id) return index;
        return null;
    }

    /// <summary>Looks through what has come so far.</summary>
    void Find(string text)
    {
        Search = text.Trim();
        if (Search == "") list.Show(all);
        else list.Show(all.GetAllData().Where(post => post.Fits(Search)));
        if (Search != "" && list.Data.KnownCount == 0) PopupManager.Instance?.ShowPassive(I2Loc.Get("Feed/NOTHING_FITS"));
    }

    void Choose()
    {
        var data = new SortFilterData();
        data.AddSort((int)FeedService.CommentSortType.NEWEST, I2Loc.Get("Common/NEWEST"), choice.Sort == FeedService.CommentSortType.NEWEST);
        data.AddSort((int)FeedService.CommentSortType.OLDEST, I2Loc.Get("Common/OLDEST"), choice.Sort == FeedService.CommentSortType.OLDEST);
        data.AddSort((int)FeedService.CommentSortType.MOST_LIKED, I2Loc.Get("Feed/MOST_LIKES"), choice.Sort == FeedService.CommentSortType.MOST_LIKED);
        data.AddFilter(0, 0, I2Loc.Get("Feed/USERS_FOLLOW"), choice.OnlyFollowed);
        data.AddFilter(1, 0, I2Loc.Get("Feed/ADMINS"), choice.OnlyAdmins);
        PopupManager.Existing.InstantiateSortFilterPopup(data, (chosen, isUnchanged) =>
        {
            if (isUnchanged || IsDestroyed) return;
            choice = new(chosen.GetSortKey<FeedService.CommentSortType>(), chosen.Filters[0].Active, chosen.Filters[1].Active);
            tools!.SetIsFiltered(search: Search != "", choice.IsFiltered);
            AnalyticsManager.Instance?.Track("Feed.sortFilter", "filter_name", $"{choice.Sort}");
            area.Reload();
        });
    }
}
