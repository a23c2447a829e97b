using Material.Icons;
using Velkor.DisplayableItems;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Trophies;

/// <summary>Whose trophies are seen, and whether some of them can be chosen.</summary>
public sealed record TrophiesSelectionData : DisplayableItemsSelectionData<TrophyModel>
{
    /// <summary>Whose trophies; without anybody one's own.</summary>
    public ProfileViewModel? User { get; init; }
    public bool EnableSelection { get; init; }
}

/// <summary>
/// What somebody has won, behind glass. The lamps go on one after the other when the cabinet is opened. Where trophies are chosen, each has a button for
/// it.
/// </summary>
public sealed class TrophiesSelectionController : DisplayableItemsSelectionController<TrophyModel, TrophiesSelectionData>
{
    const int TrophiesOnPage = 150, SearchedFrom = 9, MostOnShelf = 6;
    const float Apart = 0.06f;

    bool isLit;
    ContentArea area = null!;
    Searchbar searchbar = null!;
    LongList<TrophyModel> list = null!;

    string ProfileId => Data?.User is { Id: { Length: > 0 } id } ? id : ProfileManager.Instance?.ProfileId ?? "";

    /// <summary>The cabinet of somebody as a screen.</summary>
    public static void Build(SceneObject screen, ProfileViewModel? user) => Make(screen).Init(new() { User = user });

    public static TrophiesSelectionController Make(SceneObject item)
    {
        var made = item.Add<TrophiesSelectionController>();
        made.BuildView();
        return made;
    }

    void BuildView()
    {
        var page = Owner.New("Page").Fill();
        page.Stacked(Axis.Vertical, Space.Half, new Margins(Space.One, 0, Space.One, Space.One));
        searchbar = Searchbar.Make(page, I2Loc.Get("Awards/SEARCH_TROPHIES"));
        searchbar.SearchWhileTyping(OnSearch);
        searchbar.Owner.SetActive(false);
        area = ContentArea.Pages(Cabinet.Make(page), TrophiesOnPage, Fetch,
            content => content.AddLongGrid<TrophyModel>(200, TrophyPlace.HeightFor, cell => TrophyPlace.Build(cell, Open), Fill, static cell => cell.Get<TrophyPlace>()!.Clear(), 0, default(Margins), MostOnShelf), out list);
        area.Empty = () => Search is null
            ? (MaterialIconKind.TrophyOutline, I2Loc.Get("Awards/NO_TROPHIES"), I2Loc.Get("Awards/NO_TROPHIES_TEXT"))
            : (MaterialIconKind.TrophyOutline, I2Loc.Get("Awards/NO_TROPHIES_FOUND"), "");
    }

    protected override void Refresh()
    {
        if (Search is null) searchbar.Clear(silent: true);
        area.Reload();
    }

    protected override void TrackOnSearch(string? text) => AnalyticsManager.Instance?.Track("trophies_selection_search", "search_term", text);

    async Task<ServiceResult<PageOf<TrophyModel>>> Fetch(int page, CancellationToken token)
    {
        // a screen can also be opened alone, with nobody signed in
        if (TrophyManager.Instance is not { } manager) return ServiceResult.Success.With<PageOf<TrophyModel>>(null);
        var found = await manager.GetEarnedTrophyInstancesAsync(ProfileId, Search, page, token);
        // who has a few of them sees them all
        if (found.HasData && Search is null) searchbar.Owner.SetActive(found.Data.Things.Count > SearchedFrom || page > 1);
        return found;
    }

    void Fill(SceneObject cell, TrophyModel trophy)
    {
        var place = cell.Get<TrophyPlace>()!;
        place.Clear();
        var index = list.Data.GetAllData().IndexOf(trophy);
        place.Show(trophy, index == list.Data.KnownCount - 1);
        if (Data is { EnableSelection: true } && SelectionController is not null)
        {
            place.BeChoosable(SelectionController);
            OnItemCreated(place);
        }
        if (isLit) return;
        if (index == 0) Sounds.Play(Sound.Lamp);
        place.LightUp(index * Apart);
        // whoever scrolls finds the others lit
        Run(async token =>
        {
            await Wait.Seconds(1, token);
            isLit = true;
        });
    }

    void Open(TrophyModel trophy)
    {
        if (OwnProfile.IsOwn(ProfileId)) AnalyticsManager.Instance?.Track("sets.trophies_tab.trophy.Clicked", "award_id", trophy.Id);
        else AnalyticsManager.Instance?.Track("opp.trophy_clicked", "other_user_profile_id", ProfileId, "award_id", trophy.Id);
        var opened = new TrophyDetailInitializationData(list.Data, list.Data.GetAllData().IndexOf(trophy)) { EnableSharing = Data is not { EnableSelection: true } };
        Navigator.Open(LayoutDefinitions.GetTrophyDetailScreen(opened));
    }
}
