using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Economy;

/// <summary>What everybody finds when they come to an edition for the first time.</summary>
internal static class Welcome
{
    /// <summary>The starters fill a list: everybody wins an award on the first evening.</summary>
    static readonly Reward gift = new("1000 coins, 50 gems, 3 starter, 5 cards");
    const string Reason = "welcome";
    const int Starters = 3;

    /// <summary>The cards that the app shows to a new person. It would be a pity if they were somebody else's.</summary>
    public static string[] CardsOf(string app) => app == "pellan"
        ? ["pe2611002", "pe2011003", "pe3111001", "pe3311002", "pe2711001"]
        : [.. new[] { "04", "06", "02", "08", "03" }.Select(set => $"{app[..2]}{set}11001")];

    public static void Give(Store store, string profile, string app, DateTimeOffset now) =>
        Grant.Pay(store, profile, gift.In(WorldCatalogue.Of(app), Week.Of(now).Number), Reason, now);

    /// <summary>Whether somebody has all of their first packs still before them.</summary>
    public static bool IsSealed(Store store, string profile) => store.First(
        "SELECT count(*) FROM packs_instances WHERE owner_id = ?1 AND opened_at IS NULL AND reason = ?2", static row => row.Number(0), profile, Reason) >= Starters;
}
