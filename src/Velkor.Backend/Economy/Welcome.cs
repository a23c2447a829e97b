using Velkor.Backend.Packs;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Economy;

/// <summary>What everybody finds when they come to an edition for the first time.</summary>
internal static class Welcome
{
    const int Coins = 1000;
    const int Gems = 50;

    /// <summary>They fill a list: everybody wins an award on the first evening.</summary>
    const int Starters = 3;

    /// <summary>The cards that the app shows to a new person. It would be a pity if they were somebody else's.</summary>
    static string[] CardsOf(string app) => app == "pellan"
        ? ["pe2611002", "pe2011003", "pe3111001", "pe3311002", "pe2711001"]
        : [.. new[] { "04", "06", "02", "08", "03" }.Select(set => $"{app[..2]}{set}11001")];

    public static void Give(Store store, string profile, string app, DateTimeOffset now)
    {
        var world = WorldCatalogue.Of(app);
        var bundle = new Bundle
        {
            Coins = Coins,
            Gems = Gems,
            Collectibles = CardsOf(app).ToDictionary(static card => card, static _ => 1),
            Packs = new Dictionary<string, int> { [PackCatalogue.Of(world).Starter.Id] = Starters },
        };
        Grant.Pay(store, profile, bundle, "welcome", now);
    }
}
