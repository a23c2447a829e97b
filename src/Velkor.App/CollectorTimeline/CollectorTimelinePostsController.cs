using Material.Icons;
using Velkor.Feeds;
using Velkor.Login;
using Velkor.Profile;
using Velkor.Services;
using Velkor.Settings;
using Velkor.SortFilter;
using Velkor.Trade;
using Velkor.UI;

namespace Velkor.CollectorTimeline;

/// <summary>What collectors show each other: everybody's posts, or one's own.</summary>
sealed class CollectorTimelinePostsController : Component
{
    public enum Mode { PUBLIC, PERSONAL }

    const float HeadHeight = 96, ToolsWidth = 300;
    const int newestFirst = 1, MostPagesSearched = 10;

    static readonly (string Term, string Field, bool Ascends)[] orders =
        [("Common/CREATED_DATE", "created_at", true), ("Common/CREATED_DATE_DESCENDING", "created_at", false), ("Common/LIKES_NUMBER", "num_likers", false)];

    readonly Mode mode;
    TimelineQuery query;
    ContentArea area = null!;
    LongList<TimelinePostInfo> list = null!;
    SortFilterView tools = null!;

    /// <summary>The post that somebody has come for.</summary>
    string? wanted;

    CollectorTimelinePostsController(Mode mode, string? wanted)
    {
        (this.mode, this.wanted) = (mode, wanted);
        var (_, field, ascends) = orders[KeptOrder.Read(Kept, orders.Length, usual: newestFirst).Order];
        query = new(mode == Mode.PERSONAL, Sort: field, Ascends: ascends);
    }

    /// <summary>Posts of which the person sees all cards, also after they have looked at one of them.</summary>
    public HashSet<string> Unfolded { get; } = [];

    string PostsMode => mode == Mode.PUBLIC ? "public_posts" : "personal_posts";

    /// <summary>Both kinds, with their tabs above them.</summary>
    public static void Build(SceneObject screen, TimelineInitializerData opened)
    {
        var page = screen.AddPage(0);
        var views = new Dictionary<Mode, SceneObject>();
        var tabs = TabBar.Make(page.New("Bar").Top(HeadHeight, right: ToolsWidth));
        tabs.Owner.Fill();
        var start = OwnProfile.IsOwn(opened.ProfileId) && opened.ProfileId is not null ? Mode.PERSONAL : Mode.PUBLIC;
        tabs.Init((int)start, [new TabItem(I2Loc.Get("CollectorTimeline/EVERYBODY"), FeatureState.On), new TabItem(I2Loc.Get("CollectorTimeline/MINE"), FeatureState.On)]);
        tabs.TabSelectedCallback = index => Show((Mode)index);
        Show(start);

        void Show(Mode mode)
        {
            foreach (var view in views.Values) view.SetActive(false);
            if (!views.TryGetValue(mode, out var shown))
            {
                shown = views[mode] = page.New($"{mode}").Fill();
                shown.Add(new CollectorTimelinePostsController(mode, mode == start ? opened.PostId : null)).Make();
            }
            shown.SetActive(true);
            AnalyticsManager.Instance?.TrackEvent($"CollectorTimelinePosts.{mode.ToString().ToLowerInvariant()}.TabClicked");
        }
    }

