using Velkor.Collectibles;
using Velkor.Trophies;

namespace Velkor.Redemption;

/// <summary>
/// Something was granted, and the person has seen it: whoever shows or remembers cards, balances, seasons or faces looks again. Each grant is told once,
/// whatever it brings.
/// </summary>
/// <param name="Collectibles">Each granted copy, those of packs first.</param>
public sealed record RedemptionAcquiredEvent(IReadOnlyList<CollectibleModel>? Collectibles, int Coins, int Gems, int XP, int Tickets,
    IReadOnlyDictionary<string, List<string>?>? CustomizationUnlocks, Profile.CustomizationData? CustomizationData, IReadOnlyList<TrophyModel> TrophyModels) : IEvent;
