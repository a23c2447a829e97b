using Velkor.Collectibles;
using Velkor.Profile;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Trade;

public sealed record TradeData
{
    public string Id { get; init; } = "";
    public string? TradeStateId { get; init; }
    public string? TradeState { get; init; }
    public string? FromId { get; init; }
    public DateTime? ExpiresAt { get; init; }
    public DateTime? ModifiedAt { get; init; }
    public List<TradeCommentData>? Comments { get; init; }
    public List<UnopenableCollectibleDefinitionDTO>? BinderDefinitions { get; init; }
    public TradeSideData? FromCollectibles { get; init; }
    public TradeSideData? ToCollectibles { get; init; }
    public ProfileData? OtherProfile { get; init; }
    public int? Rating { get; init; }
}

/// <param name="Commenter">The id of their profile.</param>
public sealed record TradeCommentData(string? Comment, string? Commenter, DateTime CreatedAt, bool Flagged = false);

/// <param name="DefinitionIds">How many copies of each card.</param>
public sealed record TradeSideData(Dictionary<string, int>? DefinitionIds);

/// <summary>Trades at the backend.</summary>
public sealed class TradeService : Service<TradeService>
{
    public const int TRADE_PAGE_COUNT = 20;

    const string Trades = "trading://trades";

    /// <summary>What changes while somebody turns the pages is left out, so that nothing moves on those that come.</summary>
    sealed class TradeInfoRequest : PagedRequest
    {
        public TradeInfoRequest(TradeFilter filter, DateTimeOffset until, int page)
        {
            (Page, PageCount) = (page, TRADE_PAGE_COUNT);
            var me = ProfileManager.Existing.ProfileId;
            if (filter.Received) AddOrFilter("to_id", me);
            if (filter.Sent) AddOrFilter("from_id", me);
            AddFilter("trade_state", filter.StateNames);
            AddLessThanOrEqualFilter("modified_at", until.ToUnixTimeSeconds() + 1);
            AddSort("modified_at", false);
            AddSort("id", false);
        }
    }

    sealed record TradesAnswer(List<TradeData>? Trades, int? TotalCount);

    /// <summary>A page of the person's trades, the latest change first.</summary>
    public async Task<ServiceResult<PageOf<TradeModel>>> Find(TradeFilter filter, DateTimeOffset until, int page, CancellationToken token) =>
        (await Post<TradesAnswer>(Trades, new TradeInfoRequest(filter, until, page), token))
        .Select(static found => new PageOf<TradeModel>(found.Trades?.ConvertAll(static trade => new TradeModel(trade)) ?? [], found.TotalCount));

    public async Task<ServiceResult<TradeModel>> FindOne(string id, CancellationToken token) =>
        (await Post<TradeData>(Trades, new { FilterFields = new { Id = id } }, token)).Select(static trade => new TradeModel(trade));

    public async Task<int?> CountPending(CancellationToken token) => (await Get<CountResponse>(Trades + "/pending_count", token)).Data?.Count;

    /// <param name="press">Names the press: the same one makes one offer.</param>
    public Task<ServiceResult<TradeData>> Create(TradeModel trade, string press) => Post<TradeData>(Trades + "/create", new
    {
        Comment = trade.Comments.FirstOrDefault()?.Comment ?? "", ToId = trade.Other.Id,
        ToDefinitionIds = Counts(trade.Theirs), FromDefinitionIds = Counts(trade.Mine), OperationId = press,
    });

    /// <summary>Suggests other cards in an open trade.</summary>
    public Task<ServiceResult<TradeData>> Update(TradeModel trade, string press) => Post<TradeData>(Trades + "/update", new
    {
        FilterFields = new { trade.Id, ToId = trade.Other.Id, ToDefinitionIds = Counts(trade.Theirs), FromDefinitionIds = Counts(trade.Mine) }, OperationId = press,
    });

    static Dictionary<string, int> Counts(IReadOnlyDictionary<CollectibleModel, int> side) => side.ToDictionary(static entry => entry.Key.Id, static entry => entry.Value);

    public Task<ServiceResult<CountResponse>> Accept(TradeModel trade, string press) => Answer("accept", trade, press);
    public Task<ServiceResult<CountResponse>> Decline(TradeModel trade, string press) => Answer("decline", trade, press);
    public Task<ServiceResult<CountResponse>> Cancel(TradeModel trade, string press) => Answer("cancel", trade, press);

    static Task<ServiceResult<CountResponse>> Answer(string how, TradeModel trade, string press) =>
        Post<CountResponse>($"{Trades}/{how}", new { FilterFields = new { trade.Id, TradeStateId = trade.StateId }, OperationId = press });

    public Task<ServiceResult<CountResponse>> AddComment(string trade, string comment, string press) =>
        Post<CountResponse>(Trades + "/comment", new { Id = trade, Comment = comment, OperationId = press });

    public Task<ServiceResult<CountResponse>> Rate(string trade, int stars, string press) =>
        Post<CountResponse>(Trades + "/rate", new { FilterFields = new { Id = trade }, UpdateFields = new { Rating = stars }, OperationId = press });
}
