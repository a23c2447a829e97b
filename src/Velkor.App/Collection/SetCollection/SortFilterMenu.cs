using Velkor.Services;
using Velkor.Services.SetCollection;
using Velkor.SortFilter;
using static Velkor.Services.SetCollection.SetCollectionService;

namespace Velkor.SetCollection;

/// <summary>How the list of sets is sorted and filtered: what the backend offers, and what the person has chosen of it.</summary>
sealed class SortFilterMenu
{
    const string ScreenKey = Collectibles.ScreenTypes.SETS;
    const int SET_COLLECTION_PAGE_COUNT = 100;

    SetContextData? context;
    SortFilterData model = new();
    string mode = "";

    /// <summary>Whether something is filtered out.</summary>
    public bool IsFiltering => model.GetFilterKeys().Count > 0;

    /// <summary>Fetches what is offered, once, and takes up the choice for a mode.</summary>
    public async Task<ServiceResult> Prepare(string nextMode, CancellationToken token)
    {
        if (context is null)
        {
            var answer = await SetCollectionService.Instance.GetSortsFilters(token);
            if (!answer.HasData) return answer;
            context = answer.Data;
        }
        if (nextMode == mode) return ServiceResult.Success;
        mode = nextMode;
        model = Build(context);
        if (SortFilterSettings.Instance.GetSortFilterData(ScreenKey, mode, mine: true) is { } kept) model.LoadSortFilterDataPreferences(kept);
        return ServiceResult.Success;
    }

    static IEnumerable<SetSortData> SortsOf(SetContextData context) => (context.Sorts ?? []).OrderBy(static sort => sort.Sort);
    static IEnumerable<SetFilterData> FiltersOf(SetContextData context) => (context.Filters ?? []).Where(static filter => filter.FilterOptions is { Count: > 0 }).OrderBy(static filter => filter.Sort);

    static SortFilterData Build(SetContextData context)
    {
        var made = new SortFilterData();
        made.GenerateDefaultCategory();
        foreach (var (index, sort) in SortsOf(context).Index()) made.AddSort(index, sort.Label, index == 0);
        foreach (var (index, filter) in FiltersOf(context).Index())
            foreach (var (option, offered) in filter.FilterOptions!.Index()) made.AddFilter(index, option, offered.OptionLabel?.English ?? "", false);
        return made;
    }

    /// <summary>Lets the person choose, once it is prepared.</summary>
    public void Open(Action changed) => PopupManager.Existing.InstantiateSortFilterPopup(model, (chosen, unchanged) =>
    {
        if (unchanged) return;
        model = chosen;
        SortFilterSettings.Instance.SaveSortFilterData(ScreenKey, mode, mine: true, chosen.GenerateFilterDataPreferences());
        changed();
    });

    public SetCollectionRequest CreateSetCollectionRequest(string search, int page)
    {
        var request = new SetCollectionRequest { Mode = mode, Search = search, Page = page, PageCount = SET_COLLECTION_PAGE_COUNT };
        if (context is null) return request;
        foreach (var by in SortsOf(context).ElementAtOrDefault(model.GetSortKey())?.Sorts ?? []) request.Sorts.Add(by.ToDictionary(static entry => entry.Key, static entry => (object)entry.Value));
        var filters = FiltersOf(context).ToList();
        var chosen = new Dictionary<string, object?>();
        foreach (var (key, option) in model.GetFilterKeys().Zip(model.GetFilterSubKeys())) SortFilterHelper.AddFilter(chosen, filters[key].Filter, filters[key].FilterOptions![option].Option);
        foreach (var (field, value) in chosen) request.FilterFields[field] = value;
        return request;
    }
}
