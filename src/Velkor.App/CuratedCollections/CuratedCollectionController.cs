using Material.Icons;
using Velkor.CollectibleDetail;
using Velkor.Collectibles;
using Velkor.Collection;
using Velkor.DisplayableItems;
using Velkor.Notifications;
using Velkor.Services;
using Velkor.SetCollection;
using Velkor.Settings;
using Velkor.UI;

namespace Velkor.CuratedCollections;

/// <summary>
/// One collection: its cover, whose it is, and its cards, of which those are printed that the person lacks. While its owner changes it, nothing is kept before
/// they say so, and nothing is lost when the server can't be reached.
/// </summary>
sealed class CuratedCollectionController(CuratedCollectionInitializerData opened) : ScreenControllerBase, IEditableInitializer
{
    const float HeadHeight = 380, CoverWidth = 250, FootHeight = 112;

    FilteredPagedRemovableCollectiblesController list = null!;
    SceneObject head = null!, content = null!, foot = null!;
    CountMeter count = null!;
    ContentArea area = null!;
    CollectionInfo collection = null!;
    CollectionInfo? edited;
    Button save = null!;
    CardListChoice? choice;
    string shownCards = "";
    bool beginsEditing = opened.InitMode == LayoutDefinitions.CuratedCollectionScreenInitMode.EDIT_CURATED_COLLECTIBLE;

    public static void Build(SceneObject screen, CuratedCollectionInitializerData opened) => screen.Add(new CuratedCollectionController(opened)).Make();

    void Make()
    {
        var body = Owner.New("Body").Fill();
        area = ContentArea.Make<CollectionInfo>(body, token => CuratedCollectionsService.Instance.GetCollectionsDetailedInfo(opened.CollectionId, token), OnFetched, out content);
        area.Empty = static () => (MaterialIconKind.BookOffOutline, I2Loc.Get("CuratedCollections/MSG_UNKNOWN_COLLECTION"), "");
        content.Stacked(Axis.Vertical, Space.Half, new Margins(Space.One, 0, Space.One, 0));
        head = content.New("Head").Asks(height: HeadHeight);
        var row = content.AddRow(Space.Half, name: "Tools").Asks(height: Space.Touch);
        count = row.AddCount(TypeSize.Body);
        count.Owner.Asks(0, 50, 1);
        var tools = SortFilterView.Make(row, content, "Cards/SEARCH");
        list = FilteredPagedRemovableCollectiblesController.Make(content.AddPaper(PaperCut.Sheet).Asks(0, 0, 1, 1), tools);
        list.Cards.AddViewModeButton(row);
        list.Cards.KeepViewMode(AppSettings.CuratedCollectionViewMode, [ViewMode.GRID, ViewMode.ICONS, ViewMode.LIST]);
        list.Cards.CollectibleClicked.Add(card => CollectibleDetailInitializationData.Of(list.Cards.List, card, CardMode).Open());
        list.Cards.RemoveCollectibleSelected.Add(card => Run(_ => TakeOut(card)));
        list.SortFilterChangeSelected.Add(chosen =>
        {
            choice!.Keep(chosen);
            choice.ApplyTo(list);
        });
        foot = Owner.New("Foot").Bottom(FootHeight).AddPage(Space.One).AddRow(Space.One, new Margins(0, Space.One), "Editing").Fill();
        foot.Add(new ClearFoot(FootHeight));
        foot.AddAction("Common/Cancel", Discard).Owner.Asks(0, flexibleWidth: 1);
        save = foot.AddAction("Common/SAVE", () => Run(_ => Save()), ButtonLook.Main);
        save.Owner.Asks(0, flexibleWidth: 1);
        foot.SetActive(false);
    }

    /// <summary>Counts what somebody does with a collection.</summary>
    /// <param name="more">Further keys, each followed by its value.</param>
    void Track(string what, params string?[] more) => AnalyticsManager.Instance?.Track(what, ["profile_id", collection.OwnerProfileId, "collection_id", collection.Id, .. more]);

    CollectibleDetailModeData CardMode => collection.IsMine ? CollectibleDetailModeData.CuratedCollections : CollectibleDetailModeData.OthersCuratedCollections;

