using Velkor.Collectibles;
using Velkor.Collection;
using Velkor.DisplayableItems;
using Velkor.Engine.Text;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Contests;

/// <summary>The person's cards that fit a slot, the best first, in a tray below the field. All of them can be sorted and searched in a binder.</summary>
sealed class ContestCardSelectionController : Component
{
    public const float Height = 336;

    const float CardWidth = 144;
    const int MostCards = 40;

    Label title = null!, count = null!;
    ContentArea area = null!;
    readonly List<CardPlace> places = [];
    SceneObject row = null!;
    ScrollView view = null!;
    CollectiblesSelectionPopupController? binder;
    ContestSlotInfo? slot;
    float? maxBoost;
    LineupDraft? draft;
    Action<CollectibleModel>? onSelected;
    Action? onNobody;

    public static ContestCardSelectionController Make(SceneObject parent)
    {
        var tray = parent.AddPanel("Cards that fit", Theme.Current.Background, Space.Corner).Asks(height: Height, flexibleHeight: 0);
        var made = tray.Add<ContestCardSelectionController>();
        tray.Stacked(Axis.Vertical, 0, new Margins(0, Space.Half));
        var head = tray.AddRow(Space.One, new Margins(Space.Two, 0), "Head").Asks(height: Space.Touch);
        head.Get<StackGroup>()!.Align = Point.Left;
        made.title = head.AddHeadline("", TypeSize.Body);
        made.title.OneLine().Owner.Asks(0, flexibleWidth: 1);
        var all = head.AddRow(Space.Half, name: "All");
        all.Get<StackGroup>()!.Align = Point.Right;
        made.count = all.AddQuietText("", align: TextAlign.Right).OneLine();
        all.AddIcon(Material.Icons.MaterialIconKind.ChevronRight, 32, Theme.Current.QuietText);
        all.Pressable(made.OpenBinder);
        made.area = ContentArea.Make(tray, made.Fetch, made.Show, out var content);
        made.view = ScrollView.Make(content, Axis.Horizontal);
        made.row = made.view.Content!;
        made.row.Add<ContentFitter>().Horizontal = Fit.Preferred;
        made.row.Stacked(Axis.Horizontal, Space.One, new Margins(Space.Two, 0)).Align = Point.TopLeft;
        return made;
    }

    /// <summary>Whoever chooses with the keys goes on among the cards, as soon as there are any.</summary>
    public bool TakesKeyboard { get; set; }

    /// <summary>Lets the person choose a card for a slot.</summary>
    /// <param name="lineup">What stands on the field already.</param>
    /// <param name="nobody">Told when there is nobody to choose from.</param>
    public void SelectCardFor(ContestSlotInfo wanted, LineupDraft lineup, Action<CollectibleModel> selected, Action? nobody = null)
    {
        var isSame = slot is not null && SameFilter(slot, wanted);
        (slot, draft, onSelected, onNobody, maxBoost) = (wanted, lineup, selected, nobody, lineup.Contest.ContestDefinition.MaxCardBoost);
        title.Text = wanted.PositionName is { Length: > 0 } position ? position : I2Loc.Get("Contests/ANYBODY");
        Owner.SetActive(true);
        // the same cards stay where they are: only who has just been placed is no longer free
        if (isSame && !area.IsLoading) MarkUsed();
        else
        {
            // until those who fit have come, the tray shows who plays elsewhere
            foreach (var place in places) place.Owner.Get<Button>()!.Interactable = false;
            count.Text = "";
            view.NormalizedPosition = default;
            area.Reload();
        }
    }

    /// <summary>Where a card lies in the tray, if it does.</summary>
    public SceneObject? PlaceOf(CollectibleModel card) => places.Find(place => place.Card?.Id == card.Id)?.Owner;

    public void CancelSelection()
    {
        (slot, onSelected, onNobody, TakesKeyboard) = (null, null, null, false);
        Owner.SetActive(false);
    }

    static bool SameFilter(ContestSlotInfo one, ContestSlotInfo other) => FiltersOf(one, null) is var filters && FiltersOf(other, null) is var others
        && filters.Count == others.Count && JsonMapper.Write(filters).AsSpan().SequenceEqual(JsonMapper.Write(others));

    static Dictionary<string, object?> FiltersOf(ContestSlotInfo slot, float? maxBoost) => ContestSlotInfo.GetPermanentFiltersFor([slot], maxBoost);

