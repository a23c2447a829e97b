using Velkor.Backend.Accounts;
using Velkor.Backend.Collection;
using Velkor.Backend.Core;
using Velkor.Backend.Queries;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Trading;

/// <summary>Cards for cards, among people and collectors.</summary>
internal sealed class TradingBackend : IFeature
{
    const string Offers = "trading://trades";

    public string Name => "trading";

    public IReadOnlyList<string> Migrations { get; } =
    [
        """
        CREATE TABLE trading_trades (
            id INTEGER PRIMARY KEY, from_id TEXT NOT NULL REFERENCES accounts_profiles, to_id TEXT NOT NULL REFERENCES accounts_profiles, state TEXT NOT NULL,
            turn INTEGER NOT NULL,                                            -- counts how often its content has changed
            gives TEXT NOT NULL, asks TEXT NOT NULL, comments TEXT NOT NULL,  -- JSON
            modified_at INTEGER NOT NULL, expires_at INTEGER NOT NULL);
        CREATE INDEX trading_trades_from ON trading_trades (from_id, state);
        CREATE INDEX trading_trades_to ON trading_trades (to_id, state);
        """,
    ];

    public void AddRoutes(RouteTable routes)
    {
        routes.Read(Offers, static (call, store) => new { Trades = Show(Query.Run(call.Body, Trade.Of(store, call.Profile), Trade.Fields).Items, call, store) });
        routes.Read(Offers + "/pending_count", static (call, store) => new { Count = Trade.OpenOf(store, call.Profile).Count(trade => trade.To == call.Profile) }, method: "GET");
        routes.Once(Offers + "/create", static (call, store) => Show([Propose(call, store)], call, store)[0]);
        routes.Once(Offers + "/accept", static (call, store) =>
            Change(call, id => Trades.Accept(store, id, call.Body.Part("filter_fields").Text("trade_state_id"), call.Profile, call.Now)));
        routes.Once(Offers + "/decline", static (call, store) => Change(call, id => Trades.Decline(store, id, call.Profile, call.Now)));
        routes.Once(Offers + "/cancel", static (call, store) => Change(call, id => Trades.Cancel(store, id, call.Profile, call.Now)));
    }

    public void AddDueWork(Agenda agenda)
    {
        agenda.Register(Trades.Answer, static (store, due) => Dealer.Answer(store, due.Subject, due.Now));
        agenda.Register(Trades.Expire, static (store, due) => Trades.RunOut(store, due.Subject, due.Now));
        agenda.Register("trading.visits", static (store, due) => Dealer.VisitAll(store, due.Subject, due.Now), static now => now.AddHours(12), begins: TimeSpan.FromMinutes(30));
    }

    static Trade Propose(Call call, Store store) => Trades.Propose(store, call.Profile, call.Body.Text("to_id"),
        Cards(call.Body, "from_definition_ids"), Cards(call.Body, "to_definition_ids"), call.Body.TextOrNone("comment") ?? "", call.Now);

    static IReadOnlyDictionary<string, int> Cards(Body body, string name) => body.Map(name, static (map, card) => map.Count(card));

    static object Change(Call call, Action<string> change)
    {
        var id = call.Body.Part("filter_fields").Text("id");
        change(id);
        return new { Count = 1, Id = id };
    }

    /// <summary>The trades as one of their two parties sees them, with all cards that they name.</summary>
    static object[] Show(IEnumerable<Trade> trades, Call call, Store store)
    {
        var binder = Binder.Of(store, call.Profile, call.Profile, call.Now);
        return [.. trades.Select(object (trade) => new
        {
            Id = $"{trade.Id}",
            TradeStateId = trade.StateId,
            TradeState = trade.State,
            FromId = trade.From,
            ToId = trade.To,
            trade.ModifiedAt,
            trade.ExpiresAt,
            trade.Comments,
            FromCollectibles = new { DefinitionIds = trade.Gives },
            ToCollectibles = new { DefinitionIds = trade.Asks },
            BinderDefinitions = binder.Find(trade.Gives.Keys.Concat(trade.Asks.Keys)).Select(card => binder.Show(card).ToRecord()),
            OtherProfile = Profile.Find(store, trade.Other(call.Profile)) is { } other ? other.SeenBy(call.Profile, OnlineStatus.Of(store, other, call.Profile, call.Now)) : null,
        })];
    }
}
