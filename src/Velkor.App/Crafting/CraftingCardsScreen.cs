using Velkor.Collectibles;
using Velkor.Collection;
using Velkor.DisplayableItems;

namespace Velkor.Crafting;

/// <param name="Craft">What the cards are for.</param>
public sealed record CraftingCardsData(Craft Craft);

/// <summary>The person's cards that fit a craft, and below them the plate into which they go.</summary>
sealed class CraftingCardsScreen(CraftingCardsData opened) : ScreenControllerBase, IEditableInitializer
{
    /// <summary>Enough for every craft: of what people have many, this many kinds.</summary>
    const int MostLookedAt = 100;

    static readonly IReadOnlyList<LayerType> signs = [LayerType.Count, LayerType.Status, LayerType.Type, LayerType.Restricted, LayerType.Selection];

    Craft Craft => opened.Craft;

    CollectiblesSelectionController? choice;
    CraftTray tray = null!;
    bool isDone;
    IReadOnlyDictionary<CollectibleModel, int> chosen = new Dictionary<CollectibleModel, int>();

    public static void Build(SceneObject screen, CraftingCardsData opened) => screen.Add(new CraftingCardsScreen(opened));

    protected override void OnStart()
    {
        choice = Owner.New("Cards").Fill(0, 0, 0, CraftTray.Height).Add(new CollectiblesSelectionController { GoesBack = static () => NavigateBack() });
        tray = CraftTray.Make(Owner, Craft, AutoSelect, static () => NavigateBack(), Confirm);
        choice.OnSelectionChanged += Show;
        choice.Binder.SearchEvent.Add(text => tray.CanAutoSelect = text == "");
        Run(_ => choice.SelectCollectiblesAsync(new CollectiblesSelectionData
        {
            InitializationData = new CollectionInitializationData(ScreenTypes.FUSION, ProfileManager.Existing.ProfileId)
            {
                PermanentFilters = Filters, DefaultSortName = "Common/Duplicates", DefaultCategoryName = "VERSION", DetailMode = CollectibleDetail.CollectibleDetailModeData.Fusion, RetainCategoryFilterKey = true,
                PageCount = Math.Max(50, Craft.Required), CreationData = new()
                {
                    AllowRotation = true, LayerTypes = signs, LeavesOwner = true, ShowNotOwned = ConfigManager.Get(ConfigSection.Config, "MarkCraftingUnownedCollectibles", false),
                },
            },
            SelectCount = Craft.Required, TitleKey = "NavMenu/FUSION",
        }));
    }

    Dictionary<string, object?> Filters
    {
        get
        {
            var filters = new Dictionary<string, object?>();
            if (Craft.Parallels.Count > 0) filters["parallel_id"] = Craft.Parallels;
            if (Craft.Tags.Count > 0) filters["tags"] = Craft.Tags;
            filters["year"] = Craft.Years;
            filters["is_award"] = false;
            return filters;
        }
    }

    void Show(IReadOnlyDictionary<CollectibleModel, int> cards)
    {
        chosen = cards;
        tray.Show(cards);
    }

    void AutoSelect() => Run(async token =>
    {
        if (chosen.Count > 0)
        {
            choice!.SetSelectedItems(null);
            return;
        }
        var found = await Busy.While(() => CollectibleManager.Existing.GetCollectiblesAsync(
            Filters, [new() { ["duplicates"] = false }], CollectionMode.UNLOCKED, "", ProfileManager.Existing.ProfileId, 1, MostLookedAt, token));
        if (found is null) return;
        choice!.SetSelectedItems(SpareCards.Choose(found, Craft.Required));
        tray.GoOn();
    });

    void Confirm() => Run(async _ =>
    {
        var popup = PopupManager.Instance?.Open<CraftingConfirmationPopup>(PopupKind.CraftingConfirmation, popup => popup.Show(Craft, chosen));
        if (popup is null || await popup.Ended != PopupEnd.Confirmed) return;
        isDone = true;
        NavigateBack();
    });

    public Task<bool> TryHaltAsync() => isDone || choice is null ? Task.FromResult(true) : choice.MayLose();
}

/// <summary>Chooses cards that are missed least.</summary>
static class SpareCards
{
    /// <summary>Always one of those of which there are most, so that only copies come last. What must be kept isn't touched.</summary>
    public static IReadOnlyDictionary<CollectibleModel, int> Choose(IReadOnlyList<CollectibleModel> cards, int count)
    {
        var chosen = new Dictionary<CollectibleModel, int>();
        int LeftOf(CollectibleModel card) => card.OwnedCount - chosen.GetValueOrDefault(card);
        for (; count > 0; count--)
        {
            var next = cards.Where(card => LeftOf(card) > card.RestrictedCount).MaxBy(LeftOf);
            if (next is null) break;
            chosen[next] = chosen.GetValueOrDefault(next) + 1;
        }
        return chosen;
    }
}
