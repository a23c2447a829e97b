using Material.Icons;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Articles;

/// <summary>The newspaper: its front page, and what else there is.</summary>
sealed class ArticleListScreen(ArticlesInitializationData opened) : Component
{
    const float TypingPause = 0.5f;

    List<ArticleFilterType> types = [.. opened.Types ?? []];
    ContentArea area = null!;
    Searchbar search = null!;
    Routine? typing;
    bool hasUnread;

    public static void Build(SceneObject screen, ArticlesInitializationData opened)
    {
        var made = screen.Add(new ArticleListScreen(opened));
        var column = screen.AddPage(margin: 0);
        column.Stacked(Axis.Vertical, Space.One).SkipsEmpty = true;
        // the page within has margins of its own
        column.Parent!.Get<WidthLimit>()!.Widest = Space.Column + 2 * Space.Two;
        made.search = Searchbar.Make(column.AddRow(0, new Margins(Space.Two, 0), "Search"), I2Loc.Get("News/SEARCH"));
        made.search.Owner.Asks(0, flexibleWidth: 1);
        made.search.OnValueChanged.Add(_ => made.SearchSoon());
        made.search.Owner.SetActive(false);
        made.area = ContentArea.Page(column, made.Fetch, made.Fill, static _ => false);
    }

    // whoever comes back may be here before the server has heard what they have read or liked
    protected override void OnEnable() => this.HearWhileActive<ActivityChangedEvent>(changed =>
    {
        if (changed.Type == ActivityType.Articles) area.Renew();
    });

    string Search => search.Owner.ActiveSelf ? search.Text.Trim() : "";

    async Task<ServiceResult<List<ArticleData>>> Fetch(CancellationToken token)
    {
        var found = await ArticleService.Instance.Find(types, Search, token);
        hasUnread = found.Data?.Exists(static article => article.IsNew) == true || ((types.Count > 0 || Search != "") && await ArticleService.Instance.CountUnread(token) > 0);
        return found;
    }

    // all of them are the same as none
    string Title => types.Count is 0 or 6 ? I2Loc.Get("News/ALL_ARTICLES") : string.Join(" / ", types.Select(static type => I2Loc.Get(ArticleTypes.TermOf(type))));

    void Fill(SceneObject page, List<ArticleData> articles)
    {
        var paper = page.AddPaper(PaperCut.Sheet, 14);
        paper.Stacked(Axis.Vertical, 14, new Margins(28, 18, 28, 28));
        var mast = paper.AddRow(0, name: "Masthead").Asks(height: 84);
        mast.Get<StackGroup>()!.Align = Point.Left;
        var title = mast.AddHeadline(Title, 62).OneLine();
        title.SmallestFontSize = 30;
        title.Owner.Asks(0, flexibleWidth: 1);
        mast.AddIconButton(MaterialIconKind.Magnify, I2Loc.Get("News/SEARCH"), ToggleSearch);
        mast.AddIconButton(MaterialIconKind.TuneVariant, I2Loc.Get("News/FILTER"), ChooseTypes);
        if (hasUnread) mast.AddIconButton(MaterialIconKind.EmailOpenOutline, I2Loc.Get("News/MARK_ALL_READ"), MarkAllAsRead);
        paper.AddLine().Asks(height: 5);
        paper.AddLine();
        if (articles.Count == 0) paper.AddQuietText(I2Loc.Get("News/NONE"), TypeSize.Body);
        foreach (var (index, article) in articles.Index())
        {
            if (index > 0) paper.AddLine(0.5f);
            if (index == 0) paper.AddFrontPage(article);
            else paper.AddArticle(article);
        }
    }

    void SearchSoon() => Restart(ref typing, async token =>
    {
        await Wait.Seconds(TypingPause, token);
        area.Reload();
    });

    void ToggleSearch()
    {
        search.Owner.SetActive(!search.Owner.ActiveSelf);
        if (search.Owner.ActiveSelf) search.Activate();
        // whoever puts it away has done with it, and sees everything again
        else search.Clear(silent: true);
    }

    void ChooseTypes()
    {
        AnalyticsManager.Instance?.TrackEvent("article.view_filter_options");
        var all = Enum.GetValues<ArticleFilterType>();
        PopupManager.Instance?.InstantiateToggleListPopup(I2Loc.Get("News/FILTER"), all.Select(type => (ArticleTypes.TermOf(type), types.Contains(type))), [], chosen =>
        {
            List<ArticleFilterType> wanted = [.. all.Where((_, index) => chosen[index])];
            if (wanted.SequenceEqual(types)) return;
            types = wanted;
            AnalyticsManager.Instance?.Track("article.set_filter_options", "filter", string.Join('/', types));
            area.Reload();
        });
    }

    void MarkAllAsRead() => Run(async _ =>
    {
        var result = await Busy.While(ArticleService.Instance.MarkAllAsRead);
        if (result.IsSuccess) GlobalEventDispatcher.Existing.dispatcher.Dispatch(new ActivityChangedEvent(ActivityType.Articles));
        else PopupManager.Instance?.DisplayServerErrorPopup(result);
    });
}