    /// <summary>The collection as the person sees it: with their changes, which nobody else knows yet.</summary>
    CollectionInfo Shown => edited ?? collection;

    bool HasChanges => edited is not null && (edited.Name != collection.Name || edited.Featured != collection.Featured || !edited.Cards.ToHashSet().SetEquals(collection.Cards));

    void OnFetched(CollectionInfo found)
    {
        // what the person has changed is sent by its difference from what was there before: what came from another device is none of it
        if (HasChanges) return;
        collection = found;
        if (edited is not null) edited = found;
        if (choice is null)
        {
            Track("curated_collections.collection_details_shown");
            choice = CardListChoice.Of(found.IsMine ? CardListChoice.OwnCollections : CardListChoice.OthersCollections, found.Id);
            choice.ApplyTo(list);
        }
        Show();
        if (!beginsEditing) return;
        beginsEditing = false;
        if (found.IsMine) Change(found);
    }

    void Show()
    {
        var shown = Shown;
        ContentArea.Refill(head, () => FillHead(shown));
        count.Show(shown.OwnedCount, shown.TotalCount);
        var cards = NamesOf(shown);
        if (cards != shownCards) list.Show(shown.Cards, ProfileManager.Existing.ProfileId, new() { ShowNotOwned = ConfigManager.Get(ConfigSection.Config, "MarkUnownedCuratedCollectionCollectibles", true) });
        shownCards = cards;
        list.Cards.SetEditing(edited is not null);
        foot.SetActive(edited is not null);
        save.Interactable = HasChanges;
        content.Fill(bottom: edited is null ? 0 : FootHeight);
    }

    void FillHead(CollectionInfo shown)
    {
        var cover = head.AddAlbum(CoverWidth);
        cover.Owner.Laid(Point.TopLeft, CoverWidth, CoverWidth * AlbumCover.Shape, 8, -8, -3);
        cover.Show(shown.Id, "", shown.Face);
        if (edited is null && shown.Face is { } face) cover.Owner.Pressable(() => new CollectibleDetailInitializationData(CardMode) { CollectibleList = [face] }.Open()).Label = face.FullName;
        var words = head.AddColumn(Space.Half, name: "Words").Fill(CoverWidth + Space.Two + Space.Half, 0, 0, 0);
        words.Get<StackGroup>()!.Align = Point.Left;
        // the tools below it leave it less room
        var title = words.AddHeadline(shown.Name, edited is null ? 56 : TypeSize.Title);
        (title.MaxLines, title.SmallestFontSize, title.Overflow) = (2, 30, Engine.Text.TextOverflow.Ellipsis);
        if (edited is null) AddButtons(words);
        else AddTools(words);
    }

    static string NamesOf(CollectionInfo shown) => string.Join(' ', shown.Cards);

    void AddButtons(SceneObject words)
    {
        if (collection.Author is { } author) words.AddPerson(70).Show(author, UIUtility.GetTimestamp(collection.ModifiedAt));
        words.New("Gap").Asks(height: Space.Half);
        var buttons = words.AddRow(Space.Half, name: "Buttons").Asks(height: Space.Touch);
        buttons.Get<StackGroup>()!.Align = Point.Left;
        var like = buttons.AddButton($"{collection.NumLikers}", PressHeart, ButtonLook.Paper, collection.LikedByMe ? MaterialIconKind.Heart : MaterialIconKind.HeartOutline);
        like.SetSignColor(collection.LikedByMe ? Sticker.Red : Theme.Paper.QuietText);
        like.Interactable = !collection.IsMine || collection.NumLikers > 0;
        if (collection.IsMine)
        {
            buttons.AddAction("CuratedCollections/EDIT", () => Change(collection), collection.TotalCount == 0 ? ButtonLook.Main : ButtonLook.Plain);
            buttons.AddIconButton(MaterialIconKind.DotsHorizontal, "", OpenMenu).Localized("Common/MORE");
        }
        else buttons.AddAction("Common/DUPLICATE", Copy, ButtonLook.Plain).Interactable = collection.TotalCount > 0;
        // beside the cover there is little room for words
        foreach (var button in buttons.Children) button.Get<StackGroup>()?.Padding = new Margins(Space.One, 0);
    }

