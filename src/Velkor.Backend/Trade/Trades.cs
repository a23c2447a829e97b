using Velkor.Backend.Accounts;
using Velkor.Backend.Collection;
using Velkor.Backend.Collectors;
using Velkor.Backend.Economy;
using Velkor.Backend.Notifications;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Trophies;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Trade;

using Side = IReadOnlyDictionary<string, int>;

/// <summary>How cards are traded, whether people or collectors do it.</summary>
internal static class Trades
{
    public const string Answer = "trading.answer";
    public const string Expire = "trading.expire";

    const int MostOpen = 20, LongestComment = 200, TradesForTrophy = 25;
    const string Trophy = "Trader's Scale";

    static readonly TimeSpan lasts = TimeSpan.FromHours(24);

    /// <summary>Between two comments of somebody on their trades.</summary>
    static readonly TimeSpan pause = TimeSpan.FromSeconds(15);

    public static Trade Propose(Store store, string from, string to, Side gives, Side asks, TradeComment? comment, DateTimeOffset now)
    {
        TradeRules.Check(store, from, from, to, gives, asks, now);
        var open = Trade.OpenOf(store, from).Where(trade => trade.From == from).ToList();
        if (Collector.Find(from) is null && open.Count >= MostOpen) throw new Refusal(ErrorCode.TooManyRequests, "There are too many open offers");
        if (Collector.Find(to) is not null && open.Exists(trade => trade.To == to)) throw new Refusal(ErrorCode.AlreadyDone, "This collector is thinking about another offer");
        var trade = Trade.Add(store, from, to, gives, asks, now, now + lasts);
        Wait(store, trade, comment, now);
        Note(store, from, DeedKind.SentTrade, [$"{trade.Id}"], now);
        return trade;
    }

    /// <summary>Suggests other cards in an open trade: either party can, and the other one decides.</summary>
    public static Trade Counter(Store store, string id, string by, Side gives, Side asks, TradeComment? comment, DateTimeOffset now)
    {
        var trade = Open(store, id, by);
        TradeRules.Check(store, by, by, trade.Other(by), gives, asks, now);
        var turned = trade.Turned(store, by, gives, asks, now, now + lasts) ?? throw Changed;
        Wait(store, turned, comment, now);
        return turned;
    }

    // From now on it is the other one's turn.
    static void Wait(Store store, Trade trade, TradeComment? comment, DateTimeOffset now)
    {
        if (comment is not null) trade.Say(store, comment);
        store.Later(Expire, trade.ExpiresAt, trade.StateId);
        if (Collector.Find(trade.To) is { } collector) store.Later(Answer, Dealer.AnswersAt(collector, trade, now), trade.StateId);
        store.Tell(trade.From, new { Activity = "trade" });
        Tell(store, trade, NotificationKind.TradeReceived, trade.From);
    }

    /// <summary>Moves the cards both ways, or nothing at all.</summary>
    /// <param name="stateId">What the person has seen of the trade.</param>
    public static void Accept(Store store, string id, string stateId, string by, DateTimeOffset now)
    {
        var trade = Open(store, id, by);
        if (trade.To != by || trade.StateId != stateId) throw Changed;
        TradeRules.Check(store, by, trade.From, trade.To, trade.Gives, trade.Asks, now);
        Close(store, trade, TradeState.Accepted, by, now);
        var world = WorldCatalogue.Of(Registry.AppOf(store, by));
        Ownership.Exchange(store, [.. new[] { trade.From, trade.To }.SelectMany(party => Trade.Copies(world, trade.GivenBy(party)).Select(card => (card, party, trade.Other(party))))], $"trade {id}", now);
        foreach (var party in new[] { trade.From, trade.To })
        {
            VoidUnmet(store, party, now);
            Note(store, party, DeedKind.AgreedOnTrade, [id], now);
            Note(store, party, DeedKind.TradedCard, [.. Trade.Copies(world, trade.GivenBy(trade.Other(party))).Select(static card => card.Id)], now);
            if (Collector.Find(party) is not null) Dealer.Rate(store, trade, party);
            else if (world.Trophies.FirstOrDefault(static trophy => trophy.Name == Trophy) is { } trophy && Track.CountOf(store, party, DeedKind.AgreedOnTrade) >= TradesForTrophy)
                TrophyInstance.Add(store, world, party, trophy.Id, "trades", now);
        }
        Tell(store, trade, NotificationKind.TradeAccepted, by);
    }