    void Make()
    {
        var column = Owner.New("Posts").Fill(top: HeadHeight, bottom: FeedTalk.TrayHeight);
        column.Stacked(Axis.Vertical, Space.Half);
        var head = Owner.AddRow(0, name: "Tools").At(Point.TopRight, ToolsWidth, HeadHeight);
        head.Add<FocusHead>();
        head.Get<StackGroup>()!.Align = Point.Right;
        head.AddIconButton(MaterialIconKind.AccountPlusOutline, "", FollowUsers).Localized("Social/SEARCH_FOR_USERS");
        tools = SortFilterView.Make(head, column, "CollectorTimeline/SEARCH");
        tools.SearchEvent.Add(Find);
        tools.SortFilterEvent.Add(Choose);
        area = ContentArea.Pages(column.New("List").Asks(0, 0, 1, 1), CollectorTimelineService.PageCount, Fetch,
            content => content.AddLongList<TimelinePostInfo>(CollectorTimelinePostView.UsualHeight, row => CollectorTimelinePostView.Build(row, this),
                static (row, post) => row.Get<CollectorTimelinePostView>()!.Show(post), static row => row.Get<CollectorTimelinePostView>()!.Hide(), isMeasured: true), out list);
        list.KnownBy = static post => post.Id;
        area.FillEmpty = FillEmpty;
        ScrollJumpButton.Add(list.Cells, area.Reload);
        FeedTalk.AddTray(Owner, "CollectorTimeline/SHOW_YOUR_CARDS", AddPost, "Common/NEW_POST");
        AnalyticsManager.Instance?.Track("collector_timeline.posts_shown", "posts_mode", PostsMode);
    }

    async Task<ServiceResult<PageOf<TimelinePostInfo>>> Fetch(int number, CancellationToken token)
    {
        var found = await CollectorTimelineService.Instance.GetPostsInfo(query, number, token);
        if (wanted is { } id && found.HasData)
        {
            wanted = null;
            Run(shown => ScrollTo(id, found.Data, shown));
        }
        return found;
    }

    /// <summary>Looks for a post from the first page on, and shows it.</summary>
    async Task ScrollTo(string id, PageOf<TimelinePostInfo> page, CancellationToken token)
    {
        for (var number = 1; number <= MostPagesSearched; number++)
        {
            if (page.Things.ToList().FindIndex(post => post.Id == id) is >= 0 and var index)
            {
                // the list has to know first how many there are
                await Wait.NextFrame(token);
                list.Cells.ScrollTo((number - 1) * CollectorTimelineService.PageCount + index);
                return;
            }
            if (number * CollectorTimelineService.PageCount >= page.TotalCount || (await CollectorTimelineService.Instance.GetPostsInfo(query, number + 1, token)).Data is not { } next) return;
            page = next;
        }
    }

    void FillEmpty(SceneObject page)
    {
        if (tools.HasNoResults)
        {
            page.AddNotice(MaterialIconKind.Magnify, I2Loc.Get("Cards/NOTHING_FITS"), "");
            return;
        }
        var leaf = page.AddWaiting(300, I2Loc.Get("Common/NEW_POST"), I2Loc.Get("CollectorTimeline/EMPTY")).AddPaper(PaperCut.Sheet, 10).Laid(Point.Centre, 420, 260, turn: -2);
        for (var place = -1; place <= 1; place++)
        {
            leaf.AddPanel("Place", Theme.Paper.Line.WithAlpha(0.35f), 8).Laid(Point.Centre, 108, 150, place * 126, -8, place);
            leaf.AddTape(Point.Centre, 50, place * 126, 66, 4 * place - 2);
        }
    }

    void FollowUsers()
    {
        if (LoginNavigationHandler.ShowGuestPopup("add_following_button_clicked", FollowUsers)) return;
        AnalyticsManager.Instance?.TrackEvent("collector_timeline.timeline_feed_follow_users.clicked");
        PeopleScreen.Open(ListType.FindNewUsers, OwnProfile.Current.Model);
    }

    void AddPost()
    {
        AnalyticsManager.Instance?.Track("collector_timeline.add_post_clicked", "posts_mode", PostsMode);
        if (LoginNavigationHandler.ShowGuestPopup("collector_timeline.add_post_clicked", AddPost)) return;
        Navigator.Open(LayoutDefinitions.GetCollectorTimelinePostsMenuScreen());
    }

    void Find(string text)
    {
        if (query.Search == text.Trim()) return;
        query = query with { Search = text.Trim() };
        tools.SetIsFiltered(query.Search != "", false);
        AnalyticsManager.Instance?.Track("collector_timeline.search", "posts_mode", PostsMode, "search_term", query.Search);
        area.Reload();
    }

