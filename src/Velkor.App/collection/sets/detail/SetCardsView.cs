using Material.Icons;
using Velkor.Awards;
using Velkor.CollectibleDetail;
using Velkor.Collectibles;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Collections;

/// <summary>The cards of one list with the places that wait, and what one gets for completing it.</summary>
sealed class SetCardsView : Component
{
    const int CardsOnPage = 60;
    const float SmallestCard = 150, NameHeight = 62;

    readonly Dictionary<SceneObject, CollectibleController> shown = [];
    Action claimed = null!;
    SetStep? step;
    SetListChoice choice = null!;
    string search = "";
    Label title = null!;
    AwardPanel award = null!;
    ContentArea area = null!;
    LongList<CollectibleModel> list = null!;
    Searchbar searchbar = null!;
    SceneObject filterMark = null!, storeButton = null!, count = null!;

    public WayBack Back { get; private set; } = null!;
    public SceneObject Sheet { get; private set; } = null!;

    public static SetCardsView Make(SceneObject parent, Action claimed)
    {
        var item = parent.New("Cards").Fill();
        item.Stacked(Axis.Vertical, Space.Half, new Margins(Space.One, 0, Space.One, 0));
        var made = new SetCardsView { claimed = claimed };
        made.AddHead(item);
        made.award = item.AddAward();
        made.award.Claimed.Add(made.Claim);
        made.count = item.New("Count").Asks(height: 60);
        made.count.AddCount(TypeSize.Body).Owner.Fill(Space.Half, 0, Space.Half, 8);
        made.Sheet = item.AddPaper(PaperCut.Sheet).Asks(0, 0, 1, 1);
        made.area = ContentArea.Pages(made.Sheet, CardsOnPage, made.Fetch, content => content.AddLongGrid<CollectibleModel>(SmallestCard,
            static width => MathF.Round(width * CardPlace.Shape) + NameHeight, BuildCell, made.Fill, made.Empty, Space.One, new Margins(22)), out made.list);
        made.area.Empty = () => (MaterialIconKind.CardsOutline, I2Loc.Get("Cards/No Cards"), made.step?.Variant?.PublishStatus == PublishStatus.coming_soon ? I2Loc.Get("Common/Coming Soon") : I2Loc.Get("Cards/NOTHING_FITS"));
        return item.Add(made);
    }

    void AddHead(SceneObject item)
    {
        var row = item.AddRow(0, name: "Head").Asks(height: Space.Six);
        Back = WayBack.Make(row);
        title = row.AddTitle("", TypeSize.Headline).OneLine();
        title.SmallestFontSize = TypeSize.Body;
        title.Owner.Asks(0, flexibleWidth: 1);
        row.AddIconButton(MaterialIconKind.Magnify, "", () =>
        {
            searchbar.Owner.SetActive(true);
            searchbar.Activate();
        }).Localized("Cards/SEARCH");
        var filter = row.AddIconButton(MaterialIconKind.TuneVariant, "", OnSortFilter).Localized("Popups/SORT_AND_FILTER");
        filterMark = filter.Owner.AddPanel("Mark", Theme.Of(row).AccentLine, 10).At(Point.TopRight, 20, 20, -14, -14);
        storeButton = row.AddIconButton(MaterialIconKind.StorefrontOutline, "", static () => Navigator.Open(LayoutDefinitions.GetStoreScreen(), clearStack: true)).Localized("Sets/FIND_IN_STORE").Owner;
        searchbar = Searchbar.Make(item, I2Loc.Get("Cards/SEARCH"));
        searchbar.OnValueSet.Add(text =>
        {
            if (text == search) return;
            search = text;
            area.Reload();
        });
        searchbar.OnDeselect.Add(() => searchbar.Owner.SetActive(searchbar.Text != ""));
        searchbar.Owner.SetActive(false);
    }

