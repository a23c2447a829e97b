using Material.Icons;
using Velkor.Awards;
using Velkor.Search;
using Velkor.Services;
using Velkor.Services.SetCollection;
using Velkor.UI;

namespace Velkor.SetCollection;

/// <summary>All sets as their posters, with how far one is; an award that waits stands above them.</summary>
public sealed class SetCollectionController : Component
{
    const float SmallestPoster = 300;
    const int MostAbreast = 5;

    readonly SortFilterMenu menu = new();
    string mode = SetMode.MY_SETS, search = "";
    ContentArea area = null!;
    ClaimableAwardsPanel awards = null!;
    SortFilterView tools = null!;
    Label title = null!;
    Button chooser = null!;

    public static void Build(SceneObject screen) => screen.Add<SetCollectionController>();

    protected override void OnCreate()
    {
        var page = Owner.New("Page").Fill();
        page.Stacked(Axis.Vertical, Space.Half, new Margins(Space.One, Space.Half, Space.One, 0));
        awards = ClaimableAwardsPanel.Make(page);
        awards.OnClaim.Add(() => area.Reload());
        AddHead(page);
        var paper = page.AddPaper(PaperCut.Sheet).Asks(0, 0, 1, 1);
        area = ContentArea.Pages(paper, 100, Fetch, static content => content.AddLongGrid<SetModel>(SmallestPoster, SetPoster.HeightFor,
            static cell => SetPoster.Build(cell, Open), static (cell, set) => cell.Get<SetPoster>()!.Show(set), static cell => cell.Get<SetPoster>()!.Clear(), 20, new Margins(20), MostAbreast), out _);
        area.Empty = () => (MaterialIconKind.CardsOutline, I2Loc.Get(tools.HasNoResults ? "Sets/NOTHING_FITS" : "Sets/NO_SETS"), mode == SetMode.MY_SETS ? I2Loc.Get("Sets/NO_SETS_TEXT") : "");
        var searches = SearchHistoryPanel.Make(paper, tools.Searchbar, SearchHistory.Source.Sets);
        tools.SortFilterEvent.Add(searches.Hide);
        ShowMode();
    }

    protected override void OnEnable() => this.HearOfCards(() =>
    {
        awards.Refresh();
        area.Renew();
    });

    void AddHead(SceneObject page)
    {
        var row = page.AddRow(0, new Margins(Space.Half, 0, 0, 0), "Head").Asks(height: Space.Touch);
        var item = row.New("Title").Asks(height: Space.Touch);
        item.Stacked(Axis.Horizontal, Space.Half, new Margins(Space.Half, 0)).Align = Point.Left;
        title = item.AddTitle("").OneLine();
        item.AddIcon(MaterialIconKind.ChevronDown, 40, Theme.Of(row).AccentLine);
        chooser = item.Pressable(Choose);
        chooser.Colors = null;
        row.New("Spring").Asks(0, 0, 1);
        tools = SortFilterView.Make(row, page, "Sets/SEARCH");
        tools.SearchEvent.Add(OnSearch);
        tools.SortFilterEvent.Add(() => Run(async token =>
        {
            // the list, with which it comes, may still be on its way
            var ready = await Busy.While(() => menu.Prepare(mode, token));
            if (ready.IsSuccess) menu.Open(() => area.Live()?.Reload());
            else PopupManager.Existing.DisplayServerErrorPopup(ready);
        }));
    }

    async Task<ServiceResult<PageOf<SetModel>>> Fetch(int page, CancellationToken token)
    {
        // what waits to be claimed is marked on the posters, and asked for meanwhile
        var waiting = page == 1 && AwardsManager.Instance is { } manager ? manager.RefreshVariantsAndGetNumClaimableAwards(true) : Task.CompletedTask;
        var ready = await menu.Prepare(mode, token);
        if (!ready.IsSuccess) return ready.With<PageOf<SetModel>>(null);
        tools.SetIsFiltered(search != "", menu.IsFiltering);
        var sets = await SetCollectionService.Instance.GetSets(menu.CreateSetCollectionRequest(search, page), token);
        await waiting;
        return sets.Select(static found => new PageOf<SetModel>(found));
    }

    void Choose() => PopupManager.Existing.InstantiateButtonListPopup([I2Loc.Get("Sets/MY_SETS"), I2Loc.Get("Sets/ALL_SETS")], index =>
    {
        var next = index == 0 ? SetMode.MY_SETS : SetMode.ALL_SETS;
        if (IsDestroyed || next == mode) return;
        mode = next;
        AnalyticsManager.Instance?.Track("sets.filter", "set_filter", mode);
        ShowMode();
        area.Reload();
    }, index: mode == SetMode.MY_SETS ? 0 : 1);

    void ShowMode()
    {
        title.Localized(mode == SetMode.MY_SETS ? "Sets/MY_SETS" : "Sets/ALL_SETS");
        chooser.Label = title.Text;
    }

    void OnSearch(string value)
    {
        if (value == search) return;
        search = value;
        AnalyticsManager.Instance?.Track("sets.search", "search_term", value);
        area.Reload();
    }

    static void Open(SetModel set)
    {
        AnalyticsManager.Instance?.Track("sets.clicked", "set_clicked", set.Name);
        SetCollectionManager.OpenSetDetails(set);
    }
}