    /// <summary>Somebody has given cards away: what they had offered or were asked for with them can't be kept any more.</summary>
    public static void VoidUnmet(Store store, string party, DateTimeOffset now)
    {
        var world = WorldCatalogue.Of(Registry.AppOf(store, party));
        foreach (var trade in Trade.OpenOf(store, party).Where(trade => !TradeRules.CanBeMet(store, world, trade))) Close(store, trade, TradeState.Voided, null, now);
    }

    public static void Decline(Store store, string id, string by, DateTimeOffset now)
    {
        var trade = Open(store, id, by);
        if (trade.To != by) throw new Refusal(ErrorCode.TradeNotFound, "Only whom an offer is for declines it");
        Close(store, trade, TradeState.Declined, by, now);
        Tell(store, trade, NotificationKind.TradeDeclined, by);
    }

    public static void Cancel(Store store, string id, string by, DateTimeOffset now)
    {
        var trade = Open(store, id, by);
        if (trade.From != by) throw new Refusal(ErrorCode.TradeNotFound, "Only whoever has made an offer takes it back");
        Close(store, trade, TradeState.Cancelled, by, now);
    }

    /// <param name="stateId">An offer that has been changed since then lasts longer.</param>
    public static void RunOut(Store store, string stateId, DateTimeOffset now)
    {
        if (Trade.Find(store, stateId.Split('.')[0]) is { State: TradeState.Pending } trade && (trade.StateId == stateId || (trade.Turn == 1 && !stateId.Contains('.', StringComparison.Ordinal))))
            // whoever comes back after a year reads when it was over
            Close(store, trade, TradeState.Expired, null, trade.ExpiresAt < now ? trade.ExpiresAt : now);
    }

    /// <summary>One of the two wants nothing more to do with the other: neither could accept what is still open between them.</summary>
    public static void Part(Store store, string one, string other, DateTimeOffset now)
    {
        foreach (var trade in Trade.OpenOf(store, one).Where(trade => trade.Other(one) == other)) Close(store, trade, TradeState.Voided, null, now);
    }

    /// <summary>Both parties can go on talking when all is over.</summary>
    public static void Comment(Store store, string id, string by, string text, DateTimeOffset now)
    {
        var trade = Of(store, id, by);
        TradeRules.CheckBlocks(store, by, trade.Other(by));
        trade.Say(store, Written(store, by, text, "trades", pause, now) ?? throw Refusal.MissingField("comment"));
        store.Tell(trade.Other(by), new { Activity = "trade" });
        if (Collector.Find(trade.Other(by)) is { } collector) Dealer.Hear(store, trade, collector, now);
    }

    /// <summary>The words that go with a new offer, if there are any.</summary>
    public static TradeComment? Greeting(Store store, string by, string text, DateTimeOffset now) => Written(store, by, text, "offers", TimeSpan.Zero, now);

    static TradeComment? Written(Store store, string by, string text, string place, TimeSpan pause, DateTimeOffset now)
    {
        var words = Writing.Check(text, LongestComment);
        if (words == "") return null;
        Writing.CheckAuthor(store, by);
        Pace.Keep(store, by, place, pause, now);
        return new(by, words, now);
    }

    /// <summary>Says how fair the other one was. The first word counts.</summary>
    public static void Rate(Store store, string id, string by, int stars)
    {
        var trade = Of(store, id, by);
        if (trade.State is not (TradeState.Accepted or TradeState.Declined)) throw new Refusal(ErrorCode.TradeNotFound, "This trade isn't over");
        if (stars is < 1 or > TraderRating.Best) throw Refusal.WrongField("rating");
        TraderRating.Give(store, trade, by, stars);
    }

    static Refusal Changed => new(ErrorCode.TradeVoided, "The offer has changed");

    /// <summary>A trade for one of its two parties. To everybody else there is none.</summary>
    public static Trade Of(Store store, string id, string by) =>
        Trade.Find(store, id) is { } trade && (trade.From == by || trade.To == by) ? trade : throw new Refusal(ErrorCode.TradeNotFound, "There is no such trade", id);

    static Trade Open(Store store, string id, string by)
    {
        var trade = Of(store, id, by);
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
    static void Close(Store store, Trade trade, string state, string? by, DateTimeOffset now)
    {
        if (!trade.End(store, state, by, now)) throw new Refusal(ErrorCode.TradeExpired, "The trade has expired");
        foreach (var party in new[] { trade.From, trade.To }) store.Tell(party, new { Activity = "trade" });
    }

    static void Tell(Store store, Trade trade, NotificationKind kind, string by)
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
