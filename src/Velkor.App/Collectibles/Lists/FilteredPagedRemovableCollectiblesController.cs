using Material.Icons;
using Velkor.Collectibles;
using Velkor.Services;
using Velkor.SortFilter;

namespace Velkor.UI;

/// <summary>
/// The cards of a list of ids, in its order or as they are searched for, sorted and filtered. Whoever shows them says what can be chosen, remembers
/// the choice, and gives it back with <see cref="ApplySortFilterData"/>.
/// </summary>
public sealed class FilteredPagedRemovableCollectiblesController : Component
{
    const int CardsOnPage = 60;

    IReadOnlyList<string> ids = [];
    string profileId = "", search = "";
    SortFilterData? sortFilterData;
    IReadOnlyList<Dictionary<string, object>> sorts = [];
    IReadOnlyDictionary<string, object?> filter = new Dictionary<string, object?>();
    CollectibleCreationData creationData = CollectibleCreationData.Default;
    PagedListData<CollectibleModel> data = null!;
    SortFilterView tools = null!;

    /// <summary>What is seen, and what can be done with it.</summary>
    public PagedRemovableCollectiblesController Cards { get; private set; } = null!;
    public ContentArea Area { get; private set; } = null!;

    /// <summary>The person has chosen to sort and filter in another way.</summary>
    public Signal<SortFilterData> SortFilterChangeSelected { get; } = new();

    /// <summary>Told with what is searched for now.</summary>
    public Signal<string> SearchChanged { get; } = new();

    /// <param name="sheet">What the cards lie on.</param>
    public static FilteredPagedRemovableCollectiblesController Make(SceneObject sheet, SortFilterView tools, float smallestCard = 150)
    {
        var made = sheet.Add(new FilteredPagedRemovableCollectiblesController { tools = tools });
        made.data = new(CardsOnPage, made.GetCollectibles);
        made.Area = ContentArea.Pages(sheet, made.data, () => made.Cards.List.Cells, out var content);
        made.Area.Empty = () => (MaterialIconKind.CardsOutline, I2Loc.Get("Cards/No Cards"), tools.HasNoResults ? I2Loc.Get("Cards/NOTHING_FITS") : "");
        made.Cards = PagedRemovableCollectiblesController.Make(content, smallestCard);
        made.Cards.Show(made.data, made.creationData);
        tools.SearchEvent.Add(made.OnSearch);
        tools.SortFilterEvent.Add(made.OnSortFilter);
        return made;
    }

    /// <summary>Shows other cards. What was searched for among those before is forgotten.</summary>
    public void Show(IReadOnlyList<string> collectibleIds, string ownerProfileId, CollectibleCreationData creation)
    {
        (ids, profileId, creationData, search) = (collectibleIds, ownerProfileId, creation, "");
        tools.ClearSearch();
        Cards.Show(data, creation);
        Reload();
    }

    /// <summary>Takes a card out of the list. The others stay where they are, and so does what was searched for.</summary>
    public void TakeOut(CollectibleModel card)
    {
        ids = [.. ids.Where(id => id != card.Id)];
        // after the last one it is said that there is none
        if (data.KnownCount > 1 && data.IndexOf(card.Equals) is { } place) data.RemoveItemFromCache(place);
        else Reload();
    }

    /// <param name="model">What can be chosen, and is.</param>
    public void ApplySortFilterData(SortFilterData model, IReadOnlyList<Dictionary<string, object>> by, IReadOnlyDictionary<string, object?> only)
    {
        (sortFilterData, sorts, filter) = (model, by, only);
        if (ids.Count > 0) Reload();
    }

    void Reload()
    {
        var active = (sortFilterData?.Filters ?? []).Where(static option => option.Active).Select(static option => SortFilterHelper.TextOf(option.Name)).ToList();
        tools.SetIsFiltered(search != "", active.Count > 0, ids.Count);
        tools.SetFilterName(active.Count > 0 ? string.Join(", ", active) : I2Loc.Get("Common/ALL"));
        Area.Reload();
    }

    async Task<ServiceResult<PageOf<CollectibleModel>>> GetCollectibles(int page, CancellationToken token)
    {
        if (ids.Count == 0) return ServiceResult.Success.With<PageOf<CollectibleModel>>(null);
        var request = new CollectibleFindRequest { Mode = CollectionMode.ALL_CARDS, ProfileId = profileId, Search = search, Page = page, PageCount = CardsOnPage };
        return await CollectibleManager.Existing.GetCollectiblesWithCount(request.Where([new("id", ids)]).Where(filter).OrderedBy(sorts), token);
    }

    void OnSearch(string text)
    {
        if (text == search) return;
        search = text;
        Reload();
        SearchChanged.Invoke(text);
    }

    void OnSortFilter()
    {
        if (sortFilterData is not null) PopupManager.Existing.InstantiateSortFilterPopup(sortFilterData, (chosen, unchanged) =>
        {
            if (!unchanged && !IsDestroyed) SortFilterChangeSelected.Invoke(chosen);
        });
    }
}
