using Velkor.Redemption;
using Velkor.Stores;

namespace Velkor.Crafting;

public sealed record CraftingHubResponse(CraftingHubData? CraftingHubInstance, Dictionary<string, CraftStockData>? OwnershipInformation);
public sealed record CraftingHubData(List<CraftSetData>? CraftingSets, List<CraftRunData>? CurrentCrafts);

/// <param name="DefinitionOrder">The places of its crafts.</param>
public sealed record CraftSetData(string Id, string? Title, int CraftingSetOrder, DateTime? ExpiresAt, List<CraftData>? Crafts, Dictionary<string, int>? DefinitionOrder);

/// <param name="ParentCrafts">Crafts that come first, with how often.</param>
/// <param name="NumTimesAllowed">None where there is no limit.</param>
public sealed record CraftData(
    string Id, string? Name, bool CanPayOff, CurrencyCostData? PayOffCost, Dictionary<string, int>? ParentCrafts, bool ShowReward, int? NumTimesAllowed, int DurationSeconds,
    CraftRecipeData? Recipe);
public sealed record CraftRecipeData(RedeemableData? Redeemable, CraftRequirementsData? Requirements);

/// <param name="Definitions">Certain cards, with the copies of each.</param>
public sealed record CraftRequirementsData(List<string>? Parallels, List<string>? Tags, List<string>? Years, List<Dictionary<string, int>>? Definitions, int NumRequired);

/// <summary>How many copies the person could put in now.</summary>
/// <param name="CollectibleDefinitionIds">Of each of the certain cards.</param>
public sealed record CraftStockData(Dictionary<string, int>? CollectibleDefinitionIds, int InstanceCount);

/// <summary>How far the person is with a craft.</summary>
/// <param name="State">"not started", "crafting" or "claimable".</param>
public sealed record CraftRunData(string Id, string? State, DateTime? EndsAt, int NumCompleted, RedeemableData? Redeemable);

public sealed record CraftResponse(CraftRunData? Craft, RedemptionResponseData? RedemptionResult);