    async Task<ServiceResult<PageOf<CollectibleModel>>> Fetch(CancellationToken token)
    {
        if (slot is null) return ServiceResult.Success.With(new PageOf<CollectibleModel>([], 0));
        var sorts = new Dictionary<string, object>[] { new() { [slot.MaxFactor is null ? "contest_boost" : "common_boost"] = false }, new() { ["average_points"] = false } };
        return await CollectibleManager.Existing.GetCollectiblesWithCount(
            new CollectibleFindRequest { Mode = "mine", ProfileId = ProfileManager.Existing.ProfileId, PageCount = MostCards }.Where(FiltersOf(slot, maxBoost)).OrderedBy(sorts), token);
    }

    void Show(PageOf<CollectibleModel> found)
    {
        count.Text = I2Loc.GetPlural("Contests/CARDS_FOR_SLOT", found.TotalCount ?? found.Things.Count);
        row.Clear();
        places.Clear();
        // whoever was taken out can go back, also when they have played already or rest
        var before = slot is null ? [] : draft!.CardsBefore(other => SameFilter(other, slot));
        foreach (var card in found.Things.Concat(before).DistinctBy(static card => card.Id))
        {
            var place = row.AddPlayer(card, slot!, CardWidth);
            place.Owner.Add<Group>();
            place.Pressable(() => Select(card));
            places.Add(place);
        }
        if (places.Count == 0) row.AddQuietText(I2Loc.Get("Contests/NO_CARD_FITS")).OneLine();
        MarkUsed();
    }

    // Who stands on the field already waits at the end.
    void MarkUsed()
    {
        var free = 0;
        foreach (var place in places)
        {
            var isFree = IsFree(place.Card!);
            place.Owner.Get<Button>()!.Interactable = isFree;
            place.Owner.Get<Group>()!.Alpha = isFree ? 1 : 0.35f;
            if (isFree) place.Owner.SiblingIndex = free++;
        }
        // whoever has taken out the wrong card finds it beside the best one
        if (places.Find(place => place.Card!.Id == slot!.AssignedCardId)?.Owner is { SiblingIndex: > 1 } own && own.Get<Button>()!.Interactable) own.SiblingIndex = 1;
        if (free == 0 && onNobody is { } told)
        {
            onNobody = null;
            told();
        }
        else if (free > 0 && TakesKeyboard)
        {
            TakesKeyboard = false;
            Stage.Input.Selection.Set(row.Children[0]);
        }
    }

    /// <summary>Whether a copy is left. Of two cards of one player only the better one would bring points.</summary>
    bool IsFree(CollectibleModel card)
    {
        var copies = Math.Min(card.OwnedCount, draft!.Contest.ContestDefinition.CardInstanceLimit ?? int.MaxValue);
        return draft.CountOf(card.Id) < copies && !draft.HasPlayerOf(card, slot!);
    }

    void Select(CollectibleModel card)
    {
        if (onSelected is not { } told) return;
        onSelected = null;
        TakesKeyboard = Stage.Input.Selection.IsByKeyboard;
        told(card);
    }

    void OpenBinder()
    {
        if (slot is null) return;
        binder ??= PopupTray.Add(Owner.GetAbove<ContestLineupEditorController>()!.Owner, new CollectiblesSelectionPopupController());
        binder.Show(new CollectiblesSelectionPopupData
        {
            SettingsKey = nameof(ContestCardSelectionController), MinMargin = 160,
            CollectiblesData = new CollectiblesSelectionData
            {
                InitializationData = new CollectionInitializationData(ScreenTypes.CONTESTS, ProfileManager.Existing.ProfileId)
                {
                    DetailMode = CollectibleDetail.CollectibleDetailModeData.Contests, PermanentFilters = FiltersOf(slot, maxBoost), DefaultSortName = "Common/BOOST", DefaultCategoryName = "DESIGNATION",
                    CreationData = new() { AllowRotation = true, SelectionMode = SelectionMode.Single, LayerTypes = [LayerType.Boost] },
                },
                SelectCount = 1,
                BlockedCollectibles = draft!.Cards.DistinctBy(static card => card.Id).ToDictionary(static card => card.Id, static _ => int.MaxValue),
            },
            OnComplete = (chosen, _, _) =>
            {
                if (chosen?.Keys.FirstOrDefault() is not { } card) return;
                if (IsFree(card)) Select(card);
                else PopupManager.Instance?.ShowPassive(I2Loc.Get("Contests/PLAYS_ALREADY", card.FullName), 2);
            },
        });
    }
}
