using Material.Icons;
using Velkor.Settings;
using Velkor.SortFilter;
using Velkor.UI;

namespace Velkor.CuratedCollections;

/// <summary>Collections on their shelves: everybody's, somebody's, or one's own to put a card into.</summary>
sealed class CuratedCollectionsController : ScreenControllerBase
{
    const float SmallestCover = 320, LabelHeight = 72;

    const int mostLiked = 6;

    static readonly (string Term, string Field, bool Ascends)[] orders =
    [
        ("Common/CREATED_DATE", "created_at", true), ("Common/UPDATED_DATE", "modified_at", true), ("Common/AZ", "name", true), ("Common/CREATED_DATE_DESCENDING", "created_at", false),
        ("Common/UPDATED_DATE_DESCENDING", "modified_at", false), ("Common/ZA", "name", false), ("Common/LIKES_NUMBER", "num_likers", false),
    ];

    // the last two only among everybody's
    static readonly string[] filters = ["Common/HAVE_LIKES", "Common/NOT_MINE", "Common/I_AM_FOLLOWING"];

    readonly CuratedCollectionsInitializerData opened;
    CollectionsQuery query;
    ContentArea area = null!;
    LongList<CollectionInfo> list = null!;
    SortFilterView tools = null!;
    Label whose = null!;

    CuratedCollectionsController(CuratedCollectionsInitializerData opened)
    {
        this.opened = opened;
        query = QueryFor(opened.ProfileId);
    }

    /// <summary>Each kind of list remembers how it is read, but for those of others.</summary>
    PlayerPrefRecord<string>? Kept(string? owner) => opened.Mode switch
    {
        CuratedCollectionsMode.SELECT_COLLECTION or CuratedCollectionsMode.ADD_COLLECTIBLE => AppSettings.SelectCuratedCollectionsSortFilter,
        _ when owner is null => AppSettings.AllCuratedCollectionsSortFilter,
        _ => OwnProfile.IsOwn(owner) ? AppSettings.OwnCuratedCollectionsSortFilter : null,
    };

    CollectionsQuery QueryFor(string? owner, KeptOrder? chosen = null)
    {
        var kept = chosen ?? (Kept(owner) is { } record ? KeptOrder.Read(record, orders.Length, mostLiked) : new(mostLiked, []));
        var (_, field, ascends) = orders[kept.Order];
        var isAll = owner is null;
        return new(owner, "", field, ascends, kept.Filters.Contains(0), isAll && kept.Filters.Contains(1), isAll && kept.Filters.Contains(2), OnlyFilled: opened.Selected is not null);
    }

    public static void Build(SceneObject screen, CuratedCollectionsInitializerData opened) => screen.Add(new CuratedCollectionsController(opened)).Make();

    void Make()
    {
        var page = Owner.New("Page").Fill();
        page.Stacked(Axis.Vertical, Space.Half, new Margins(Space.One, Space.Half, Space.One, 0));
        var head = page.AddRow(Space.Half, name: "Head").Asks(height: Space.Touch);
        head.Get<StackGroup>()!.Align = Point.Left;
        var item = head.New("Title").Asks(height: Space.Touch);
        item.Stacked(Axis.Horizontal, Space.Half, new Margins(Space.One, 0)).Align = Point.Left;
        whose = item.AddTitle("").OneLine().Localized(Whose);
        item.AddIcon(MaterialIconKind.ChevronDown, 40, Theme.Of(head).AccentLine);
        item.Pressable(SwitchOwner).Colors = null;
        item.SetActive(!IsChoice && (opened.ProfileId is null || OwnProfile.IsOwn(opened.ProfileId)));
        head.New("Spring").Asks(0, 0, 1);
        tools = SortFilterView.Make(head, page, "CuratedCollections/SEARCH");
        tools.SearchEvent.Add(text =>
        {
            // whoever presses what was found has settled on the same words, and finds it where it is
            if (text.Trim() == query.Search) return;
            Look(query with { Search = text.Trim() });
            Track("search", "search_term", query.Search);
        });
        tools.SortFilterEvent.Add(Choose);
        tools.SetIsFiltered(false, query.IsFiltered);
        head.AddAction("CuratedCollections/NEW", Create, ButtonLook.Main).Owner.Asks(height: Space.Touch);
        area = ContentArea.Pages(page.New("Shelves").Asks(0, 0, 1, 1), CuratedCollectionsService.PageCount, (number, token) => CuratedCollectionsService.Instance.GetCollectionsInfo(query, number, token),
            content => content.AddLongGrid<CollectionInfo>(SmallestCover, static width => width * AlbumCover.Shape + LabelHeight, BuildCell, static (cell, collection) => cell.Get<CollectionCell>()!.Show(collection),
                spacing: Space.OneAndHalf), out list);
        area.FillEmpty = FillEmpty;
        Track("collections_shown");
    }

