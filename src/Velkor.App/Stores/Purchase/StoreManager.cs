using Velkor.Redemption;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Stores;

/// <summary>
/// Buying, from the press to the celebration. Whatever happens on the way, there is one purchase or none: each press has a name that it keeps until an
/// answer has come, so whoever presses again after a lost answer gets what they have bought already.
/// </summary>
public sealed class StoreManager : StartupSingleton<StoreManager>, IStartupSystemAsync
{
    public Task<bool> StartupAsync() => Task.FromResult(true);

    /// <summary>Shows what is offered that may hold certain cards, or says that there is nothing.</summary>
    public async Task OpenDynamicStore(IReadOnlyList<string> cardIds)
    {
        var found = await Busy.While(() => StoreService.Instance.FetchDynamicStore(cardIds));
        if (!found.IsSuccess)
        {
            PopupManager.Instance?.DisplayServerErrorPopup();
            return;
        }
        var offered = found.Data?.Where(static product => product.IsAvailable).ToList() ?? [];
        if (offered.Count == 0) PopupManager.Instance?.Instantiate(I2Loc.Get("Store/NO_DYNAMIC_PRODUCTS_MESSAGE"), I2Loc.Get("Store/NO_DYNAMIC_PRODUCTS_TITLE"));
        else if (offered.Count == 1) Navigator.Open(LayoutDefinitions.GetProductDetailScreen(new ProductDetailInitializationData(offered[0], ProductDetailInitializationData.StoreType.Dynamic)));
        else Navigator.Open(LayoutDefinitions.GetDynamicStoreScreen(new StoreInitializationData(offered, "Store/LOOK_IN_THESE", cardIds)));
    }

    /// <summary>Sells an offer to the person, with all that has to be asked before. True when it was bought, after everything has been seen.</summary>
    /// <param name="pack">Where what is bought is seen now: its opening begins there.</param>
    /// <param name="isConfirmed">The person has seen what it is and what it costs, and has said yes.</param>
    /// <param name="buy">Asks the server, and sends the name of the press: for what is sold elsewhere than in the store.</param>
    public async Task<bool> Purchase(StoreItem item, ProductDetailInitializationData.StoreType from, string source = StoreService.PurchaseSourceStore, Thing? pack = null,
        Func<string, Task<ServiceResult<PurchaseResponse>>>? buy = null, bool isConfirmed = false)
    {
        Track("store.purchase_clicked", item, from);
        if (item.IsIap)
        {
            var paid = await IapManager.Existing.Buy(new PaidGoods(item.Cost.IapCode!, ProductPlace.GoodsOf(item), PictureOf(item) ?? pack?.Address,
                Count: (analytics, price) => analytics.TrackStoreIAP(item.CategoryId, item.ProductId, item.Id, price)));
            if (paid is not null) await Complete(item, paid, pack);
            return paid is not null;
        }
        if (item.RequiresPurchaseConfirmation)
        {
            // what may have been bought already is asked for again, whatever is left by now
            if (!NetworkUtility.IsUnanswered(PressOf(item)) && !PreverifyPurchase(item.Cost)) return false;
            var popup = isConfirmed ? null : PopupManager.Instance?.Instantiate(new PopupData
            {
                title = I2Loc.Get("Store/PURCHASE_CONFIRMATION_TITLE"), message = I2Loc.Get("Store/PURCHASE_CONFIRMATION_MESSAGE", ProductPlace.GoodsOf(item), ProductPlace.TextOf(item.Cost)),
                cancelText = I2Loc.Get("Common/Cancel"), thing = PictureOf(item) ?? pack?.Address ?? (item.Redeemable.Coins > 0 ? URLs.GetStoreProductImageUrl("coins-2") : null),
            });
            var isWanted = isConfirmed || (popup is not null && await popup.Ended == PopupEnd.Confirmed);
            Track(isWanted ? "store.purchase_confirmed" : "store.purchase_cancelled", item, from);
            if (!isWanted) return false;
        }
        return await AttemptPurchase(item, buy ?? (press => StoreService.Instance.Purchase(item, source, press)), pack);
    }

    /// <summary>Each size of pack looks like itself, also where one product has several.</summary>
    static string? PictureOf(StoreItem item) => URLs.GetFullSizePackImageUrl(item.Redeemable.PackDefinitions.Values.FirstOrDefault()?.Image);