    PlayerPrefRecord<string> Kept => mode == Mode.PUBLIC ? AppSettings.PublicAllCollectorTimelineSortFilter : AppSettings.PersonalCollectorTimelineSortFilter;

    void Choose()
    {
        var data = new SortFilterData();
        foreach (var (index, (term, field, ascends)) in orders.Index()) data.AddSort(index, I2Loc.Get(term), (field, ascends) == (query.Sort, query.Ascends));
        PopupManager.Existing.InstantiateSortFilterPopup(data, (chosen, isUnchanged) =>
        {
            if (isUnchanged || IsDestroyed) return;
            var order = chosen.GetSortKey();
            new KeptOrder(order, []).Keep(Kept);
            query = query with { Sort = orders[order].Field, Ascends = orders[order].Ascends };
            AnalyticsManager.Instance?.Track("collector_timeline.sort_filter", "posts_mode", PostsMode, "sorted_by", $"{order}", "sort_filter_version", "1");
            area.Reload();
        });
    }

    void Track(string what, TimelinePostInfo post) => AnalyticsManager.Instance?.Track(what, "posts_mode", PostsMode, "profile_id", post.IsMine ? "" : post.ProfileId, "post_id", post.Id);

    /// <summary>Goes to the list that a post shows.</summary>
    public void Open(TimelinePostInfo post)
    {
        if (post is { Type: TimelinePostInfoType.Curated, CuratedCollectionId: { } collection })
        {
            Navigator.Open(LayoutDefinitions.GetUserCuratedCollectionScreen(post.ProfileId, collection));
            Track("collector_timeline.post_curated_collection_open", post);
        }
        else if (post.Type is TimelinePostInfoType.WishList or TimelinePostInfoType.TradeList && post.Author is { } author)
        {
            var isWish = post.Type == TimelinePostInfoType.WishList;
            Navigator.Open(LayoutDefinitions.GetOtherUserCardListScreen(author, isWish ? ListSectionType.Wishlist : ListSectionType.Tradelist,
                post.IsMine ? LayoutTemplate.DisplayMode.Small : LayoutTemplate.DisplayMode.Full));
            Track(isWish ? "collector_timeline.post_wishlist_open" : "collector_timeline.post_tradelist_open", post);
        }
    }

    public void OnExpanding(TimelinePostInfo post, bool isExpanding) => Track(isExpanding ? "collector_timeline.post_maximized" : "collector_timeline.post_minimized", post);

    /// <summary>Seen at once, and taken back when the server doesn't agree.</summary>
    public void ToggleLike(TimelinePostInfo post) => RoutineManager.Start(async _ =>
    {
        if (!await LoginNavigationHandler.LetIn("collector_timeline.posts.like_clicked")) return;
        var likes = !post.LikedByMe;
        Replace(post.WithLike(likes));
        if (await NetworkUtility.Switch($"like post {post.Id}", likes, next => CollectorTimelineService.Instance.LikePost(post.Id, next)) is not var (result, holds)) return;
        if (result.IsSuccess)
        {
            Track(likes ? "collector_timeline.posts.like_clicked" : "collector_timeline.posts.unlike_clicked", post);
            return;
        }
        Replace(post.WithLike(holds));
        // somebody has taken it back
        if (result.ServerCode == ErrorCodes.NOT_FOUND_IN_DATABASE) area.Renew();
        PopupManager.Existing.ShowPassive(I2Loc.Get(!holds ? "CollectorTimeline/MSG_FAILED_TO_LIKE" : "CollectorTimeline/MSG_FAILED_TO_UNLIKE"));
    });

