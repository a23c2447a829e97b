using Velkor.Collectibles;
using Velkor.Trophies;

namespace Velkor.Redemption;

/// <summary>
/// Something was granted, and the person has seen it. Whoever shows or remembers cards, balances or faces looks again.
/// </summary>
/// <param name="Collectibles">Each granted copy, those of packs first.</param>
public sealed record RedemptionAcquiredEvent(IReadOnlyList<CollectibleModel>? Collectibles, int Coins, int Gems,
    IReadOnlyDictionary<string, List<string>?>? CustomizationUnlocks, Profile.CustomizationData? CustomizationData, IReadOnlyList<TrophyModel> TrophyModels) : IEvent;