    void FillEmpty(SceneObject page)
    {
        const float width = 240;
        if (tools.HasNoResults) page.AddNotice(MaterialIconKind.BookSearchOutline, I2Loc.Get("Cards/NOTHING_FITS"), "");
        else
        {
            // whoever wants to show one may have some without cards
            var (title, text) = opened.Selected is null ? ("Common/NOTHING_HERE", "CuratedCollections/EMPTY") : ("CuratedCollections/NONE_FILLED", "CuratedCollections/FILL_FIRST");
            var album = page.AddWaiting(width * AlbumCover.Shape, I2Loc.Get(title), I2Loc.Get(text)).AddAlbum(width);
            album.Owner.Laid(Point.Centre, width, width * AlbumCover.Shape, turn: -3);
            album.Show("", "", null);
        }
    }

    /// <summary>Counts what somebody does here.</summary>
    /// <param name="more">Further keys, each followed by its value.</param>
    void Track(string what, params string?[] more)
    {
        var mode = opened.Selected is not null || opened.Card is not null ? "select_collection" : query.Owner is null ? "public_collections" : OwnProfile.IsOwn(query.Owner) ? "personal_collections" : "opp_collections";
        AnalyticsManager.Instance?.Track($"curated_collections.{what}", ["collections_mode", mode, "profile_id", query.Owner, .. more]);
    }

    string Whose => query.Owner is null ? "CuratedCollections/OTHERS_COLLECTIONS" : "CuratedCollections/MY_COLLECTIONS";

    /// <summary>Whether one of them is looked for, to put a card into it or to show it.</summary>
    bool IsChoice => opened.Mode is CuratedCollectionsMode.ADD_COLLECTIBLE or CuratedCollectionsMode.SELECT_COLLECTION;

    void BuildCell(SceneObject cell) => CollectionCell.Build(cell, Open, IsChoice ? null : PressHeart);

    void PressHeart(CollectionInfo pressed) => CollectionHeart.Press(pressed, "collections", next =>
    {
        if (!IsDestroyed && list.Data.IndexOf(known => known.Id == next.Id) is { } index) list.Data.ReplaceItemInCache(index, next);
    }, area.Renew);

    void Look(CollectionsQuery next)
    {
        query = next;
        tools.SetIsFiltered(query.Search != "", query.IsFiltered);
        area.Reload();
    }

    void SwitchOwner()
    {
        Look(QueryFor(query.Owner is null ? ProfileManager.Existing.ProfileId : null) with { Search = query.Search });
        whose.Localized(Whose);
        Track("collections.mode_switched");
    }

    void Choose()
    {
        var data = new SortFilterData();
        foreach (var (index, (term, field, ascends)) in orders.Index()) data.AddSort(index, I2Loc.Get(term), (field, ascends) == (query.Sort, query.Ascends));
        var active = new[] { query.OnlyLiked, query.OnlyOthers, query.OnlyFollowed };
        for (var index = 0; index < (query.Owner is null ? filters.Length : 1); index++) data.AddFilter(index, 0, I2Loc.Get(filters[index]), active[index]);
        PopupManager.Existing.InstantiateSortFilterPopup(data, (chosen, isUnchanged) =>
        {
            if (isUnchanged || IsDestroyed) return;
            var order = new KeptOrder(chosen.GetSortKey(), [.. chosen.Filters.Index().Where(static filter => filter.Item.Active).Select(static filter => filter.Index)]);
            if (Kept(query.Owner) is { } record) order.Keep(record);
            Look(QueryFor(query.Owner, order) with { Search = query.Search });
            Track("sort_filter", "filter_keys", string.Join(';', order.Filters), "sorted_by", $"{order.Order}", "sort_filter_version", "1");
        });
    }

    /// <summary>The card is in the collection now.</summary>
    static void GoBackWith(Collectibles.CollectibleModel card, CollectionInfo collection, bool isNew = false)
    {
        AnalyticsManager.Instance?.Track($"curated_collections.collectible_added_to_{(isNew ? "new" : "existing")}_collection", "collectible_id", card.Id, "collection_id", collection.Id);
        PopupManager.Existing.ShowPassive(I2Loc.Get("CuratedCollections/MSG_COLLECTIBLE_ADDED_TO_EXISTING_COLLECTION_TEMPLATE", card.FullName, Engine.Text.RichText.Escape(collection.Name)));
        Navigator.NavigateBack();
    }

    // an empty one is filled first, also by whoever came to choose one
    void Create()
    {
        var card = opened.Card;
        if (card is not null) AnalyticsManager.Instance?.Track("card.add_to_new_curated_collection_clicked", "collection_id", card.Id);
        CollectionNames.AskForNew(card is null ? [] : [card.Id], made =>
        {
            if (card is not null) GoBackWith(card, made, isNew: true);
            else Navigator.Open(LayoutDefinitions.GetUserCuratedCollectionScreen(made.OwnerProfileId, made.Id, LayoutDefinitions.CuratedCollectionScreenInitMode.EDIT_CURATED_COLLECTIBLE));
        });
    }

