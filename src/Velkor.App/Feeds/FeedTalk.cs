using Material.Icons;
using Velkor.Customization;
using Velkor.Notifications;
using Velkor.Services;
using Velkor.SortFilter;
using Velkor.UI;

namespace Velkor.Feeds;

/// <summary>
/// A conversation: slips that people have written, and an empty one at the near edge. What somebody writes goes to this conversation, whatever is opened meanwhile.
/// </summary>
sealed partial class FeedTalk : Component
{
    /// <summary>How high the empty slip is.</summary>
    public const float TrayHeight = 122;

    const float HeadHeight = 76;

    FeedAddress? feed;
    string? rootId;
    FeedChoice choice = new();
    ContentArea area = null!;
    LongList<FeedPostModel> list = null!;
    PagedListData<FeedPostModel> all = null!;
    SortFilterView? tools;
    SceneObject? nothing;
    Routine? looking;
    FeedPostModel? root;
    Action? removedRoot;
    bool isTelling;
    SceneObject? tray;

    /// <summary>Whether this is one thread, and not what begins threads.</summary>
    public bool IsThread => rootId is not null;

    /// <summary>Whether people can write here, and not only read.</summary>
    public bool IsOpen { get; private set; } = true;

    /// <summary>Whether it is the list of the person's threads, from anywhere.</summary>
    public bool ShowsSource => feed is null && rootId is null;

    public string Search { get; private set; } = "";

    /// <summary>What people say about one thing.</summary>
    public static FeedTalk AddFeed(SceneObject parent, FeedAddress feed, bool isOpen = true)
    {
        var made = new FeedTalk { feed = feed };
        var page = parent.New("Talk").Fill(bottom: TrayHeight).AddPage(Space.One);
        page.Stacked(Axis.Vertical, Space.Half, new Margins(0, Space.Half, 0, 0));
        var head = page.AddRow(Space.Half, new Margins(0, 0, -Space.IconInset, 0), "Head").Asks(height: HeadHeight);
        head.AddHeadline("").Localized(feed.Type == FeedType.Trade ? "Feed/WHO_NEEDS_WHAT" : "Social/Comments").OneLine().Owner.Asks(0, flexibleWidth: 1);
        made.tools = SortFilterView.Make(head, page, "Feed/SEARCH");
        made.tools.SearchEvent.Add(made.Find);
        made.tools.SortFilterEvent.Add(made.Choose);
        made.AddList(page.New("List").Asks(0, 0, 1, 1), (number, token) => FeedService.Instance.FindFeed(feed, made.choice, number, token));
        made.area.FillEmpty = made.FillEmpty;
        made.nothing = made.list.Cells.Owner.Parent!.New("Nothing fits").Fill();
        made.all.Changed.Add(_ => made.FindAgain());
        made.tray = AddTray(parent, feed.Type == FeedType.Trade ? "Feed/WHAT_DO_YOU_NEED" : "Social/Add Comment", () => made.Write());
        if (!isOpen) made.Close();
        return parent.Add(made);
    }

    /// <summary>What somebody has said, and what was answered.</summary>
    /// <param name="removed">The post is gone, and with it all answers.</param>
    public static FeedTalk AddThread(SceneObject parent, string post, Action<FeedPostModel> opened, Action removed)
    {
        var made = new FeedTalk { rootId = post, removedRoot = removed };
        made.AddList(parent.New("Thread").Fill(bottom: TrayHeight).AddPage(Space.One), async (number, token) =>
        {
            var found = await FeedService.Instance.ShowThread(post, number, token);
            // somebody has taken it back
            if (found.ServerCode == ErrorCodes.NOT_FOUND_IN_DATABASE) return ServiceResult.Success.With(new PageOf<FeedPostModel>([]));
            if (number == 1 && found.HasData && found.Data.Things.Count > 0) made.Read(found.Data.Things[0], opened);
            return found;
        });
        PullRefresh.AddAtEnd(made.list.Cells.Owner.Get<ScrollView>()!, made.area.Refresh);
        made.area.Empty = static () => (MaterialIconKind.CommentOffOutline, I2Loc.Get("Feed/GONE"), "");
        made.tray = AddTray(parent, "Feed/REPLY", () => made.Write());
        return parent.Add(made);
    }

    /// <summary>All threads in which the person has written.</summary>
    public static FeedTalk AddThreads(SceneObject parent)
    {
        var made = new FeedTalk();
        made.AddList(parent.AddPage(Space.One), static (number, token) => FeedService.Instance.GetThreadsForProfile(number, token));
        made.area.FillEmpty = static page => AddSlips(page.AddWaiting(260, I2Loc.Get("Feed/QUIET"), I2Loc.Get("Feed/NO_THREADS")));
        return parent.Add(made);
    }

    void AddList(SceneObject place, Func<int, CancellationToken, Task<ServiceResult<PageOf<FeedPostModel>>>> fetch)
    {
        area = ContentArea.Pages(place, FeedService.PageCount, fetch,
            content => content.AddLongList<FeedPostModel>(PostRow.UsualHeight, row => PostRow.Build(row, this), static (row, post) => row.Get<PostRow>()!.Show(post), isMeasured: true), out list);
        list.KnownBy = static post => post.Id;
        all = list.Data;
        ScrollJumpButton.Add(list.Cells, area.Reload);
    }

    void Read(FeedPostModel first, Action<FeedPostModel> opened)
    {
        opened(root = first);
        if (first.Article is { EnableFeed: false }) Close();
        CountNews();
    }

