using Material.Icons;
using Velkor.CollectibleDetail;
using Velkor.Collectibles;
using Velkor.Collection;
using Velkor.DisplayableItems;
using Velkor.Profile;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.CuratedCollections;

/// <summary>One collection: its cover, whose it is, and its cards, of which those are printed that the person lacks. What its owner changes is kept at once.</summary>
sealed class CuratedCollectionController(CuratedCollectionInitializerData opened) : ScreenControllerBase
{
    const float HeadHeight = 380, CoverWidth = 250;

    FilteredPagedRemovableCollectiblesController list = null!;
    SceneObject head = null!, content = null!;
    CountMeter count = null!;
    ContentArea area = null!;
    CollectionInfo collection = null!;
    string shownCards = "";
    bool isEditing = opened.InitMode == LayoutDefinitions.CuratedCollectionScreenInitMode.EDIT_CURATED_COLLECTIBLE;

    public static void Build(SceneObject screen, CuratedCollectionInitializerData opened) => screen.Add(new CuratedCollectionController(opened)).Make();

    void Make()
    {
        area = ContentArea.Make<CollectionInfo>(Owner, token => CuratedCollectionsService.Instance.GetCollectionsDetailedInfo(opened.CollectionId, token), Show, out content);
        area.Empty = static () => (MaterialIconKind.BookOffOutline, I2Loc.Get("CuratedCollections/MSG_UNKNOWN_COLLECTION"), "");
        content.Stacked(Axis.Vertical, Space.Half, new Margins(Space.One, 0, Space.One, 0));
        head = content.New("Head").Asks(height: HeadHeight);
        var row = content.AddRow(Space.Half, name: "Tools").Asks(height: Space.Touch);
        count = row.AddCount(TypeSize.Body);
        count.Owner.Asks(0, 50, 1);
        var tools = SortFilterView.Make(row, content, "Cards/SEARCH");
        list = FilteredPagedRemovableCollectiblesController.Make(content.AddPaper(PaperCut.Sheet).Asks(0, 0, 1, 1), tools);
        list.Cards.CollectibleClicked.Add(card => CollectibleDetailInitializationData.Of(list.Cards.List, card).Open());
        list.Cards.RemoveCollectibleSelected.Add(card => Change(() => CuratedCollectionsService.Instance.UpdateCollection(collection.Id, removed: [card.Id])));
    }

    void Show(CollectionInfo found)
    {
        collection = found;
        head.Clear();
        var cover = head.AddAlbum(CoverWidth);
        cover.Owner.Laid(Point.TopLeft, CoverWidth, CoverWidth * AlbumCover.Shape, 8, -8, -3);
        cover.Show(found.Id, "", found.Face);
        var words = head.AddColumn(Space.Half, name: "Words").Fill(CoverWidth + Space.Two + Space.Half, 0, 0, 0);
        words.Get<StackGroup>()!.Align = Point.Left;
        var title = words.AddHeadline(found.Name, 56);
        (title.MaxLines, title.SmallestFontSize, title.Overflow) = (2, 30, Engine.Text.TextOverflow.Ellipsis);
        if (found.Author is { } author) words.AddPerson(70).Show(author, UIUtility.GetTimestamp(found.ModifiedAt));
        var buttons = words.AddRow(Space.One, name: "Buttons").Asks(height: 84);
        buttons.Get<StackGroup>()!.Align = Point.Left;
        var like = buttons.AddButton($"{found.NumLikers}", found.IsMine ? ShowLikers : ToggleLike, ButtonLook.Paper, found.LikedByMe ? MaterialIconKind.Heart : MaterialIconKind.HeartOutline);
        like.Owner.GetBelow<VectorIcon>()!.Color = found.LikedByMe ? Sticker.Red : Theme.Paper.QuietText;
        like.Interactable = !found.IsMine || found.NumLikers > 0;
        if (found.IsMine) buttons.AddAction(isEditing ? "Common/Done" : "CuratedCollections/EDIT", Edit, isEditing ? ButtonLook.Main : ButtonLook.Plain);
        else buttons.AddAction("Common/DUPLICATE", Copy, ButtonLook.Plain);
        if (found.IsMine) words.AddAction("CuratedCollections/ADD_CARDS", AddCards, found.TotalCount == 0 ? ButtonLook.Main : ButtonLook.Quiet, MaterialIconKind.Plus);
        count.Show(found.OwnedCount, found.TotalCount);
        var cards = string.Join(' ', found.Cards);
        if (cards != shownCards) list.Show(found.Cards, ProfileManager.Existing.ProfileId, new() { ShowNotOwned = true });
        shownCards = cards;
        list.Cards.SetEditing(isEditing && found.IsMine);
    }

