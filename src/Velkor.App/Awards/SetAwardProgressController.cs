using Material.Icons;
using Velkor.Services;
using Velkor.SetCollection;
using Velkor.UI;

namespace Velkor.Awards;

/// <summary>The awards that somebody has begun to earn, the nearest ones first; those that wait to be taken stand above them.</summary>
public sealed class SetAwardProgressController : Component
{
    const int AwardsOnPage = 60;
    const float SmallestAward = 600;

    string searchTerm = "";
    bool hasWon;
    ContentArea area = null!;
    ClaimableAwardsPanel waiting = null!;

    public static void Build(SceneObject screen) => screen.Add<SetAwardProgressController>();

    protected override void OnCreate()
    {
        var page = Owner.New("Page").Fill();
        page.Stacked(Axis.Vertical, Space.One, new Margins(Space.One, Space.One, Space.One, 0));
        waiting = ClaimableAwardsPanel.Make(page);
        waiting.OnClaim.Add(() => area.Reload());
        var row = page.AddRow(Space.One, new Margins(Space.One, 0), "Tools").Asks(height: Space.Touch);
        var search = Searchbar.Make(row, I2Loc.Get("Awards/SEARCH"));
        search.Owner.Asks(0, Space.Touch, 1);
        search.SearchWhileTyping(OnSearch);
        // elsewhere they have the tab beside this one
        if (LayoutDefinitions.HasCuratedCollections) row.AddAction("Awards/TROPHIES", ShowTrophies, ButtonLook.Plain, MaterialIconKind.TrophyOutline).Owner.Asks(width: 250, height: Space.Touch);
        area = ContentArea.Pages(page.New("List").Asks(0, 0, 1, 1), AwardsOnPage, Fetch,
            static content => content.AddLongGrid<AwardProgressModel>(SmallestAward, static _ => AwardRow.Height, AwardRow.Build, static (cell, award) => cell.Get<AwardRow>()!.Show(award), spacing: Space.One), out _);
        area.Empty = () => searchTerm != "" ? (MaterialIconKind.TrophyOutline, I2Loc.Get("Awards/NOTHING_FITS"), "")
            : hasWon ? (MaterialIconKind.TrophyOutline, I2Loc.Get("Awards/ALL_WON"), I2Loc.Get("Awards/ALL_WON_TEXT"))
            : (MaterialIconKind.TrophyOutline, I2Loc.Get("Awards/NO_AWARDS"), I2Loc.Get("Awards/NO_AWARDS_TEXT"));
    }

    protected override void OnEnable() => this.HearOfCards(() =>
    {
        waiting.Refresh();
        area.Renew();
    });

    async Task<ServiceResult<PageOf<AwardProgressModel>>> Fetch(int page, CancellationToken token)
    {
        if (AwardsManager.Instance is not { } manager) return ServiceResult.Success.With<PageOf<AwardProgressModel>>(null);
        var found = await manager.GetAwardProgressAsync(new(searchTerm) { Page = page, PageCount = AwardsOnPage }, token);
        // who has completed all that they have begun is no beginner
        if (found is { HasData: true, Data.Count: 0 }) hasWon = await manager.FetchNumClaimableCountOnly(true) > 0;
        return found.Select(static entries => new PageOf<AwardProgressModel>(entries));
    }

    void OnSearch(string term)
    {
        if (term.Equals(searchTerm, StringComparison.OrdinalIgnoreCase)) return;
        if (term != "") AnalyticsManager.Instance?.Track("set_award_progress.search", "search_term", term);
        searchTerm = term;
        area.Reload();
    }

    static void ShowTrophies()
    {
        Navigator.Open(LayoutDefinitions.GetTrophyScreen());
        AnalyticsManager.Instance?.TrackEvent("sets.trophies_tab.Clicked");
    }
}
