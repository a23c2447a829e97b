using Velkor.Backend.Collection;
using Velkor.Backend.Core;
using Velkor.Backend.Economy;
using Velkor.Backend.Queries;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Trade;

/// <summary>Cards for cards, among people and collectors.</summary>
internal sealed class TradeBackend : IFeature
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
        """
        ALTER TABLE trading_trades ADD finalized_by TEXT;
        CREATE INDEX trading_trades_sent ON trading_trades (from_id, modified_at, id);
        CREATE INDEX trading_trades_received ON trading_trades (to_id, modified_at, id);
        CREATE TABLE trading_ratings (
            trade_id INTEGER REFERENCES trading_trades, profile_id TEXT REFERENCES accounts_profiles, stars INTEGER NOT NULL,
            PRIMARY KEY (trade_id, profile_id)) WITHOUT ROWID;
        ALTER TABLE accounts_profiles ADD trader_stars INTEGER NOT NULL DEFAULT 0;
        ALTER TABLE accounts_profiles ADD trader_ratings INTEGER NOT NULL DEFAULT 0;
        CREATE TABLE trading_visited (profile_id TEXT PRIMARY KEY REFERENCES accounts_profiles) WITHOUT ROWID; -- whom a collector has come by for the first time
        CREATE INDEX trading_cards_owners ON collection_cards (card_id, count);
        """,
    ];

    public void AddRoutes(RouteTable routes)
    {
        routes.Read(Offers, Find);
        routes.Read(Offers + "/pending_count", static (call, store) => new { Count = Trade.CountWaiting(store, call.Profile) }, method: "GET");
        routes.Read(Offers + "/trade_value", static (call, store) =>
        {
            var trade = Trades.Of(store, IdOf(call), call.Profile);
            return Trade.ValueOf(WorldCatalogue.Of(call.App), trade.GivenBy(trade.Other(call.Profile)));
        });
        routes.Read("trading://trade_partner", FindPartners);
        routes.Once(Offers + "/create", static (call, store) => Show(call, store, Trades.Propose(store, call.Profile, call.Body.Text("to_id"),
            Cards(call.Body, "from_definition_ids"), Cards(call.Body, "to_definition_ids"), Trades.Greeting(store, call.Profile, call.Body.TextOrNone("comment") ?? "", call.Now), call.Now)));
        routes.Once(Offers + "/update", static (call, store) =>
        {
            var content = call.Body.Part("filter_fields");
            return Show(call, store, Trades.Counter(store, IdOf(call), call.Profile, Cards(content, "from_definition_ids"), Cards(content, "to_definition_ids"), null, call.Now));
        });
        routes.Once(Offers + "/accept", static (call, store) =>
            Change(call, id => Trades.Accept(store, id, call.Body.Part("filter_fields").Text("trade_state_id"), call.Profile, call.Now)));
        routes.Once(Offers + "/decline", static (call, store) => Change(call, id => Trades.Decline(store, id, call.Profile, call.Now)));
        routes.Once(Offers + "/cancel", static (call, store) => Change(call, id => Trades.Cancel(store, id, call.Profile, call.Now)));
        routes.Once(Offers + "/rate", static (call, store) => Change(call, id => Trades.Rate(store, id, call.Profile, call.Body.Part("update_fields").Number("rating"))));
        routes.Once(Offers + "/comment", static (call, store) =>
        {
            var id = call.Body.Text("id");
            Trades.Comment(store, id, call.Profile, call.Body.Text("comment"), call.Now);
            return new { Count = 1, Id = id };
        });
    }

    public void AddDueWork(Agenda agenda)
    {
        agenda.Register(Trades.Answer, static (store, due) => Dealer.Answer(store, due.Subject, due.Now));
        agenda.Register(Trades.Expire, static (store, due) => Trades.RunOut(store, due.Subject, due.Now));
        agenda.Register(Dealer.Reply, static (store, due) => Dealer.Talk(store, due.Subject, due.Now));
        agenda.Register(Visits.First, static (store, due) => Visits.ToOne(store, due.Subject, due.Now));
        agenda.Register("trading.visits", static (store, due) => Visits.ToAll(store, due.Subject, due.Now), static now => now.AddHours(12), begins: TimeSpan.FromMinutes(30));
        agenda.Register("trading.followers", static (store, due) => Followers.Come(store, due.Subject, due.Now), static now => now.AddHours(12), begins: TimeSpan.FromHours(1));
    }

    public void Hear(Store store, Deed deed)
    {
        if (deed.Kind is DeedKind.GotCard or DeedKind.TradedCard) Visits.Expect(store, deed.Profile, deed.At);
        if (deed.Kind == DeedKind.CraftedCard) Trades.VoidUnmet(store, deed.Profile, deed.At);
    }

    static string IdOf(Call call) => call.Body.Part("filter_fields").Text("id");

    static IReadOnlyDictionary<string, int> Cards(Body body, string name) => body.Map(name, static (map, card) => map.Count(card));

    static object Change(Call call, Action<string> change)
    {
        var id = IdOf(call);
        change(id);
        return new { Count = 1, Id = id };
    }

    /// <summary>A page of trades, or the one that is named.</summary>
    static object Find(Call call, Store store)
    {
        if (call.Body.Part("filter_fields").TextOrNone("id") is { } id) return Show(call, store, Trades.Of(store, id, call.Profile));
        var (trades, total) = Trade.Of(store, call.Profile, TradeFilter.Read(call));
        var binder = Binder.Of(store, call.Profile, call.Profile, call.Now);
        return new { Trades = trades.Select(trade => TradeRecord.Of(call, store, binder, trade)), TotalCount = total };
    }

    static object Show(Call call, Store store, Trade trade) => TradeRecord.Of(call, store, Binder.Of(store, call.Profile, call.Profile, call.Now), Trade.Find(store, $"{trade.Id}")!);

    static object FindPartners(Call call, Store store)
    {
        var filter = call.Body.Part("filter_fields");
        var card = WorldCatalogue.Of(call.App).FindCard(filter.TextOrNone("to_collectible_id") ?? "");
        var found = card is null ? [] : Partner.Find(store, call.Profile, card, filter.FlagOrNone("following") == true, filter.TextOrNone("user_name") ?? "", call.Now);
        var page = Query.Cut(call.Body, found);
        return new { Listings = Array.Empty<object>(), TradePartners = page.Items.Select(partner => partner.ToRecord(call.Profile, card!)), TotalCount = page.Total };
    }
}
