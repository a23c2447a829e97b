using Velkor.Backend.Accounts;
using Velkor.Backend.Collection;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Trade;

/// <summary>A trade as one of its two parties sees it, with all cards that it names.</summary>
internal static class TradeRecord
{
    public static object Of(Call call, Store store, Binder binder, Trade trade) => new
    {
        Id = $"{trade.Id}",
        TradeStateId = trade.StateId,
        TradeState = trade.State,
        FromId = trade.From,
        ToId = trade.To,
        trade.ModifiedAt,
        trade.ExpiresAt,
        trade.FinalizedBy,
        Rating = TraderRating.GivenBy(store, trade, call.Profile),
        Comments = trade.Comments.Select(comment => comment.ToRecord(call.Language)),
        FromCollectibles = new { DefinitionIds = trade.Gives },
        ToCollectibles = new { DefinitionIds = trade.Asks },
        BinderDefinitions = binder.Find(trade.Gives.Keys.Concat(trade.Asks.Keys)).Select(card => binder.Show(card).ToRecord()),
        OtherProfile = Profile.Find(store, trade.Other(call.Profile)) is { } other ? other.SeenBy(call.Profile, OnlineStatus.Of(store, other, call.Profile, call.Now)) : null,
    };
}