    public void ShowLikers(TimelinePostInfo post)
    {
        if (LoginNavigationHandler.ShowGuestPopup("collector_timeline.posts.view_likes_clicked", () => ShowLikers(post))) return;
        Run(async token =>
        {
            var likers = await Busy.While(() => CollectorTimelineService.Instance.GetPostLikers(post.Id, token));
            if (!likers.HasData)
            {
                PopupManager.Existing.DisplayServerErrorPopup(likers, CollectorTimelineService.Refusals);
                return;
            }
            Track("collector_timeline.posts.view_likes_clicked", post);
            PeopleScreen.Open(new ProfileFollowInitializationData(null, ListType.Likers) { ProfilesToShow = likers.Data });
        });
    }

    public void Trade(TimelinePostInfo post)
    {
        if (post.Author is not { } author) return;
        AnalyticsManager.Instance?.Track("collector_timeline.posts.trade_clicked", "profile_id", post.ProfileId, "post_id", post.Id);
        TradeStart.With(author);
    }

    public void OpenMenu(TimelinePostInfo post)
    {
        Track("collector_timeline.post_menu_open", post);
        if (post.IsMine) PopupManager.Existing.InstantiateMenuPopup([new(I2Loc.Get("Common/DELETE"), Icon: MaterialIconKind.TrashCanOutline)], _ => Delete(post));
        else PopupManager.Existing.InstantiateMenuPopup(
            [new(I2Loc.Get("Common/FLAG"), Icon: MaterialIconKind.FlagOutline), new(I2Loc.Get("Common/MUTE"), Icon: MaterialIconKind.VolumeOff)], chosen =>
        {
            if (!LoginNavigationHandler.ShowGuestPopup("collector_timeline.post_menu", Act)) Act();

            void Act()
            {
                if (chosen == 0) Report(post);
                else Mute(post);
            }
        });
    }

    void Delete(TimelinePostInfo post) => Ask("CollectorTimeline/DELETE_POST_MSG", "CollectorTimeline/DELETE_POST_TITLE", "Common/DELETE", post, CollectorTimelineService.Instance.DeletePost,
        () => AnalyticsManager.Instance?.Track("collector_timeline.post_deleted", "post_id", post.Id));

    void Report(TimelinePostInfo post) => Ask("CollectorTimeline/FLAG_POST_MSG", "CollectorTimeline/FLAG_POST_TITLE", "Common/FLAG", post, CollectorTimelineService.Instance.FlagPost,
        () => AnalyticsManager.Instance?.Track("collector_timeline.post_flagged", "post_id", post.Id, "profile_id", post.ProfileId, "comment", post.Text));

    void Mute(TimelinePostInfo post) => Run(async _ =>
    {
        if (post.Author is { } author && await PersonActions.Mute(author, mutes: true)) area.Renew();
    });

    void Ask(string text, string title, string confirm, TimelinePostInfo post, Func<string, Task<ServiceResult>> act, Action track) =>
        PopupManager.Existing.Instantiate(I2Loc.Get(text), I2Loc.Get(title), I2Loc.Get(confirm), I2Loc.Get("Common/Cancel"), () => RoutineManager.Start(async _ =>
        {
            var result = await Busy.While(() => act(post.Id));
            if (result.IsSuccess) track();
            else PopupManager.Existing.DisplayServerErrorPopup(result, CollectorTimelineService.Refusals);
            // what was deleted elsewhere goes here, too
            if (!IsDestroyed && (result.IsSuccess || result.ServerCode == ErrorCodes.NOT_FOUND_IN_DATABASE)) Forget(post);
        }));

    int? IndexOf(TimelinePostInfo post) => list.Data.IndexOf(known => known.Id == post.Id);

    void Replace(TimelinePostInfo post)
    {
        if (!IsDestroyed && IndexOf(post) is { } index) list.Data.ReplaceItemInCache(index, post);
    }

    void Forget(TimelinePostInfo post)
    {
        if (IndexOf(post) is { } index) list.Data.RemoveItemFromCache(index);
        if (list.Data.KnownCount == 0) area.Reload();
    }
}