    /// <summary>The person has read what was answered, or nobody can read it any more.</summary>
    void CountNews()
    {
        isTelling = true;
        GlobalEventDispatcher.Existing.dispatcher.Dispatch(new ActivityChangedEvent(ActivityType.Threads));
        isTelling = false;
    }

    /// <summary>What was said can still be read: that stands where one writes elsewhere.</summary>
    void Close()
    {
        if (!IsOpen) return;
        IsOpen = false;
        var place = tray!.Parent!;
        place.Clear();
        place.AddQuietText("", TypeSize.Body, Engine.Text.TextAlign.Centre).Localized("Feed/CLOSED").Owner.Fill(Space.One, Space.One, Space.One, Space.Three);
    }

    protected override void OnEnable()
    {
        if (feed?.Type == FeedType.Trade) AnalyticsManager.Instance?.TrackEvent("trades.tradefeed_tab.select");
        // somebody answers while the person reads
        this.HearWhileActive<ActivityChangedEvent>(changed =>
        {
            if (changed.Type == ActivityType.Threads && feed is null && !isTelling) area.Renew();
        });
    }

    void FillEmpty(SceneObject page)
    {
        if (choice.IsFiltered) page.AddNotice(MaterialIconKind.FilterOutline, I2Loc.Get("Feed/NOTHING_FITS"), "");
        else AddSlips(page.AddWaiting(260, I2Loc.Get("Feed/QUIET"), IsOpen ? I2Loc.Get("Feed/EMPTY") : ""));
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
    public static SceneObject AddTray(SceneObject parent, string hint, Action write, string name = "Social/Add Comment")
    {
        var ground = parent.AddPanel("Writing", Theme.Current.Surface, 26, 18).Bottom(TrayHeight + 28, -28);
        ground.Add(new ClearFoot(TrayHeight));
        var tray = ground.AddPage(Space.One);
        var slip = tray.AddPaper(PaperCut.Plain, 4).Top(88, 17, 0, 104);
        if (OwnProfile.Current.Model is { } me)
        {
            var face = slip.AddFace(60);
            face.Show(me);
            face.Hear<ProfileCustomizationUpdatedEvent>(_ => face.Show(new()));
            face.Owner.At(Point.Left, 60, 60, 14);
        }
        slip.AddText("", TypeSize.Body, Theme.Paper.QuietText).Localized(hint).OneLine().Owner.Fill(90, 0, 16, 0);
        slip.Pressable(write).Localized(hint);
        var pencil = tray.AddPanel("Write", Theme.Current.Accent, Space.Corner, 5).At(Point.TopRight, 88, 88, 0, -17);
        pencil.AddIcon(MaterialIconKind.Pencil, 46, Theme.Current.OnAccent).Owner.At(Point.Centre, 46, 46);
        pencil.Pressable(write).Localized(name);
        return tray;
    }

    /// <summary>Shows a comment as it is now.</summary>
    public void Replace(FeedPostModel post)
    {
        if (!IsDestroyed && PlaceOf(post) is { } index) all.ReplaceItemInCache(index, post);
    }

    /// <summary>Somebody has taken back what is still seen here.</summary>
    public void Renew() => area.Renew();

    void Forget(FeedPostModel post)
    {
        if (PlaceOf(post) is { } index) all.RemoveItemFromCache(index);
        if (all.KnownCount == 0) area.Reload();
    }

    int? PlaceOf(FeedPostModel wanted) => all.IndexOf(post => post.Id == wanted.Id);

    void Find(string text)
    {
        // whoever presses what was found has settled on the same words, and finds it where it is
        if (text.Trim() == Search) return;
        Search = text.Trim();
        if (Search == "") list.Show(all);
        else list.Show(Found);
        SayWhetherAny();
        LookFurther();
    }

    // most of what was said has not been scrolled to yet
    void LookFurther() => RestartWhileActive(ref looking, async token =>
    {
        await Wait.NextFrame(token);
        await Wait.Until(() => !area.IsLoading, token);
        var page = all.KnownCount / FeedService.PageCount + 1;
        while (Search != "" && all.TotalCount is null && (await all.FetchPage(page, token)).IsSuccess) page++;
    });

    List<FeedPostModel> Found => all.GetAllData().FindAll(post => post.Fits(Search));

    // what comes while somebody searches is looked through as well, and they stay where they are
    void FindAgain()
    {
        if (Search == "") return;
        var found = Found;
        if (!found.Select(static post => post.Id).SequenceEqual(list.Data.GetAllData().Select(static post => post.Id))) list.Show(found);
        else foreach (var (index, post) in found.Index()) list.Data.ReplaceItemInCache(index, post);
        SayWhetherAny();
        // the list may have begun anew, or somebody has come back to it
        if (looking is not { IsRunning: true }) LookFurther();
    }

    void SayWhetherAny()
    {
        nothing!.Clear();
        if (Search == "" || list.Data.KnownCount > 0) return;
        if (all.TotalCount is null && all.FailureAt(all.KnownCount) is null) nothing.AddSpinner(speaks: true);
        else nothing.AddNotice(MaterialIconKind.CommentSearchOutline, I2Loc.Get("Feed/NOTHING_FITS"), "");
    }

    void EndSearch()
    {
        if (Search == "") return;
        tools!.ClearSearch();
        Find("");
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
            TrackChoice();
            area.Reload();
        });
    }
}
