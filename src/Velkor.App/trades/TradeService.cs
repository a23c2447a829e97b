using Velkor.Collectibles;
using Velkor.Profile;
using Velkor.Services;

namespace Velkor.Trade;

public sealed record TradeData
{
    public string Id { get; init; } = "";
    public string? TradeStateId { get; init; }
    public string? TradeState { get; init; }
    public string? FromId { get; init; }
    public DateTime? ExpiresAt { get; init; }
    public List<TradeCommentData>? Comments { get; init; }
    public List<UnopenableCollectibleDefinitionDTO>? BinderDefinitions { get; init; }
    public TradeSideData? FromCollectibles { get; init; }
    public TradeSideData? ToCollectibles { get; init; }
    public ProfileData? OtherProfile { get; init; }
}

public sealed record TradeCommentData(string? Comment);

/// <param name="DefinitionIds">How many copies of each card.</param>
public sealed record TradeSideData(Dictionary<string, int>? DefinitionIds);

/// <summary>Trades at the backend.</summary>
public sealed class TradeService : Service<TradeService>
{
    const string Trades = "trading://trades";

    sealed class LatestRequest : PagedRequest
    {
        public LatestRequest()
        {
            PageCount = 20;
            AddSort("modified_at", false);
            AddSort("id", false);
        }
    }

    sealed record TradesAnswer(List<TradeData>? Trades);

    /// <summary>The person's trades, the latest change first.</summary>
    public async Task<ServiceResult<List<TradeModel>>> Find(CancellationToken token) =>
        (await Post<TradesAnswer>(Trades, new LatestRequest(), token)).Select(static found => found.Trades?.ConvertAll(static trade => new TradeModel(trade)));

    public async Task<int?> CountPending(CancellationToken token) => (await Get<CountResponse>(Trades + "/pending_count", token)).Data?.Count;

    /// <param name="operationId">Names the press: the same one makes one offer.</param>
    public Task<ServiceResult<TradeData>> Create(
        string partner, IReadOnlyDictionary<string, int> gives, IReadOnlyDictionary<string, int> asks, string comment, string operationId) =>
        Post<TradeData>(Trades + "/create", new { Comment = comment, ToId = partner, ToDefinitionIds = asks, FromDefinitionIds = gives, OperationId = operationId });

    public Task<ServiceResult<CountResponse>> Accept(TradeModel trade, string operationId) => Answer("accept", trade, operationId);
    public Task<ServiceResult<CountResponse>> Decline(TradeModel trade, string operationId) => Answer("decline", trade, operationId);
    public Task<ServiceResult<CountResponse>> Cancel(TradeModel trade, string operationId) => Answer("cancel", trade, operationId);

    static Task<ServiceResult<CountResponse>> Answer(string how, TradeModel trade, string operationId) =>
        Post<CountResponse>($"{Trades}/{how}", new { FilterFields = new { trade.Id, TradeStateId = trade.StateId }, OperationId = operationId });
}
