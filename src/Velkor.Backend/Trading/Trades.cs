using Velkor.Backend.Accounts;
using Velkor.Backend.Collection;
using Velkor.Backend.Collectors;
using Velkor.Backend.Economy;
using Velkor.Backend.News;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Trading;

using Side = IReadOnlyDictionary<string, int>;

/// <summary>How cards are traded, whether people or collectors do it.</summary>
internal static class Trades
{
    public const string Answer = "trading.answer";
    public const string Expire = "trading.expire";

    const int MostOpen = 20, LongestComment = 200;

    static readonly TimeSpan lasts = TimeSpan.FromHours(24);

    public static Trade Propose(Store store, string from, string to, Side gives, Side asks, string comment, DateTimeOffset now)
    {
        TradeRules.Check(store, from, from, to, gives, asks, now);
        var open = Trade.OpenOf(store, from).Where(trade => trade.From == from).ToList();
        if (Collector.Find(from) is null && open.Count >= MostOpen) throw new Refusal(ErrorCode.CannotTrade, "There are too many open offers");
        if (Collector.Find(to) is not null && open.Exists(trade => trade.To == to)) throw new Refusal(ErrorCode.PartnerCannotTrade, "This collector is thinking about another offer");
        if (comment != "") Writing.CheckAuthor(store, from);
        var trade = Trade.Add(store, from, to, gives, asks, comment == "" ? [] : [new(from, Writing.Check(comment, LongestComment), now)], now, now + lasts);
        store.Later(Expire, trade.ExpiresAt, $"{trade.Id}");
        if (Collector.Find(to) is { } collector) store.Later(Answer, Dealer.AnswersAt(collector, trade, now), trade.StateId);
        Tell(store, trade, NewsKind.TradeReceived, from);
        Note(store, from, DeedKind.SentTrade, [$"{trade.Id}"], now);
        return trade;
    }

    /// <summary>Moves the cards both ways, or nothing at all.</summary>
    /// <param name="stateId">What the person has seen of the trade.</param>
    public static void Accept(Store store, string id, string stateId, string by, DateTimeOffset now)
    {
        var trade = Open(store, id, by);
        if (trade.To != by || trade.StateId != stateId) throw new Refusal(ErrorCode.TradeVoided, "The offer has changed");
        TradeRules.Check(store, by, trade.From, trade.To, trade.Gives, trade.Asks, now);
        Close(store, trade, TradeState.Accepted, now);
        var world = WorldCatalogue.Of(Registry.AppOf(store, by));
        foreach (var party in new[] { trade.From, trade.To })
            foreach (var card in Trade.Copies(world, trade.GivenBy(party))) Ownership.Move(store, card, party, trade.Other(party), $"trade {id}", now);
        foreach (var party in new[] { trade.From, trade.To })
        {
            foreach (var other in Trade.OpenOf(store, party).Where(other => !TradeRules.CanBeMet(store, world, other))) Close(store, other, TradeState.Voided, now);
            Note(store, party, DeedKind.AgreedOnTrade, [id], now);
            Note(store, party, DeedKind.TradedCard, [.. Trade.Copies(world, trade.GivenBy(trade.Other(party))).Select(static card => card.Id)], now);
        }
        Tell(store, trade, NewsKind.TradeAccepted, by);
    }

    public static void Decline(Store store, string id, string by, DateTimeOffset now)
    {
        var trade = Open(store, id, by);
        if (trade.To != by) throw new Refusal(ErrorCode.TradeNotFound, "Only whom an offer is for declines it");
        Close(store, trade, TradeState.Declined, now);
        Tell(store, trade, NewsKind.TradeDeclined, by);
    }

    public static void Cancel(Store store, string id, string by, DateTimeOffset now)
    {
        var trade = Open(store, id, by);
        if (trade.From != by) throw new Refusal(ErrorCode.TradeNotFound, "Only whoever has made an offer takes it back");
        Close(store, trade, TradeState.Cancelled, now);
    }

    public static void RunOut(Store store, string id, DateTimeOffset now)
    {
        if (Trade.Find(store, id) is { State: TradeState.Pending } trade) Close(store, trade, TradeState.Expired, now);
    }

    static Trade Open(Store store, string id, string by)
    {
        var trade = Trade.Find(store, id);
        if (trade is null || (trade.From != by && trade.To != by)) throw new Refusal(ErrorCode.TradeNotFound, "There is no such trade", id);
        return trade.State switch
        {
            TradeState.Pending => trade,
            TradeState.Cancelled => throw new Refusal(ErrorCode.TradeCancelled, "The trade was cancelled"),
            TradeState.Declined => throw new Refusal(ErrorCode.TradeDeclined, "The trade was declined"),
            TradeState.Expired => throw new Refusal(ErrorCode.TradeExpired, "The trade has expired"),
            _ => throw new Refusal(ErrorCode.TradeVoided, "The trade is over"),
        };
    }

    // Whoever looks at their trades sees it at once.
    static void Close(Store store, Trade trade, string state, DateTimeOffset now)
    {
        store.Run("UPDATE trading_trades SET state = ?2, modified_at = ?3 WHERE id = ?1", trade.Id, state, now);
        foreach (var party in new[] { trade.From, trade.To }) store.Tell(party, new { Activity = "trade" });
    }

    static void Tell(Store store, Trade trade, NewsKind kind, string by)
    {
        store.Tell(trade.Other(by), new { Activity = "trade" });
        Message.Send(store, trade.Other(by), kind, "trade", Profile.Find(store, by)?.UserName ?? "");
    }

    // What collectors do counts for nothing.
    static void Note(Store store, string profile, DeedKind kind, IReadOnlyList<string> subjects, DateTimeOffset now)
    {
        if (Collector.Find(profile) is null) Track.Note(store, new Deed(profile, kind, subjects, now));
    }
}
