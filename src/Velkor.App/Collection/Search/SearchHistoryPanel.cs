using Material.Icons;
using Velkor.UI;

namespace Velkor.Search;

/// <summary>
/// What was looked for before, below a search field that stays away until it is asked for. What is often wanted can be pinned; a press searches for it again.
/// </summary>
public sealed class SearchHistoryPanel : Component
{
    const float Widest = 900;

    Searchbar searchbar = null!;
    SearchHistory.Source source;
    SceneObject sheet = null!, list = null!, rows = null!;
    SearchData? historicSearch;
    string current = "";
    bool hearsBack;

    SearchHistory History => SearchHistory.Get(source);

    /// <param name="content">What is searched. The history lies over it.</param>
    public static SearchHistoryPanel Make(SceneObject content, Searchbar searchbar, SearchHistory.Source source)
    {
        var made = content.Add<SearchHistoryPanel>();
        var whole = PopupFrame.AddPressArea(content, "Searches", made.Close).Localized("Common/CLOSE").Owner;
        whole.Get<Panel>()!.Color = Theme.Of(content).Shade;
        whole.Add<FocusCover>();
        (made.searchbar, made.source, made.sheet) = (searchbar, source, whole);
        made.list = whole.AddPanel("List", Theme.Of(content).Surface);
        made.list.Get<Panel>()!.CatchesPointer = true;
        made.rows = made.list.AddScrollingPage(0, 0);
        made.Connect();
        return made;
    }

    void Connect()
    {
        sheet.SetActive(false);
        searchbar.OnSelect.Add(Open);
        searchbar.OnValueSet.Add(OnSearchSet);
        searchbar.OnValueChanged.Add(text =>
        {
            // what is found while one types is seen
            if (text != "") Hide();
        });
        searchbar.OnDeselect.Add(HideEmptyField);
        HideEmptyField();
    }

    protected override void OnDestroy() => ListenToBack(false);

    /// <summary>Forgets what is searched for, and tells nobody.</summary>
    public void Reset()
    {
        current = "";
        searchbar.Clear(silent: true);
        SetVisible(false);
    }

    /// <summary>Lets what is searched be seen. What stands in the field stays.</summary>
    public void Hide()
    {
        if (sheet.ActiveSelf) SetVisible(false);
    }

    void Open()
    {
        if (History.Searches.Count == 0 || sheet.ActiveSelf) return;
        SetVisible(true);
        GenerateList();
    }

    void Close()
    {
        searchbar.ResetValue();
        SetVisible(false);
    }

    bool Leave()
    {
        Close();
        return true;
    }

    void SetVisible(bool isVisible)
    {
        sheet.SetActive(isVisible);
        // whoever leaves the field for the list has not settled on what they typed
        searchbar.SetValueOnEscape = !isVisible;
        ListenToBack(isVisible);
        HideEmptyField();
    }

    void ListenToBack(bool listens)
    {
        if (listens == hearsBack) return;
        hearsBack = listens;
        if (listens) BackButtonManager.Instance?.AddHandler(Leave);
        else BackButtonManager.Instance?.RemoveHandler(Leave);
    }

    void HideEmptyField() => searchbar.Owner.SetActive(searchbar.Text != "" || sheet.ActiveSelf || Stage.Input.Selection.Current == searchbar.Owner);

    void GenerateList()
    {
        foreach (var row in rows.Children.ToList()) row.Destroy();
        foreach (var entry in History.Searches) AddItem(entry);
        var room = sheet.Transform;
        list.At(Point.TopLeft, Math.Min(Widest, room.Width), Math.Min(room.Height, History.Searches.Count * Space.Touch));
        if (History.Searches.Count == 0) SetVisible(false);
    }

    void AddItem(SearchData entry)
    {
        var theme = Theme.Of(rows);
        var row = rows.AddRow(0, new Margins(Space.OneAndHalf, 0, Space.Half, 0), entry.DisplayTerm).Asks(height: Space.Touch);
        row.AddIcon(entry.Pinned ? MaterialIconKind.Pin : MaterialIconKind.History, 40, entry.Pinned ? theme.AccentLine : theme.QuietText);
        var term = row.New("Term").Asks(0, Space.Touch, 1);
        term.AddText(entry.DisplayTerm).OneLine().Owner.Fill(Space.One, 0, Space.One);
        term.Pressable(() => OnHistoricSearch(entry)).Label = entry.DisplayTerm;
        row.AddIconButton(entry.Pinned ? MaterialIconKind.PinOff : MaterialIconKind.PinOutline, "", () => OnTogglePin(entry), theme.QuietText, 40)
            .Localized(entry.Pinned ? "Search/UNPIN" : "Search/PIN");
        row.AddIconButton(MaterialIconKind.Close, "", () => OnRemoveSearch(entry), theme.QuietText, 40).Localized("Search/REMOVE");
        foreach (var ring in row.GetAllBelow<FocusRing>()) ring.Inset = Space.Half;
    }

    void OnHistoricSearch(SearchData entry)
    {
        historicSearch = entry;
        if (!entry.Pinned) History.MoveSearchToTop(entry);
        searchbar.SetValue(entry.DisplayTerm);
    }

    void OnSearchSet(string term)
    {
        var (isHistoric, isNew) = (historicSearch is not null, term != current);
        (historicSearch, current) = (null, term);
        if (term == "") return;
        SetVisible(false);
        // the field settles once more when it is left
        if (!isHistoric && !isNew) return;
        if (!isHistoric) History.AddTerm(term);
        Track("search.entered", "term", term, "from_history", $"{isHistoric}");
    }

    void OnTogglePin(SearchData entry)
    {
        Track(entry.Pinned ? "search.unpinned" : "search.pinned", "term", entry.DisplayTerm);
        History.TogglePin(entry);
        GenerateList();
    }

    void OnRemoveSearch(SearchData entry)
    {
        Track("search.removed", "term", entry.DisplayTerm);
        History.Remove(entry);
        GenerateList();
    }

    void Track(string name, params string[] metadata) => AnalyticsManager.Instance?.Track(name, ["source", $"{source}", .. metadata]);
}