    void AddTools(SceneObject place)
    {
        // in a wide window they stay together
        place.Get<StackGroup>()!.ExpandWidth = false;
        var words = place.AddColumn(Space.Half, name: "Tools").Asks(424, flexibleWidth: 0);
        words.AddAction("CuratedCollections/ADD_CARDS", AddCards, Shown.TotalCount == 0 ? ButtonLook.Main : ButtonLook.Paper, MaterialIconKind.Plus);
        words.AddAction("CuratedCollections/RENAME", Rename, ButtonLook.Quiet, MaterialIconKind.PencilOutline);
        words.AddAction("CuratedCollections/COVER", ChooseCover, ButtonLook.Quiet, MaterialIconKind.ImageOutline);
    }

    void Change(CollectionInfo next)
    {
        edited = next;
        Show();
    }

    void OpenMenu() => PopupManager.Existing.InstantiateMenuPopup(
        [new(I2Loc.Get("Common/DUPLICATE"), Icon: MaterialIconKind.ContentCopy, IsEnabled: collection.TotalCount > 0), new(I2Loc.Get("Common/DELETE"), Icon: MaterialIconKind.TrashCanOutline)], chosen =>
    {
        if (chosen == 0) Copy();
        else Delete();
    }, title: Engine.Text.RichText.Escape(collection.Name));

    async Task TakeOut(CollectibleModel card)
    {
        if (card.Id == Shown.Featured && !await Confirms("CuratedCollections/MSG_SURE_TO_REMOVE_FEATURED_COLLECTIBLE")) return;
        var rest = Shown.Without(card);
        list.TakeOut(card);
        shownCards = NamesOf(rest);
        Change(rest);
    }

    void Rename() => AskForName("Common/Ok", Change);

    void AskForName(string confirm, Action<CollectionInfo> done, string? refusal = null) => CollectionNames.Ask(confirm, "CuratedCollections/MSG_RENAME_COLLECTION", Shown.Name,
        name => Task.FromResult(ServiceResult.Success.With(Shown with { Name = name })), done, refusal);

    // a card that is not in it yet comes in
    void ChooseCover()
    {
        Track("curated_collections.collection.set_featured_collectible_clicked");
        Choose(1, chosen =>
        {
            if (Room > 0 || Shown.Cards.Contains(chosen[0].Id)) Change(Shown.With(chosen) with { Featured = chosen[0].Id, Face = chosen[0] });
            else TellThatItIsFull();
        }, Shown.Featured is { } top ? [top] : []);
    }

    void AddCards()
    {
        Track("curated_collections.collection.add_collectibles_clicked");
        if (Room > 0) Choose(Room, added => Change(Shown.With(added)), Shown.Cards);
        else TellThatItIsFull();
    }

    int Room => collection.MaxCollectiblesPerCc - Shown.TotalCount;

    void TellThatItIsFull() => PopupManager.Existing.Instantiate(I2Loc.Get("CuratedCollections/MSG_MAX_COLLECTIBLES_LIMIT_EXCEEDED_TEMPLATE", $"{collection.MaxCollectiblesPerCc}"));

    static void Choose(int most, Action<IReadOnlyList<CollectibleModel>> chosen, IEnumerable<string> blocked) => Navigator.Open(LayoutDefinitions.GetCollectiblesSelectionScreen("CuratedCollections/ADD_CARDS", new()
    {
        InitializationData = new CollectionInitializationData(ScreenTypes.ALL_COLLECTION, ProfileManager.Existing.ProfileId)
        {
            // what cannot be had yet is not seen in a collection either
            PermanentFilters = new Dictionary<string, object?> { ["availability"] = new Dictionary<string, object?> { ["ne"] = AvailabilityState.ComingSoon } },
            CreationData = new CollectibleCreationData
            {
                AllowRotation = true, SelectionMode = SelectionMode.Single, SelectionOverrideLimit = 1, LayerTypes = [LayerType.Type, LayerType.Need, LayerType.Selection],
            },
        },
        CollectionModes = CardBinders.All,
        // one card needs no second look
        PreviewModes = most > 1 ? [ViewMode.GRID, ViewMode.ICONS, ViewMode.LIST] : [],
        MaxInstanceCount = 1,
        SelectCount = most, MinimumSelectCount = 1, BlockedCollectibles = blocked.ToDictionary(static card => card, static _ => 1),
        OnComplete = (cards, _, _) =>
        {
            if (cards is { Count: > 0 }) chosen([.. cards.Keys]);
        },
    }));

