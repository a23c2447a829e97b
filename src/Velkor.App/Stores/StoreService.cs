using Velkor.Redemption;
using Velkor.Services;

namespace Velkor.Stores;

/// <param name="PurchaseCount">How often the person has bought this now.</param>
/// <param name="RedemptionResponse">What it has brought.</param>
public sealed record PurchaseResponse(int PurchaseCount, RedemptionResponseData? RedemptionResponse);

/// <summary>What the payment service knows: prices in cents, what the purse of play money holds, and what was paid and not delivered.</summary>
public sealed record PaymentsResponse(int Purse, DateTime? MoreAt, List<PaymentProduct>? Products, List<UndeliveredPayment>? Undelivered);
public sealed record PaymentProduct(string Code, int Price);
public sealed record UndeliveredPayment(string Token, string Code);
public sealed record PaidResponse(string Token, int Purse);

/// <summary>The store at the backend.</summary>
public sealed class StoreService : Service<StoreService>
{
    public const string TypeFront = "store_front", TypeCurrency = "currency", DynamicTypeCard = "card", PurchaseSourceStore = "store";

    public async Task<ServiceResult<Store>> FetchStore(string type, CancellationToken token = default) =>
        (await Post<StoreData>("store://store", new StoreRequest(type), token)).Select(static data => new Store(data));

    /// <summary>What is offered for home.</summary>
    public async Task<ServiceResult<List<Product>>> FetchDPM(CancellationToken token = default) => Made(await Get<ProductsData>("store://direct_purchase_showcase", token));

    /// <summary>What else of the store is shown at home.</summary>
    public async Task<ServiceResult<List<Product>>> FetchShowcaseProducts(CancellationToken token = default) => Made(await Post<ProductsData>("store://showcase_products", token: token));

    public async Task<ServiceResult<List<Product>>> FetchProducts(IEnumerable<string> ids, CancellationToken token = default) =>
        Made(await Post<ProductsData>("store://products/find_by_id_for_profile", new IdsRequest("id", ids) { WithPacks = true }, token));

    /// <summary>Products that may hold one of the cards.</summary>
    public async Task<ServiceResult<List<Product>>> FetchDynamicStore(IEnumerable<string> cardIds, CancellationToken token = default)
    {
        var request = new IdsRequest("collectible_ids", cardIds);
        request.FilterFields["collectible_type"] = DynamicTypeCard;
        return Made(await Post<ProductsData>("store://dynamic_store/find", request, token));
    }

    /// <param name="operationId">Names the press that began this: the same one never buys twice.</param>
    public Task<ServiceResult<PurchaseResponse>> Purchase(StoreItem item, string source, string operationId) => Post<PurchaseResponse>("store://purchase", new
    {
        Platform = "android", item.CategoryId, item.ProductId, StoreItemId = item.Id, Source = source, OperationId = operationId,
    });

    /// <summary>Fetches what was paid. The same payment brings it once.</summary>
    public Task<ServiceResult<PurchaseResponse>> Deliver(UndeliveredPayment payment) => Post<PurchaseResponse>("store://purchase", new
    {
        Platform = "android", StoreItemId = payment.Code,
        Receipt = new Dictionary<string, string> { ["purchaseId"] = payment.Token, ["purchaseToken"] = payment.Token },
    });

    public Task<ServiceResult<PaymentsResponse>> FindPayments() => Post<PaymentsResponse>("payments://payments/find");
    public Task<ServiceResult<PaidResponse>> Pay(PaidGoods goods, string operationId) =>
        Post<PaidResponse>("payments://payments/pay", new { goods.Code, goods.Purpose, OperationId = operationId });

    static ServiceResult<List<Product>> Made(ServiceResult<ProductsData> answer) => answer.Select(static data =>
        (data.Products ?? data.ShowcaseProducts ?? []).Select(product => new Product(product, "", data.PackDefinitions, data.StoreProfileData?.PurchaseCounts)).ToList());

    sealed class StoreRequest : Request
    {
        public StoreRequest(string type) => HasAny("type_ids", [type]);
    }

    sealed class IdsRequest : Request
    {
        public IdsRequest(string field, IEnumerable<string> ids) => FilterFields[field] = ids.ToList();
        public bool WithPacks { get; init; }
    }
}
