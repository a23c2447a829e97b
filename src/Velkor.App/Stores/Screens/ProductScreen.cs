using Velkor.Collectibles;
using Velkor.Redemption;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Stores;

/// <summary>One product: the pack before cards that may be in it, what it brings, how likely, and its offers.</summary>
public sealed class ProductScreen : Component
{
    const float StageHeight = 430, PackWidth = 266, PackHeight = 399, CardWidth = 190;
    const int MostCards = 6;

    ProductDetailInitializationData opened = null!;
    ContentArea area = null!;
    Thing? pack;

    public static void Build(SceneObject screen, ProductDetailInitializationData opened)
    {
        screen.AddRoom(URLs.GetStoreProductImageUrl(opened.Product.Data.Image), lampY: 0.2f);
        var made = screen.Add<ProductScreen>();
        made.opened = opened;
        made.area = ContentArea.Page(screen, made.Fetch, made.Fill);
    }

    protected override void OnEnable() => this.HearWhileActive<ProductSoldOutEvent>(OnSoldOut);

    void OnSoldOut(ProductSoldOutEvent _) => area.Reload();

    // what is left and what it costs may have changed since the shelf was seen
    async Task<ServiceResult<Shown>> Fetch(CancellationToken token)
    {
        var answer = await StoreService.Instance.FetchProducts([opened.Product.Id], token);
        if (!answer.HasData) return answer.With<Shown>(null);
        var product = answer.Data.Count > 0 ? answer.Data[0] : null;
        var cards = product is null ? [] : await CardsOf(product, token);
        return answer.With(new Shown(product, cards));
    }

    /// <summary>One card of each version, the rarest first.</summary>
    static async Task<IReadOnlyList<CollectibleModel>> CardsOf(Product product, CancellationToken token)
    {
        var ids = product.StoreItems.SelectMany(static item => item.Redeemable.PackDefinitions.Values)
            .SelectMany(static pack => pack.OddsBuckets ?? []).OrderBy(static bucket => bucket.bucketEntryOdds)
            .Select(static bucket => bucket.cards?.Find(static card => !card.soldOut)?.id).OfType<string>().Distinct().Take(MostCards).ToList();
        if (ids.Count == 0 || CollectibleManager.Instance is not { } manager) return [];
        var found = await NetworkUtility.Insist(() => manager.FetchCollectiblesById(ids, null, token));
        return found.Data is { } cards ? [.. cards.Values] : [];
    }

    void Fill(SceneObject page, Shown shown)
    {
        if (shown.Product is not { } product)
        {
            page.AddNotice(Material.Icons.MaterialIconKind.Storefront, I2Loc.Get("Store/SOLD_OUT"), I2Loc.Get("Store/NO_PRODUCT_FOUND"));
            return;
        }
        AddStage(page, product, shown.Cards);
        page.AddHeadline(product.Data.Name ?? "", 60);
        if (product.Data.Description is { Length: > 0 } words) page.AddQuietText(words, TypeSize.Body);
        if (product.Data.ExpirationDate is { } end)
            AddTicket(page).Add(new TimerView { DefaultColor = Theme.Paper.Bad }).StartTimer(end, I2Loc.Get("Store/ENDS_IN"), I2Loc.Get("Common/Expired"), product.IsExpired ? null : area.Reload);
        foreach (var item in product.StoreItems) AddOffer(page, product, item);
        AddContents(page, product, shown.Cards);
        ProductLinks.Add(page, product.Data);
    }

    static SceneObject AddTicket(SceneObject page)
    {
        var row = page.AddRow(name: "Time");
        row.Get<StackGroup>()!.Align = Point.Left;
        return row.AddNote("").Owner;
    }

    /// <summary>What an offer brings and how likely; where there is a choice, of one at a time.</summary>
    static void AddContents(SceneObject page, Product product, IReadOnlyList<CollectibleModel> cards)
    {
        var items = product.StoreItems;
        var tabs = items.Count > 1 ? TabBar.Make(page) : null;
        var contents = page.AddColumn(Space.OneAndHalf, name: "Contents").Asks(width: 0);
        if (tabs is null)
        {
            if (items.Count > 0) Show(0);
            return;
        }
        tabs.TabSelectedCallback = Show;
        // whoever comes back from a card, or from home, finds the same one
        tabs.Init(Math.Max(0, items.ToList().IndexOf(ChosenOffer.Of(product)!)), [.. items.Select(static item => new TabItem(item.Data.DpmLabel is { } label ? I2Loc.Get($"DPM/{label}") : NameOf(item)))]);

        void Show(int index)
        {
            ChosenOffer.Keep(items[index]);
            contents.Clear();
            var reward = items[index].Redeemable;
            // a single pack has been seen above, and what comes with it is told beside its price
            if (reward.NumUniqueItems - Convert.ToInt32(reward.HasXP) > 1) contents.AddReward(200).Show(reward);
            if (reward.PackDefinitions.Values.FirstOrDefault() is { } pack) OddsList.Make(contents, pack, cards);
        }
    }

