using System.Globalization;

namespace Velkor;

/// <summary>What something costs in real money: the product's code at the store, and the price as the store writes it.</summary>
public readonly record struct IapPrice(string IapCode, string IsoCurrencyCode, string CurrencyAmount);

/// <summary>Money, coins and gems.</summary>
public sealed partial class AnalyticsManager
{
    const string IapEvent = "__iap__";

    public void TrackStoreIAP(string categoryId, string productId, string storeItemId, IapPrice price) =>
        TrackIap(productId, price, ("category_id", categoryId), ("product_id", productId), ("store_item_id", storeItemId));

    public void TrackProgressionIAP(string progressionId, IapPrice price) => TrackIap(progressionId, price, ("progression_id", progressionId));

    public void TrackCampaignItemIAP(string storeItemId, string journeyId, string objectiveId, string tierId, IapPrice price) =>
        TrackIap(storeItemId, price,
            ("store_item_id", storeItemId), ("journey_id", journeyId), ("objective_id", objectiveId), ("tier_id", tierId));

    void TrackIap(string id, IapPrice price, params ReadOnlySpan<(string Key, string Value)> details)
    {
        foreach (var (key, value) in details) TrackSetEventValue(IapEvent, key, value);
        TrackSetEventValue(IapEvent, "pk", price.IapCode);
        TrackSetEventValue(IapEvent, "pn", id);
        TrackSetEventValue(IapEvent, "pcc", price.IsoCurrencyCode);
        TrackSetEventValue(IapEvent, "pq", "1");
        TrackSetEventValue(IapEvent, "pp", price.CurrencyAmount);
        TrackEvent(IapEvent);
    }

    /// <summary>Something was bought for real money. The receipt itself is nobody's business here.</summary>
    public void Iap(string transactionId, string productId, string currency, double productPrice) =>
        Track("purchase", "currency", currency, "transaction_id", transactionId, "value", Format(productPrice), "item_id", productId);

    /// <summary>Coins or gems were spent.</summary>
    public void Purchase(string item, string currency, int cost) =>
        Track("spend_virtual_currency", "virtual_currency_name", currency, "value", cost.ToString(CultureInfo.InvariantCulture), "item_name", item);

    /// <summary>Somebody was given coins or gems.</summary>
    public void CurrencyGiven(string currency, int amount) =>
        Track("earn_virtual_currency", "virtual_currency_name", currency, "value", amount.ToString(CultureInfo.InvariantCulture));

    /// <param name="storeType">Where the product was seen: the name of the store's kind.</param>
    public void TrackStoreEvent(string eventKey, string categoryId, string productId, string storeType, string storeId,
        IReadOnlyDictionary<string, string?>? existingMetadata = null) =>
        Track(eventKey, existingMetadata, "product_id", productId, "category_id", categoryId, "store_id", storeId,
            "is_dynamic_store", (storeType == "Dynamic").ToString(), "store_type", storeType);
}