    public void Show(SetStep next, bool isOther)
    {
        step = next;
        var variant = next.Variant!;
        title.Text = next.NameOf(variant);
        ShowAward(variant);
        if (!isOther) return;
        choice = SetListChoice.Of(variant.Id);
        search = "";
        searchbar.Clear(silent: true);
        searchbar.Owner.SetActive(false);
        storeButton.SetActive(false);
        area.Reload();
    }

    void ShowAward(VariantModel variant)
    {
        var model = variant.Awards.FirstOrDefault(static award => award.Status is AwardStatus.Claimable) ?? variant.Awards.FirstOrDefault();
        award.Owner.SetActive(model is not null);
        count.SetActive(model is null || model.Status is AwardStatus.Claimed or AwardStatus.Claimable);
        count.GetBelow<CountMeter>(withInactive: true)!.Show(variant.OwnedCollectibleCount, variant.TotalCollectibleCount);
        if (model is null) return;
        var card = model.Redeemable?.Collectibles.Keys.Select(id => step!.Faces.GetValueOrDefault(id)).FirstOrDefault(static card => card is not null);
        var name = card?.SecondaryName is { Length: > 0 } family ? family : card?.PrimaryName;
        var heading = name is null ? model.Title ?? "" : I2Loc.Get("Awards/AWARD_CARD", name);
        award.Show(heading, AwardTexts.Of(model), model.Status == AwardStatus.Claimable, model.Redeemable);
        award.Meter.Show(variant.OwnedCollectibleCount, variant.TotalCollectibleCount);
        award.ShowCard(card);
    }

    void Claim()
    {
        if (step?.Variant?.Awards.FirstOrDefault(static award => award.Status == AwardStatus.Claimable) is not { } model) return;
        Run(async _ =>
        {
            if (await AwardClaim.Claim(model)) claimed();
        });
    }

    void OnSortFilter() => PopupManager.Existing.InstantiateSortFilterPopup(choice.Model, (chosen, unchanged) =>
    {
        if (unchanged || IsDestroyed) return;
        choice.Keep(chosen);
        area.Reload();
    });

    async Task<ServiceResult<PageOf<CollectibleModel>>> Fetch(int page, CancellationToken token)
    {
        if (step?.Variant is not { CardIds.Count: > 0 } variant) return ServiceResult.Success.With<PageOf<CollectibleModel>>(null);
        filterMark.SetActive(choice.IsFiltering);
        var found = await CollectibleManager.Existing.GetCollectiblesWithCount(choice.RequestFor(variant.CardIds, search, page, CardsOnPage), token);
        if (found.HasData && found.Data.Things.Any(static card => card.Availability == AvailabilityState.ForSale)) storeButton.SetActive(true);
        return found;
    }

    static void BuildCell(SceneObject cell)
    {
        cell.New("Place").Fill(0, 0, 0, NameHeight);
        var name = cell.AddText("", TypeSize.Small);
        (name.Style, name.MaxLines, name.Overflow, name.Place) = (name.Style with { LineHeight = 1.08f }, 2, Engine.Text.TextOverflow.Ellipsis, TextPlace.Top);
        name.Owner.Name = "Name";
        name.Owner.Bottom(NameHeight - 10);
    }

    void Fill(SceneObject cell, CollectibleModel card)
    {
        Empty(cell);
        var name = cell.Find("Name")!.Get<Label>()!;
        name.Text = card.FullName;
        name.Color = card.MyOwnedCount > 0 ? Theme.Paper.Text : Theme.Paper.QuietText;
        if (CollectibleFactory.Existing.Create(card, SetListChoice.CreationData, cell.Find("Place")!) is not { } made) return;
        shown[cell] = made;
        if (card.MyOwnedCount == 0) made.LayerController?.SetEnabledLayers([]);
        made.OnTap = tapped => CollectibleDetailInitializationData.Of(list, tapped.Model!).Open();
    }

    void Empty(SceneObject cell)
    {
        if (shown.Remove(cell, out var card)) CollectibleFactory.Instance?.Destroy(card);
    }
}
