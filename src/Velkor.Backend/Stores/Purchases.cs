using Velkor.Backend.Accounts;
using Velkor.Backend.Customization;
using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Stores;

/// <summary>What somebody has bought, and buying more.</summary>
internal static class Purchases
{
    /// <summary>
    /// Takes the price and gives the goods. Limit, stock and price are decided here, in the running transaction, whatever the client has seen.
    /// </summary>
    /// <param name="isPaid">Real money was taken already, so nothing may refuse it any more.</param>
    /// <returns>What was granted, and how often this person has bought the offer.</returns>
    public static (Payload Granted, int Count) Buy(Store store, string profile, Offer offer, bool isPaid, DateTimeOffset now)
    {
        if (!isPaid)
        {
            if (offer.Price.Code is not null) throw new Refusal(ErrorCode.Forbidden, "This has to be paid for", offer.Id);
            if (offer.Most > 0 && CountOf(store, profile, offer, now) >= offer.Most) throw new Refusal(ErrorCode.Forbidden, "You can't buy any more of this", "limit");
            if (Prizes.HasAll(store, profile, offer.Gives)) throw new Refusal(ErrorCode.Forbidden, "You have this already", "limit");
            if (LeftOf(store, profile, offer, now) is <= 0) throw new Refusal(ErrorCode.Forbidden, "This is sold out", "sold_out");
            Wallet.Change(store, profile, Wallet.Coins, -offer.Price.Coins, $"bought {offer.Id}", now);
            Wallet.Change(store, profile, Wallet.Gems, -offer.Price.Gems, $"bought {offer.Id}", now);
        }
        store.Run("INSERT INTO shop_purchases VALUES (?1, ?2, ?3, 1) ON CONFLICT DO UPDATE SET count = count + 1", profile, offer.CountedDaily ?? offer.Id, PeriodOf(offer, now));
        var granted = Grant.Pay(store, profile, offer.Gives, $"offer {offer.Id}", now);
        Track.Note(store, new Deed(profile, DeedKind.BoughtOffer, [offer.Id], now));
        if (offer.Gives.Packs is { } packs) Track.Note(store, new Deed(profile, DeedKind.BoughtPack, [.. packs.Keys], now) { Count = packs.Values.Sum() });
        return (granted, CountOf(store, profile, offer, now));
    }

    /// <summary>How often somebody has bought an offer: in this week or day where that is limited, else ever.</summary>
    public static int CountOf(Store store, string profile, Offer offer, DateTimeOffset now) => store.First(
        "SELECT coalesce(sum(count), 0) FROM shop_purchases WHERE profile_id = ?1 AND offer_id = ?2 AND (?3 = 0 OR week = ?3)",
        static row => (int)row.Number(0), profile, offer.CountedDaily ?? offer.Id, offer.Most > 0 ? PeriodOf(offer, now) : 0);

    static int PeriodOf(Offer offer, DateTimeOffset now) => offer.CountedDaily is null ? Week.Of(now).Number : GameTime.DayOf(now);

    /// <summary>How many are left for everybody; nothing when there are always more.</summary>
    public static int? LeftOf(Store store, string profile, Offer offer, DateTimeOffset now) => offer.Stock?.LeftOf(store.First(
        """
        SELECT coalesce(sum(count), 0) FROM shop_purchases JOIN accounts_profiles ON accounts_profiles.id = profile_id
        WHERE offer_id = ?1 AND week = ?2 AND app = ?3
        """, static row => (int)row.Number(0), offer.Id, Week.Of(now).Number, Registry.AppOf(store, profile)), now);
}