    void Open(CollectionInfo collection)
    {
        if (opened.Selected is not null) opened.Selected(collection);
        else if (opened.Card is not { } card)
        {
            Track("collections.collection_clicked", "collection_id", collection.Id);
            Navigator.Open(LayoutDefinitions.GetUserCuratedCollectionScreen(collection.OwnerProfileId, collection.Id));
        }
        else if (collection.Cards.Contains(card.Id)) PopupManager.Existing.ShowPassive(I2Loc.Get("CuratedCollections/MSG_HAVE_ALREADY_ADDED_COLLECTIBLE"));
        else Run(async _ =>
        {
            var question = I2Loc.Get("CuratedCollections/MSG_SURE_TO_ADD_COLLECTIBLE_TO_EXISTING_COLLECTION_TEMPLATE", card.FullName, Engine.Text.RichText.Escape(collection.Name));
            if (PopupManager.Existing.Instantiate(question, null, I2Loc.Get("Common/ADD"), I2Loc.Get("Common/Cancel")) is not { } asked || await asked.Ended != PopupEnd.Confirmed) return;
            var result = await Busy.While(() => CuratedCollectionsService.Instance.UpdateCollection(collection.Id, added: [card.Id]));
            if (!result.IsSuccess)
            {
                PopupManager.Existing.DisplayServerErrorPopup(result, CollectionNames.Refusals);
                area.Refresh();
                return;
            }
            GoBackWith(card, collection);
        });
    }
}

/// <summary>A collection on the shelf, and below it whose it is.</summary>
sealed class CollectionCell : Component, ISizeWatcher
{
    const float Foot = 50;

    AlbumCover? cover;
    SceneObject room = null!;
    Avatar face = null!;
    Label userName = null!, likes = null!;
    VectorIcon heart = null!;
    Button button = null!;
    Button? like;
    CollectionInfo collection = null!;
    float madeFor;

    public static void Build(SceneObject cell, Action<CollectionInfo> open, Action<CollectionInfo>? pressHeart)
    {
        var made = cell.Add<CollectionCell>();
        made.room = cell.New("Cover").Fill(bottom: Foot);
        const float height = 64;
        var label = cell.AddPaper(PaperCut.Plain, 8).Bottom(height);
        label.Stacked(Axis.Horizontal, Space.Half, new Margins(Space.Half, 0, 0, 0)).Align = Point.Left;
        made.face = label.AddFace(50);
        made.userName = label.AddText("", TypeSize.Small, weight: Kit.Bold).OneLine();
        made.userName.SmallestFontSize = 16;
        made.userName.Owner.Asks(0, flexibleWidth: 1);
        var liking = label.AddRow(Space.Half, new Margins(0, 0, Space.One, 0), "Likes").Asks(height: height);
        liking.Get<StackGroup>()!.Align = Point.Left;
        made.heart = liking.AddIcon(MaterialIconKind.HeartOutline, 32);
        made.likes = liking.AddText("", TypeSize.Small, weight: Kit.Bold).OneLine();
        made.button = cell.Pressable(() => open(made.collection));
        if (pressHeart is null) return;
        liking.Reaches(height);
        made.like = liking.Pressable(() => pressHeart(made.collection));
    }

    float CoverWidth => (Transform.Height - Foot) / AlbumCover.Shape - Space.One;

    /// <summary>A window of another shape has cells of another size.</summary>
    public void OnSizeChanged()
    {
        if (cover is not null) cover.Transform.Scale = new(CoverWidth / madeFor, CoverWidth / madeFor, 1);
    }

    public void Show(CollectionInfo next)
    {
        collection = next;
        if (cover is null)
        {
            madeFor = CoverWidth;
            cover = room.AddAlbum(madeFor);
            cover.Owner.At(Point.Top, madeFor, madeFor * AlbumCover.Shape);
        }
        cover.Show(next.Id, next.Name, next.Face);
        if (next.Author is { } author) face.Show(author);
        (userName.Text, likes.Text, button.Label) = (next.Author?.Username ?? "", $"{next.NumLikers}", next.Name);
        (heart.Path, heart.Color) = next.LikedByMe ? (Icons.Path(MaterialIconKind.Heart), Sticker.Red) : (Icons.Path(MaterialIconKind.HeartOutline), Theme.Paper.QuietText);
        like?.Label = I2Loc.Get(next.IsMine ? "Social/LIKERS" : next.LikedByMe ? "Widgets/UNLIKE" : "Widgets/LIKE");
    }
}
