using Velkor.Backend.Accounts;
using Velkor.Backend.Collection;
using Velkor.Backend.Collectors;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Trade;

using Side = IReadOnlyDictionary<string, int>;

/// <summary>What may be traded, and by whom.</summary>
internal static class TradeRules
{
    /// <summary>Copies on a side. More of them go only as one card for one other.</summary>
    const int MostCopies = 9, MostInBulk = 500;

    /// <summary>For so long a profile gives other people no more than it gets: new accounts are no source of cards.</summary>
    static readonly TimeSpan youth = TimeSpan.FromDays(3);

    /// <summary>Refuses what can't be traded now.</summary>
    /// <param name="reader">Who is told why not: the codes say whose cards are meant.</param>
    public static void Check(Store store, string reader, string from, string to, Side gives, Side asks, DateTimeOffset now)
    {
        var (giver, taker) = (Profile.Find(store, from), Profile.Find(store, to));
        if (giver is null || taker is null || giver.App != taker.App || from == to) throw new Refusal(ErrorCode.PartnerNotFound, "There is nobody to trade with", to);
        CheckParties(store, reader, giver, taker);

        var world = WorldCatalogue.Of(giver.App);
        CheckSizes(gives, asks);
        foreach (var (owner, side) in new[] { (from, gives), (to, asks) })
            foreach (var (id, count) in side) CheckCard(store, world, reader, owner, id, count);
        if (Collector.Find(from) is not null || Collector.Find(to) is not null) return;
        var gain = Trade.ValueOf(world, asks) - Trade.ValueOf(world, gives);
        var loser = gain < 0 ? giver : taker;
        if (gain != 0 && now - loser.CreatedAt < youth)
            throw new Refusal(loser.Id == reader ? ErrorCode.CannotTrade : ErrorCode.PartnerCannotTrade, "A new profile gives no more than it gets", "new");
    }

    /// <summary>Whether both sides still have what they would give.</summary>
    public static bool CanBeMet(Store store, World world, Trade trade) =>
        new[] { trade.From, trade.To }.All(party => trade.GivenBy(party).All(entry => Ownership.Free(store, party, world.FindCard(entry.Key)!).Copies >= entry.Value));

    /// <summary>Whether somebody can offer cards, and agree.</summary>
    public static bool MayTrade(Profile person) => MayBeAsked(person) && person.Verified;

    /// <summary>Whether collectors come by. Whoever wants to accept confirms their address first.</summary>
    public static bool MayBeAsked(Profile person) => person.AuthType != AuthType.Guest;

    static void CheckParties(Store store, string reader, Profile giver, Profile taker)
    {
        foreach (var party in new[] { giver, taker })
        {
            if (party.Id != reader && Collector.Find(reader) is not null ? MayBeAsked(party) : MayTrade(party)) continue;
            throw new Refusal(party.Id == reader ? ErrorCode.CannotTrade : ErrorCode.PartnerCannotTrade, "Only people who have confirmed their address trade");
        }
        CheckBlocks(store, reader, reader == giver.Id ? taker.Id : giver.Id);
    }

    /// <summary>Refuses whatever would reach somebody who wants to hear nothing of the reader, or of whom the reader wants to hear nothing.</summary>
    public static void CheckBlocks(Store store, string reader, string other)
    {
        if (Relations.Exists(store, other, Relations.Ignored, reader)) throw new Refusal(ErrorCode.BlockedByPartner, "This person takes no trades from you");
        if (Relations.Exists(store, reader, Relations.Ignored, other)) throw new Refusal(ErrorCode.BlockedPartner, "You have blocked this person");
    }

    static void CheckSizes(Side gives, Side asks)
    {
        var isBulk = gives.Count == 1 && asks.Count == 1;
        foreach (var side in new[] { gives, asks })
            if (side.Count == 0 || side.Values.Sum(static count => (long)count) > (isBulk ? MostInBulk : MostCopies)) throw Refusal.WrongField("definition_ids");
        if (gives.Keys.Intersect(asks.Keys).Any()) throw Refusal.WrongField("definition_ids");
    }

    static void CheckCard(Store store, World world, string reader, string owner, string id, int count)
    {
        if (world.FindCard(id) is not { } card) throw new Refusal(ErrorCode.CardsNotOwned, "This card is not traded", id);
        var (copies, hold) = Ownership.Free(store, owner, card);
        if (copies >= count) return;
        throw new Refusal(hold != Hold.Lock ? ErrorCode.CardsNotOwned : owner == reader ? ErrorCode.CardsLocked : ErrorCode.PartnerCardsLocked, "Not enough copies are free", id);
    }
}
