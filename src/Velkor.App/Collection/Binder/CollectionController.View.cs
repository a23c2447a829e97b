using Material.Icons;
using Velkor.Search;
using Velkor.UI;

namespace Velkor.Collection;

/// <summary>What is seen of a binder: its title and tools, and the leaves below.</summary>
public sealed partial class CollectionController
{
    const float PileWidth = 10;

    BinderPages pages = null!;
    ContentArea area = null!;
    SearchHistoryPanel searches = null!;
    SortFilterView tools = null!;
    Button signsButton = null!;

    /// <summary>Makes a binder that fills its parent.</summary>
    /// <param name="addTitle">Puts the title at the left of the binder's tools.</param>
    public static CollectionController Make(SceneObject parent, Action<SceneObject> addTitle)
    {
        var whole = parent.New("Collection").Fill();
        whole.Stacked(Axis.Vertical, Space.Half, new Margins(Space.One, 0, Space.One, Space.One));
        var made = whole.Add<CollectionController>();
        made.AddTools(whole, addTitle);
        var leaves = whole.New("Leaves").Asks(0, 0, 1, 1).New("Pile").Fill(right: -PileWidth);
        var album = leaves.New("Album").Fill().Themed(Theme.Paper);
        var empty = album.New("Empty").Fill(0, 0, PileWidth).AsPaper(PaperCut.Sheet);
        made.area = ContentArea.Make(album, made.FetchKeys, made.ShowKeys, out var content, static found => found.Count == 0);
        content.Add(new HidesWhatIsBelow { Below = empty });
        made.area.Empty = () => (MaterialIconKind.CardsOutline, I2Loc.Get("Cards/No Cards"), I2Loc.Get(made.tools.HasNoResults ? "Cards/NOTHING_FITS" : made.IsOwnList ? "Cards/NO_LISTED_TEXT" : "Cards/NO_CARDS_TEXT"));
        made.pages = content.AddBinder(page => CollectionListController.Build(page, made), made.FillPage);
        made.pages.Chosen.Add(made.OnLeafOpened);
        made.searches = SearchHistoryPanel.Make(leaves, made.tools.Searchbar, SearchHistory.Source.Collection);
        return made;
    }

    void AddTools(SceneObject whole, Action<SceneObject> addTitle)
    {
        var row = whole.AddRow(0, new Margins(Space.One, 0, 0, 0), "Tools").Asks(height: Space.Six);
        row.Add<BesideProfile>();
        addTitle(row);
        row.New("Spring").Asks(0, 0, 1);
        tools = SortFilterView.Make(row, whole, "Cards/SEARCH");
        tools.SearchEvent.Add(OnSearch);
        tools.SortFilterEvent.Add(OnSortFilter);
        row.AddIconButton(MaterialIconKind.FlipHorizontal, "", FlipAllCollectibles).Localized("Cards/FLIP_ALL");
        signsButton = row.AddIconButton(MaterialIconKind.TagOutline, "", ToggleFlags);
    }

    /// <summary>An empty sheet lies there until the binder does.</summary>
    sealed class HidesWhatIsBelow : Component
    {
        public required SceneObject Below { get; init; }

        protected override void OnEnable() => Below.SetActive(false);
        protected override void OnDisable() => Below.Live()?.SetActive(true);
    }

    void ShowSigns()
    {
        Page.ShowSigns();
        var isOn = CollectibleLayerSettings.Instance.GetAllFlagsEnabled();
        signsButton.Localized(isOn ? "Cards/HIDE_SIGNS" : "Cards/SHOW_SIGNS");
        signsButton.Owner.GetBelow<VectorIcon>()!.Path = Icons.Path(isOn ? MaterialIconKind.TagOutline : MaterialIconKind.TagOffOutline);
    }
}
