using Material.Icons;

namespace Velkor.UI;

/// <summary>
/// The tools of a list that can be searched, sorted and filtered: two signs in its head, and a field that stays away until it is wanted. A mark says
/// that something is filtered out. What is done with it is up to the list.
/// </summary>
public sealed class SortFilterView : Component
{
    SceneObject mark = null!;
    Button filterButton = null!;

    public Searchbar Searchbar { get; private set; } = null!;

    /// <summary>The person wants to sort and filter.</summary>
    public Signal SortFilterEvent { get; } = new();

    /// <summary>Told with what is searched for: at each pause in typing, and once more when the person has settled on it.</summary>
    public Signal<string> SearchEvent { get; } = new();

    /// <summary>Whether an empty list is the doing of a search or a filter.</summary>
    public bool HasNoResults { get; private set; }

    /// <param name="head">The row in which the signs stand.</param>
    /// <param name="page">The column that makes room for the field.</param>
    /// <param name="searchTerm">What can be searched for.</param>
    public static SortFilterView Make(SceneObject head, SceneObject page, string searchTerm)
    {
        var made = new SortFilterView { Searchbar = Searchbar.Make(page, "").Localized(searchTerm) };
        head.AddIconButton(MaterialIconKind.Magnify, "", made.ShowSearch).Localized(searchTerm);
        made.filterButton = head.AddIconButton(MaterialIconKind.TuneVariant, "", made.SortFilterEvent.Invoke).Localized("Popups/SORT_AND_FILTER");
        made.mark = made.filterButton.Owner.AddPanel("Mark", Theme.Of(head).AccentLine, 10).At(Point.TopRight, 20, 20, -14, -14);
        made.mark.SetActive(false);
        made.Searchbar.OnDeselect.Add(made.HideEmptySearch);
        made.Searchbar.SearchWhileTyping(made.SearchEvent.Invoke);
        made.Searchbar.Owner.SetActive(false);
        return made.Searchbar.Owner.Add(made);
    }

    public void ShowSearch()
    {
        Searchbar.Owner.SetActive(true);
        Searchbar.Activate();
    }

    void HideEmptySearch() => Searchbar.Owner.SetActive(Searchbar.Text != "");

    /// <param name="search">Whether something is searched for.</param>
    /// <param name="filtered">Whether something is filtered out.</param>
    /// <param name="totalCount">How many there are without either; -1 when that is not known.</param>
    public void SetIsFiltered(bool search, bool filtered, int totalCount = -1)
    {
        HasNoResults = (search || filtered) && totalCount != 0;
        mark.SetActive(filtered);
    }

    /// <summary>Says what is filtered to those who cannot see the mark.</summary>
    public void SetFilterName(string? filterName) => filterButton.Value = filterName ?? "";

    /// <summary>Empties the field, and tells nobody.</summary>
    public void ClearSearch()
    {
        Searchbar.Clear(silent: true);
        HideEmptySearch();
    }
}