    /// <summary>Whether the person has enough coins and gems. Says what is missing, and where there is more.</summary>
    public static bool PreverifyPurchase(CurrencyCostData? cost)
    {
        if (cost is null || ProfileManager.Instance?.Current is not { } own) return false;
        var (currency, missing) = cost.Gems > own.Gems ? (CurrencyType.Gems, cost.Gems - own.Gems) : (CurrencyType.Coins, cost.Coins - own.Coins);
        if (missing <= 0) return true;
        PopupManager.Instance?.InstantiateGetMoreCurrencyPopup(missing, currency, CurrencyExpenseType.PURCHASE);
        return false;
    }

    /// <summary>Says why a payment failed. Whoever has just spent their coins or gems on another device reads what is missing.</summary>
    public static async Task TellFailure(ServiceResult answer, CurrencyCostData cost, IReadOnlyDictionary<int, string> refusals)
    {
        if (answer.ServerCode == ErrorCodes.CURRENCY)
        {
            await Busy.While(static () => ProfileManager.Existing.RefreshCurrentProfile(tellsFailure: false));
            if (!PreverifyPurchase(cost)) return;
        }
        PopupManager.Instance?.DisplayServerErrorPopup(answer, refusals);
    }

    static string PressOf(StoreItem item) => $"buy {item.Id}";

    async Task<bool> AttemptPurchase(StoreItem item, Func<string, Task<ServiceResult<PurchaseResponse>>> buy, Thing? pack)
    {
        var answer = await Busy.While(() => NetworkUtility.Press(PressOf(item), buy));
        if (answer.HasData)
        {
            await Complete(item, answer.Data, pack);
            return true;
        }
        if (answer.IsRefused) await TellRefusal(item, answer.Error?.Reason);
        else
        {
            if (answer.Error is null) IapManager.TellFailure(FailReason.None);
            else PopupManager.Instance?.DisplayServerErrorPopup(answer);
            // the purse tells whether it was bought
            RoutineManager.Start(static _ => ProfileManager.Existing.RefreshCurrentProfile(tellsFailure: false));
        }
        return false;
    }

    /// <summary>Nothing was taken: what the person has seen was no longer so, since others buy too, and they themselves elsewhere.</summary>
    static async Task TellRefusal(StoreItem item, string? reason)
    {
        if (reason is "sold_out" or "limit" or "expired")
        {
            GlobalEventDispatcher.Existing.dispatcher.Dispatch(new ProductSoldOutEvent(item));
            var (message, title) = reason == "limit" ? ("Store/LIMIT_REACHED_MESSAGE", "Store/LIMIT_REACHED") : ("Store/NOT_OFFERED_ANY_MORE", "Store/SOLD_OUT");
            PopupManager.Instance?.Instantiate(I2Loc.Get(message), I2Loc.Get(title));
            return;
        }
        await Busy.While(() => ProfileManager.Existing.RefreshCurrentProfile(tellsFailure: false));
        if (PreverifyPurchase(item.Cost)) IapManager.TellFailure(FailReason.Kelta_ProductUnavailable);
    }

    static async Task Complete(StoreItem item, PurchaseResponse answer, Thing? pack)
    {
        Sounds.Play(Sound.Till);
        if (!item.Cost.Free && !item.IsIap)
            AnalyticsManager.Instance?.Purchase(item.Id, item.Cost.Coins > 0 ? "coins" : "gems", item.Cost.Coins > 0 ? item.Cost.Coins : item.Cost.Gems);
        if (answer.PurchaseCount != 0) item.UserPurchaseCount = answer.PurchaseCount;
        GlobalEventDispatcher.Existing.dispatcher.Dispatch(new ProductPurchasedEvent(item));
        // the picture of a product shows one of its sizes
        if (PictureOf(item) is { } own) pack.Live()?.Show(own);
        await RedemptionAcquisitionHelper.AcquireAsync(answer.RedemptionResponse, pack: pack);
    }

    static void Track(string eventKey, StoreItem item, ProductDetailInitializationData.StoreType from) =>
        AnalyticsManager.Instance?.TrackStoreEvent(eventKey, item.CategoryId, item.ProductId, $"{from}", item.Id);
}
