using Velkor.Backend.Accounts;
using Velkor.Backend.Collectors;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Trade;

/// <summary>
/// How collectors answer. They take only what they lack, give a last copy for double its value, and never one of a finished list: so nobody's collection gains
/// in value, and what people win are cards that they lacked.
/// </summary>
internal static class Dealer
{
    public const string Reply = "trading.reply";

    const string Yes = "trade-yes", Better = "trade-counter", TooLittle = "trade-low", Finished = "trade-finished", Owned = "trade-have", Gone = "trade-late";

    /// <summary>Some moments after the collector has seen the offer, which may be on another day, but in time for the person to react.</summary>
    public static DateTimeOffset AnswersAt(Collector collector, Trade trade, DateTimeOffset now) =>
        ComesAt(collector, now, trade.ExpiresAt.AddHours(-1)).AddSeconds(new Dice($"answer to trade {trade.StateId}").Between(20, 120));

    static DateTimeOffset ComesAt(Collector collector, DateTimeOffset now, DateTimeOffset latest)
    {
        var seen = now;
        while (!collector.IsOnline(seen) && seen < latest) seen = seen.AddMinutes(15);
        return seen < latest ? seen : latest;
    }

    /// <summary>Lets a collector answer what a person has written, when they come to read it.</summary>
    public static void Hear(Store store, Trade trade, Collector collector, DateTimeOffset now) =>
        store.Later(Reply, ComesAt(collector, now, now.AddDays(1)).AddSeconds(new Dice($"{now.ToUnixTimeSeconds()} in trade {trade.Id}").Between(20, 120)), $"{trade.Id}");

    /// <summary>One answer is enough for whatever was written before it.</summary>
    public static void Talk(Store store, string id, DateTimeOffset now)
    {
        if (Trade.Find(store, id) is not { Comments: [.., var last] } trade || Collector.Find(last.Commenter) is not null) return;
        var collector = Collector.Find(trade.Other(last.Commenter))!;
        if (Relations.Exists(store, last.Commenter, Relations.Ignored, collector.Profile)) return;
        var saying = Saying.By(collector, Profile.Find(store, collector.Profile)!.UserName!, "reply", $"{last.CreatedAt.ToUnixTimeSeconds()}");
        trade.Say(store, new TradeComment(collector.Profile, "", now, saying));
        store.Tell(last.Commenter, new { Activity = "trade" });
    }

    /// <summary>Answers an offer, unless it has changed since it was made.</summary>
    public static void Answer(Store store, string stateId, DateTimeOffset now)
    {
        var id = stateId.Split('.')[0];
        if (Trade.Find(store, id) is not { State: TradeState.Pending } trade || trade.StateId != stateId) return;
        var (collector, shelf) = (Collector.Find(trade.To)!, Shelf.Read(store, Collector.Find(trade.To)!));
        if (shelf is null) return;
        var world = WorldCatalogue.Of(collector.App);
        var (reason, about) = Judge(world, shelf, trade);
        if (reason == Yes) Trades.Accept(store, id, stateId, trade.To, now);
        else if (!HasCountered(trade, trade.To) && Bargain.Find(store, world, shelf, trade) is { } better)
        {
            Trades.Counter(store, id, trade.To, better.Gives, better.Asks, Say(Better), now);
            return;
        }
        else Trades.Decline(store, id, trade.To, now);
        trade.Say(store, Say(reason));

        TradeComment Say(string occasion)
        {
            var (card, other) = (world.FindCard(trade.Asks.Keys.First())!, world.FindCard(trade.Gives.Keys.First())!);
            if (occasion == Owned) other = about!;
            else if (about is not null) card = about;
            var saying = Saying.By(collector, Profile.Find(store, trade.To)!.UserName!, occasion, stateId, ("card", NameOf(card)), ("other", NameOf(other)));
            return new TradeComment(trade.To, "", now, saying);
        }
    }

    /// <summary>What people call whoever is on a card. Creatures of one family are told apart by their whole names.</summary>
    public static string NameOf(Card card) => card.Person.FamilyName.Length > 0 && card.Person.Kind is Kind.Woman or Kind.Man ? card.Person.FamilyName : card.Person.Name;

    /// <summary>What a collector wants for copies of a card; nothing when it stays.</summary>
    public static int? PriceOf(Shelf shelf, Card card, int count) => (shelf[card] - count) switch
    {
        < 0 => null,
        0 when IsFinished(shelf, card) => null,
        var left => card.Parallel.TradeValue * (left > 0 ? count : count + 1),
    };

    static bool IsFinished(Shelf shelf, Card card) => card.Variant.Cards.All(other => shelf[other] > 0);

    /// <summary>Whether a collector agrees, and if not, because of which card.</summary>
    static (string Reason, Card? About) Judge(World world, Shelf shelf, Trade trade)
    {
        var price = 0;
        foreach (var (card, count) in trade.Asks.Select(entry => (world.FindCard(entry.Key)!, entry.Value)))
        {
            if (PriceOf(shelf, card, count) is not { } wanted) return (shelf[card] < count ? Gone : Finished, card);
            price += wanted;
        }
        // several copies of one card are a bulk trade
        var isBulk = trade.Gives.Count == 1 && trade.Asks.Count == 1;
        foreach (var (card, count) in trade.Gives.Select(entry => (world.FindCard(entry.Key)!, entry.Value)))
            if (shelf[card] > 0 || (count > 1 && !isBulk)) return (Owned, card);
        return (Trade.ValueOf(world, trade.Gives) >= price ? Yes : TooLittle, null);
    }

    static bool HasCountered(Trade trade, string collector) =>
        trade.Comments.Any(comment => comment.Commenter == collector && comment.Said?.Key.StartsWith(Better, StringComparison.Ordinal) == true);

    /// <summary>A collector is content with every agreed trade, and a little less when they had to say how it is fair.</summary>
    public static void Rate(Store store, Trade trade, string collector) =>
        TraderRating.Give(store, trade, collector, HasCountered(trade, collector) ? TraderRating.Best - 1 : TraderRating.Best);
}
