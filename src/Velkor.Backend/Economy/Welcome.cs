using Velkor.Backend.Packs;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Economy;

/// <summary>What everybody finds when they come to an edition for the first time.</summary>
internal static class Welcome
{
    const int Coins = 1000;
    const int Gems = 50;

    /// <summary>The cards that the app shows to a new person. It would be a pity if they were somebody else's.</summary>
    static readonly Dictionary<string, string[]> shown = new()
    {
        ["pellan"] = ["pe2611002", "pe2011003", "pe3111001", "pe3311002", "pe2711001"],
    };

    public static void Give(Store store, string profile, string app, DateTimeOffset now)
    {
        var world = WorldCatalogue.Of(app);
        var cards = shown.GetValueOrDefault(app) ?? [.. Market.Of(world).Sets.TakeLast(5).Select(static set => set.Waves[0].Variants[0].Cards[0].Id)];
        var bundle = new Bundle
        {
            Coins = Coins,
            Gems = Gems,
            Collectibles = cards.ToDictionary(static card => card, static _ => 1),
            Packs = new Dictionary<string, int> { [PackCatalogue.Of(world).Starter.Id] = 1 },
        };
        Grant.Pay(store, profile, bundle, "welcome", now);
    }
}
