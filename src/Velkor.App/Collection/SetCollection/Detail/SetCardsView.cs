using Material.Icons;
using Velkor.Awards;
using Velkor.CollectibleDetail;
using Velkor.Collectibles;
using Velkor.DisplayableItems;
using Velkor.Settings;
using Velkor.Stores;
using Velkor.UI;

namespace Velkor.SetCollection;

/// <summary>The cards of one list with the places that wait, and what one gets for completing it.</summary>
sealed class SetCardsView : Component
{
    Action<bool> settled = null!;
    SetStep? step;
    CardListChoice choice = null!;
    Label title = null!;
    AwardPanel award = null!;
    FilteredPagedRemovableCollectiblesController list = null!;
    SceneObject storeButton = null!, count = null!;

    public WayBack Back { get; private set; } = null!;
    public SceneObject Sheet { get; private set; } = null!;

    /// <param name="settled">Told after somebody has claimed the award, with whether they have got it.</param>
    public static SetCardsView Make(SceneObject parent, Action<bool> settled)
    {
        var item = parent.New("Cards").Fill();
        item.Stacked(Axis.Vertical, Space.Half, new Margins(Space.One, 0, Space.One, 0));
        var made = new SetCardsView { settled = settled };
        var head = item.AddRow(0, new Margins(Space.One, 0, 0, 0), "Head").Asks(height: Space.Six);
        head.Add<BesideProfile>();
        made.Back = WayBack.Make(head);
        made.title = head.AddTitle("", TypeSize.Headline).OneLine();
        made.title.SmallestFontSize = TypeSize.Body;
        made.title.Owner.Asks(0, flexibleWidth: 1);
        var tools = SortFilterView.Make(head, item, "Cards/SEARCH");
        made.award = item.AddAward();
        made.award.Claimed.Add(made.Claim);
        made.count = item.New("Count").Asks(height: 60);
        made.count.AddCount(TypeSize.Body).Owner.Fill(Space.Half, 0, Space.Half, 8);
        made.Sheet = item.AddPaper(PaperCut.Sheet).Asks(0, 0, 1, 1);
        made.AddList(head, tools);
        return item.Add(made);
    }

    void AddList(SceneObject head, SortFilterView tools)
    {
        list = FilteredPagedRemovableCollectiblesController.Make(Sheet, tools);
        var usual = list.Area.Empty;
        list.Area.Empty = () => step?.Variant is { PublishStatus: PublishStatus.coming_soon } ? (MaterialIconKind.CardsOutline, I2Loc.Get("Common/Coming Soon"), "") : usual();
        var cards = list.Cards;
        cards.AddViewModeButton(head);
        cards.KeepViewMode(AppSettings.SetCollectiblesViewMode, [ViewMode.GRID, ViewMode.LIST]);
        cards.CollectibleClicked.Add(pressed => CollectibleDetailInitializationData.Of(cards.List, pressed).Open());
        storeButton = head.AddIconButton(MaterialIconKind.StorefrontOutline, "", FindInStore).Localized("Sets/FIND_IN_STORE").Owner;
        // as soon as one of the cards is for sale
        var data = cards.List.Data;
        data.Changed.Add(changed =>
        {
            for (var index = changed.First; index < changed.End && !storeButton.ActiveSelf; index++)
                if (data.TryGetCachedData(index, out var card) && card.Availability == AvailabilityState.ForSale) storeButton.SetActive(true);
        });
        list.SortFilterChangeSelected.Add(chosen =>
        {
            choice.Keep(chosen);
            choice.ApplyTo(list);
        });
    }

    void FindInStore() => Run(_ => StoreManager.Existing.OpenDynamicStore(step!.Variant!.CardIds));

    /// <summary>Cards lie in their places, and those that are missing are printed there.</summary>
    static CollectibleCreationData CreationData => new()
    {
        AllowRotation = true, ShowNotOwned = ConfigManager.Get(ConfigSection.Config, "MarkSetUnownedCollectibles", true), LayerTypes = [LayerType.Type, LayerType.Count],
    };

    public void Show(SetStep next, bool isOther)
    {
        step = next;
        var variant = next.Variant!;
        title.Text = next.NameOf(variant);
        ShowAward(variant);
        if (!isOther) return;
        storeButton.SetActive(false);
        storeButton.Get<Button>()!.Interactable = FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_STORE) == FeatureState.On;
        choice = CardListChoice.Of(CardListChoice.Sets, variant.Id);
        choice.ApplyTo(list);
        list.Show(variant.CardIds, ProfileManager.Existing.ProfileId, CreationData);
    }

    /// <summary>Some of the cards may have come or gone.</summary>
    public void Renew() => list.Area.Renew();

    void ShowAward(VariantModel variant)
    {
        var model = variant.Awards.FirstOrDefault(static award => award.Status is AwardStatus.Claimable) ?? variant.Awards.FirstOrDefault();
        award.Owner.SetActive(model is not null);
        count.SetActive(model is null or { Status: AwardStatus.Claimable });
        count.GetBelow<CountMeter>(withInactive: true)!.Show(variant.OwnedCollectibleCount, variant.TotalCollectibleCount);
        if (model is null) return;
        var card = model.Redeemable?.Collectibles.Keys.Select(id => step!.Faces.GetValueOrDefault(id)).FirstOrDefault(static card => card is not null);
        var name = card?.SecondaryName is { Length: > 0 } family ? family : card?.PrimaryName;
        var heading = name is null ? model.Title ?? "" : I2Loc.Get("Awards/AWARD_CARD", name);
        var lastCard = model.Status == AwardStatus.Available ? AwardTexts.OfLastCard(variant.OwnedCollectibleCount, variant.TotalCollectibleCount) : null;
        award.Show(heading, lastCard ?? AwardTexts.Of(model), model.Status == AwardStatus.Claimable, model.Redeemable, AwardTexts.CountdownOf(model));
        award.Meter.Show(variant.OwnedCollectibleCount, variant.TotalCollectibleCount);
    }

    void Claim()
    {
        if (step?.Variant?.Awards.FirstOrDefault(static award => award.Status == AwardStatus.Claimable) is not { } model) return;
        Run(async _ =>
        {
            var isTaken = await AwardClaim.Claim(model);
            // the person may have gone on from within what it brings
            if (IsDestroyed) return;
            ShowAward(step.Variant);
            settled(isTaken);
        });
    }
}