    void AddStage(SceneObject page, Product product, IReadOnlyList<CollectibleModel> cards)
    {
        var stage = page.New("Stage").Asks(height: StageHeight);
        for (var i = 0; i < cards.Count; i++)
        {
            var side = i - (cards.Count - 1) / 2f;
            var place = stage.New("Card").Laid(Point.Centre, CardWidth, CardWidth * CardPlace.Shape, side * 124, -Math.Abs(side) * 18 + 20, side * 9);
            place.AddCardPlace(CardWidth).Show(cards[i]);
        }
        pack = stage.AddThing(URLs.GetStoreProductImageUrl(product.Data.Image), PackWidth, PackHeight, Point.Centre, above: 24);
        pack.Grey = product.IsAvailable ? 0 : 0.85f;
        ProductPlace.AddSticker(stage, product, 112, Point.Centre, 150, 150);
    }

    // what is left is told anew when everything has been seen, not while the pack rises
    void Buy(StoreItem item) => Run(async _ =>
    {
        if (await StoreManager.Existing.Purchase(item, opened.Type, pack: pack)) area.RenewTaken();
    });

    void AddOffer(SceneObject page, Product product, StoreItem item)
    {
        var row = page.AddRow(Space.One, name: "Offer");
        row.Get<StackGroup>()!.Align = Point.Left;
        var words = row.AddColumn(2, name: "Words").Asks(0, flexibleWidth: 1);
        words.Get<StackGroup>()!.Align = Point.Left;
        if (product.StoreItems.Count > 1) words.AddText(NameOf(item), weight: Kit.Bold).OneLine();
        if (item.Redeemable.PackDefinitions.Values.FirstOrDefault() is { } pack)
            words.AddQuietText(item.Redeemable.HasXP ? $"{pack.CardCountDisplay}, {I2Loc.Get("Awards/XP", $"{item.Redeemable.XP}")}" : pack.CardCountDisplay);
        foreach (var line in LimitsOf(item)) words.AddQuietText(line);
        var canBuy = !product.IsExpired && item.IsAvailable;
        var button = row.AddButton("", () => Buy(item), item == product.StoreItems[0] ? ButtonLook.Main : ButtonLook.Paper);
        button.Owner.Asks(width: 350, height: 96);
        button.SetText(canBuy ? I2Loc.Get("Store/BUY") : I2Loc.Get(product.IsExpired ? "Store/SOLD_OUT" : item.ReasonItIsGone));
        button.Interactable = canBuy;
        if (!canBuy) return;
        button.Label = $"{I2Loc.Get("Store/BUY")} {ProductPlace.TextOf(item.Cost)}";
        ProductPlace.AddPrice(button.Owner.Themed(Theme.Paper), item.Cost, TypeSize.Title);
    }

    internal static string NameOf(StoreItem item) =>
        item.Data.DpmLabel is { } label && I2Loc.Get($"Store/TIER_{label}") is { Length: > 0 } name ? name
        : item.Redeemable.PackDefinitions.Values.FirstOrDefault()?.Title ?? "";

    /// <summary>How many are left, for everybody and for the person.</summary>
    internal static IEnumerable<string> LimitsOf(StoreItem item)
    {
        if (item.Redeemable.ShowCount) yield return $"{I2Loc.Get("Store/STORE_ITEMS_REMAINING")} {item.Redeemable.RemainingCount}";
        if (item.Data.PurchaseLimit > 0 && item.IsAvailable) yield return I2Loc.GetPlural(item.IsLooseCard ? "Store/PURCHASES_REMAINING_TODAY" : "Store/PURCHASES_REMAINING", item.Data.PurchaseLimit - item.UserPurchaseCount);
    }

    sealed record Shown(Product? Product, IReadOnlyList<CollectibleModel> Cards);
}
