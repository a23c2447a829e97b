using Velkor.Collectibles;
using Velkor.Crafting;
using Velkor.Redemption;
using Velkor.Services;
using Velkor.Stores;
using Velkor.UI;

namespace Velkor.Developer;

/// <summary>Crafts of all kinds and in all states. None of them is known to the server, which refuses to begin one.</summary>
public static class CraftsScene
{
    public static void Build(SceneObject root)
    {
        root.AddWood();
        root.Add(new CraftingScreen(new(null)) { Find = Find });
    }

    static async Task<ServiceResult<CraftingHub>> Find(CancellationToken token) => (await CardsScene.Fetch(3, token)).Select(static cards => MakeHub(cards, AppRun.Current.Clock.GetUtcNow().UtcDateTime));

    static CraftingHub MakeHub(List<CollectibleModel> cards, DateTime now)
    {
        var coins = new RedeemableData { Coins = 250 };
        CraftData Make(string name, CraftRequirementsData needs, RedeemableData? reward = null, Dictionary<string, int>? parents = null, int? most = null, bool isSeen = true) =>
            new(name, name, true, new CurrencyCostData { Gems = 3 }, parents, isSeen, most, 7200, new(reward ?? coins, needs));
        CraftRequirementsData Any(int count, List<string>? tags = null, List<string>? years = null) => new(null, tags, years, null, count);
        var exact = new CraftRequirementsData(null, null, null, [new() { [cards[0].Id] = 2, [cards[1].Id] = 1 }], 3);
        List<CraftData> kinds =
        [
            Make("Certain cards", exact), Make("Some lacking", exact), Make("Of two years", Any(2, years: ["2025", "2026"])), Make("Of a set", Any(5, tags: ["set-pe31"])),
            Make("Three times", Any(3), most: 3), Make("A secret", Any(4), isSeen: false), Make("After another", Any(3), parents: new() { ["Three times"] = 3 }),
        ];
        List<CraftData> states = [Make("On the fire", Any(4)), Make("Ready", Any(3), new RedeemableData { Collectibles = new() { [cards[2].Id] = 1 } }), Make("Very many", Any(80))];
        List<CraftSetData> sets = [new("kinds", "Kinds", 0, null, kinds, null), new("states", "For an hour", 1, now.AddHours(1), states, null)];
        List<CraftRunData> runs = [new("Three times", "not started", null, 1, null), new("On the fire", "crafting", now.AddMinutes(72), 0, null), new("Ready", "claimable", now, 4, null)];
        var stock = kinds.Concat(states).ToDictionary(static craft => craft.Id, craft => new CraftStockData(new() { [cards[0].Id] = 5, [cards[1].Id] = craft.Id == "Some lacking" ? 0 : 1 }, 7));
        return new(new(sets, runs), stock);
    }
}