    void Discard() => Run(async _ =>
    {
        if (!await MayLose("CuratedCollections/MSG_SURE_TO_CANCEL_CHANGES")) return;
        edited = null;
        Show();
        area.Renew();
    });

    async Task<bool> MayLose(string question) => !HasChanges || await Confirms(question);

    static async Task<bool> Confirms(string question)
    {
        var asked = PopupManager.Existing.Instantiate(I2Loc.Get(question), null, I2Loc.Get("Common/Yes"), I2Loc.Get("Common/No"));
        return asked is null || await asked.Ended == PopupEnd.Confirmed;
    }

    public Task<bool> TryHaltAsync() => MayLose("CuratedCollections/MSG_SURE_TO_LEAVE_PAGE");

    async Task Save()
    {
        if (edited is not { } next) return;
        var (added, removed) = (next.Cards.Except(collection.Cards).ToList(), collection.Cards.Except(next.Cards).ToList());
        var result = await Busy.While(() => CuratedCollectionsService.Instance.UpdateCollection(collection.Id, next.Name != collection.Name ? next.Name : null,
            next.Featured != collection.Featured ? next.Featured : null, added, removed));
        if (CollectionNames.FindFault(result) is { } fault)
        {
            AskForName("Common/SAVE", renamed =>
            {
                Change(renamed);
                Run(_ => Save());
            }, fault);
            return;
        }
        if (!result.IsSuccess)
        {
            TellRefusal(result);
            return;
        }
        AnalyticsManager.Instance?.Track("curated_collection.collection.changes_applied", "collection_id", collection.Id, "added_count", $"{added.Count}", "removed_count", $"{removed.Count}");
        (collection, edited) = (next, null);
        Show();
        area.Refresh();
    }

    void TellRefusal(ServiceResult result)
    {
        PopupManager.Existing.DisplayServerErrorPopup(result, CollectionNames.Refusals);
        if (IsDestroyed || result.ServerCode != ErrorCodes.NOT_FOUND_IN_DATABASE) return;
        // it was deleted on another device, and there is nothing left to change
        edited = null;
        Show();
        area.Reload();
    }

    void Copy()
    {
        if (Login.LoginNavigationHandler.ShowGuestPopup("curated_collection.collection.duplicate_clicked", Copy)) return;
        // nobody can have two of one name
        CollectionNames.AskForOneMore("Common/DUPLICATE", collection.IsMine ? "" : collection.Name,
            name => NetworkUtility.Press($"copy {collection.Id} as {name}", press => CuratedCollectionsService.Instance.DuplicateCollection(collection.Id, name, press)),
            copy =>
            {
                AnalyticsManager.Instance?.Track("curated_collections.collections.duplicated", "original_collection_id", collection.Id, "collection_id", copy.Id);
                Navigator.Open(LayoutDefinitions.GetUserCuratedCollectionScreen(copy.OwnerProfileId, copy.Id), removeCurrent: true);
            });
    }

    void Delete() => PopupManager.Existing.Instantiate(I2Loc.Get("CuratedCollections/MSG_SURE_TO_DELETE_COLLECTION"), Engine.Text.RichText.Escape(collection.Name), I2Loc.Get("Common/DELETE"), I2Loc.Get("Common/Cancel"), () => RoutineManager.Start(async _ =>
    {
        var result = await Busy.While(() => CuratedCollectionsService.Instance.DeleteCollection(collection.Id));
        if (!result.IsSuccess)
        {
            TellRefusal(result);
            return;
        }
        Track("curated_collections.collection.deleted");
        Navigator.NavigateBack();
    }));

    void PressHeart() => CollectionHeart.Press(collection, "collection", next =>
    {
        if (IsDestroyed) return;
        collection = next;
        Show();
    }, area.Reload);
}
