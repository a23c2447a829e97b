using Material.Icons;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Trophies;

/// <summary>What somebody has won, behind glass. The lamps go on one after the other when the cabinet is opened.</summary>
public sealed class TrophyCollectionController(ProfileViewModel? user) : Component
{
    const int TrophiesOnPage = 150, SearchedFrom = 9;
    const float Apart = 0.06f;

    string? search;
    bool isLit;
    ContentArea area = null!;
    Searchbar searchbar = null!;
    LongList<TrophyModel> list = null!;

    string ProfileId => string.IsNullOrEmpty(user?.Id) ? ProfileManager.Instance?.ProfileId ?? "" : user.Id;

    public static void Build(SceneObject screen, ProfileViewModel? user) => screen.Add(new TrophyCollectionController(user));

    protected override void OnCreate()
    {
        var page = Owner.New("Page").Fill();
        page.Stacked(Axis.Vertical, Space.Half, new Margins(Space.One, 0, Space.One, Space.One));
        searchbar = Searchbar.Make(page, I2Loc.Get("Awards/SEARCH_TROPHIES"));
        searchbar.OnValueSet.Add(OnSearch);
        var inside = Cabinet.Make(page);
        searchbar.Owner.SetActive(false);
        area = ContentArea.Pages(inside, TrophiesOnPage, Fetch,
            content => content.AddLongGrid<TrophyModel>(200, TrophyPlace.HeightFor, cell => TrophyPlace.Build(cell, Open), Fill, static cell => cell.Get<TrophyPlace>()!.Clear(), 0, default(Margins)), out list);
        area.Empty = () => search is null
            ? (MaterialIconKind.TrophyOutline, I2Loc.Get("Awards/NO_TROPHIES"), I2Loc.Get("Awards/NO_TROPHIES_TEXT"))
            : (MaterialIconKind.TrophyOutline, I2Loc.Get("Awards/NO_TROPHIES_FOUND"), "");
    }

    async Task<ServiceResult<PageOf<TrophyModel>>> Fetch(int page, CancellationToken token)
    {
        // a screen can also be opened alone, with nobody signed in
        if (TrophyManager.Instance is not { } manager) return ServiceResult.Success.With<PageOf<TrophyModel>>(null);
        var found = await manager.GetEarnedTrophyInstancesAsync(ProfileId, search, page, token);
        // who has a few of them sees them all
        if (found.HasData && search is null) searchbar.Owner.SetActive(found.Data.Things.Count > SearchedFrom || page > 1);
        return found;
    }

    void Fill(SceneObject cell, TrophyModel trophy)
    {
        var place = cell.Get<TrophyPlace>()!;
        var index = list.Data.GetAllData().IndexOf(trophy);
        place.Show(trophy, index == list.Data.KnownCount - 1);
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

    void OnSearch(string text)
    {
        var next = string.IsNullOrEmpty(text) ? null : text;
        if (next == search) return;
        search = next;
        AnalyticsManager.Instance?.TrackEventMetadata("trophies_selection_search", "search_term", next);
        area.Reload();
    }

    void Open(TrophyModel trophy)
    {
        if (OwnProfile.IsOwn(ProfileId)) AnalyticsManager.Instance?.TrackEventMetadata("sets.trophies_tab.trophy.Clicked", "award_id", trophy.Id);
        else AnalyticsManager.Instance?.TrackEventMetadata("opp.trophy_clicked", "other_user_profile_id", ProfileId, "award_id", trophy.Id);
        Navigator.Open(LayoutDefinitions.GetTrophyDetailScreen(new TrophyDetailInitializationData(list.Data, list.Data.GetAllData().IndexOf(trophy))));
    }
}