    void Edit()
    {
        if (isEditing)
        {
            isEditing = false;
            Show(collection);
            return;
        }
        PopupManager.Existing.InstantiateMenuPopup(
        [
            new(I2Loc.Get("CuratedCollections/TAKE_OUT"), Icon: MaterialIconKind.CardMinusOutline), new(I2Loc.Get("CuratedCollections/RENAME"), Icon: MaterialIconKind.PencilOutline),
            new(I2Loc.Get("CuratedCollections/COVER"), Icon: MaterialIconKind.ImageOutline), new(I2Loc.Get("Common/DELETE"), Icon: MaterialIconKind.TrashCanOutline),
        ], chosen =>
        {
            switch (chosen)
            {
                case 0:
                    isEditing = true;
                    Show(collection);
                    break;
                case 1:
                    CollectionNames.Ask("Common/Ok", "CuratedCollections/MSG_RENAME_COLLECTION", collection.Name, name => CuratedCollectionsService.Instance.UpdateCollection(collection.Id, name: name), _ => area.Refresh());
                    break;
                case 2: ChooseCover(); break;
                case 3: Delete(); break;
                default: break;
            }
        }, title: collection.Name);
    }

    // one of its cards: the others are not in the window
    void ChooseCover() => Choose(1, added => Change(() => CuratedCollectionsService.Instance.UpdateCollection(collection.Id, featured: added[0], added: added)), collection.Featured is { } top ? [top] : []);

    void AddCards() => Choose(Math.Max(1, collection.MaxCollectiblesPerCc - collection.TotalCount), added => Change(() => CuratedCollectionsService.Instance.UpdateCollection(collection.Id, added: added)), collection.Cards);

    static void Choose(int most, Action<List<string>> chosen, IEnumerable<string> blocked) => Navigator.Open(LayoutDefinitions.GetCollectiblesSelectionScreen("CuratedCollections/ADD_CARDS", new()
    {
        InitializationData = new CollectionInitializationData(ScreenTypes.ALL_COLLECTION, ProfileManager.Existing.ProfileId)
        {
            CreationData = new CollectibleCreationData
            {
                AllowRotation = true, SelectionMode = SelectionMode.Single, SelectionOverrideLimit = 1, LayerTypes = [LayerType.Type, LayerType.Need, LayerType.Selection],
            },
        },
        MaxInstanceCount = 1,
        SelectCount = most, MinimumSelectCount = 1, BlockedCollectibles = blocked.ToDictionary(static card => card, static _ => 1),
        OnComplete = (cards, _, _) =>
        {
            if (cards is { Count: > 0 }) chosen([.. cards.Keys.Select(static card => card.Id)]);
        },
    }));

    void Change(Func<Task<ServiceResult<CollectionInfo>>> change) => RoutineManager.Start(async _ =>
    {
        var result = await Busy.While(change);
        if (!result.IsSuccess) PopupManager.Existing.DisplayServerErrorPopup(result, CollectionNames.Refusals);
        if (!IsDestroyed) area.Refresh();
    });

    void Copy()
    {
        if (Login.LoginNavigationHandler.ShowGuestPopup("curated_collection.collection.duplicate_clicked")) return;
        CollectionNames.Ask("Common/DUPLICATE", "CuratedCollections/MSG_CREATE_COLLECTION", collection.Name,
            name => NetworkUtility.Press($"copy {collection.Id} as {name}", press => CuratedCollectionsService.Instance.DuplicateCollection(collection.Id, name, press)),
            static copy => Navigator.Open(LayoutDefinitions.GetUserCuratedCollectionScreen(copy.OwnerProfileId, copy.Id), removeCurrent: true));
    }

    void Delete() => PopupManager.Existing.Instantiate(I2Loc.Get("CuratedCollections/MSG_SURE_TO_DELETE_COLLECTION"), collection.Name, I2Loc.Get("Common/DELETE"), I2Loc.Get("Common/Cancel"), () => RoutineManager.Start(async _ =>
    {
        var result = await Busy.While(() => CuratedCollectionsService.Instance.DeleteCollection(collection.Id));
        if (result.IsSuccess) Navigator.NavigateBack();
        else PopupManager.Existing.DisplayServerErrorPopup(result, CollectionNames.Refusals);
    }));

    void ShowLikers() => Run(async token =>
    {
        var likers = await Busy.While(() => CuratedCollectionsService.Instance.GetCollectionLikers(collection.Id, token));
        if (likers.Count > 0) PeopleScreen.Open(new ProfileFollowInitializationData(null, ListType.Likers) { ProfilesToShow = likers });
    });

    // seen at once, and taken back when the server doesn't agree
    void ToggleLike()
    {
        if (Login.LoginNavigationHandler.ShowGuestPopup("curated_collection.like_clicked")) return;
        Run(async _ =>
        {
            var before = collection;
            var likes = !before.LikedByMe;
            Show(before with { LikedByMe = likes, NumLikers = before.NumLikers + (likes ? 1 : -1) });
            var result = await CuratedCollectionsService.Instance.LikeCollection(before.Id, likes);
            if (result.IsSuccess || IsDestroyed) return;
            Show(before);
            PopupManager.Instance?.DisplayServerErrorPopup(result);
        });
    }
}
